import { createGlobalState } from '@vueuse/core'
import { reactive } from 'vue'
import type { Id } from '@/contract/envelope'
import { ownedState } from '@/ui/core/stores/owned'

/** How a user left the document editor of a project when its tab was closed. */
export interface LeftOpen {
  /** A document was open for editing. */
  editing: boolean
  /** The data that fills the documents was shown in their place. */
  filling: boolean
  dynamics: boolean
}

const useProjects = createGlobalState(() => {
  const projects = new Map<Id, LeftOpen>()
  ownedState(() => projects.clear())
  return projects
})

/** What to open in a project's document editor: what its user has left open. */
export function useLeftOpen(instId: Id): LeftOpen {
  const projects = useProjects()
  const left = projects.get(instId) ?? reactive({ editing: false, filling: false, dynamics: false })
  projects.set(instId, left)
  return left
}
