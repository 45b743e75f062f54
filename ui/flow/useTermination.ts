/*
 * Asks before a project is ended, then lets the caller's `terminate` do it and goes on only when
 * the service has agreed. `terminating` is true just while `confirmed` runs. On success the
 * section is noted as no longer taken, in state shared by the application, before `terminated` is
 * called.
 */
import { ref } from 'vue'
import type { Id, ResponseEnvelope } from '@/contract/envelope'
import { succeeded } from '@/ui/core/request/request'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'
import { useTakenNotices } from './useTakenNotices'

/** Ends a project for good, after a question. */
export function useTermination(project: () => { projSecId: Id } | undefined, terminate: () => Promise<ResponseEnvelope>, terminated: () => void) {
  const { remember } = useTakenNotices()
  const terminating = ref(false)

  async function confirmed() {
    terminating.value = true
    try {
      if (!succeeded(await terminate())) return
      const { projSecId } = project() ?? {}
      // From now on `isTaken` answers false for notices shown earlier, even if their `hasBidInst`
      // is true.
      if (projSecId) remember(false, projSecId)
      terminated()
    } catch {
      // The request layer has told the user of the failure.
    } finally {
      terminating.value = false
    }
  }

  const askToTerminate = () => WorkConfirm({
    title: '温馨提示',
    type: 'warning',
    message: '确认终止投标项目<br>确认后将会关闭项目，流程将会停止不再继续，请确认是否终止投标项目',
    callback: action => action === 'confirm' && void confirmed(),
  })

  return { terminating, askToTerminate }
}
