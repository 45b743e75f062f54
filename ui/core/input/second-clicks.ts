/** Each is one thing to press, whatever it is drawn of at the moment. A wheel of times turns on beneath the mouse. */
const CONTROL = 'a, button, label, input, textarea, [role=button], [tabindex="0"], .el-switch, li:not(.el-time-spinner__item), .el-time-spinner__list, td, th'
/** Each opens something at a click, and would close it at the next. */
const OPENER = '.el-select__wrapper, .el-cascader, .el-sub-menu__title, [aria-haspopup], .jodit-toolbar-button:is([ref=styles], [ref=link], [ref=table])'
/** The lines of an icon are thinner than a hand is steady, and the document editor paints its text anew. */
const REDRAWN = '.el-icon, .editor-place'
const DISABLED = ':disabled, .is-disabled, [aria-disabled=true]'

/** Acts once, however often it is clicked quickly. People count their clicks on a button of class "every-click", and in these places. */
const ONCE = `${OPENER}, :is(button, [role=button]):not(.every-click, :is(.el-pagination, .el-picker-panel, .el-input-number, .document-editor, .jodit-container) *)`

/** The time within which systems count clicks as one series, in milliseconds. */
const QUICK = 500
/** No hand is steadier, in pixels. */
const SLACK = 4
/** Whoever marks something draws further. At the edge of a line less than this marks the whole of it. */
const MARKING = 8

/** Whether the press of the moment is the first that its control has heard. */
let isFirst: boolean | undefined

/** For what is no button: people double-click. The second click would undo the first, or do it again, also to the next entry of a list without keys. */
export const isFirstClick = ({ detail }: MouseEvent): boolean => !detail || (isFirst ?? detail < 2)

/**
 * People double-click. The second press was meant for the control that the first one hit: on whatever has come in its place it does nothing.
 * They mark texts, too: the click that ends a marking opens nothing.
 */
export function spareSecondClicks(): void {
  let last: PointerEvent | undefined
  /** How many presses have followed each other quickly. */
  let presses = 0
  /** What they are for. */
  let pressed: Element[] = []
  let isHeard = false
  /** What this press is for, though it can't hear it. */
  let deaf: Element[] | undefined
  let isStray = false
  let isSettled = false

  // A disabled button tells of its press by this alone.
  window.addEventListener('pointerdown', (event) => {
    const goesOn = last && event.timeStamp - last.timeStamp < QUICK && !isDrawn(last, event)
    presses = goesOn ? presses + 1 : 1
    last = event
    isSettled = false
    deaf = deafAt(event)
    // What the first press itself has disabled was pressed.
    if (!deaf || goesOn && isHeard) return
    pressed = deaf
    isHeard = false
  }, true)

  for (const type of ['mousedown', 'mouseup', 'click', 'dblclick'] as const) {
    window.addEventListener(type, (event) => {
      // The keyboard and scripts click without a press.
      if (!event.detail) return
      const target = event.target as Element
      // A drag may end elsewhere, and a label hands its click on: what the press was decides.
      // Carousels and the document editor keep its `mousedown` to themselves; then the click does.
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
        // The keys stay with what the first click has opened.
        event.preventDefault()
      } else if (type === 'click' && last && isDrawn(last, event, MARKING) && isMarked(target)) {
        event.preventDefault()
        // Menus that close at a click elsewhere listen on the window, too.
        event.stopPropagation()
      }
    }, true)
  }
}

const isDrawn = (from: MouseEvent, to: MouseEvent, slack = SLACK) => Math.hypot(to.clientX - from.clientX, to.clientY - from.clientY) > slack

/** A hand that is on its way to the next click marks a letter. Text fields keep their markings to themselves. */
function isMarked(target: Element): boolean {
  const marking = getSelection()
  return Boolean(marking && String(marking).length > 1 && marking.containsNode(target, true)) && !target.matches('input, textarea') && !(target as HTMLElement).isContentEditable
}

/** What was pressed in vain: it is disabled, or lies behind a veil while it loads. */
function deafAt({ target, clientX, clientY }: PointerEvent): Element[] | undefined {
  const hit = target as Element
  const disabled = hit.closest(DISABLED)
  // A button at the end of a disabled field may be alive.
  if (disabled && (hit.closest(CONTROL) ?? disabled).contains(disabled)) return [disabled]

  const isHere = (element: Element) => {
    const { left, right, top, bottom } = element.getBoundingClientRect()
    return left <= clientX && clientX < right && top <= clientY && clientY < bottom
  }
  // Where the veiled part is inert, the press hits what is around it.
  const veil = [...document.querySelectorAll('.el-loading-mask')].find(each => (each.contains(hit) || hit.contains(each)) && isHere(each))
  const beneath = veil && [...veil.parentElement!.querySelectorAll(`${CONTROL}, ${OPENER}`)].filter(isHere)
  // Where nothing is drawn yet, nothing can be mistaken for it.
  return beneath && (beneath.length ? beneath.filter(each => !beneath.some(other => other !== each && each.contains(other))) : [document.documentElement])
}
