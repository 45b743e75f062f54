import { computed, reactive, shallowRef } from 'vue'
import type { Region } from '@/contract/platform/reference'
import { useAreaStore } from '@/ui/core/stores/area'
import type { Option } from './criterion'

const optionOf = ({ regionName, regionCode }: Region): Option => ({ label: regionName, value: regionCode })

/** The filter by region: whole provinces, or some of their cities. The cities of one chosen province are shown. */
export function useRegions() {
  const tree = shallowRef<Region[]>([])
  /** Always replaced as a whole: it counts as a change, too, when another province's cities are shown. */
  const state = shallowRef<{ chosen: Map<string, string[]>, shown?: string }>({ chosen: new Map() })

  const regionOf = (code?: string) => tree.value.find(({ regionCode }) => regionCode === code)
  const citiesOf = (code?: string) => regionOf(code)?.subNodeList ?? []

  function clearValue() {
    if (state.value.chosen.size) state.value = { chosen: new Map() }
  }

  function chooseProvince(code: string) {
    if (!code) return clearValue()
    const { shown } = state.value
    const chosen = new Map(state.value.chosen)
    if (code === shown) chosen.delete(code)
    else chosen.set(code, chosen.get(code) ?? [])
    state.value = { chosen, shown: code === shown ? undefined : code }
  }

  const chosenHere = () => state.value.chosen.get(state.value.shown ?? '') ?? []

  function chooseCity(code: string) {
    const { chosen, shown = '' } = state.value
    if (!code && !chosenHere().length) return
    const all = citiesOf(shown).map(({ regionCode }) => regionCode)
    const cities = code ? all.filter(city => chosenHere().includes(city) !== (city === code)) : []
    // If all cities of a province are chosen, the province counts as a whole.
    state.value = { chosen: new Map(chosen).set(shown, cities.length < all.length ? cities : []), shown }
  }

  function namesOf([province, chosen]: [string, string[]]): string[] {
    const regions = chosen.length ? citiesOf(province).filter(({ regionCode }) => chosen.includes(regionCode)) : [regionOf(province)]
    return regions.flatMap(region => region?.regionName ?? [])
  }

  /** Loads the regions. The request layer tells the user of a failure. */
  async function load() {
    const regions = await useAreaStore().getRegion().catch(() => undefined)
    // The list is left alone if nothing has come: any change starts a search, even from one empty list to another.
    if (regions?.length) tree.value = regions
  }

  return reactive({
    title: '所在地区', load,
    options: computed(() => [{ label: '全部', value: '' }, ...tree.value.map(optionOf)]),
    isChosen: (code: string) => code ? state.value.chosen.has(code) : !state.value.chosen.size,
    isOpen: (code: string) => code === state.value.shown,
    choose: chooseProvince,
    cities: {
      options: computed(() => {
        const cities = citiesOf(state.value.shown)
        return cities.length > 1 ? [{ label: '全省', value: '' }, ...cities.map(optionOf)] : []
      }),
      isChosen: (code: string) => code ? chosenHere().includes(code) : !chosenHere().length,
      choose: chooseCity,
    },
    label: computed(() => [...state.value.chosen].flatMap(namesOf)),
    getValue: () => [...state.value.chosen.keys(), ...[...state.value.chosen.values()].flat()],
    clearValue,
  })
}
