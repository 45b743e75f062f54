/*
 * Joins the star of a record to the shared marking logic: the caller gives the id, a writable
 * `marked` and the request, and `reactive` unwraps the refs, so that `star.marked` is read without
 * `.value`.
 */
import { computed, reactive, type Ref } from 'vue'
import type { Id } from '@/contract/envelope'
import type { ResourceProduct } from '@/contract/platform/resources'
import { resourceCollectionOperation } from '@/ui/core/api/info-hub/library'
import { useMarking } from '@/ui/kit/useMarking'

/** Whether the record on display is starred, and how to change that. */
export interface Star {
  marked: boolean
  busy: boolean
  toggle: (click: MouseEvent) => unknown
}

export function useStar<Key extends Id>(marking: Parameters<typeof useMarking<Key>>[1]): Star {
  const { busy, toggle } = useMarking('收藏', marking)
  return reactive({ marked: marking.marked, busy, toggle })
}

export function useProductStar(product: Ref<ResourceProduct | undefined>): Star {
  return useStar({
    id: () => product.value?.prodId,
    marked: computed({
      get: () => !!product.value?.ifStar,
      // Puts a new object in place of the product, since a shallow ref doesn't notice a changed
      // field. `useRecord` also tells by the new object that its answer is out of date.
      set: ifStar => product.value &&= { ...product.value, ifStar },
    }),
    request: resourceCollectionOperation,
  })
}
