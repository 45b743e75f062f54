/** Nobody sees blanks around what is pasted into one line, but rules, searches and limits of length count them. */
export function dropPastedBlanks(): void {
  window.addEventListener('paste', (event) => {
    const text = event.clipboardData?.getData('text') ?? ''
    if (!(event.target instanceof HTMLInputElement) || text === text.trim()) return
    event.preventDefault()
    // Unlike a new value, this can be undone and keeps to the field's length.
    document.execCommand('insertText', false, text.trim())
  })
}
