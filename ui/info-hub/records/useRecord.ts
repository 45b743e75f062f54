import { ref, shallowRef } from 'vue'
import { useRoute } from 'vue-router'
import type { ResponseEnvelope } from '@/contract/envelope'
import { dataOf } from '@/ui/core/request/request'
import { useSetTitle } from '@/ui/frame/useSetTitle'
import { useLatest } from '@/ui/kit/useLatest'

interface Reading<Data> {
  /** The query key that names the record. */
  key: string
  request: (id: string) => Promise<ResponseEnvelope<Data>>
  /** The name of the page's tab. Without it, the page names the tab itself. */
  title?: (record: Data) => string
}

/** The record that a page was opened for. Each record has a page of its own. */
export function useRecord<Data extends object>({ key, request, title }: Reading<Data>) {
  const id = String(useRoute().query[key] ?? '')
  const { setTitle } = useSetTitle()
  const latest = useLatest()
  const record = shallowRef<Data>()
  const loading = ref(false)
  const failed = ref(false)

  /** Answers `false` after a failure. */
  async function load(): Promise<boolean> {
    if (!id) return true
    const before = record.value
    loading.value = true
    try {
      const reply = await latest(request(id))
      if (!reply) return true
      // If the record was starred meanwhile, it is newer than the answer.
      if (record.value === before) record.value = dataOf(reply) ?? before
      failed.value = false
    } catch {
      // The request layer has told the user of the failure.
      failed.value = true
    }
    loading.value = false
    // Without a record, the tab gets the general name of its page. It would otherwise go on saying that it loads.
    if (!record.value) void setTitle('')
    else if (title) void setTitle(title(record.value) || '')
    return !failed.value
  }

  return { id, record, loading, failed, load, setTitle }
}
