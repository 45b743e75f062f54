import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import type { Region } from '@/contract/platform/reference'
import { obtainRegionalInfo } from '../api/reference'
import { dataOf } from '../request/request'

export const useAreaStore = defineStore('area', () => {
  const region = shallowRef<Region[]>([])

  /** Provinces with their cities, loaded once. */
  async function getRegion(): Promise<Region[]> {
    if (!region.value.length) region.value = dataOf(await obtainRegionalInfo({ maxLevel: 2 }))
    return region.value
  }

  return { region, getRegion }
})
