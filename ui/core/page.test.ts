// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import { atEachShowing, catchUpWith, comebacks, providePage } from './page'

// `page.ts` needs the router only for a caller without a page around it. Each test provides a
// page, so an empty module will do.
vi.mock('./router/router', () => ({}))
afterEach(() => void vi.useRealTimers())

/**
 * Mounts a part that uses `catchUpWith` inside a page that isn't on display yet. It takes two
 * components, because a component can't inject what it provides itself. `act` succeeds unless a
 * test has it answer `false` once.
 */
function list(ways?: Parameters<typeof catchUpWith>[2]) {
  const shown = ref(false)
  const moves = ref(0)
  const act = vi.fn(async () => true)
  const rows = defineComponent(() => {
    catchUpWith(moves, act, ways)
    return () => ''
  })
  mount(defineComponent(() => {
    providePage({ path: '/list', shown })
    return () => h(rows)
  }))

  async function comeBack(after = 0) {
    shown.value = false
    // Without this pause, hiding and showing would fall into one run of the watcher, which would
    // see no change.
    await nextTick()
    vi.setSystemTime(Date.now() + after)
    shown.value = true
    await nextTick()
    // The calls since the list was made, not only those of this return.
    return act.mock.calls.length
  }
  return { moves, act, comeBack }
}

it('loads anew after a change, at once or at the next showing, and once more after a failure', async () => {
  const { moves, act, comeBack } = list()
  moves.value++
  await nextTick()
  expect(act).not.toHaveBeenCalled()
  act.mockResolvedValueOnce(false)
  // The first return calls `act` because the value has changed. That call fails and sets
  // `goodUntil` to 0, so the second return calls it again although no time has passed. The third
  // finds fresh data.
  for (const times of [1, 2, 2]) expect(await comeBack()).toBe(times)
  moves.value++
  await nextTick()
  expect(act).toHaveBeenCalledTimes(3)
})

it('loads anew at a return to the page when it hasn\'t for a minute', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { act, comeBack } = list()
  // Exactly 60,000 ms are still within the time, as `goodUntil` is compared with `<=`. One more
  // millisecond makes the data stale, and the call then starts a new minute, which the next line
  // uses up to its end.
  expect(await comeBack(60_000)).toBe(0)
  expect(await comeBack(1)).toBe(1)
  expect(await comeBack(60_000)).toBe(1)
  act.mockResolvedValueOnce(false)
  expect(await comeBack(1)).toBe(2)
  expect(await comeBack()).toBe(3)
  expect(await comeBack()).toBe(3)

  expect(await list({ lasting: Infinity }).comeBack(3_600_000)).toBe(0)
})

it('loads anew when its user comes back to the client after a minute: at once on display, and at the next showing behind another tab', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const front = list()
  const behind = list()
  const lasting = list({ lasting: Infinity })
  // Only these two are put on display; `behind` stays hidden until the end.
  await Promise.all([front.comeBack(), lasting.comeBack()])
  // Each pair holds the minutes that pass and the calls that `front` has made by then. After 1
  // minute the data is just good enough; after 5 more it is stale, is loaded, and is stale again 5
  // minutes later.
  for (const [minutes, times] of [[1, 0], [5, 1], [5, 2]]) {
    vi.setSystemTime(Date.now() + minutes * 60_000)
    comebacks.value++
    await nextTick()
    expect([front, behind, lasting].map(({ act }) => act.mock.calls.length)).toEqual([times, 0, 0])
  }
  // The returns missed while hidden add up to a single call, at the first showing.
  for (const times of [1, 1]) expect(await behind.comeBack()).toBe(times)
})

it('begins anew at each showing, and brings up to date in place what its user looks at', async () => {
  const [shown, moves] = [ref(true), ref(0)]
  const log: string[] = []
  const rows = defineComponent(() => {
    atEachShowing(() => log.push('anew'), moves, () => log.push('in place'))
    return () => ''
  })
  mount(defineComponent(() => {
    providePage({ path: '/home', shown })
    return () => h(rows)
  }))
  const steps = [() => comebacks.value++, () => moves.value++, () => shown.value = false, () => comebacks.value++, () => shown.value = true]
  for (const step of steps) {
    step()
    // Each step needs a run of the watcher to itself, or several changes would be answered by one
    // call.
    await nextTick()
  }
  // The first "anew" comes from the setup, where no earlier value of `shown` exists. The return to
  // the client while the page is hidden leaves no entry, and the showing after it begins anew
  // because `shown` was `false` before.
  expect(log).toEqual(['anew', 'in place', 'in place', 'anew'])
})

it('loads the first time, too, where asked to, and once more where that has failed', async () => {
  const { act, comeBack } = list({ immediate: true })
  // With `immediate`, `goodUntil` starts at 0, so the data is stale from the outset, but nothing
  // is loaded before the page is on display.
  expect(act).not.toHaveBeenCalled()
  act.mockResolvedValueOnce(false)
  for (const times of [1, 2, 2]) expect(await comeBack()).toBe(times)
})
