/**
 * Who goes to another program leaves the window, not the field. The browser tells the field of both: what opens with the
 * focus would open at the return, and take the click that was meant for something else.
 */
export function stayInField(): void {
  /** What had the keys when the window was left. */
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
      // The browser tells nobody what a question or the like took the keys from meanwhile.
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
