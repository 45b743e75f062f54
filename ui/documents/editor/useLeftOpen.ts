import { createGlobalState } from '@vueuse/core'
import { reactive } from 'vue'
import type { Id } from '@/contract/envelope'
import { ownedState } from '@/ui/core/stores/owned'

/** What was open in the editor of a project when its tab was closed. */
export interface LeftOpen {
  /** A document was being written. */
  editing: boolean
  /** The data filling stood in place of the documents. */
  filling: boolean
  dynamics: boolean
}

const useProjects = createGlobalState(() => {
  const projects = new Map<Id, LeftOpen>()
  ownedState(() => projects.clear())
  return projects
})

/** The editor of a project opens as its user has left it. */
export function useLeftOpen(instId: Id): LeftOpen {
  const projects = useProjects()
  const left = projects.get(instId) ?? reactive({ editing: false, filling: false, dynamics: false })
  projects.set(instId, left)
  return left
}
