import { ElMessage } from 'element-plus'
import { cloneDeep } from 'lodash-es'
import { ref, shallowRef, type Ref } from 'vue'
import type { ResponseEnvelope } from '@/contract/envelope'
import { usePage } from '@/ui/core/page'
import { succeeded } from '@/ui/core/request/request'
import { WorkConfirm } from '@/ui/kit/dialogs/WorkConfirm'
import { useLatest } from '@/ui/kit/useLatest'
import type { Result } from '../../LhAgreenResult.vue'
import type { StepAction, StepState } from './step'

interface Around<Stored, Form> {
  /** Whether the form is valid. */
  check: () => Promise<boolean>
  /** Whether the page may be closed. Asks the user first if a comment isn't sent yet. */
  mayGo: () => Promise<boolean>
  show: (result: Result) => void
  loadAll: () => Promise<unknown>
  /** Called when the user has tried to take the step back. */
  reopen: () => void
  /** Whether the reviewer has seen the newest state, so that a verdict on it can be sent. */
  isCurrent: (seen: StepState<Stored, Form>) => Promise<boolean>
  /** Called with the values that the service has stored. */
  keep: (form: Form) => void
}

/** What the buttons of a step's page do: ask the user, send, and show the result. */
export function useStepActions<Stored, Form>(state: Readonly<Ref<StepState<Stored, Form> | undefined>>, { check, mayGo, show, loadAll, reopen, isCurrent, keep }: Around<Stored, Form>) {
  type Action = StepAction<Stored, Form>

  const { shown } = usePage()
  const latest = useLatest()
  const running = shallowRef<Action>()
  /** The verdict for which the user is writing an opinion. */
  const judging = shallowRef<Action>()
  /** What the page showed when the user chose a verdict: it may load anew behind the dialog. */
  let seen: StepState<Stored, Form> | undefined
  /** Opinions that are written but not sent yet, by the index of their verdict in the step's `actions`. */
  const opinions = ref<Record<number, string>>({})

  async function choose(action: Action) {
    const now = state.value
    if (action.send && !action.formless && !await check()) return
    if (action.result && !await mayGo()) return
    if (!action.opinion) return ask(action)
    seen = now
    judging.value = action
  }

  function ask(action: Action, opinion = '') {
    if (!action.question) return void run(action, opinion)
    WorkConfirm({ ...action.question, callback: answer => answer === 'confirm' && void run(action, opinion) })
  }

  async function run(action: Action, opinion: string) {
    const now = state.value
    if (!now || running.value) return
    // Made before anything is sent: if the project is loaded again meanwhile, it already names a later step.
    const result = action.result?.(now)
    if (action.send) {
      const form = cloneDeep(now.form)
      const taken = await isTaken(action, () => action.send!(now, opinion))
      // Loads the page again even after a refusal: others may have gone on with the project, which the page has to show.
      if (action.look === 'back') reopen()
      if (!taken) return
      if (!action.formless) keep(form)
    }
    judging.value = undefined
    if (action.opinion) opinions.value = {}
    if (action.told) ElMessage.success(action.told)
    if (result) show({ ...result, projName: now.detail.projName })
    // Doesn't pull the user away from another tab that they have opened meanwhile.
    if (shown.value) action.after?.(now, loadAll)
  }

  async function isTaken(action: Action, send: () => Promise<ResponseEnvelope>): Promise<boolean> {
    running.value = action
    // While the newest state is checked, the user may still close the verdict's dialog. Then nothing is sent.
    const sent = async () => !action.opinion || await isCurrent(seen!) && judging.value === action ? send() : undefined
    // The request layer tells the user of a failure.
    const reply = await latest(sent()).catch(() => undefined)
    running.value = undefined
    return !!reply && succeeded(reply)
  }

  return { running, judging, opinions, choose, ask }
}
