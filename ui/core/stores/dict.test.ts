/*
 * Runs the dictionary store against a mocked request and checks what callers receive as well as
 * which codes were asked for. The recorded calls pile up during a test, so the closing assertion
 * of each test shows which lookups needed no request of their own. Both tests share the one mock.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { useDictStore } from './dict'

const getDictByCode = vi.hoisted(() => vi.fn())
vi.mock('../api/reference', () => ({ getDictByCode }))
vi.mock('../router/router', () => ({}))

const leaf = { nodeVal: '2', showName: '叶', nodeValPath: '1/2/' }
const tree = { nodeVal: '1', showName: '根', nodeValPath: '1/', subNodeList: [leaf] }
/**
 * The leaf comes with an empty list, which the store has to drop to match tree.
 */
const answered = { ...tree, subNodeList: [{ ...leaf, subNodeList: [] }] }

it('asks for each dictionary once and drops its empty levels', async () => {
  setActivePinia(createPinia())
  const { getDict } = useDictStore()
  getDictByCode.mockImplementation(async (codes: unknown[]) => ({ code: 0, data: Object.fromEntries(codes.map(code => [code, answered])) }))

  expect(await getDict(7)).toEqual(tree)
  expect(await getDict('7')).toEqual(tree)
  expect(await getDict([7, 'projBuildType', 6])).toEqual({ 7: tree, projBuildType: tree, 6: tree })
  // Both calls start before an answer: the second finds 8 on its way and requests only 9.
  expect(await Promise.all([getDict(8), getDict([8, 9])])).toEqual([tree, { 8: tree, 9: tree }])
  getDictByCode.mockResolvedValueOnce({ code: 12301, message: '请稍后', data: null })
  await expect(getDict('unknown')).rejects.toThrow('请稍后')
  getDictByCode.mockResolvedValueOnce({ code: 0, data: {} })
  // The refusal before was not remembered, so the same code is requested a second time.
  expect(await getDict('unknown')).toBeUndefined()
  expect(getDictByCode.mock.calls).toEqual([[[7]], [['projBuildType', 6]], [[8]], [[9]], [['unknown']], [['unknown']]])
})

it('asks again for a dictionary that came without data, but not for one that came with it', async () => {
  setActivePinia(createPinia())
  const { getDict } = useDictStore()
  // Removes the calls and the implementation left by the test above.
  getDictByCode.mockReset()
  for (const data of [null, { 7: null, 8: answered }, { 7: answered }]) getDictByCode.mockResolvedValueOnce({ code: 0, data })

  expect(await getDict(7)).toBeUndefined()
  expect(await getDict([7, 8])).toEqual({ 8: tree })
  // 8 was stored from the second answer, so only 7 is requested again.
  expect(await getDict([7, 8])).toEqual({ 7: tree, 8: tree })
  expect(getDictByCode.mock.calls).toEqual([[[7]], [[7, 8]], [[7]]])
})
