import type { IJodit } from 'jodit/types/types'
import { beginLine } from './behind-table'

/** Who has written elsewhere meanwhile presses a button for where the caret was last in this text, or for its end. Returns what leads there. */
export function keepLastPlace(editor: IJodit): () => void {
  const { s, editor: text } = editor
  let last: Range | undefined
  editor.e.on('blur', () => last = s.isInsideArea ? s.range.cloneRange() : undefined, { top: true })

  return () => {
    if (s.isFocused() || editor.o.readonly || !editor.isEditorMode()) return
    s.focus()
    const end = text.lastElementChild
    // Another text has taken the place of the one that it was in.
    if (last && last.startContainer !== text) s.selectRange(last)
    else if (end?.matches('table')) beginLine(editor, end)
    else if (end) s.setCursorIn(end)
    // What is undone later leads back to it.
    editor.e.fire('internalUpdate')
  }
}
