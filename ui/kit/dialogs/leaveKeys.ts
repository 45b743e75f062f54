import { OPENS_WITH_FOCUS } from '@/ui/core/input/opens-with-focus'

/** A press on a scroll bar would move the focus to the dialog around it, away from the field that somebody is writing in. */
export function leaveKeys(press: MouseEvent): void {
  const block = press.target as HTMLElement
  const { left, top } = block.getBoundingClientRect()
  const x = press.clientX - left - block.clientLeft
  const y = press.clientY - top - block.clientTop
  // An inline element has no `clientWidth`, and no scroll bar either. A press in a text field has to move the focus there.
  const isOnBar = block.clientWidth && (x >= block.clientWidth || y >= block.clientHeight) && !block.matches(':read-write')
  // A field with an open calendar does lose the focus: the calendar would go on lying over what one scrolls to.
  if (isOnBar && !document.activeElement?.matches(OPENS_WITH_FOCUS)) press.preventDefault()
}
