import type { IJodit } from 'jodit/types/types'
import { beginLine } from './behind-table'

/** A button of the editor is for the place where the caret was last in this text, or for its end, also after its user has written elsewhere. Returns what leads there. */
export function keepLastPlace(editor: IJodit): () => void {
  const { s, editor: text } = editor
  let last: Range | undefined
  editor.e.on('blur', () => last = s.isInsideArea ? s.range.cloneRange() : undefined, { top: true })

  return () => {
    if (s.isFocused() || editor.o.readonly || !editor.isEditorMode()) return
    s.focus()
    const end = text.lastElementChild
    // A range that begins at the text as a whole has lost its place: another text has been put in since.
    if (last && last.startContainer !== text) s.selectRange(last)
    else if (end?.matches('table')) beginLine(editor, end)
    else if (end) s.setCursorIn(end)
    // Undoing leads back to this place later.
    editor.e.fire('internalUpdate')
  }
}
