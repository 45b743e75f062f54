import { cloneDeep, isEqual, isNil, omitBy } from 'lodash-es'
import { reactive, ref, shallowRef, type Ref } from 'vue'
import type { FillData } from '@/contract/documents/fill-data'
import { getBidInformation, saveBidFillingContent } from '@/ui/core/api/bid-flow/documents'
import { succeeded } from '@/ui/core/request/request'
import { useEditMark } from '@/ui/kit/form/useEditMark'
import { useFormRecord } from '@/ui/kit/form/useFormRecord'
import type { Bid } from '../bid'
import { blocks } from './blocks'

/** The data that a bid's documents are filled with: always saved as a whole. */
export function useFillRecord({ instId, entId }: Bid, uploading: Readonly<Ref<boolean>>) {
  const fill = reactive({}) as FillData
  /** The data as last loaded or saved, to tell whether the user has changed them since. */
  const kept = shallowRef<FillData>()
  const edited = useEditMark(() => fill, () => kept.value)
  /** Counts how often new data were loaded. While it is 0, saving would wipe what is stored. */
  const version = ref(0)
  const stored = useFormRecord(ask, () => edited.value || uploading.value, take)

  async function ask() {
    const reply = await getBidInformation(entId, instId)
    return { ...reply, data: omitBy(reply.data, isNil) as Partial<FillData> }
  }

  function take(known: Partial<FillData>) {
    const now: FillData = Object.assign({}, ...blocks.map(({ take }) => take(known)))
    // After a save, the service answers with what the form shows already.
    if (isEqual(now, kept.value)) return
    Object.assign(fill, now)
    kept.value = cloneDeep(now)
    version.value++
  }

  /** Makes a change that isn't the user's, and so doesn't count as unsaved. */
  function settle(change: () => void): void {
    const wasEdited = edited.value
    change()
    if (!wasEdited) kept.value = cloneDeep(fill)
  }

  /** Answers whether the data were saved. */
  async function save(): Promise<boolean> {
    if (!version.value) {
      await stored.load()
      return false
    }
    const sent = cloneDeep(fill)
    try {
      if (!succeeded(await saveBidFillingContent(entId, { ...sent, instId }))) return false
      kept.value = sent
      return true
    } catch {
      // The request layer has told the user of the failure.
      return false
    }
  }

  return reactive({ fill, version, stored, edited, settle, save })
}
