import { shallowRef } from 'vue'
import type { HotWord, HotWordType } from '@/contract/platform/content'
import { hotSearchList } from '@/ui/core/api/reference'
import { dataOf } from '@/ui/core/request/request'

/** Words that many users search for. */
export function useHotWords({ type, limit = 999 }: { type: HotWordType, limit?: number }) {
  const words = shallowRef<HotWord[]>([])
  // The request layer tells the user of a failure.
  hotSearchList({ wordType: type, pageSize: limit }).then(dataOf).then(({ list }) => { words.value = list ?? [] }).catch(() => undefined)
  return words
}
