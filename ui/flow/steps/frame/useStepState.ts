import { isEqual, mapValues } from 'lodash-es'
import { computed, ref, watch, type ComputedRef, type Ref } from 'vue'
import { useRoute } from 'vue-router'
import type { Id } from '@/contract/envelope'
import type { ProjectDetail } from '@/contract/projects/project'
import * as requests from '@/ui/core/api/bid-flow/project'
import { comebacks, usePage } from '@/ui/core/page'
import { dataOf } from '@/ui/core/request/request'
import { useRouter } from '@/ui/core/router/router'
import { useEditMark } from '@/ui/kit/form/useEditMark'
import { useAnswer } from '@/ui/kit/useAnswer'
import { useLatest } from '@/ui/kit/useLatest'
import { useProject } from '../../useProject'
import type { Step, StepState } from './step'
import { useDraft } from './useDraft'
import { useUnseen } from './useUnseen'

/** Loads what a step's page needs, at each showing, and holds what is entered there. */
export function useStepState<Stored, Form extends object>(step: Step<Stored, Form>) {
  const route = useRoute()
  const { shown } = usePage()
  const latest = useLatest()

  const mode = ref('')
  let pageCode = ''
  const instId = String(route.query.instId ?? '')
  const project = useProject(instId, requests)
  const own = useAnswer(() => step.load!({ instId }))
  const judged = step.actions.some(({ opinion }) => opinion)
  const { events, isOutdated, see } = useUnseen(project)
  /** The project once more, loaded separately before a verdict to see whether anything has changed. */
  const present = useProject(instId, requests)
  /** Ids of what others had done on the project before the step's record was requested: the record may lack anything later. */
  let known: Id[] | undefined
  /** Counts how often others have changed what is judged here. */
  const updates = ref(0)
  let loads = 0
  const came = ref(false)
  const failed = ref(false)

  /** Whether the form can be edited. Once others have gone on with the project it can't, unless something was typed: that stays until the page is refreshed. */
  const editable: ComputedRef<boolean> = computed(() => !step.readonly && mode.value !== 'watch' && (edited.value || isTaken()))
  const { draft, kept, startFrom, keep } = useDraft<Form>(() => came.value && !!project.detail.data && editable.value)
  const edited = useEditMark(() => draft.value, () => kept.value)
  const stored = ref({}) as Ref<Form>
  const form = computed({
    get: () => editable.value ? draft.value : stored.value,
    set: values => (editable.value ? draft : stored).value = values,
  })

  const state = computed<StepState<Stored, Form> | undefined>(() => {
    const { data: detail } = project.detail
    if (!came.value || !detail || step.body && !shown.value) return undefined
    return { instId, mode: mode.value, detail, stored: own.data as Stored, form: form.value }
  })

  /** Whether the user has a button that sends the form. */
  function isTaken(): boolean {
    const { data: detail } = project.detail
    const now = detail && { instId, mode: mode.value, detail, stored: own.data as Stored, form: draft.value }
    return !!now && step.actions.some(({ send, formless, when }) => send && !formless && when(now))
  }

  // Loads only while this page is on display, since otherwise `route` is another tab's. After a return to the client, a document
  // stays as it is, since it would open anew: before a verdict, the newest state is checked anyway.
  watch(() => shown.value && [route.fullPath, !step.body && comebacks.value].join(), address => address && void load(), { immediate: true })

  async function load() {
    loads++
    mode.value = String(route.query.type)
    pageCode = String(route.query.pageCode ?? '')
    failed.value = false
    if (step.body) came.value = false
    const done = await latest(loadInOrder())
    // A newer call of `load` has taken over.
    if (done === undefined) return
    came.value ||= done
    failed.value = !done
    // If the user is on another tab, they haven't seen what was loaded.
    if (done && known && shown.value && see(known)) updates.value++
    if (project.detail.data && !judged) void project.dynamics.load()
  }

  async function loadInOrder(): Promise<boolean> {
    const inTurn = step.ownFirst ? [loadOwn, loadProject] : [loadProject, loadOwn]
    for (const loadNext of judged ? [loadProject, loadEvents, loadOwn] : inTurn) {
      if (!await loadNext()) return false
    }
    return true
  }

  async function loadEvents(): Promise<boolean> {
    const mine = loads
    await project.dynamics.load()
    known = events()
    // Even without the activity feed, the step's record is loaded next, unless a newer call of `load` has taken over.
    return mine === loads
  }

  function loadProject(): Promise<boolean> {
    return project.detail.load(pageCode)
  }

  async function loadOwn(): Promise<boolean> {
    if (!step.load) return true
    if (!await own.load()) return false
    const record = own.data as Stored
    // A value that was removed becomes an empty text, so that it replaces the former one.
    const values = mapValues(step.fill?.(record), value => value ?? '') as Form
    Object.assign(stored.value, values)
    startFrom({ ...values, ...step.start?.(record) })
    return true
  }

  const reopening = ref(false)

  /** After a step was taken back, its page opens for editing. If the user is on another tab, that waits until they return. */
  watch(() => reopening.value && shown.value, (now) => {
    if (!now) return
    reopening.value = false
    // For a review, the project is enough: loading everything would open its document anew.
    if (step.body && came.value) void loadProject()
    else if (step.body || mode.value === 'edit') void load()
    else void useRouter().replace({ query: { ...route.query, type: 'edit' } })
  })

  /** The project's current step, and which verdicts can be given there. */
  function verdictsOn(detail: ProjectDetail | undefined, record: Stored) {
    return detail && [String(detail.currentNodeCode), ...step.actions.map(({ opinion, when }) =>
      !!opinion && !!when({ instId, mode: mode.value, detail, stored: record, form: draft.value }))]
  }

  /** Whether the reviewer has seen the newest state. If others have changed something, the page shows that, and no verdict is sent. */
  async function isCurrent(seen: StepState<Stored, Form>): Promise<boolean> {
    const [found, record] = await Promise.all([present.detail.load(pageCode), step.load?.({ instId })])
    if (!found || !await present.dynamics.load()) return false
    // In the activity feed, a colleague's verdict may look like a comment, since it has an opinion. So the possible verdicts are compared, too.
    const judgeable = verdictsOn(present.detail.data, (record && dataOf(record)) as Stored)
    if (!isOutdated(present) && isEqual(judgeable, verdictsOn(seen.detail, seen.stored))) return true
    if (!shown.value) return false
    const before = updates.value
    await load()
    if (updates.value === before) updates.value++
    return false
  }

  return { project, state, form, editable, failed, updates, load, reopen: () => { reopening.value = true }, isCurrent, keep }
}
