import { omitBy, isNil } from 'lodash-es'
import { reactive, ref } from 'vue'
import type { FillData } from '@/contract/documents/fill-data'
import { getBidInformation, saveBidFillingContent } from '@/ui/core/api/bid-flow/documents'
import { succeeded } from '@/ui/core/request/request'
import { useAnswer } from '@/ui/kit/useAnswer'
import type { Bid } from '../bid'
import { blocks } from './blocks'

/** The data that a bid's documents are filled with: read once, and always saved as a whole. */
export function useFillRecord({ instId, entId }: Bid) {
  const fill = reactive({}) as FillData
  /** Before it has been read, there is nothing to change, and a save would empty it. */
  const isRead = ref(false)
  const stored = useAnswer(() => getBidInformation(entId, instId))

  async function load(): Promise<void> {
    if (stored.loading || !await stored.load()) return
    const known = omitBy(stored.data, isNil)
    Object.assign(fill, ...blocks.map(({ take }) => take(known)))
    isRead.value = true
  }

  /** Tells whether the service has it now. */
  async function save(): Promise<boolean> {
    if (!isRead.value) {
      await load()
      return false
    }
    try {
      return succeeded(await saveBidFillingContent(entId, { ...fill, instId }))
    } catch {
      // The request layer has told the user.
      return false
    }
  }

  return reactive({ fill, isRead, stored, load, save })
}
