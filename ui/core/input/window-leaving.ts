/**
 * A user who goes to another program leaves the window, not the field. But the browser tells the field that it has lost
 * the focus, and at the return that it has it again: what opens with the focus would open then, and take a click meant
 * for something else.
 */
export function stayInField(): void {
  /** The field that had the focus when the window was left. */
  let field: HTMLInputElement | undefined

  for (const type of ['blur', 'focusout'] as const) {
    window.addEventListener(type, (event) => {
      const { target } = event
      if (target instanceof HTMLInputElement && target === document.activeElement) {
        field = target
        event.stopImmediatePropagation()
      } else if (target === field) {
        field = undefined
      }
    }, true)
  }

  for (const type of ['focus', 'focusin'] as const) {
    window.addEventListener(type, (event) => {
      if (event.target === field) event.stopImmediatePropagation()
      if (event.target !== event.currentTarget) return
      // Where a question or the like has taken the focus meanwhile, the browser hasn't told the field.
      if (field && field !== document.activeElement) leave(field)
      // The window hears of the return right before its field.
      setTimeout(() => field = undefined)
    }, true)
  }
}

function leave(field: HTMLInputElement) {
  const relatedTarget = document.activeElement
  field.dispatchEvent(new FocusEvent('blur', { relatedTarget }))
  field.dispatchEvent(new FocusEvent('focusout', { relatedTarget, bubbles: true }))
}

/**
 * The browser tells a field that it has changed before it ends the Chinese word that is still open there. The standard input
 * would write its old text over the word, never hear of the end, and take no notice of what is typed from then on.
 */
export function endWordFirst(): void {
  /** The field with a Chinese word that is still being typed. */
  let field: EventTarget | null = null
  window.addEventListener('compositionstart', ({ target }) => field = target, true)
  window.addEventListener('compositionend', () => field = null, true)

  window.addEventListener('change', (event) => {
    const { target } = event
    if (!target || target !== field) return
    event.stopImmediatePropagation()
    setTimeout(() => {
      // The browser doesn't tell that the word has ended where a new text has taken its place.
      if (target === field) target.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }))
      target.dispatchEvent(new Event('change', { bubbles: true }))
    })
  }, true)
}
