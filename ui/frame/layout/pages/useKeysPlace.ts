import { useEventListener } from '@vueuse/core'
import { onActivated, watch, type Ref } from 'vue'
import { OPENS_WITH_FOCUS } from '@/ui/core/input/opens-with-focus'

/** Text fields, and iframes, which may hold some. */
const WRITTEN = `iframe, :read-write:not(${OPENS_WITH_FOCUS})`

/** The bars that lead from page to page. */
const WAYS = '.tags-view, .tool-row'

/** A user who comes back to a page by a click on a tab or on "后退" goes on writing where they had stopped. */
export function useKeysPlace(shown: Readonly<Ref<boolean>>): void {
  let place: ReturnType<typeof placeOfKeys>
  /** The place that gets the focus back when an open panel closes. */
  let lent: typeof place
  /** Whether the last press was on the page itself, not on what is around all pages. */
  let isHere = true
  let isOnWay = false
  let tab: HTMLElement | null = null

  useEventListener(window, ['pointerdown', 'keydown'], ({ type, target }: Event) => {
    const hit = target as Element
    // A message box only asks whether the page may be left.
    if (hit.closest('.el-message-box')) return
    isOnWay = type === 'pointerdown' && Boolean(hit.closest(WAYS))
    tab = isOnWay ? hit.closest<HTMLElement>('[role=tab]') : null
    if (!shown.value) return
    const wasHere = isHere
    isHere = isOfPage(hit)
    if (isHere) lent = undefined
    const now = placeOfKeys(type === 'pointerdown')
    // The way to another page may take several clicks, such as in the menu: what had the focus before the first one counts.
    if (now || isHere || wasHere) place = now
  }, { capture: true })

  // The click has ended a Chinese word that was still being typed, and its line was drawn anew: the caret is looked up again.
  watch(shown, (isShown) => {
    if (!isShown && place) place.selection = selectionIn(place.field) ?? place.selection
  }, { flush: 'sync' })

  function giveBack() {
    if (!place) return
    const { field, selection, caret } = place
    field.focus({ preventScroll: true })
    if (selection) getSelection()?.setBaseAndExtent(...selection)
    // If the field rounded its number when it was left, the caret's former place is gone, and it stays at the end.
    if (caret && field.value.startsWith(caret.before)) field.setSelectionRange(caret.start, caret.before.length)
  }

  // A moment later, since a dialog that comes back with the page takes the focus first.
  onActivated(() => isOnWay && setTimeout(giveBack))
  // Tabs can't be dragged: whoever tries stays on the page. If the tab kept the focus, the next Backspace would close the page.
  useEventListener(window, ['pointerup', 'pointercancel'], ({ type, target }: Event) => {
    if (!shown.value || !tab || (type === 'pointerup' && tab.contains(target as Node))) return
    tab.blur()
    giveBack()
  })
  // Closing the tab may be called off, and a tool may only open a panel. Question and panel later return the focus to what had it before: so the field gets it back first.
  useEventListener(window, 'click', ({ target, detail }) => {
    if (!shown.value || !detail || !(target as Element).closest('.tags-view .is-active .is-icon-close, .tool-row button')) return
    giveBack()
    lent = place
  }, { capture: true })
  // After a field in a panel had the focus, the caret would come back in the first line of a rich text.
  useEventListener(window, 'focusin', ({ target }) => {
    if (lent?.selection && target === lent.field) getSelection()?.setBaseAndExtent(...lent.selection)
  })
}

/** A page's dialogs stand outside the frame, which is `#app`. */
const isOfPage = (element: Element) => !element.closest('#app') || Boolean(element.closest('main'))

/** The caret's place is noted only if it rests: a key that is being pressed may still move it. */
function placeOfKeys(isCaretAtRest: boolean) {
  const field = document.activeElement as HTMLInputElement | null
  if (!field?.matches(WRITTEN) || !isOfPage(field)) return
  return { field, selection: selectionIn(field), caret: isCaretAtRest ? caretIn(field) : undefined }
}

/** Some kinds of fields don't tell where their caret is. */
function caretIn({ selectionStart: start, selectionEnd, value }: HTMLInputElement) {
  return typeof start === 'number' ? { start, before: value.slice(0, selectionEnd!) } : undefined
}

function selectionIn(field: HTMLElement) {
  const { anchorNode, anchorOffset, focusNode, focusOffset } = getSelection()!
  return field.isContentEditable && focusNode && field.contains(anchorNode) ? [anchorNode!, anchorOffset, focusNode, focusOffset] as const : undefined
}
