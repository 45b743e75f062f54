import { LINES } from './tableLines'

/** Whoever double-clicks beside or below a text begins to write there. Otherwise the nearest word would be marked, and the next letter would replace it. */
export function writeBesideText(editor: HTMLElement): void {
  let press = { x: 0, y: 0 }
  let before: Range | undefined
  editor.addEventListener('pointerdown', ({ x, y }) => {
    press = { x, y }
    const selection = getSelection()!
    before = selection.rangeCount ? selection.getRangeAt(0).cloneRange() : undefined
  }, true)
  editor.addEventListener('dblclick', ({ target, x, y }) => {
    const selection = getSelection()!
    if (!before || selection.isCollapsed || !(target as Element).closest(`.docx-pages, ${LINES}`)) return
    const isDrag = Math.hypot(x - press.x, y - press.y) > 4
    if (isDrag || document.elementsFromPoint(x, y).some(each => each.matches('.docx-line'))) return
    selection.removeAllRanges()
    selection.addRange(before)
    // Tells the library at once: its next drawing would otherwise mark the word again.
    document.dispatchEvent(new Event('selectionchange'))
  })
}
