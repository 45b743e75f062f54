import { defineStore } from 'pinia'
import { shallowReactive } from 'vue'
import type { DictCode, DictNode } from '@/contract/platform/reference'
import { getDictByCode } from '../api/reference'
import { dataOf } from '../request/request'

type Code = DictCode | string
type Found = Record<string, DictNode | undefined>

export const useDictStore = defineStore('dict', () => {
  const dicts = shallowReactive<Found>({})
  /** Requests without an answer yet, shared by the fields of a form, which all ask at once. */
  const onTheWay: Record<string, Promise<void> | undefined> = {}

  /** One dictionary, or several by their codes. Each is asked for once. */
  function getDict(code: Code): Promise<DictNode | undefined>
  function getDict(codes: Code[]): Promise<Found>
  async function getDict(asked: Code | Code[]) {
    const codes = [asked].flat()
    const missing = codes.filter(code => !dicts[code] && !onTheWay[code])
    if (missing.length) {
      const loading = load(missing)
      for (const code of missing) onTheWay[code] = loading
    }
    await Promise.all(codes.map(code => onTheWay[code]))
    return Array.isArray(asked) ? Object.fromEntries(codes.map(code => [code, dicts[code]])) : dicts[asked]
  }

  async function load(codes: Code[]): Promise<void> {
    try {
      // The answer, or some of its dictionaries, may have come without data.
      const found: Found = dataOf(await getDictByCode(codes)) ?? {}
      for (const [code, root] of Object.entries(found)) if (root) dicts[code] = withoutEmptyLists(root)
    } finally {
      for (const code of codes) onTheWay[code] = undefined
    }
  }

  return { dicts, getDict }
})

/** Pickers offer a next level wherever they find a list, even an empty one. */
function withoutEmptyLists({ subNodeList, ...node }: DictNode): DictNode {
  return subNodeList?.length ? { ...node, subNodeList: subNodeList.map(withoutEmptyLists) } : node
}
