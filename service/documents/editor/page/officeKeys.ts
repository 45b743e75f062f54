import type { Editor } from '@docx-editor.dev/core'

/** Keys that mean something else to the library than to Word, WPS or the system. */
export function followOffice(place: HTMLElement, editor: Editor): void {
  place.addEventListener('keydown', (event) => {
    const { ctrlKey, metaKey, shiftKey, altKey, key, target } = event
    if (!(target as HTMLElement).isContentEditable) return
    // Cmd+M minimises a window of macOS.
    if (metaKey && key.toLowerCase() === 'm') event.stopPropagation()
    if (metaKey || altKey) return
    // The browser cuts by Shift+Delete.
    if (key === 'Delete' && shiftKey && !ctrlKey && editor.can({ type: 'cut' }).ok) event.stopPropagation()
    // With Ctrl, too, the arrows up and down go by lines, and not to the document's beginning or end.
    if (ctrlKey && /^Arrow(Up|Down)$/.test(key)) {
      event.preventDefault()
      event.stopPropagation()
      target!.dispatchEvent(new KeyboardEvent('keydown', { key, shiftKey, bubbles: true, cancelable: true }))
    }
  }, true)
}
