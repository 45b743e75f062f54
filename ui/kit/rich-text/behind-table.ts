import type { IJodit } from 'jodit/types/types'

/** Behind a table at the end of the text the caret has no line: what is typed there may get before the table. */
export function beginBehindTable(editor: IJodit, event: MouseEvent | KeyboardEvent) {
  const text = editor.editor
  const table = text.lastElementChild
  if (editor.o.readonly || !table?.matches('table')) return
  const { startContainer, startOffset } = editor.s.range
  const isBehind = 'clientY' in event
    ? event.target === text && event.clientY > table.getBoundingClientRect().top
    : startContainer === text && startOffset === text.childNodes.length
  if (isBehind) beginLine(editor, table)
}

/** A pasted table leaves the caret in its last cell or among its rows, so that what is typed next would get into the table or before it. */
export function leavePastedTables(editor: IJodit) {
  let older: Element[] = []
  editor.e.on('beforePaste', () => {
    older = [...editor.editor.querySelectorAll('table')]
  })
  editor.e.on('afterPaste', () => {
    const { startContainer } = editor.s.range
    const place = startContainer instanceof Element ? startContainer : startContainer.parentElement
    const table = place?.closest('table')
    if (!table || older.includes(table)) return
    const next = table.nextElementSibling
    if (next && !next.matches('table')) editor.s.setCursorIn(next, true)
    else beginLine(editor, table)
  })
}

export function beginLine(editor: IJodit, table: Element) {
  const line = editor.createInside.element('p')
  line.append(editor.createInside.element('br'))
  table.after(line)
  editor.s.setCursorIn(line)
}
