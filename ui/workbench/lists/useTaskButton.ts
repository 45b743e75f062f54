import type { ProjectRow } from '@/contract/projects/project'
import { getCurBtn, useStepButton } from '@/ui/flow/useStepButton'
import type { ProjectButton } from '../project-buttons'

/** What goes on with a member's unfinished task; nothing at a step that this client doesn't know. */
export function useTaskButton() {
  const { signing, enterStep } = useStepButton()

  return (task: ProjectRow): ProjectButton[] => {
    const step = getCurBtn(task)
    if (!step) return []
    return [{
      label: step.text,
      // Results are recorded after the opening, which must keep nobody from that.
      check: task.currentNodeIndex === 80 ? undefined : 'ask',
      busy: signing.has(task.instId),
      act: () => enterStep(task),
    }]
  }
}
