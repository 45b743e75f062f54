import { xor } from 'lodash-es'
import { computed, reactive, shallowRef } from 'vue'
import { useDictStore } from '@/ui/core/stores/dict'
import type { Option } from './criterion'

/** Any number of the categories that projects fall into. */
export function useCategories(initial: string[]) {
  const categories = shallowRef<Option[]>([])
  const chosen = shallowRef(initial)

  /** The request layer tells of a failure. */
  async function load() {
    if (categories.value.length) return
    const root = await useDictStore().getDict('projBuildType').catch(() => undefined)
    // Set only where something has come: a change, even from nothing to nothing, starts a search.
    if (root?.subNodeList) categories.value = root.subNodeList.map(({ showName, nodeVal }) => ({ label: showName, value: nodeVal }))
  }

  function clearValue() {
    if (chosen.value.length) chosen.value = []
  }

  return reactive({
    title: '项目分类', load,
    options: computed(() => [{ label: '全部', value: '' }, ...categories.value]),
    label: computed(() => chosen.value.flatMap(value => categories.value.find(category => category.value === value)?.label ?? [])),
    isChosen: (value: string) => value ? chosen.value.includes(value) : !chosen.value.length,
    choose: (value: string) => value ? chosen.value = xor(chosen.value, [value]) : clearValue(),
    getValue: () => chosen.value,
    clearValue,
  })
}
