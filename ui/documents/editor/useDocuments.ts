import { until } from '@vueuse/core'
import { ElMessage } from 'element-plus'
import { clamp } from 'lodash-es'
import { computed, nextTick, reactive, ref, shallowRef } from 'vue'
import type { SplitDocument } from '@/contract/documents/editing'
import type { EditorConfiguration } from '@/contract/documents/editor'
import type { Id } from '@/contract/envelope'
import { dataOf, succeeded } from '@/ui/core/request/request'
import type { Project } from '@/ui/flow/useProject'
import { useAnswer } from '@/ui/kit/useAnswer'
import { useLatest } from '@/ui/kit/useLatest'
import { isStored } from '../editors'
import { useRunningFills } from '../filling/one-click/useRunningFills'
import type { EditorEdition } from './editions'
import type { LeftOpen } from './useLeftOpen'

/** Names the editor among the open ones, and the place where it stands. */
export const EDITOR = 'EditBiddingDocumentsPage'

interface Opened {
  splitId?: Id
  /** To be written, not only read. */
  editing: boolean
}

export type Documents = ReturnType<typeof useDocuments>

/** The parts of a project's bid document, one of which stands in the editor. */
export function useDocuments(
  { instId, detail }: Project, { documentRequests: requests, whyClosed }: Pick<EditorEdition, 'documentRequests' | 'whyClosed'>,
  left: LeftOpen, mayWrite: () => boolean,
) {
  const askOutline = () => requests.getStepDlt({ instId })
  /** Asked for beside the project, and taken once that has come. */
  let early: ReturnType<typeof askOutline> | undefined
  const outline = useAnswer(() => {
    const reply = early ?? askOutline()
    early = undefined
    return reply
  })
  /** The document whose text is read, as it was then: the outline may tell of one that a colleague has saved since. */
  const read = shallowRef<SplitDocument>()
  const splits = computed(() => (outline.data?.docSplitList ?? [])
    .map(split => split.id === read.value?.id ? { ...split, updateTime: read.value.updateTime } : split))
  const placeOf = (id?: Id) => splits.value.findIndex(split => split.id === id)

  /** What was asked for last: it takes the place of what is open once it has come. Refused, it leaves everything as it was. */
  const awaited = shallowRef<Opened>()
  const asLeft = () => ({ editing: mayWrite() && (awaited.value ?? left).editing })
  const opened = shallowRef<Opened>(asLeft())
  const config = shallowRef<EditorConfiguration>()
  /** Nothing is open, though there is something to open. */
  const failed = ref(false)
  const latest = useLatest()
  let pageCode: string

  /** In a project that has ended or gone on meanwhile, documents are only read. */
  async function mayStillWrite(): Promise<boolean> {
    void detail.load(pageCode)
    // A return to the page may ask for the project anew meanwhile.
    await until(() => detail.loading).toBe(false)
    if (detail.failed) throw new Error('Nobody knows whether the project still takes changes')
    const reason = detail.data && whyClosed(detail.data)
    if (reason) ElMessage.warning(reason)
    return !reason
  }

  async function ask(splitId: Id, isWanted: boolean) {
    if (!await isStored(EDITOR)) return null
    const editing = isWanted && (loading.value || await mayStillWrite())
    const reply = await requests.getDocEditConfig({ instId, splitId, fileAction: editing ? 'edit' : 'view', clientType: 'embedded' })
    return { editing, config: dataOf(reply) }
  }

  /** Tells whether the document has come. */
  async function open(change: Partial<Opened> = {}): Promise<boolean> {
    const next = { ...opened.value, ...awaited.value, ...change }
    const { splitId } = next
    if (splitId === undefined) return false
    awaited.value = next
    failed.value = false
    // The request layer tells of a refusal.
    const answer = await latest(ask(splitId, next.editing)).catch(() => null)
    if (answer === undefined) return false
    awaited.value = undefined
    if (answer) {
      const { editing } = answer
      config.value = answer.config
      opened.value = { splitId, editing }
      read.value = undefined
      if (mayWrite()) left.editing = editing
    }
    failed.value = !config.value
    return Boolean(answer)
  }

  /** Opens a document, then asks when it was saved last, since a colleague may have done so after the outline came. No veil: the next one can be chosen meanwhile. */
  async function openWithTime(change?: Partial<Opened>): Promise<boolean> {
    if (!await open(change)) return false
    const before = outline.data
    void askOutline().then((reply) => {
      if (succeeded(reply) && outline.data === before && !outline.loading) outline.data = reply.data
    }, () => undefined)
    return true
  }

  async function select(splitId: Id): Promise<boolean> {
    const isOpen = !awaited.value && config.value && splitId === opened.value.splitId
    return Boolean(isOpen) || openWithTime({ splitId })
  }

  /** The outline comes anew: it tells when each document was saved last. */
  async function stopEditing(): Promise<boolean> {
    const hasStopped = await open({ editing: false })
    if (hasStopped) void outline.load()
    return hasStopped
  }

  /** Once the document is closed, what was typed last is on its way to the service. */
  function close(): Promise<void> {
    config.value = undefined
    failed.value = false
    return nextTick()
  }

  /** The open document stays open. Where it has gone, the one that followed takes its place, or else the last. */
  async function refresh(reopenAs?: Partial<Opened>): Promise<boolean> {
    const place = placeOf(opened.value.splitId)
    const text = config.value
    const before = splits.value[place]
    if (!await outline.load()) return false
    if (text && text === config.value && !opened.value.editing) read.value = before
    const isGone = placeOf(opened.value.splitId) < 0
    if (isGone) {
      void close()
      opened.value = { ...opened.value, splitId: splits.value[clamp(place, 0, splits.value.length - 1)]?.id }
    }
    // There is nothing left to write, and only a document that comes would end the writing.
    if (isEmpty.value) opened.value = { editing: left.editing = false }
    if (isGone || reopenAs) await open(reopenAs)
    return true
  }

  const { isFilling } = useRunningFills()
  /** Nobody may change what is about to be replaced. */
  const beingFilled = computed(() => isFilling(instId))

  const loading = ref(false)
  const newest = useLatest()
  const isEmpty = computed(() => !!outline.data && !splits.value.length)

  /** The project, its documents, and the one in the editor. */
  async function load(page: string): Promise<void> {
    pageCode = page
    loading.value = true
    failed.value = false
    const project = detail.load(pageCode)
    if (await newest(until(beingFilled).toBe(false)) === undefined) return
    const documents = askOutline()
    // Whoever takes it as `early` learns of its failure.
    documents.catch(() => undefined)
    const ended = project.then((came) => {
      if (!came) return false
      early = documents
      return refresh(asLeft())
    })
    if (await newest(ended) === undefined) return
    loading.value = false
    failed.value = !config.value && !isEmpty.value
  }

  /** Loads all anew, from the first document on. */
  function restart(pageCode: string): Promise<void> {
    void close()
    opened.value = asLeft()
    return load(pageCode)
  }

  return reactive({
    outline, splits, opened, awaited, config, failed, isEmpty, beingFilled, open: openWithTime, select, stopEditing, close, refresh, load, restart,
    editing: computed(() => opened.value.editing && mayWrite()),
    selected: computed(() => (awaited.value ?? opened.value).splitId),
    waiting: computed(() => config.value ? loading.value || awaited.value !== undefined : !failed.value && !isEmpty.value),
  })
}
