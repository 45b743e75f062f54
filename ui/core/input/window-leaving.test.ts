// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { stayInField } from './window-leaving'

stayInField()

it('hides from a field that its window was left, unless a question has taken its focus meanwhile', () => {
  document.body.innerHTML = '<input id="date"><button>确定</button>'
  const [date, answer] = [document.querySelector('input')!, document.querySelector('button')!]
  date.focus()
  const heard: string[] = []
  for (const type of ['blur', 'focusout', 'focus', 'focusin']) date.addEventListener(type, () => heard.push(type))
  // These events don't bubble, but the listeners on the window hear them all the same, in the
  // capture phase and before those of the field.
  const hear = (...types: string[]) => types.forEach(type => date.dispatchEvent(new FocusEvent(type)))

  hear('blur', 'focusout')
  // The remembered field is forgotten only in a timeout, so the `focus` and `focusin` that follow
  // at once are still held back.
  window.dispatchEvent(new FocusEvent('focus'))
  hear('focus', 'focusin')
  expect(heard).toEqual([])

  hear('blur', 'focusout')
  // While the user is at another program, the browser tells nobody of a new focus.
  Object.defineProperty(document, 'activeElement', { value: answer, configurable: true })
  // The field is no longer the active element, so `leave` makes up for the two events that were
  // withheld. The first of them also clears the remembered field, which is why the later `focus`
  // and `focusin` get through.
  window.dispatchEvent(new FocusEvent('focus'))
  expect(heard).toEqual(['blur', 'focusout'])
  hear('focus', 'focusin')
  expect(heard).toHaveLength(4)
})
