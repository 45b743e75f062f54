import type { Editor } from '@docx-editor.dev/core'

/** The document where a look was copied, until something else is copied or may have been. */
let source: HTMLElement | undefined

const forget = () => { source = undefined }
for (const type of ['copy', 'cut']) addEventListener(type, forget, true)
addEventListener('blur', forget)
addEventListener('focusin', ({ target }) => source?.contains(target as Node) || forget())

/** As in WPS, Ctrl+Shift+C copies the look of the marked words, and Ctrl+Shift+V applies it. Without a copied look, Ctrl+Shift+V pastes mere text. */
export function paintFormats(place: HTMLElement, editor: Editor): void {
  place.addEventListener('keydown', (event) => {
    const { ctrlKey, metaKey, shiftKey, altKey, target } = event
    if (!(ctrlKey || metaKey) || !shiftKey || altKey || !(target as HTMLElement).isContentEditable) return
    const key = event.key.toLowerCase()
    if (key === 'c') {
      event.preventDefault()
      if (editor.exec({ type: 'copyFormatting' }).ok) source = place
    } else if (key === 'v' && source === place) {
      event.preventDefault()
      editor.exec({ type: 'pasteFormatting' })
    }
  }, true)
  // Copying by the menu causes no copy event.
  place.addEventListener('click', ({ target }) => (target as Element).closest('[data-slot="edit.copy"], [data-slot="edit.cut"]') && forget(), true)
}
