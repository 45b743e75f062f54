import type { ProjectRow } from '@/contract/projects/project'
import { getCurBtn, useStepButton } from '@/ui/flow/useStepButton'
import type { ProjectButton } from '../project-buttons'

/** The button that goes on with an unfinished task; none if this client doesn't know the task's step. */
export function useTaskButton() {
  const { signing, enterStep } = useStepButton()

  return (task: ProjectRow): ProjectButton[] => {
    const step = getCurBtn(task)
    if (!step) return []
    return [{
      label: step.text,
      // Step 80 records the result after the bid opening, so it needs no check whether that has passed.
      check: task.currentNodeIndex === 80 ? undefined : 'ask',
      busy: signing.has(task.instId),
      act: () => enterStep(task),
    }]
  }
}
