import type { IJodit } from 'jodit/types/types'

/** A caret behind a table that stands last has no line of its own: what is typed there may get before the table. */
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

/** A pasted table leaves the caret among its rows, where a picture or a second table would get before it, too. */
export function leavePastedTable(editor: IJodit) {
  const { startContainer } = editor.s.range
  const place = startContainer instanceof Element ? startContainer : startContainer.parentElement
  const table = place?.closest('td, th, table')
  if (!table?.matches('table')) return
  const next = table.nextElementSibling
  if (next && !next.matches('table')) editor.s.setCursorIn(next, true)
  else beginLine(editor, table)
}

function beginLine(editor: IJodit, table: Element) {
  const line = editor.createInside.element('p')
  line.append(editor.createInside.element('br'))
  table.after(line)
  editor.s.setCursorIn(line)
}
