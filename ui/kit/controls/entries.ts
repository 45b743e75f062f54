import type { DictCode } from '@/contract/platform/reference'
import { useAreaStore } from '@/ui/core/stores/area'
import { useDictStore } from '@/ui/core/stores/dict'

/*
 * What a field of a form or a search needs to choose from the service's own lists:
 *
 *     { prop: 'cityCode', label: '发布城市', ...cityField() }
 */

interface TreeNames {
  value: string
  label: string
  /** Provinces and categories can be chosen too, not only what lies at the end. */
  checkStrictly?: boolean
}

const tree = (list: () => Promise<object[] | undefined>, names: TreeNames, attrs?: object) => ({
  type: 'cascader' as const,
  ...options(list),
  // The value is that of the chosen entry alone, without the entries above it.
  attrs: { ...attrs, props: { children: 'subNodeList', emitPath: false, ...names } },
})

const options = (list: () => Promise<object[] | undefined>) => ({
  request: async () => ({ data: await list() }),
  requestDataKey: 'data',
})

const entries = async (code: DictCode) => (await useDictStore().getDict(code))?.subNodeList

/** The code of a city, or with `anyLevel` of a province. */
export const cityField = ({ anyLevel = false } = {}) =>
  tree(() => useAreaStore().getRegion(), { value: 'regionCode', label: 'regionName', checkStrictly: anyLevel })

/** The value of one of a dictionary's entries. */
export const dictField = (code: DictCode) =>
  ({ type: 'select' as const, ...options(() => entries(code)), props: { value: 'nodeVal', label: 'showName' } })

/** The `nodeValPath` of an entry at any depth of a dictionary. */
export const dictTreeField = (code: DictCode) =>
  tree(() => entries(code), { value: 'nodeValPath', label: 'showName', checkStrictly: true }, { showAllLevels: false })
