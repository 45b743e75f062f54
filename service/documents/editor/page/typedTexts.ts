import type { Editor } from '@docx-editor.dev/core'

const LINES = /[\r\n]/

/** Keeps the lines of a phrase that an input method types at once, and two blanks as they are, of which macOS would make a full stop. */
export function readTypedTexts(place: HTMLElement, editor: Editor): void {
  let isBehindBlank = false
  const isInText = ({ target }: Event) => (target as HTMLElement).isContentEditable
  const paste = (text: string) => editor.exec({ type: 'pasteWithoutFormatting', text })

  function typeBlank(target: EventTarget) {
    // The system has marked the first blank, to replace it.
    if (!getSelection()!.isCollapsed) getSelection()!.collapseToEnd()
    target.dispatchEvent(new InputEvent('beforeinput', { inputType: 'insertText', data: ' ', bubbles: true, cancelable: true }))
  }

  place.addEventListener('pointerdown', () => { isBehindBlank = false }, true)
  place.addEventListener('keydown', ({ key }) => { isBehindBlank &&= key === ' ' }, true)
  place.addEventListener('beforeinput', (event) => {
    if (!isInText(event)) return
    const text = event.data ?? event.dataTransfer?.getData('text/plain') ?? ''
    const isTwoBlanks = isBehindBlank && /^[.。] $/.test(text)
    const isPhrase = /^insert(Composition)?Text$/.test(event.inputType) && LINES.test(text)
    isBehindBlank = isTwoBlanks || text === ' '
    if (!isTwoBlanks && !isPhrase) return
    event.preventDefault()
    event.stopPropagation()
    if (isTwoBlanks) typeBlank(event.target!)
    else if (event.cancelable) paste(text)
    // The input that ends a composition can't be prevented, and would break the lines on the screen. Without a caret, the browser has no place for it.
    else {
      getSelection()!.deleteFromDocument()
      getSelection()!.removeAllRanges()
    }
  }, true)
  place.addEventListener('compositionend', (event) => {
    if (!isInText(event) || !LINES.test(event.data)) return
    event.stopPropagation()
    event.target!.dispatchEvent(new CompositionEvent('compositionend', { data: '', bubbles: true }))
    paste(event.data)
  }, true)
}
