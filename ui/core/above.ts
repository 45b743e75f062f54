import type { useGraphicalStore } from './stores/graphical'
import type { useUserStore } from './stores/user'

/** The confirmation box as the core uses it. `title` and `message` are HTML. */
export interface Question {
  title: string
  message: string
  cancelButtonText?: string
  confirmButtonText?: string
  callback?: (action: string) => void
}

/** What the core uses but can't import, since that imports the core itself. */
export interface Above {
  confirm: (question: Question) => void
  /** For a user who is no longer a member of the company that they work in. */
  leaveCompany: () => Promise<unknown>
  /** The request layer needs the stores, but can't import them, since they import it. */
  user: typeof useUserStore
  graphical: typeof useGraphicalStore
}

let handed: Above | undefined

/** Start-up calls it once. */
export function handOver(above: Above): void {
  handed = above
}

export function above(): Above {
  if (!handed) throw new Error('handOver() has not been called')
  return handed
}
