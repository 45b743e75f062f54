/** While a Chinese word is being typed, Enter and Escape belong to the input method: they close no dialog and send no form. */
export function keepTypingKeys(): void {
  window.addEventListener('keydown', (event) => {
    // The old code is what Windows sends with the key that ends a word.
    if (event.isComposing || event.keyCode === 229) event.stopImmediatePropagation()
  }, true)
}

/**
 * An Enter is for what had the focus as it went down. It doesn't press what took the focus since, such as the button of
 * a question that it has raised itself. Held, it only adds lines to a text: a button would be pressed over and over.
 */
export function keepEnterInPlace(): void {
  let place: Element | null = null

  for (const type of ['keydown', 'keypress', 'keyup'] as const) {
    window.addEventListener(type, (event) => {
      if (event.key !== 'Enter') return
      if (type === 'keydown' && !event.repeat) place = document.activeElement
      else if (type === 'keyup') place = null
      else if (document.activeElement !== place || event.repeat && !hasLines(place)) {
        event.preventDefault()
        event.stopImmediatePropagation()
      }
    }, true)
  }
}

const hasLines = (field: Element | null) => field?.matches('textarea') || (field as HTMLElement | null)?.isContentEditable

/** In the list of a standard cascading choice, Escape would hide it without telling its field, which then takes no notice of the next press or click. */
export function tellCascader(): void {
  window.addEventListener('keydown', (event) => {
    const field = document.querySelector<HTMLElement>('.el-cascader [aria-expanded=true]')
    if (event.key !== 'Escape' || !field || !(event.target as Element).closest('.el-cascader__dropdown')) return
    event.stopImmediatePropagation()
    field.focus()
    field.dispatchEvent(new KeyboardEvent('keydown', event))
  }, true)
}
