import { ElMessage } from 'element-plus'
import { shallowRef, type Ref } from 'vue'
import { usePage } from '@/ui/core/page'
import { succeeded } from '@/ui/core/request/request'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'
import { useLatest } from '@/ui/kit/useLatest'
import type { Result } from '../../LhAgreenResult.vue'
import type { StepAction, StepState } from './step'

interface Around {
  /** Whether the form passes its rules. */
  check: () => Promise<boolean>
  show: (result: Result) => void
}

/** What the buttons of a step's page do: ask, send, and tell what came of it. */
export function useStepActions<Stored, Form>(state: Readonly<Ref<StepState<Stored, Form> | undefined>>, { check, show }: Around) {
  type Action = StepAction<Stored, Form>

  const { shown } = usePage()
  const latest = useLatest()
  const running = shallowRef<Action>()
  /** Waits for the opinion that goes with it. */
  const judging = shallowRef<Action>()

  async function choose(action: Action) {
    if (action.checked && !await check()) return
    if (action.opinion) judging.value = action
    else ask(action)
  }

  function ask(action: Action, opinion = '') {
    if (!action.question) return void run(action, opinion)
    WorkConfirm({ ...action.question, callback: answer => answer === 'confirm' && void run(action, opinion) })
  }

  async function run(action: Action, opinion: string) {
    const now = state.value
    if (!now || running.value || action.send && !await send(action, now, opinion)) return
    // Who has gone on to another tab isn't called away.
    if (shown.value) action.after?.(now)
  }

  async function send(action: Action, now: StepState<Stored, Form>, opinion: string): Promise<boolean> {
    // Loaded again meanwhile, the project would name the step after the next one.
    const result = action.result?.(now)
    running.value = action
    // The request layer tells of a failure.
    const reply = await latest(action.send!(now, opinion)).catch(() => undefined)
    running.value = undefined
    if (!reply || !succeeded(reply)) return false
    judging.value = undefined
    if (action.told) ElMessage.success(action.told)
    if (result) show({ ...result, projName: now.detail.projName })
    return true
  }

  return { running, judging, choose, ask }
}
