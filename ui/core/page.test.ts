// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import { catchUpWith, providePage } from './page'

vi.mock('./router/router', () => ({}))
afterEach(() => void vi.useRealTimers())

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
    await nextTick()
    vi.setSystemTime(Date.now() + after)
    shown.value = true
    await nextTick()
    return act.mock.calls.length
  }
  return { moves, act, comeBack }
}

it('catches up at once or at the next showing, and once more after a failure', async () => {
  const { moves, act, comeBack } = list()
  moves.value++
  await nextTick()
  expect(act).not.toHaveBeenCalled()
  act.mockResolvedValueOnce(false)
  for (const times of [1, 2, 2]) expect(await comeBack()).toBe(times)
  moves.value++
  await nextTick()
  expect(act).toHaveBeenCalledTimes(3)
})

it('catches up at a return when it has not for a minute', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { act, comeBack } = list()
  expect(await comeBack(60_000)).toBe(0)
  expect(await comeBack(1)).toBe(1)
  expect(await comeBack(60_000)).toBe(1)
  act.mockResolvedValueOnce(false)
  expect(await comeBack(1)).toBe(2)
  expect(await comeBack()).toBe(3)
  expect(await comeBack()).toBe(3)

  expect(await list({ lasting: Infinity }).comeBack(3_600_000)).toBe(0)
})

it('does it the first time, too, and once more where that has failed', async () => {
  const { act, comeBack } = list({ immediate: true })
  expect(act).not.toHaveBeenCalled()
  act.mockResolvedValueOnce(false)
  for (const times of [1, 2, 2]) expect(await comeBack()).toBe(times)
})
