/** A standard select keeps Escape to itself, even if its list is closed. In that case the dialog has to get the key. */
export function passEscape(press: KeyboardEvent): void {
  if (press.key !== 'Escape' || !(press.target as Element).matches('[role=combobox][aria-expanded=false]')) return
  press.stopPropagation()
  press.currentTarget!.dispatchEvent(new KeyboardEvent('keydown', press))
}
