/** While a Chinese word is being typed, Enter and Escape belong to the input method: they close no dialog and send no form. */
export function keepTypingKeys(): void {
  window.addEventListener('keydown', (event) => {
    // The old code is what Windows sends with the key that ends a word.
    if (event.isComposing || event.keyCode === 229) event.stopImmediatePropagation()
  }, true)
}
