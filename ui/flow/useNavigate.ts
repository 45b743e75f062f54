import type { LocationQueryRaw } from 'vue-router'
import { useRouter } from '@/ui/core/router/router'

interface AtStep {
  currentNodeCode?: number | null
  currentNodeIndex?: number | null
}

interface Options<Row> {
  /** The key of the row's value that says what the page is about. The query uses the same key. */
  id?: keyof Row & string
  /** How a step's page is opened: "edit" to work on it, "watch" to see or judge it. */
  type?: number | string
}

/** Opens a page about a project, with the query that such pages read. */
export function useNavigate() {
  const router = useRouter()

  /** `path` may contain a query, which is kept. */
  function navigateTo<Row extends object>(row: Row & AtStep, path: string, { id, type }: Options<Row> = {}): void {
    const target = router.resolve(path)
    const about: LocationQueryRaw = id
      ? { [id]: String(row[id] ?? ''), type: type || 0, pageCode: row.currentNodeCode ?? row.currentNodeIndex ?? 0 }
      : {}
    void router.push({ path: target.path, query: { ...target.query, ...about } })
  }

  return { navigateTo }
}
