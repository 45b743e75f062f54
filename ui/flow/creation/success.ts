import type { Id } from '@/contract/envelope'

interface Started {
  instId: Id
  hasBidFile: boolean
}

/** The screen that says that a project is there. */
export const successOf = ({ instId, hasBidFile }: Started) =>
  ({ path: '/workbench/index/create-success', query: { instId: String(instId), hasBidFile: String(hasBidFile) } })
