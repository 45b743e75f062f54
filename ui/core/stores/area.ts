import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import type { Region } from '@/contract/platform/reference'
import { obtainRegionalInfo } from '../api/reference'
import { dataOf } from '../request/request'

export const useAreaStore = defineStore('area', () => {
  const region = shallowRef<Region[]>([])
  /** The request without an answer yet, shared by the fields of a form, which all ask at once. */
  let onTheWay: Promise<Region[] | null> | undefined

  /** Provinces with their cities, loaded once. */
  async function getRegion(): Promise<Region[]> {
    if (!region.value.length) {
      onTheWay ??= obtainRegionalInfo({ maxLevel: 2 }).then(dataOf).finally(() => onTheWay = undefined)
      // An answer may come without regions.
      region.value = await onTheWay ?? []
    }
    return region.value
  }

  return { region, getRegion }
})
