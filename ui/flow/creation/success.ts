import type { Id } from '@/contract/envelope'

interface Started {
  instId: Id
  /** Whether the project has its tender file. Counts as true if that isn't known, so that nobody has to upload the file twice. */
  hasBidFile?: boolean
}

/** The address of the page that says that a project was created. */
export const successOf = ({ instId, hasBidFile = true }: Started) =>
  ({ path: '/workbench/index/create-success', query: { instId: String(instId), hasBidFile: String(hasBidFile) } })
