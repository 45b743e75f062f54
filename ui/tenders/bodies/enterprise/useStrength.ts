import { get } from 'lodash-es'
import { useTablePage } from '@/ui/kit/pages/useTablePage'
import type { Strength } from './strengths'

/** The rows under one tab, and what was last searched for there. */
export function useStrength({ request, ...strength }: Strength) {
  let criteria: Record<string, unknown> = {}

  const list = useTablePage({
    pageSize: 20,
    request: async (question: object) => {
      const reply = await request({ ...criteria, ...question })
      // Some of these services call their rows `records`.
      const list: object[] = reply.data?.list ?? get(reply.data, 'records') ?? []
      return { ...reply, data: { list, total: reply.data?.total } }
    },
  })

  /** Starts a search. The former rows stay until the answer comes, and also if none does. */
  function search(values: Record<string, unknown>) {
    criteria = values
    return list.reset()
  }

  /** Forgets the search: another enterprise would otherwise seem to have nobody of the name that was searched for here. */
  function forget() {
    criteria = {}
  }

  return { ...strength, list, search, forget, searchedFor: () => criteria }
}
