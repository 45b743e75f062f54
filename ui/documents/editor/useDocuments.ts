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

/** Id of the element in which the document editor opens. */
export const EDITOR = 'EditBiddingDocumentsPage'

interface Opened {
  splitId?: Id
  /** Opened for editing, not only for reading. */
  editing: boolean
}

export type Documents = ReturnType<typeof useDocuments>

/** The documents that make up a project's bid, one of which is open in the editor. */
export function useDocuments(
  { instId, detail }: Project, { documentRequests: requests, whyClosed }: Pick<EditorEdition, 'documentRequests' | 'whyClosed'>,
  left: LeftOpen, mayWrite: () => boolean,
) {
  const askOutline = () => requests.getStepDlt({ instId })
  /** The list of documents, requested together with the project, and used once the project has loaded. */
  let early: ReturnType<typeof askOutline> | undefined
  const outline = useAnswer(() => {
    const reply = early ?? askOutline()
    early = undefined
    return reply
  })
  /** The open document as listed when its text was loaded for reading: the newest list may tell of a colleague's later save. */
  const read = shallowRef<SplitDocument>()
  const splits = computed(() => (outline.data?.docSplitList ?? [])
    .map(split => split.id === read.value?.id ? { ...split, updateTime: read.value.updateTime } : split))
  const placeOf = (id?: Id) => splits.value.findIndex(split => split.id === id)

  /** The document that was requested last. Once loaded, it replaces the open one; if it is refused, nothing changes. */
  const awaited = shallowRef<Opened>()
  const asLeft = () => ({ editing: mayWrite() && (awaited.value ?? left).editing })
  const opened = shallowRef<Opened>(asLeft())
  const config = shallowRef<EditorConfiguration>()
  /** No document is open, though there are some: loading has failed. */
  const failed = ref(false)
  const latest = useLatest()
  let pageCode: string

  /** Whether documents may still be edited: once the project has ended or gone on, they can only be read. */
  async function mayStillWrite(): Promise<boolean> {
    void detail.load(pageCode)
    // Waits for the last load, since a return to the page may start another one.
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

  /** Opens a document, and answers whether it has loaded. */
  async function open(change: Partial<Opened> = {}): Promise<boolean> {
    const next = { ...opened.value, ...awaited.value, ...change }
    const { splitId } = next
    if (splitId === undefined) return false
    awaited.value = next
    failed.value = false
    // The request layer tells the user of a refusal.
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

  /** Opens a document, then asks when it was last saved: a colleague may have saved it since the list was loaded. Meanwhile another one can be chosen. */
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

  /** Opens the document for reading again, and reloads the list, which tells when each one was last saved. */
  async function stopEditing(): Promise<boolean> {
    const hasStopped = await open({ editing: false })
    if (hasStopped) void outline.load()
    return hasStopped
  }

  /** Resolves once the editor is closed, and has begun to store what was typed last. */
  function close(): Promise<void> {
    config.value = undefined
    failed.value = false
    return nextTick()
  }

  /** Reloads the list. The open document stays open; if it was deleted, the next one opens, or else the last. */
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
    // Ends the editing mode if no document is left: otherwise only opening another one would end it.
    if (isEmpty.value) opened.value = { editing: left.editing = false }
    if (isGone || reopenAs) await open(reopenAs)
    return true
  }

  const { isFilling } = useRunningFills()
  /** The service is replacing the documents with filled ones, so nobody may change them. */
  const beingFilled = computed(() => isFilling(instId))

  const loading = ref(false)
  const newest = useLatest()
  const isEmpty = computed(() => !!outline.data && !splits.value.length)

  /** Loads the project, its list of documents, and the document in the editor. */
  async function load(page: string): Promise<void> {
    pageCode = page
    loading.value = true
    failed.value = false
    const project = detail.load(pageCode)
    if (await newest(until(beingFilled).toBe(false)) === undefined) return
    const documents = askOutline()
    // `outline` reports a failure when it takes `early`; without this line it would also count as unhandled.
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

  /** Loads everything anew, and opens the first document. */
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
