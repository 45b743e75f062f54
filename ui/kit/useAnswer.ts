import { isEqual } from 'lodash-es'
import { reactive, ref, shallowRef } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { isForbidden } from '@/ui/core/request/errors'
import { dataOf } from '@/ui/core/request/request'
import { useLatest } from './useLatest'

/** What `useAnswer` returns, as far as a component that shows the answer needs it. */
export interface Answer<Data> {
  readonly data?: Data
  readonly loading: boolean
  readonly failed: boolean
  readonly forbidden?: boolean
  readonly again: () => unknown
}

/** Asks the service, and holds the answer to the newest question. `AnswerContent` draws it. */
export function useAnswer<Question extends unknown[], Data>(ask: (...question: Question) => Promise<ResponseEnvelope<Data>>) {
  const latest = useLatest()
  /** After a failure an older answer stays, unless it was to another question. */
  const data = shallowRef<Data>()
  const loading = ref(false)
  /** True from a failure until the next answer. */
  const failed = ref(false)
  /** The request failed because the user lacks the right, which also takes away what was answered before. */
  const forbidden = ref(false)
  let asked: Question
  let answered: Question | undefined

  /** Asks, and returns whether an answer has come and no newer question has been asked meanwhile. */
  async function load(...question: Question): Promise<boolean> {
    asked = question
    loading.value = true
    try {
      const reply = await latest(ask(...question))
      if (!reply) return false
      loading.value = false
      data.value = dataOf(reply)
      answered = question
      failed.value = forbidden.value = false
      return true
    } catch (failure) {
      // The request layer has told the user.
      loading.value = false
      failed.value = true
      forbidden.value = isForbidden(failure)
      if (forbidden.value || !isEqual(question, answered)) data.value = undefined
      return false
    }
  }

  /** Asks the newest question once more. */
  const again = () => load(...asked)

  return reactive({ data, loading, failed, forbidden, load, again })
}
