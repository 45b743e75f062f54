/** What the library lays over a table's lines, 3 px to either side. */
export const LINES = '.docx-table-divider-handle, .docx-table-edge-handle-right, .docx-table-row-divider-handle'

/** Whoever drags a line that far moves it: a shorter way is a click. */
const DRAG = 4

/** On the lines of a table, one writes and marks as beside them, unless a line is dragged. */
export function writeOnLines(place: HTMLElement): void {
  place.addEventListener('pointerdown', (press) => {
    const line = press.target as HTMLElement
    if (!press.isTrusted || !line.matches(LINES)) return
    // This press puts the caret there, too: the mouse's menu would otherwise delete the row of the cell that was filled before.
    if (press.button === 2) place.querySelector('.docx-pages')?.dispatchEvent(new PointerEvent(press.type, press))
    if (press.button) return
    press.stopPropagation()
    // The browser would take the keys away from the text.
    press.preventDefault()
    const [across, along] = line.matches('.docx-table-row-divider-handle') ? ['clientY', 'clientX'] as const : ['clientX', 'clientY'] as const
    const distance = (event: PointerEvent, axis: typeof across) => Math.abs(event[axis] - press[axis])
    const held = new AbortController()
    let isInText = false

    function handToText(event: PointerEvent) {
      const copy = new PointerEvent(event.type, event)
      // No hand is steady: what is marked along a line would reach into the cells behind it.
      if (distance(event, across) < DRAG) Object.defineProperty(copy, across, { value: press[across] })
      place.querySelector('.docx-pages')?.dispatchEvent(copy)
    }

    function follow(event: PointerEvent) {
      // The events that are handed to the text come by here, too.
      if (!event.isTrusted) return
      const isRelease = event.type === 'pointerup'
      const [aside, ahead] = [distance(event, across), distance(event, along)]
      if (!isInText && !isRelease && aside >= DRAG && aside >= ahead) {
        held.abort()
        line.dispatchEvent(new PointerEvent(press.type, press))
        return
      }
      // The library would take the line away from below the mouse once that leaves it.
      event.stopPropagation()
      if (!isInText && !isRelease && ahead < DRAG) return
      if (!isInText) handToText(press)
      isInText = true
      handToText(event)
      if (isRelease) held.abort()
    }

    for (const type of ['pointermove', 'pointerup'] as const) addEventListener(type, follow, { capture: true, signal: held.signal })
    addEventListener('pointercancel', () => held.abort(), { capture: true, signal: held.signal })
  }, true)
}
