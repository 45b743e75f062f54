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
  /** What the screen was opened for, where its route says which query key names that. */
  record: string
  /** Gone as soon as another page is shown, unless something is edited there. */
  fresh: boolean
  /** Each page has a component of its own around it, since pages are kept and dropped by component. */
  shell: Component & { name: string }
}

const LOCK = '/lock'

let count = 0

/** The pages behind the open tabs, one a path; what is done in one of them stays there while its tab is open. */
export function useKeptPages() {
  const tags = useTagsViewStore()
  const user = useUserStore()
  const { currentRoute } = useRouter()

  /** Those that a visit may come back to, the one on display among them. */
  const pages = shallowRef<KeptPage[]>([])
  const current = shallowRef<KeptPage>()
  /** The page that the lock hides stays in any case. */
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

  /** A new page waits until the one that it replaces has gone, with all that this one puts back on its way out. */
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

  /** Every page starts anew, the others when they are shown next. */
  function renew() {
    pages.value = []
    show(currentRoute.value)
  }

  /**
   * For pages whose content may be wrong: they start anew, unless something is edited there. The page on display is left
   * for a moment, since pages that stay load their content again when they are shown next.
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

  // Pages with one company's projects are not for who works for the next company.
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
