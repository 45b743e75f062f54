import { useEventListener } from '@vueuse/core'
import { onActivated, watch, type Ref } from 'vue'
import { OPENS_WITH_FOCUS } from '@/ui/core/opens-with-focus'

/** What can be written in, or may hold what can. */
const WRITTEN = `iframe, :read-write:not(${OPENS_WITH_FOCUS})`

/** Who comes back to a page by a click on the tabs goes on writing where he was as he turned to something else. */
export function useKeysPlace(shown: Readonly<Ref<boolean>>): void {
  let place: ReturnType<typeof placeOfKeys>
  /** Whether the last press was on the page itself, not on what is around all pages. */
  let isHere = true
  let isOnTabs = false
  let tab: HTMLElement | null = null

  useEventListener(window, ['pointerdown', 'keydown'], ({ type, target }: Event) => {
    const hit = target as Element
    // It asks whether the page may be left.
    if (hit.closest('.el-message-box')) return
    isOnTabs = type === 'pointerdown' && Boolean(hit.closest('.tags-view'))
    tab = isOnTabs ? hit.closest<HTMLElement>('[role=tab]') : null
    if (!shown.value) return
    const wasHere = isHere
    isHere = !hit.closest('#app') || Boolean(hit.closest('main'))
    // The way to another page may take several clicks, such as in the menu: the first one has taken the keys.
    if (isHere || wasHere) place = placeOfKeys()
  }, { capture: true })

  // The press has ended a Chinese word that was still open: its line is drawn anew, with the caret in it.
  watch(shown, (isShown) => {
    if (!isShown && place) place.selection = selectionIn(place.field) ?? place.selection
  }, { flush: 'sync' })

  function giveBack() {
    place?.field.focus({ preventScroll: true })
    if (place?.selection) getSelection()?.setBaseAndExtent(...place.selection)
  }

  // A dialog that comes back with the page takes the keys first.
  onActivated(() => isOnTabs && setTimeout(giveBack))
  // Tabs can't be dragged: whoever tries stays here, and the tab would close its page at the next Backspace.
  useEventListener(window, ['pointerup', 'pointercancel'], ({ type, target }: Event) => {
    if (!shown.value || !tab || (type === 'pointerup' && tab.contains(target as Node))) return
    tab.blur()
    giveBack()
  })
  // Its user may stay after all.
  useEventListener(window, 'click', ({ target }) => shown.value && (target as Element).closest('.tags-view .is-active .is-icon-close') && giveBack(), { capture: true })
}

function placeOfKeys() {
  const field = document.activeElement as HTMLElement | null
  return field?.matches(WRITTEN) ? { field, selection: selectionIn(field) } : undefined
}

/** A plain field knows its own. */
function selectionIn(field: HTMLElement) {
  const { anchorNode, anchorOffset, focusNode, focusOffset } = getSelection()!
  return field.isContentEditable && focusNode && field.contains(anchorNode) ? [anchorNode!, anchorOffset, focusNode, focusOffset] as const : undefined
}
