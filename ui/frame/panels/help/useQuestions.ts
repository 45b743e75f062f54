/*
 * Keeps one list of help questions together with the state of its loading. Each load remembers its
 * query, empties the list and asks for up to 99 entries; retry repeats the remembered query after
 * a failure.
 */
import { reactive, ref } from 'vue'
import type { HelpQuestion } from '@/contract/platform/content'
import type { RequestOf } from '@/contract/services'
import { getHelpQuestionList } from '@/ui/core/api/help'
import { dataOf } from '@/ui/core/request/request'
import { useLatest } from '@/ui/kit/useLatest'

type Query = RequestOf<'/lh-comp/pws/cmsctr/search/do_get_help_question_list'>

/** The help questions that were asked for last. */
export function useQuestions() {
  const latest = useLatest()
  const list = ref<HelpQuestion[]>([])
  const state = ref<'loading' | 'failed' | 'done'>('loading')

  let asked: Query

  async function load(query: Query) {
    asked = query
    state.value = 'loading'
    list.value = []
    try {
      const found = await latest(getHelpQuestionList({ ...query, pageSize: 99 }).then(dataOf))
      // Leaves list and state as they are, whereas a null result goes on and counts as an empty
      // list.
      if (found === undefined) return
      list.value = found?.list ?? []
      state.value = 'done'
    } catch {
      state.value = 'failed'
    }
  }

  return reactive({ list, state, load, retry: () => load(asked) })
}
