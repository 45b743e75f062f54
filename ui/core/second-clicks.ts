/** Each is one thing to press, whatever it is drawn of at the moment. */
const CONTROL = 'a, button, label, input, textarea, [role=button], [tabindex="0"], .el-switch, li, td'

/** People double-click. The second press was meant for the control that the first one hit: on whatever has come in its place it does nothing. */
export function spareSecondClicks(): void {
  let pressed: Element | undefined
  let isStray = false

  for (const type of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) {
    window.addEventListener(type, (event) => {
      // A drag may end elsewhere, and a label hands its click on: what the press was decides.
      if (type === 'mousedown') {
        const target = event.target as Element
        if (event.detail < 2) pressed = target.closest(CONTROL) ?? target
        isStray = !pressed?.contains(target)
      }
      // The keyboard and scripts click without a press.
      if (!isStray || !event.detail) return
      event.preventDefault()
      event.stopImmediatePropagation()
    }, true)
  }
}
