// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { spareSecondClicks } from './second-clicks'

spareSecondClicks()

let done = ''

/** The next control stands in the place of the one before. */
function show(name: string, disabled = false, className = '') {
  document.body.innerHTML = `<button class="${className}"></button>`
  const button = document.querySelector('button')!
  button.disabled = disabled
  button.addEventListener('click', () => { done += name })
}

/** `count` is the system's. Without a button, the bare page is pressed. */
function press(count: number) {
  const button = document.querySelector('button')
  const target = button ?? document.body
  target.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  if (button?.disabled) return
  for (const type of ['mousedown', 'mouseup', 'click']) target.dispatchEvent(new MouseEvent(type, { bubbles: true, cancelable: true, detail: count }))
}

beforeEach(() => { done = '' })

it('takes quick presses for one, also where the system counts anew after three', () => {
  show('a')
  for (const count of [1, 2, 3, 1, 2]) press(count)
  show('b')
  for (const count of [3, 1, 3]) press(count)
  expect(done).toBe('a')
})

it('leaves each press to a button that says so', () => {
  show('a', false, 'every-click')
  for (const count of [1, 2, 3, 1, 2]) press(count)
  expect(done).toBe('aaaaa')
})

it('takes presses that the system tells apart for several', () => {
  for (const name of 'abcde') {
    show(name)
    press(1)
  }
  expect(done).toBe('abcde')
})

it('waits for the first press that can be heard', () => {
  show('a', true)
  press(1)
  document.querySelector('button')!.disabled = false
  for (const count of [2, 3, 1]) press(count)
  expect(done).toBe('a')
})

it('hears the next press on a button that wasn\'t there yet, and takes those that follow for the same', () => {
  document.body.innerHTML = ''
  press(1)
  show('a')
  for (const count of [2, 3, 1, 2]) press(count)
  expect(done).toBe('a')
})

it('takes what a press has disabled for pressed', () => {
  show('a')
  press(1)
  show('b', true)
  press(2)
  document.querySelector('button')!.disabled = false
  for (const count of [3, 1]) press(count)
  expect(done).toBe('a')
})
