import { get } from 'lodash-es'
import { onMounted, onScopeDispose, ref, watch } from 'vue'
import { useDebounce } from '@/ui/core/utils/useDebounce'
import { useLatest } from '../useLatest'
import { useHostHistory } from './useHostHistory'

export interface Association {
  /** Asks the service for suggestions. */
  associationApi?(criteria: Record<string, unknown>): Promise<unknown>
  /** The key under which the request for suggestions holds the typed text. */
  searchFiled?: string
  /** The keys of a suggestion's words and of its category. */
  labelPath?: string
  typePath?: string
  /** Whether there are suggestions and a history at all. */
  needExtend?: boolean
}

/** The text of a search box, the suggestions for it, and former searches. */
export function useAssociation(kind: string, options: Association) {
  const text = ref('')
  const suggestions = ref<object[]>([])
  const { words: history, load, add, remove, clear } = useHostHistory(kind)
  const latest = useLatest()

  async function suggest() {
    try {
      const reply = await latest(options.associationApi?.({ [options.searchFiled ?? '']: text.value, pageSize: 10 }) ?? Promise.resolve({}))
      if (reply) suggestions.value = get(reply, 'data.list') ?? []
    } catch {
      // The request layer has told the user; the old suggestions stay.
    }
  }
  const { run } = useDebounce(suggest, 500, { leading: true, trailing: true, maxWait: 5000 })

  watch(text, () => {
    if (options.needExtend && text.value) run()
  })
  onMounted(load)
  onScopeDispose(run.cancel)

  const partOf = (suggestion: object, path?: string) => String((path && get(suggestion, path)) ?? '')

  return {
    text, suggestions, history,
    addHistoryKeywords: (suggestion: object) => add({ word: partOf(suggestion, options.labelPath), type: partOf(suggestion, options.typePath) }),
    addDirectly: (word: string) => add({ word, type: '' }),
    deleteHistoryWord: remove,
    clearAllHistory: clear,
  }
}
