/** Each is one thing to press, whatever it is drawn of at the moment. A wheel of times turns on beneath the mouse. */
const CONTROL = 'a, button, label, input, textarea, [role=button], [tabindex="0"], .el-switch, li:not(.el-time-spinner__item), .el-time-spinner__list, td, th'
/** Each opens something at a click, and would close it at the next. */
const OPENER = '.el-select__wrapper, .el-cascader, .el-sub-menu__title, [aria-haspopup]'

/** People double-click. The second press was meant for the control that the first one hit: on whatever has come in its place it does nothing. */
export function spareSecondClicks(): void {
  let pressed: Element | undefined
  let isStray = false
  let isSettled = false

  window.addEventListener('pointerdown', () => { isSettled = false }, true)

  for (const type of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) {
    window.addEventListener(type, (event) => {
      const target = event.target as Element
      // A drag may end elsewhere, and a label hands its click on: what the press was decides.
      // Carousels and the document editor keep its `mousedown` to themselves; then the click does.
      if (!isSettled) {
        isSettled = true
        // The lines of an icon are thinner than a hand is steady, and the document editor paints its text anew.
        if (event.detail < 2) pressed = target.closest(CONTROL) ?? target.closest('.el-icon, .editor-place') ?? target
        isStray = !pressed?.contains(target)
      }
      const closes = type === 'click' && event.detail > 1 && target.closest(OPENER)
      // The keyboard and scripts click without a press.
      if (!(isStray || closes) || !event.detail) return
      event.preventDefault()
      event.stopImmediatePropagation()
    }, true)
  }
}
