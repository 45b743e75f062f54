import { xor } from 'lodash-es'
import { computed, reactive, shallowRef } from 'vue'
import { useDictStore } from '@/ui/core/stores/dict'
import type { Option } from './criterion'

/** The filter by project categories, of which several can be chosen. */
export function useCategories(initial: string[]) {
  const categories = shallowRef<Option[]>([])
  const chosen = shallowRef(initial)

  /** Loads the categories. The request layer tells the user of a failure. */
  async function load() {
    if (categories.value.length) return
    const root = await useDictStore().getDict('projBuildType').catch(() => undefined)
    // The list is left alone if nothing has come: any change starts a search, even from one empty list to another.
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
