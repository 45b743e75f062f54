const before = /^[\s\p{Cf}]+/u
const after = /[\s\p{Cf}]+$/u

/** In a field of one line nobody sees the blanks around a pasted text, but rules, searches and limits of length count them. */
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
    // Unlike setting `value`, this can be undone and respects the field's `maxlength`.
    document.execCommand('insertText', false, text)
  })
}
