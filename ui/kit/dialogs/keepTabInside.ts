const STOPS = 'a[href], button, input, textarea, [tabindex]'

/** The standard dialog leads Tab from its last field back to the first. It doesn't notice where one of them is inert, and Tab would leave the dialog. */
export function keepTabInside(press: KeyboardEvent): void {
  const dialog = press.currentTarget as HTMLElement
  if (press.key !== 'Tab' || !dialog.querySelector('[inert]')) return
  press.preventDefault()
  press.stopPropagation()
  const stops = [...dialog.querySelectorAll<HTMLElement>(STOPS)]
    .filter(stop => stop.tabIndex >= 0 && !stop.matches(':disabled, [inert], [inert] *') && stop.checkVisibility({ visibilityProperty: true }))
  const at = stops.indexOf(document.activeElement as HTMLElement)
  stops.at(press.shiftKey ? Math.max(at, 0) - 1 : (at + 1) % stops.length)?.focus()
}
