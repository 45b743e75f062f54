/** The confirmation box as the core uses it. `title` and `message` are HTML. */
export interface Question {
  title: string
  message: string
  cancelButtonText?: string
  confirmButtonText?: string
  callback?: (action: string) => void
}

/** What the core uses of the folders that stand on it. */
export interface Above {
  confirm: (question: Question) => void
  /** Changes to the personal edition. */
  changePersonVersion: () => Promise<unknown>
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
