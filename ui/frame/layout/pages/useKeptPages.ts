import { computed, markRaw, nextTick, shallowRef, watch, type Component } from 'vue'
import { useRouter, type RouteLocationNormalizedLoaded } from 'vue-router'
import { VERSION_ENT } from '@/ui/core/constants/editions'
import { isInFrame, strayAnswers, type Page } from '@/ui/core/page'
import { isEditMap } from '@/ui/core/stores/edit-marks'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'
import { useUserStore } from '@/ui/core/stores/user'
import KeptPageShell from './KeptPage.vue'

/** A screen with all that was done in it. */
interface KeptPage extends Page {
  /** The record that the screen was opened for, if its route says which query key names that. */
  record: string
  /** Gone as soon as another page is shown, unless something is edited there. */
  fresh: boolean
  /** Each page has a component of its own around it, since pages are kept and dropped by component. */
  shell: Component & { name: string }
}

const LOCK = '/lock'

let count = 0

/** The pages behind the open tabs, one for each path; what is done in one of them stays there while its tab is open. */
export function useKeptPages() {
  const tags = useTagsViewStore()
  const user = useUserStore()
  const { currentRoute } = useRouter()

  /** The pages that are kept for a return, and the one on display. */
  const pages = shallowRef<KeptPage[]>([])
  const current = shallowRef<KeptPage>()
  /** The page that the lock screen hides, which is kept in any case. */
  const underLock = shallowRef<KeptPage>()
  const making = shallowRef(false)

  const mayStay = (page: KeptPage) =>
    page === underLock.value || (!page.fresh || isEditMap.has(page.path)) && tags.views.some(view => view.path === page.path)

  function show(route: RouteLocationNormalizedLoaded) {
    if (!isInFrame(route)) return
    if (route.path !== LOCK) underLock.value = undefined
    else if (current.value?.path !== LOCK) underLock.value = current.value

    const known = pages.value.find(page => page.path === route.path)
    const page = known && isFor(known, route) ? known : make(route)
    current.value = page
    pages.value = [...pages.value.filter(other => other.path !== route.path && mayStay(other)), page]
  }

  /** A new page is drawn only once the one that it replaces has gone, since that may still reset things that both use. */
  function make(route: RouteLocationNormalizedLoaded): KeptPage {
    making.value = true
    void nextTick(() => making.value = false)
    const { path, meta } = route
    const page: KeptPage = {
      path,
      name: meta.name,
      shown: computed(() => current.value === page && isInFrame(currentRoute.value)),
      frames: '#frames',
      record: recordOf(route),
      fresh: meta.fresh ?? false,
      shell: markRaw({ ...KeptPageShell, name: `page ${++count}` }),
    }
    return page
  }

  /** Whether the route takes the place of another record's page. */
  function replacesPage(route: RouteLocationNormalizedLoaded): boolean {
    return pages.value.some(page => page.path === route.path && !isFor(page, route))
  }

  /** Every page starts anew: the one on display at once, the others when they are shown next. */
  function renew() {
    pages.value = []
    show(currentRoute.value)
  }

  /**
   * For pages whose content may be wrong: they start anew, unless something is edited there. The page on display is hidden
   * for a moment, since a page that isn't made anew loads its content again only as it is shown.
   */
  async function reload(paths: Set<string>) {
    strayAnswers.value++
    pages.value = pages.value.filter(({ path }) => !paths.has(path) || isEditMap.has(path))
    current.value = undefined
    await nextTick()
    show(currentRoute.value)
  }

  watch(currentRoute, show, { immediate: true, flush: 'sync' })

  // At once: a tab that is closed and opened again in one go starts with a new page.
  watch(() => tags.views.map(view => view.path), (open, before) => {
    const closed = before.filter(path => !open.includes(path))
    pages.value = pages.value.filter(page => !closed.includes(page.path))
  }, { flush: 'sync' })

  // Pages may show projects of the former company, which aren't for those who work for another one now.
  watch(() => user.enterpriseInfo.entId, (_, before) => {
    if (before && user.belongVersion === VERSION_ENT) pages.value = pages.value.filter(page => page.path === '/desktop')
  }, { flush: 'sync' })

  return {
    shown: computed(() => making.value ? undefined : current.value),
    alive: computed(() => [...new Set([...pages.value, current.value])].flatMap(page => page ? [page.shell.name] : [])),
    replacesPage,
    renew,
    reload,
  }
}

function isFor({ record }: KeptPage, route: RouteLocationNormalizedLoaded): boolean {
  const wanted = recordOf(route)
  return record === wanted || !wanted && !!route.meta.keepsRecord
}

function recordOf({ meta, query }: RouteLocationNormalizedLoaded): string {
  return meta.record ? String(query[meta.record] ?? '') : ''
}
