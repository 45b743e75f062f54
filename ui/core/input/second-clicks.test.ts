// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { spareSecondClicks } from './second-clicks'

// The listeners are added once and keep their state between tests: a test's first press may
// continue the series of the test before.
spareSecondClicks()

/**
 * The names of the buttons that heard a click, in order: "aaaaa" is one button heard five times.
 */
let done = ''

/** Puts a new button in the place of the one before. */
function show(name: string, disabled = false, className = '') {
  document.body.innerHTML = `<button class="${className}"></button>`
  const button = document.querySelector('button')!
  button.disabled = disabled
  button.addEventListener('click', () => { done += name })
}

/** `count` is what the system makes of the click: the first, second or third of a series. Without a button, the bare page is pressed. */
function press(count: number) {
  const button = document.querySelector('button')
  const target = button ?? document.body
  // Sent to a disabled button, too, which is how `spareSecondClicks` learns of a press in vain;
  // the mouse events after it are left out there.
  target.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }))
  if (button?.disabled) return
  // `detail` has to be set, since an event with 0 passes as a click of the keyboard. The
  // coordinates stay at 0, so no press counts as moved.
  for (const type of ['mousedown', 'mouseup', 'click']) target.dispatchEvent(new MouseEvent(type, { bubbles: true, cancelable: true, detail: count }))
}

beforeEach(() => { done = '' })

it('takes quick presses for one, also where the system counts anew after three', () => {
  show('a')
  for (const count of [1, 2, 3, 1, 2]) press(count)
  show('b')
  // These are presses 6, 7 and 8 of the series. The seventh has a `detail` of 1, but 7 % 3 is 1,
  // so it is taken for the system's new count and not for a new beginning. The series still
  // belongs to "a", which makes all three stray.
  for (const count of [3, 1, 3]) press(count)
  expect(done).toBe('a')
})

it('lets a button of the class "every-click" hear each press', () => {
  show('a', false, 'every-click')
  for (const count of [1, 2, 3, 1, 2]) press(count)
  expect(done).toBe('aaaaa')
})

it('lets each new button hear a press that the system calls a first one, however quickly they come', () => {
  for (const name of 'abcde') {
    show(name)
    // From "b" on, this is press 2 of a series with a `detail` of 1. As 2 % 3 isn't 1, it begins a
    // new series and sets the count back to 1, so the same holds for the next button.
    press(1)
  }
  expect(done).toBe('abcde')
})

it('lets a button that was disabled at the first press hear the next one, and no more', () => {
  show('a', true)
  press(1)
  document.querySelector('button')!.disabled = false
  for (const count of [2, 3, 1]) press(count)
  expect(done).toBe('a')
})

it('lets a button that comes after the first press hear the second one, and none that follow quickly', () => {
  document.body.innerHTML = ''
  // The series now belongs to the body, which contains the later button but is no control. So the
  // second press isn't stray, and counts as the first one heard.
  press(1)
  show('a')
  for (const count of [2, 3, 1, 2]) press(count)
  expect(done).toBe('a')
})

it('lets a button that the first press has disabled hear none of the same series once it is enabled again', () => {
  show('a')
  press(1)
  show('b', true)
  // The series has been heard by "a" already, so the disabled "b" doesn't take its place, and
  // later presses on "b" are stray.
  press(2)
  document.querySelector('button')!.disabled = false
  for (const count of [3, 1]) press(count)
  expect(done).toBe('a')
})
