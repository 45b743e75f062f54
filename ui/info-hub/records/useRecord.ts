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
  /** What its tab is called; without it the page names the tab. */
  title?: (record: Data) => string
}

/** The record that its page was opened for: another one has another page. */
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
      // A record that was starred meanwhile is newer than the answer.
      if (record.value === before) record.value = dataOf(reply) ?? before
      failed.value = false
    } catch {
      // The request layer has told the user.
      failed.value = true
    }
    loading.value = false
    // Without a name of its own the tab gets that of its page, instead of telling that it loads.
    if (!record.value) void setTitle('')
    else if (title) void setTitle(title(record.value) || '')
    return !failed.value
  }

  return { id, record, loading, failed, load, setTitle }
}
