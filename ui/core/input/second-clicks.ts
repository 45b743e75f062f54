/** What counts as one control, even if its parts are drawn anew between two presses. In a time picker that is the whole wheel, since its times move beneath the mouse. */
const CONTROL = 'a, button, label, input, textarea, [role=button], [tabindex="0"], .el-switch, li:not(.el-time-spinner__item), .el-time-spinner__list, td, th'
/** Each opens something at a click, and would close it at the next. */
const OPENER = '.el-select__wrapper, .el-cascader, .el-sub-menu__title, [aria-haspopup], .jodit-toolbar-button:is([ref=styles], [ref=link], [ref=table])'
/** These count as one control each, too: the second click may miss an icon's thin line, or hit a text that the document editor has drawn anew. */
const REDRAWN = '.el-icon, .editor-place'
const DISABLED = ':disabled, .is-disabled, [aria-disabled=true]'

/** What acts only once, however often it is clicked quickly: a switch would otherwise turn back. Not so buttons of the class "every-click" and those in the places named here, where people mean each click. */
const ONCE = `${OPENER}, .el-switch, :is(button, [role=button]):not(.every-click, :is(.el-pagination, .el-picker-panel, .el-input-number, .document-editor, .jodit-container) *)`

/** The time within which systems count clicks as one series, in milliseconds. */
const QUICK = 500
/** A hand that clicks twice in one place moves up to this far, in pixels. */
const SLACK = 4
/** Whoever means to select text drags further than this, in pixels. At the edge of a line, a shorter drag selects the whole line by accident. */
const MARKING = 8

/** Whether the current press is the first that its control has heard. */
let isFirst: boolean | undefined

/** For what acts at a click, but is no button: the second click of a double click would undo the first or act again, in a list even on the entry that has moved up. */
export const isFirstClick = ({ detail }: MouseEvent): boolean => !detail || (isFirst ?? detail < 2)

/**
 * People double-click. The second press was meant for the control that the first one hit: on whatever has come in its place it does nothing.
 * They select text, too: the click that ends a selection opens nothing.
 */
export function spareSecondClicks(): void {
  let last: PointerEvent | undefined
  /** How many presses have followed each other quickly. */
  let presses = 0
  /** The controls that the present series of quick presses is for. */
  let pressed: Element[] = []
  let isHeard = false
  /** The controls that the latest press is for, where they are disabled or veiled and can't hear it. */
  let deaf: Element[] | undefined
  let isStray = false
  let isSettled = false

  // `pointerdown` is the only event that tells of a press on a disabled button.
  window.addEventListener('pointerdown', (event) => {
    const goesOn = last && event.timeStamp - last.timeStamp < QUICK && !isDrawn(last, event)
    presses = goesOn ? presses + 1 : 1
    last = event
    isSettled = false
    deaf = deafAt(event)
    // A button that the first press has disabled did hear that press.
    if (!deaf || goesOn && isHeard) return
    pressed = deaf
    isHeard = false
  }, true)

  for (const type of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) {
    window.addEventListener(type, (event) => {
      // The keyboard and scripts click without a press.
      if (!event.detail) return
      const target = event.target as Element
      // Whether a press counts is decided once for all its events: a drag may end elsewhere, and a label hands its click on to its field.
      // It is decided at `mousedown`, or at the click where a carousel or the document editor keeps `mousedown` to itself.
      if (!isSettled) {
        isSettled = true
        // Systems count to three, and call the fourth quick press a first one.
        const begins = event.detail < 2 && (presses === 1 || presses % 3 !== 1)
        if (begins) presses = 1
        isStray = !begins && !pressed.some(each => each.contains(target))
        // Whoever has pressed a bare place, where a list was still to come, hasn't pressed the button that stands there now.
        if (!isStray && !pressed.some(each => each.closest(`${CONTROL}, ${OPENER}, ${REDRAWN}`))) isHeard = false
        isFirst = begins || !isHeard && !deaf && !isStray
        if (begins || !isHeard) {
          pressed = deaf ?? [target.closest(CONTROL) ?? target.closest(REDRAWN) ?? target]
          isHeard = !deaf && !isStray
        }
      }
      const isAgain = !isFirst && target.closest(ONCE)
      if (isStray || isAgain && type === 'click') {
        event.preventDefault()
        event.stopImmediatePropagation()
      } else if (isAgain && type === 'mousedown' && !target.matches('input')) {
        // The focus stays with what the first click has opened.
        event.preventDefault()
      } else if (type === 'click' && last && isDrawn(last, event, MARKING) && isMarked(target)) {
        event.preventDefault()
        // Other listeners on the window still hear the click, such as menus that close at a click elsewhere.
        event.stopPropagation()
      }
    }, true)
  }
}

const isDrawn = (from: MouseEvent, to: MouseEvent, slack = SLACK) => Math.hypot(to.clientX - from.clientX, to.clientY - from.clientY) > slack

/** Whether the click has ended a selection of the page's text: more than the one letter that a moving hand selects by accident, and not in a text field. */
function isMarked(target: Element): boolean {
  const marking = getSelection()
  return Boolean(marking && String(marking).length > 1 && marking.containsNode(target, true)) && !target.matches('input, textarea') && !(target as HTMLElement).isContentEditable
}

/** What was pressed in vain: it is disabled, or lies behind a veil while it loads. */
function deafAt({ target, clientX, clientY }: PointerEvent): Element[] | undefined {
  const hit = target as Element
  const disabled = hit.closest(DISABLED)
  // A button at the end of a disabled field may still work.
  if (disabled && (hit.closest(CONTROL) ?? disabled).contains(disabled)) return [disabled]

  const isHere = (element: Element) => {
    const { left, right, top, bottom } = element.getBoundingClientRect()
    return left <= clientX && clientX < right && top <= clientY && clientY < bottom
  }
  // Where the veiled part is inert, the press hits what is around it.
  const veil = [...document.querySelectorAll('.el-loading-mask')].find(each => (each.contains(hit) || hit.contains(each)) && isHere(each))
  const beneath = veil && [...veil.parentElement!.querySelectorAll(`${CONTROL}, ${OPENER}`)].filter(isHere)
  // Where the veil covers no control yet, the next press is for whatever has come there.
  return beneath && (beneath.length ? beneath.filter(each => !beneath.some(other => other !== each && each.contains(other))) : [document.documentElement])
}
