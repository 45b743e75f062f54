const before = /^[\s\p{Cf}]+/u
const after = /[\s\p{Cf}]+$/u

/** Nobody sees blanks around the text of one line, but rules, searches and limits of length count them. */
export function dropPastedBlanks(): void {
  window.addEventListener('paste', (event) => {
    const { target } = event
    if (!(target instanceof HTMLInputElement)) return
    const pasted = event.clipboardData?.getData('text') ?? ''
    const { value, selectionStart, selectionEnd } = target
    const isFirst = !value.slice(0, selectionStart ?? 0).trim()
    const isLast = !value.slice(selectionEnd ?? value.length).trim()
    const text = pasted.replace(isFirst ? before : '', '').replace(isLast ? after : '', '')
    if (text === pasted) return
    event.preventDefault()
    // Unlike a new value, this can be undone and keeps to the field's length.
    document.execCommand('insertText', false, text)
  })
}
