/** What the library lays over a table's lines, 3 px to either side. */
export const LINES = '.docx-table-divider-handle, .docx-table-edge-handle-right, .docx-table-row-divider-handle'

/** A table's line moves if it is dragged this far, in pixels: a shorter way is a click. */
const DRAG = 4

/** On a table's lines, clicks and marking work as in the text beside them, unless a line is dragged. */
export function writeOnLines(place: HTMLElement): void {
  place.addEventListener('pointerdown', (press) => {
    const line = press.target as HTMLElement
    if (!press.isTrusted || !line.matches(LINES)) return
    // A right click puts the caret there, too: its menu would otherwise delete the row where the caret stood before.
    if (press.button === 2) place.querySelector('.docx-pages')?.dispatchEvent(new PointerEvent(press.type, press))
    if (press.button) return
    press.stopPropagation()
    // The browser would take the focus away from the text.
    press.preventDefault()
    const [across, along] = line.matches('.docx-table-row-divider-handle') ? ['clientY', 'clientX'] as const : ['clientX', 'clientY'] as const
    const distance = (event: PointerEvent, axis: typeof across) => Math.abs(event[axis] - press[axis])
    const held = new AbortController()
    let isInText = false

    function handToText(event: PointerEvent) {
      const copy = new PointerEvent(event.type, event)
      // No hand is steady: who marks words along a line would slip into the cells on its other side.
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
      // The library would remove the line from below the mouse once the mouse leaves it.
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
