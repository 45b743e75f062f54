import type { Id } from '@/contract/envelope'

interface Started {
  instId: Id
  /** Unknown counts as there: nobody is asked for a file that was sent. */
  hasBidFile?: boolean
}

/** The screen that says that a project is there. */
export const successOf = ({ instId, hasBidFile = true }: Started) =>
  ({ path: '/workbench/index/create-success', query: { instId: String(instId), hasBidFile: String(hasBidFile) } })
