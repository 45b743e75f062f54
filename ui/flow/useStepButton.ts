import { ElMessage } from 'element-plus'
import { reactive } from 'vue'
import type { Id } from '@/contract/envelope'
import type { StepCode } from '@/contract/projects/project'
import { docSubmitSignature } from '@/ui/core/api/bid-flow/submission'
import { STANDARD_MAKING_PROCESS } from '@/ui/core/constants/bid-flow'
import { succeeded } from '@/ui/core/request/request'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'
import { useNavigate } from './useNavigate'

/** A task, or a step of one project. */
interface Step {
  /** The step of a task, which then counts in place of `currentNodeCode`. */
  currentNodeIndex?: StepCode
  currentNodeCode: StepCode
  stepOpenBidSignatureStatus?: 0 | 1
}

/** Codes of the steps in which the work of others is judged. */
const judged: StepCode[] = [30, 40, 60]

const codeOf = ({ currentNodeIndex, currentNodeCode }: Step) => currentNodeIndex ?? currentNodeCode

/** The text and the target of the button that goes on with a step. */
export function getCurBtn(of: Step) {
  const code = codeOf(of)
  const step = STANDARD_MAKING_PROCESS[code]
  return step && {
    text: of.stepOpenBidSignatureStatus === 1 && step.buttonRecord || step.button,
    path: step.enterPath,
    type: judged.includes(code) ? 'watch' : 'edit',
  }
}

const agreed = (message: string) => new Promise<boolean>(answer => WorkConfirm({
  title: '温馨提示', type: 'warning', message, callback: action => answer(action === 'confirm'),
}))

export function useStepButton() {
  const { navigateTo } = useNavigate()
  /** Projects for which the service is just recording that their documents are signed. */
  const signing = reactive(new Set<Id>())

  /** Asks the user whether the documents are signed, and answers whether the service has recorded that. */
  async function handleSignature(instId: Id): Promise<boolean> {
    if (signing.has(instId) || !await agreed('是否确认已完成签章？')) return false
    signing.add(instId)
    try {
      const noted = succeeded(await docSubmitSignature({ instId }))
      if (noted) ElMessage.success('签章成功')
      return noted
    } catch {
      // The request layer has told the user of the failure.
      return false
    } finally {
      signing.delete(instId)
    }
  }

  /**
   * What a click on a step's button does. `target` is given if the button leads elsewhere, as for a finished task.
   * Answers whether the click has changed the project, so that the caller loads it again.
   */
  async function enterStep(step: Step & { instId: Id }, target: { path: string, type?: string } | undefined = getCurBtn(step)): Promise<boolean> {
    if (codeOf(step) === 70 && step.stepOpenBidSignatureStatus === 0) return handleSignature(step.instId)
    if (target) navigateTo(step, target.path, { id: 'instId', type: target.type })
    return false
  }

  return { signing, handleSignature, enterStep }
}
