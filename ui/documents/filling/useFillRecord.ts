import { cloneDeep, isNil, omitBy } from 'lodash-es'
import { reactive, ref, shallowRef } from 'vue'
import type { FillData } from '@/contract/documents/fill-data'
import { getBidInformation, saveBidFillingContent } from '@/ui/core/api/bid-flow/documents'
import { succeeded } from '@/ui/core/request/request'
import { useEditMark } from '@/ui/kit/form/useEditMark'
import { useAnswer } from '@/ui/kit/useAnswer'
import type { Bid } from '../bid'
import { blocks } from './blocks'

/** The data that a bid's documents are filled with: read once, and always saved as a whole. */
export function useFillRecord({ instId, entId }: Bid) {
  const fill = reactive({}) as FillData
  /** Before it has been read, there is nothing to change, and a save would empty it. */
  const isRead = ref(false)
  const stored = useAnswer(() => getBidInformation(entId, instId))
  /** The data as they were when nobody had changed them since they were read or saved. */
  const kept = shallowRef<FillData>()
  const edited = useEditMark(() => fill, () => kept.value)

  /** For what changes without its user's doing. */
  function settle(change: () => void): void {
    const wasEdited = edited.value
    change()
    if (!wasEdited) kept.value = cloneDeep(fill)
  }

  async function load(): Promise<void> {
    if (stored.loading || !await stored.load()) return
    const known = omitBy(stored.data, isNil)
    settle(() => Object.assign(fill, ...blocks.map(({ take }) => take(known))))
    isRead.value = true
  }

  /** Tells whether the service has it now. */
  async function save(): Promise<boolean> {
    if (!isRead.value) {
      await load()
      return false
    }
    const sent = cloneDeep(fill)
    try {
      if (!succeeded(await saveBidFillingContent(entId, { ...sent, instId }))) return false
      kept.value = sent
      return true
    } catch {
      // The request layer has told the user.
      return false
    }
  }

  return reactive({ fill, isRead, stored, edited, settle, load, save })
}
