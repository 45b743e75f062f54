// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { useMarking } from './useMarking'

/**
 * `vi.mock` is moved above the imports, so the functions its factory uses have to be hoisted as
 * well.
 */
const { success, warning } = vi.hoisted(() => ({ success: vi.fn(), warning: vi.fn() }))
// The path has to be the very one that `useMarking` imports, or the real message component would
// be called.
vi.mock('element-plus/es/components/message/index.mjs', () => ({ ElMessage: { success, warning } }))

const answer = (data: unknown, code = 0) => Promise.resolve({ code, message: '', data })

// `told` holds the success texts first and the warnings second. A refusal is shown only up to its
// first "，", so 已达上限，请先清理 becomes 已达上限.
it.each([
  { name: 'a star', word: '收藏', reply: () => answer({ code: 0 }), marked: true, told: [['收藏成功'], []] },
  { name: 'a refusal inside the data', word: '收藏', reply: () => answer({ code: 1000, message: '已达上限，请先清理' }), marked: false, told: [[], ['已达上限']] },
  { name: 'a star without a word on it', word: '收藏', reply: () => answer(null), marked: false, told: [[], []] },
  { name: 'a follow', word: '关注', reply: () => answer(null), marked: true, told: [['关注成功'], []] },
  { name: 'an accepted code that is no success', word: '关注', reply: () => answer({}, 2001), marked: false, told: [[], []] },
  { name: 'a failure', word: '关注', reply: () => Promise.reject(new Error('refused')), marked: false, told: [[], []] },
] as const)('sets the mark and shows a message that fits the answer: $name', async ({ word, reply, marked, told }) => {
  // The mocks are shared by all rows, so calls from the row before would otherwise be counted too.
  success.mockClear()
  warning.mockClear()
  const mark = ref(false)
  const { busy, toggle } = useMarking(word, { id: () => 1, marked: mark, request: reply })
  await toggle()
  expect([mark.value, busy.value]).toEqual([marked, false])
  expect([success, warning].map(({ mock }) => mock.calls.flat())).toEqual(told)
})

it('sends one click at a time, and only for a record that is there, and never marks the next record', async () => {
  const shown = ref<number>()
  const mark = ref(false)
  const request = vi.fn(() => answer({ code: 0 }))
  const { toggle } = useMarking('收藏', { id: () => shown.value, marked: mark, request })
  await toggle()
  expect(request).not.toHaveBeenCalled()
  shown.value = 1
  // Left unawaited so that `busy` is still set when the second click comes, which therefore sends
  // nothing.
  const first = toggle()
  await toggle()
  // The record changes while the request runs. The reply is a success, but `toggle` compares the
  // ids afterwards and leaves the mark alone.
  shown.value = 2
  await first
  expect([request.mock.calls, mark.value]).toEqual([[[1, 1]], false])
})
