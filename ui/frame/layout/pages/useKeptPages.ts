import { computed, markRaw, shallowRef, watch, type Component } from 'vue'
import { useRouter, type RouteLocationNormalizedLoaded } from 'vue-router'
import type { Page } from '@/ui/core/page'
import { isEditMap } from '@/ui/core/stores/edit-marks'
import { useTagsViewStore } from '@/ui/core/stores/tags-view'
import KeptPageShell from './KeptPage.vue'

/** A screen with all that was done in it. */
interface KeptPage {
  /** What its own parts know of it. */
  page: Page
  path: string
  /** What the screen was opened for, where its route says which query key names that. */
  record: string
  /** Of the screen's component: it must be the name of an open tab for the page to be kept. */
  name?: string
  /** Each page has a component of its own around it, since pages are kept and dropped by component. */
  shell: Component & { name: string }
}

const LOCK = '/lock'

let count = 0

/** The pages behind the open tabs, one a path; what is done in one of them stays there while it is kept. */
export function useKeptPages() {
  const tags = useTagsViewStore()
  const { currentRoute } = useRouter()

  const kept = shallowRef<KeptPage[]>([])
  const shown = shallowRef<KeptPage>()
  /** The page that the lock hides stays whatever its name. */
  const underLock = shallowRef<KeptPage>()

  const mayStay = ({ path, name }: KeptPage) =>
    tags.views.some(view => view.path === path) && tags.views.some(view => view.name === name)

  function pageFor({ path, matched, meta }: RouteLocationNormalizedLoaded, record: string): KeptPage {
    const screen = matched.at(-1)?.components?.default
    const made: KeptPage = {
      page: { path, name: meta.name, shown: computed(() => shown.value === made) },
      path,
      record,
      name: screen && 'name' in screen ? screen.name : undefined,
      shell: markRaw({ ...KeptPageShell, name: `page ${++count}` }),
    }
    return made
  }

  function show(route: RouteLocationNormalizedLoaded) {
    // The frame itself is about to go.
    if (route.matched.length < 2) return
    const left = shown.value
    const before = [...kept.value, underLock.value].find(page => page?.path === route.path)
    const record = recordOf(route) || before?.record || ''
    shown.value = before?.record === record ? before : pageFor(route, record)
    underLock.value = route.path === LOCK ? left : undefined
    kept.value = [...kept.value.filter(page => page.path !== route.path), shown.value].filter(mayStay)
  }

  /** Every page starts anew, the others when they are shown next. */
  function renew() {
    kept.value = []
    if (shown.value) shown.value = pageFor(currentRoute.value, shown.value.record)
    kept.value = [shown.value].filter(page => page !== undefined).filter(mayStay)
  }

  watch(currentRoute, show, { immediate: true, flush: 'sync' })

  // At once: a tab that is closed and opened again in one go starts with a new page.
  watch(() => tags.views.map(view => view.path), (open) => {
    kept.value = kept.value.filter(mayStay)
    for (const path of isEditMap.keys()) if (!open.includes(path)) isEditMap.delete(path)
  }, { flush: 'sync' })

  const alive = computed(() => [...kept.value, shown.value, underLock.value].flatMap(page => page ? [page.shell.name] : []))

  return { shown, alive, renew }
}

function recordOf({ meta, query }: RouteLocationNormalizedLoaded): string {
  return meta.record ? String(query[meta.record] ?? '') : ''
}
