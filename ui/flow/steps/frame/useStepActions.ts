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
  /** Whether the form passes its rules. */
  check: () => Promise<boolean>
  /** Whether the page may end, and a comment that isn't sent yet with it. */
  mayGo: () => Promise<boolean>
  show: (result: Result) => void
  loadAll: () => Promise<unknown>
  /** To be called when the step may have been taken back. */
  reopen: () => void
  /** Whether a verdict would be on what its reviewer has seen. */
  isCurrent: (seen: StepState<Stored, Form>) => Promise<boolean>
  /** Hears which values the service has now. */
  keep: (form: Form) => void
}

/** What the buttons of a step's page do: ask, send, and tell what came of it. */
export function useStepActions<Stored, Form>(state: Readonly<Ref<StepState<Stored, Form> | undefined>>, { check, mayGo, show, loadAll, reopen, isCurrent, keep }: Around<Stored, Form>) {
  type Action = StepAction<Stored, Form>

  const { shown } = usePage()
  const latest = useLatest()
  const running = shallowRef<Action>()
  /** The verdict that waits for its opinion. */
  const judging = shallowRef<Action>()
  /** What the page showed when that verdict was chosen: it may load anew behind the dialog. */
  let seen: StepState<Stored, Form> | undefined
  /** The opinions that are written but not sent yet, by the verdict's place among the actions. */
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
    // Taken before anything is sent: a project that was loaded again meanwhile would name the step after the next one.
    const result = action.result?.(now)
    if (action.send) {
      const form = cloneDeep(now.form)
      const taken = await isTaken(action, () => action.send!(now, opinion))
      // After a refusal, too: others have gone on with the project, and the page has to show that.
      if (action.look === 'back') reopen()
      if (!taken) return
      if (!action.formless) keep(form)
    }
    judging.value = undefined
    if (action.opinion) opinions.value = {}
    if (action.told) ElMessage.success(action.told)
    if (result) show({ ...result, projName: now.detail.projName })
    // Who has gone on to another tab isn't called away.
    if (shown.value) action.after?.(now, loadAll)
  }

  async function isTaken(action: Action, send: () => Promise<ResponseEnvelope>): Promise<boolean> {
    running.value = action
    // Until a verdict is sent, its dialog can still be closed.
    const sent = async () => !action.opinion || await isCurrent(seen!) && judging.value === action ? send() : undefined
    // The request layer tells of a failure.
    const reply = await latest(sent()).catch(() => undefined)
    running.value = undefined
    return !!reply && succeeded(reply)
  }

  return { running, judging, opinions, choose, ask }
}
