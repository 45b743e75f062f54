// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import { catchUpWith, providePage } from './page'

vi.mock('./router/router', () => ({}))

it('catches up at once or at the next showing, and once more after a failure', async () => {
  const shown = ref(false)
  const moves = ref(0)
  const act = vi.fn(async () => true)
  const list = defineComponent(() => {
    catchUpWith(moves, act)
    return () => ''
  })
  mount(defineComponent(() => {
    providePage({ path: '/list', shown })
    return () => h(list)
  }))

  moves.value++
  await nextTick()
  expect(act).not.toHaveBeenCalled()
  act.mockResolvedValueOnce(false)
  for (const times of [1, 2, 2]) {
    shown.value = true
    await nextTick()
    expect(act).toHaveBeenCalledTimes(times)
    shown.value = false
    await nextTick()
  }
  shown.value = true
  moves.value++
  await nextTick()
  expect(act).toHaveBeenCalledTimes(3)
})
