import { isFirstClick } from '../button/isFirstClick'

const presses = ['mousedown', 'click'] as const

/** For what opens or closes at a click: the second of two quick ones was meant for what was there. It presses nothing in its place, and marks no word. */
export function spareSecondClick(): void {
  function hear(press: MouseEvent) {
    if (isFirstClick(press)) return presses.forEach(name => document.removeEventListener(name, hear, true))
    press.preventDefault()
    press.stopPropagation()
  }
  presses.forEach(name => document.addEventListener(name, hear, true))
}
