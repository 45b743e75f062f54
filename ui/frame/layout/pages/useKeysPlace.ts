import { useEventListener } from '@vueuse/core'
import { onActivated, watch, type Ref } from 'vue'
import { OPENS_WITH_FOCUS } from '@/ui/core/input/opens-with-focus'

/** What can be written in, or may hold what can. */
const WRITTEN = `iframe, :read-write:not(${OPENS_WITH_FOCUS})`

/** Lead from page to page. */
const WAYS = '.tags-view, .tool-row'

/** Who comes back to a page by a click on a tab or on "后退" goes on writing where he was as he turned to something else. */
export function useKeysPlace(shown: Readonly<Ref<boolean>>): void {
  let place: ReturnType<typeof placeOfKeys>
  /** The one that an open panel gives the keys back to. */
  let lent: typeof place
  /** Whether the last press was on the page itself, not on what is around all pages. */
  let isHere = true
  let isOnWay = false
  let tab: HTMLElement | null = null

  useEventListener(window, ['pointerdown', 'keydown'], ({ type, target }: Event) => {
    const hit = target as Element
    // It asks whether the page may be left.
    if (hit.closest('.el-message-box')) return
    isOnWay = type === 'pointerdown' && Boolean(hit.closest(WAYS))
    tab = isOnWay ? hit.closest<HTMLElement>('[role=tab]') : null
    if (!shown.value) return
    const wasHere = isHere
    isHere = isOfPage(hit)
    if (isHere) lent = undefined
    const now = placeOfKeys(type === 'pointerdown')
    // The way to another page may take several clicks, such as in the menu: the first one has taken the keys.
    if (now || isHere || wasHere) place = now
  }, { capture: true })

  // The press has ended a Chinese word that was still open: its line is drawn anew, with the caret in it.
  watch(shown, (isShown) => {
    if (!isShown && place) place.selection = selectionIn(place.field) ?? place.selection
  }, { flush: 'sync' })

  function giveBack() {
    if (!place) return
    const { field, selection, caret } = place
    field.focus({ preventScroll: true })
    if (selection) getSelection()?.setBaseAndExtent(...selection)
    // A number that was rounded as it was left has its caret behind the decimals.
    if (caret && field.value.startsWith(caret.before)) field.setSelectionRange(caret.start, caret.before.length)
  }

  // A dialog that comes back with the page takes the keys first.
  onActivated(() => isOnWay && setTimeout(giveBack))
  // Tabs can't be dragged: whoever tries stays here, and the tab would close its page at the next Backspace.
  useEventListener(window, ['pointerup', 'pointercancel'], ({ type, target }: Event) => {
    if (!shown.value || !tab || (type === 'pointerup' && tab.contains(target as Node))) return
    tab.blur()
    giveBack()
  })
  // Its user may stay after all, or only opens a panel, which gives the keys back to what has them now.
  useEventListener(window, 'click', ({ target, detail }) => {
    if (!shown.value || !detail || !(target as Element).closest('.tags-view .is-active .is-icon-close, .tool-row button')) return
    giveBack()
    lent = place
  }, { capture: true })
  // A field in the panel has taken the caret out of a document, which would begin anew at its first line.
  useEventListener(window, 'focusin', ({ target }) => {
    if (lent?.selection && target === lent.field) getSelection()?.setBaseAndExtent(...lent.selection)
  })
}

/** Its dialogs stand outside the frame. */
const isOfPage = (element: Element) => !element.closest('#app') || Boolean(element.closest('main'))

/** A key that is going down may still move the caret. */
function placeOfKeys(isCaretAtRest: boolean) {
  const field = document.activeElement as HTMLInputElement | null
  if (!field?.matches(WRITTEN) || !isOfPage(field)) return
  return { field, selection: selectionIn(field), caret: isCaretAtRest ? caretIn(field) : undefined }
}

/** Some kinds of fields tell none. */
function caretIn({ selectionStart: start, selectionEnd, value }: HTMLInputElement) {
  return typeof start === 'number' ? { start, before: value.slice(0, selectionEnd!) } : undefined
}

function selectionIn(field: HTMLElement) {
  const { anchorNode, anchorOffset, focusNode, focusOffset } = getSelection()!
  return field.isContentEditable && focusNode && field.contains(anchorNode) ? [anchorNode!, anchorOffset, focusNode, focusOffset] as const : undefined
}
