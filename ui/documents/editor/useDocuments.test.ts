/*
 * Drives `useDocuments` through loading, choosing, editing and refreshing, against a service whose
 * timing the tests control. The list of documents is answered at once from `ids` and `updateTime`,
 * while a request to open a document stays pending until `answer` is called. Tests therefore start
 * an action, answer its request, and only then look at the result or await the action: awaited
 * first, it would never end.
 */
import { ElMessage } from 'element-plus'
import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import type { Project } from '@/ui/flow/useProject'
import type { DocumentRequests } from './editions'
import { useDocuments, type Documents } from './useDocuments'

/** Answers the requests for documents, by action and id, when the test says so. */
let answers: Record<string, (taken: boolean) => Promise<unknown>>
let ids: string[]
/** When every document was last saved. */
let updateTime: string
let documents: Documents
/** Why the project takes no more changes; undefined as long as it does. */
let ended: string | undefined
let detail: { load: () => Promise<boolean>, loading: boolean, failed: boolean, data: object }
const left = reactive({ editing: false, filling: false, dynamics: false })

const requests = {
  getStepDlt: async () => ({ code: 0, data: { docSplitList: ids.map(id => ({ id, updateTime })) } }),
  getDocEditConfig: ({ splitId, fileAction }: { splitId: string, fileAction: string }) => new Promise((resolve) => {
    // The entry stays after its use. A test that asks the same question twice has to empty
    // `answers` in between, or it would answer the old request again.
    answers[`${fileAction} ${splitId}`] = (taken) => {
      resolve(taken ? { code: 0, data: { model: `${fileAction} ${splitId}` } } : { code: 2001 })
      return new Promise(done => setTimeout(done))
    }
  }),
} as unknown as DocumentRequests

/** Answers a request as soon as it has been sent. */
const answer = (question: string, taken: boolean) => vi.waitFor(() => answers[question](taken))
const shown = () => [documents.selected, documents.config?.model, documents.waiting]

beforeEach(async () => {
  answers = {}
  ended = undefined
  ids = ['a', 'b', 'c']
  updateTime = '9:00'
  // Has to come before `useDocuments`, which reads it when created. Still true from an earlier
  // test, it would make the first request `edit a`, and `view a` would never be asked.
  left.editing = false
  detail = reactive({ load: async () => true, loading: false, failed: false, data: {} })
  documents = useDocuments({ instId: 7, detail } as unknown as Project, { documentRequests: requests, whyClosed: () => ended }, left, () => true)
  void documents.load('50')
  await answer('view a', true)
})

it('takes no input until the selected document has loaded, and goes back to the previous one if the service refuses it', async () => {
  void documents.select('b')
  expect(shown()).toEqual(['b', 'view a', true])
  await answer('view b', false)
  expect(shown()).toEqual(['a', 'view a', false])
})

it('asks for the list of documents while the project is still loading, and shows it only once the project has loaded', async () => {
  const asked = vi.spyOn(requests, 'getStepDlt')
  ids = ['d']
  for (const comes of [false, true]) {
    let tell = (_came: boolean) => {}
    detail.load = () => new Promise((resolve) => { tell = resolve })
    const loaded = documents.load('50')
    await vi.waitFor(() => expect(asked).toHaveBeenCalledOnce())
    tell(comes)
    if (comes) await answer('view d', true)
    await loaded
    expect(documents.splits.map(({ id }) => id)).toEqual(comes ? ['d'] : ['a', 'b', 'c'])
    // One request serves the whole load: `refresh` uses the list that was requested early instead
    // of asking again.
    expect(asked).toHaveBeenCalledOnce()
    asked.mockClear()
  }
})

it('shows the document that was selected last, even if an earlier one arrives after it', async () => {
  void documents.select('b')
  void documents.select('c')
  await answer('view c', true)
  await answer('view b', true)
  expect(shown()).toEqual(['c', 'view c', false])
})

it('stays in editing mode when the document can\'t be opened for reading', async () => {
  void documents.open({ editing: true })
  await answer('edit a', true)
  void documents.open({ editing: false })
  await answer('view a', false)
  expect([documents.editing, left.editing]).toEqual([true, true])
})

it('opens documents only for reading once the project has ended, and says why', async () => {
  const warn = vi.spyOn(ElMessage, 'warning').mockReturnValue({ close: () => {} })
  void documents.open({ editing: true })
  await answer('edit a', true)
  ended = '项目已终止'
  // The choice of `b` carries the editing mode of `a` along, so the project is checked before the
  // request, which then becomes `view b`.
  void documents.select('b')
  await answer('view b', true)
  expect([...shown(), documents.editing, left.editing]).toEqual(['b', 'view b', false, false, false])
  expect(warn.mock.calls).toEqual([['项目已终止']])
})

it('still opens a document for editing when the project is being loaded anew at that moment', async () => {
  Object.assign(detail, { load: async () => false, loading: true })
  void documents.open({ editing: true })
  // Lets `open` get as far as waiting for `loading` to end. The false from `load` must not count
  // as a refusal here; only `failed` would.
  await new Promise(done => setTimeout(done))
  detail.loading = false
  await answer('edit a', true)
  expect([...shown(), documents.editing]).toEqual(['a', 'edit a', false, true])
})

// The place of a deleted document is limited to the new list. `b` at place 1 gives way to `c`, now
// at 1; `c` at place 2 is limited to 1, which is `b`. An empty list leaves nothing selected, and
// nothing to wait for.
it.each([
  ['another one', 'b', ['b', 'c'], 'b'],
  ['the selected one', 'b', ['a', 'c'], 'c'],
  ['the last one', 'c', ['a', 'b'], 'b'],
  ['all', 'c', [], undefined],
])('keeps the selected document open, or opens the nearest one, when a colleague deletes %s', async (_, selected, rest, next) => {
  void documents.select(selected)
  await answer(`view ${selected}`, true)
  ids = rest
  answers = {}
  const refreshed = documents.refresh()
  if (next && next !== selected) await answer(`view ${next}`, true)
  await refreshed
  expect(shown()).toEqual([next, next && `view ${next}`, false])
})

it('tells when the text on display was saved, even if a colleague has saved a newer one', async () => {
  const saved = () => documents.splits.find(({ id }) => id === documents.selected)?.updateTime
  // The second round matters: `refresh` remembers the entry as it is displayed, not as the service
  // listed it, so 9:00 has to survive being carried over from 10:00 to 11:00.
  for (const time of ['10:00', '11:00']) {
    updateTime = time
    await documents.refresh()
    expect(saved()).toBe('9:00')
  }
  void documents.select('b')
  expect(saved()).toBe('11:00')
  await answer('view b', true)
  void documents.select('a')
  await answer('view a', true)
  expect(saved()).toBe('11:00')
  updateTime = '11:30'
  answers = {}
  void documents.select('b')
  await answer('view b', true)
  // The list is requested in the background after the document has opened, so the new time may
  // come a little later.
  await vi.waitFor(() => expect(saved()).toBe('11:30'))
  answers = {}
  void documents.select('a')
  await answer('view a', true)

  void documents.open({ editing: true })
  await answer('edit a', true)
  updateTime = '12:00'
  answers = {}
  void documents.stopEditing()
  await answer('view a', true)
  expect(saved()).toBe('12:00')
})
