import { isFirstClick } from '../button/isFirstClick'

/** For what opens or closes at a click: the second of two quick ones was meant for what was there, and presses nothing in its place. */
export function spareSecondClick(): void {
  function hear(click: MouseEvent) {
    if (isFirstClick(click)) return document.removeEventListener('click', hear, true)
    click.preventDefault()
    click.stopPropagation()
  }
  document.addEventListener('click', hear, true)
}
