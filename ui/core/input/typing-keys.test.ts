// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { assignKeys } from './typing-keys'

assignKeys()
// Letters count as typed outside of a field on the button, the read-only input and the checkbox,
// for none of these is `:read-write`. The select is exempt by name, the menu because it prevents
// the default of the letters.
document.body.innerHTML = '<button></button><select></select><input readonly><input type="checkbox"><menu tabindex="0"></menu>'
// Takes letters for itself, as the lists of the notices' editor do.
document.querySelector('menu')!.addEventListener('keydown', event => /^\w$/.test(event.key) && event.preventDefault())

/**
 * The clock of the tests in milliseconds. It runs on from case to case and is never set back.
 */
let now = 0
function tell(type: string, init: KeyboardEventInit) {
  const event = new KeyboardEvent(type, { ...init, bubbles: true, cancelable: true })
  // An event's own `timeStamp` is read-only and tells the real time. Replacing it lets a pause of
  // a minute pass at once.
  Object.defineProperty(event, 'timeStamp', { value: now })
  // `dispatchEvent` returns `false` if a listener has prevented the default, which here means that
  // the key presses nothing.
  return document.activeElement!.dispatchEvent(event)
}

/** A number lets time pass; "Control+" and "held " go before a key. Answers those keys that can press a button and were not kept from doing so. */
function press(steps: string[]): string[] {
  return steps.filter((step) => {
    // `void` makes the answer `undefined`, so that the filter drops steps that are no keys.
    if (/^\d+$/.test(step)) return void (now += Number(step))
    if (step === 'click') return void document.activeElement!.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
    const key = step.replace(/^(Control\+|held )/, '')
    const init = { key, keyCode: key === 'Process' ? 229 : 0, ctrlKey: step.startsWith('Control+') }
    const heard = [tell('keydown', init)]
    // Three repeats, a second apart, outlast the `PAUSE` of 2000 ms: a held blank must stay with
    // its word until it is released.
    for (let time = 0; step.startsWith('held ') && time < 3; time++) {
      now += 1000
      heard.push(tell('keydown', { ...init, repeat: true }))
    }
    heard.push(tell('keyup', init))
    // One event that gets through is enough to count as heard, so a key of the word has to be
    // stopped at `keydown`, at each repeat and at `keyup`.
    return /^( |Enter|Backspace)$/.test(key) && heard.some(Boolean)
  })
}

// Each case has its name, the selector of what has the focus, the steps, and the keys that get
// through. In the corrected word, both Backspaces before the blank are kept back, the second even
// after 3000 ms, as Backspace leaves the word open. The blank closes it, so the last Backspace is
// measured against `PAUSE`: 3000 is more than 2000, and it is heard.
it.each<[string, string, string[], string[]]>([
  ['a press alone', 'button', [' ', 'Enter'], [' ', 'Enter']],
  ['a word, its blank and an Enter', 'button', ['z', 'u', ' ', 'Enter'], []],
  ['a word whose letters an input method takes', 'button', ['Process', 'Process', ' '], []],
  ['the first blank, however late', 'button', ['z', '60000', ' ', 'Enter'], ['Enter']],
  ['a blank that is held', '[type=checkbox]', ['z', 'held  ', ' '], [' ']],
  ['a corrected word', 'button', ['z', 'Backspace', '3000', 'Backspace', ' ', 'Backspace'], ['Backspace']],
  ['a word that was left by a key', '[readonly]', ['z', 'Tab', ' ', 'z', 'ArrowDown', 'Enter', 'z', 'Escape', ' ', 'z', 'End', 'Enter', 'z', 'PageUp', 'Enter'], [' ', 'Enter', ' ', 'Enter', 'Enter']],
  ['a word that was left by a click', 'button', ['z', 'click', ' '], [' ']],
  ['keys of the client', 'button', ['Control+c', ' '], [' ']],
  ['a list that is searched by letters', 'select', ['z', ' ', 'Enter'], [' ', 'Enter']],
  ['an open list that takes letters by itself', 'menu', ['a', 'r', 'Enter'], ['Enter']],
])('lets a key press a button unless it belongs to a word that is being typed: %s', (_, place, steps, heard) => {
  document.querySelector<HTMLElement>(place)!.focus()
  // Makes the listeners forget a letter left over from the case before, since they live as long as
  // the test file.
  press(['click'])
  expect(press(steps)).toEqual(heard)
})
