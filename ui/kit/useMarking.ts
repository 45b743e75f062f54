import { ElMessage } from 'element-plus/es/components/message/index.mjs'
import { computed, ref, type Ref } from 'vue'
import type { Id, ResponseEnvelope } from '@/contract/envelope'
import { succeeded } from '@/ui/core/request/request'

interface Marking<Key> {
  /** The record to be marked. Without one, a click does nothing. */
  id: () => Key | undefined
  /** Whether the record is marked. Where the record itself says so, a writable computed is handed in. */
  marked: Ref<boolean>
  /** 1 sets the mark, 0 takes it away. */
  request: (id: Key, mark: 0 | 1) => Promise<ResponseEnvelope<unknown>>
}

/** An answer whose code says success may hold a refusal. */
export function tellRefusal(data: unknown): boolean {
  const { code, message } = (data ?? {}) as { code?: number, message?: string }
  if (code === 1000) ElMessage.warning(message?.split('，')[0])
  return code === 1000
}

/** Stars a record ("收藏") or follows it ("关注"), and takes that back with the next click. */
export function useMarking<Key extends Id>(word: '收藏' | '关注', { id, marked, request }: Marking<Key>) {
  const busy = ref(false)
  /** The words that say what the next click does. */
  const label = computed(() => marked.value ? `取消${word}` : word)

  async function toggle() {
    const record = id()
    if (busy.value || !record) return
    const [was, done] = [marked.value, `${label.value}成功`]
    busy.value = true
    // The request layer tells of a failure.
    const reply = await request(record, was ? 0 : 1).catch(() => undefined)
    busy.value = false
    if (!reply || !succeeded(reply) || id() !== record) return
    // For a star, only the data tells whether it was set.
    if (word === '收藏' && !reply.data || tellRefusal(reply.data)) return
    marked.value = !was
    ElMessage.success(done)
  }

  return { busy, label, toggle }
}
