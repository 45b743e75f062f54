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

/** What parts of the core use of those that stand on them. */
export interface Above {
  confirm: (question: Question) => void
  /** The company that the user works in is theirs no longer. */
  leaveCompany: () => Promise<unknown>
  /** The stores are made of requests, which need them in turn. */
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
