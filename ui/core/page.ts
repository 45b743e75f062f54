import { hasInjectionContext, inject, provide, ref, watch, type InjectionKey, type Ref } from 'vue'
import type { RouteLocationNormalizedLoaded } from 'vue-router'
import { useRouter } from './router/router'

/** A screen behind one of the tabs, as its own parts see it. */
export interface Page {
  readonly path: string
  /** The `name` in the route's `meta`. */
  readonly name?: string
  /** Whether the page is on display. Parts of it may come to life while it waits behind another tab. */
  readonly shown: Readonly<Ref<boolean>>
  /** Selector of the element that holds the page's iframes, which must stay loaded while the page waits behind other tabs. */
  readonly frames?: string
}

const key: InjectionKey<Page> = Symbol('page')

/** Called by the component around a page, for all parts of that page. */
export function providePage(page: Page): void {
  provide(key, page)
}

/** The page that the caller stands in; outside the frame the one on display. */
export function usePage(): Page {
  return (hasInjectionContext() ? inject(key, undefined) : undefined) ?? onDisplay()
}

/**
 * Goes up when the page on display is to be brought up to date for a user who was away from the client: every five minutes
 * while nobody moves, or else at the return.
 */
export const comebacks = ref(0)

/** Nobody is at the client. Toasts, which tell something only for a moment, wait for the return. */
export const away = ref(false)

/**
 * Does something now, or when the caller's page is first on display, and again at each return to it, or to the client; with
 * a value, also when that changes. `inPlace` takes the place of `act` where the page is on display already.
 */
export function atEachShowing(act: () => void, value?: Readonly<Ref<unknown>>, inPlace = act): void {
  watch([usePage().shown, () => value?.value, comebacks], ([shown], [before]) => { if (shown) (before ? inPlace : act)() }, { immediate: true })
}

/** Counts how often the service may have answered pages for another company. What the pages hold has to be loaded anew then, however fresh it is. */
export const strayAnswers = ref(0)

interface CatchingUp {
  /** How long what was loaded is good for, in milliseconds. */
  lasting?: number
  /** Also loads the first time, which is otherwise left to the caller. */
  immediate?: boolean
  /** Loads anew only at a return to the page, not to the client, since the service counts each load as a reader. */
  counted?: boolean
}

/**
 * Calls `act` when a value has changed: at once while the caller's page is on display, else at its next showing. Also at a
 * return to the page or to the client, if the last call was more than a minute ago: others have been at work meanwhile. If
 * `act` returns `false`, it has failed, and is called again at the next return.
 */
export function catchUpWith(value: Readonly<Ref<unknown>>, act: () => Promise<boolean>, { lasting = 60_000, immediate = false, counted = false }: CatchingUp = {}): void {
  const { shown } = usePage()
  let known: unknown = value.value
  let goodUntil = immediate ? 0 : Date.now() + lasting
  let newest: Promise<boolean> | undefined
  if (lasting < Infinity) watch(strayAnswers, () => { goodUntil = 0 }, { flush: 'sync' })
  watch([value, shown, () => counted || comebacks.value], async () => {
    const current = value.value
    if (!shown.value || (known === current && Date.now() <= goodUntil)) return
    known = current
    goodUntil = Date.now() + lasting
    const acting = newest = act()
    if (!await acting && acting === newest) goodUntil = 0
  }, { immediate })
}

/** `catchUpWith` without a value: acts only at a return after a minute. */
export function catchUp(act: () => Promise<boolean>, ways?: CatchingUp): void {
  catchUpWith(ref(), act, ways)
}

function onDisplay(): Page {
  const { path, meta } = useRouter().currentRoute.value
  return { path, name: meta.name, shown: ref(true) }
}

/** Whether the address is shown inside the client's frame, if only as an empty page, such as that of a group without a screen of its own. */
export function isInFrame({ matched }: RouteLocationNormalizedLoaded): boolean {
  return Boolean(matched[0]?.children.length)
}
