import { defineStore } from 'pinia'
import { shallowReactive } from 'vue'
import type { DictCode, DictNode } from '@/contract/platform/reference'
import { getDictByCode } from '../api/reference'
import { dataOf } from '../request/request'

type Code = DictCode | string
type Found = Record<string, DictNode | undefined>

export const useDictStore = defineStore('dict', () => {
  const dicts = shallowReactive<Found>({})

  /** One dictionary, or several by their codes. Each is asked for once. */
  function getDict(code: Code): Promise<DictNode | undefined>
  function getDict(codes: Code[]): Promise<Found>
  async function getDict(asked: Code | Code[]) {
    const codes = [asked].flat()
    const missing = codes.filter(code => !dicts[code])
    if (missing.length) {
      const found = dataOf(await getDictByCode(missing))
      for (const [code, root] of Object.entries(found)) dicts[code] = withoutEmptyLists(root)
    }
    return Array.isArray(asked) ? Object.fromEntries(codes.map(code => [code, dicts[code]])) : dicts[asked]
  }

  return { dicts, getDict }
})

/** Pickers offer a next level wherever they find a list. */
function withoutEmptyLists({ subNodeList, ...node }: DictNode): DictNode {
  return subNodeList?.length ? { ...node, subNodeList: subNodeList.map(withoutEmptyLists) } : node
}
