/** A standard select keeps Escape to itself, also when its list is closed: then the key is the dialog's. */
export function passEscape(press: KeyboardEvent): void {
  if (press.key !== 'Escape' || !(press.target as Element).matches('[role=combobox][aria-expanded=false]')) return
  press.stopPropagation()
  press.currentTarget!.dispatchEvent(new KeyboardEvent('keydown', press))
}
