import type { IJodit } from 'jodit/types/types'
import { beginLine } from './behind-table'

/** Buttons of the editor act where the caret was last in this text, or at its end, also after their user has written elsewhere. The returned function puts the caret there. */
export function keepLastPlace(editor: IJodit): () => void {
  const { s, editor: text } = editor
  let last: Range | undefined
  editor.e.on('blur', () => last = s.isInsideArea ? s.range.cloneRange() : undefined, { top: true })

  return () => {
    if (s.isFocused() || editor.o.readonly || !editor.isEditorMode()) return
    s.focus()
    const end = text.lastElementChild
    // If the range begins at the text's own element, another text has been put in since, and the former place is gone.
    if (last && last.startContainer !== text) s.selectRange(last)
    else if (end?.matches('table')) beginLine(editor, end)
    else if (end) s.setCursorIn(end)
    // Undoing a later change leads back to this place.
    editor.e.fire('internalUpdate')
  }
}
