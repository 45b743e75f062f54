import { OPENS_WITH_FOCUS } from '@/ui/core/input/opens-with-focus'

/** A press on a scroll bar would hand the keys to the dialog around it, away from who is writing there. */
export function leaveKeys(press: MouseEvent): void {
  const block = press.target as HTMLElement
  const { left, top } = block.getBoundingClientRect()
  const x = press.clientX - left - block.clientLeft
  const y = press.clientY - top - block.clientTop
  // What stands within a line has no sizes, and a text field is to be written in.
  const isOnBar = block.clientWidth && (x >= block.clientWidth || y >= block.clientHeight) && !block.matches(':read-write')
  // An open calendar would go on lying over the fields that one scrolls to.
  if (isOnBar && !document.activeElement?.matches(OPENS_WITH_FOCUS)) press.preventDefault()
}
