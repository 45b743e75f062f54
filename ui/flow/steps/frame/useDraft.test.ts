import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { useDraft } from './useDraft'

it('lets a newer record change only what the user has left alone', () => {
  const { draft, startFrom } = useDraft<{ fee: unknown, note: string, files: object[], rows: object[] }>(() => true)
  startFrom({ fee: '300', note: '旧', files: [], rows: [{}] })
  // What a control makes of its value is no change by the user.
  draft.value.fee = 300
  draft.value.rows[0] = { cost: '' }
  draft.value.note = '新写的'
  startFrom({ fee: '500', note: '同事写的', files: [{ fileId: 1 }], rows: [{ cost: 7 }] })
  expect(draft.value).toEqual({ fee: '500', note: '新写的', files: [{ fileId: 1 }], rows: [{ cost: 7 }] })

  draft.value.files.pop()
  startFrom({ fee: '', note: '同事写的', files: [{ fileId: 1 }], rows: [] })
  expect(draft.value).toEqual({ fee: '', note: '新写的', files: [], rows: [] })
})

it('counts what a control makes of a record\'s value as the record\'s, not as a change by the user', async () => {
  const { draft, kept, startFrom } = useDraft<{ fee: number }>(() => true)
  startFrom({ fee: 300.129 })
  draft.value.fee = 300.13
  await nextTick()
  expect(kept.value).toEqual({ fee: 300.13 })
  startFrom({ fee: 500 })
  expect(draft.value).toEqual({ fee: 500 })
})

it('counts nothing as changed that is stored as it was entered', () => {
  const { draft, kept, startFrom } = useDraft<{ note: string }>(() => true)
  startFrom({ note: '' })
  draft.value.note = '已递交'
  startFrom({ note: '已递交' })
  expect(kept.value).toEqual({ note: '已递交' })
})

it('lets a colleague\'s newer value replace what was entered once that has been stored', () => {
  const { draft, kept, startFrom, keep } = useDraft<{ fee: number }>(() => true)
  startFrom({ fee: 300 })
  draft.value.fee = 500
  keep({ fee: 500 })
  startFrom({ fee: 400 })
  expect([draft.value, kept.value]).toEqual([{ fee: 400 }, { fee: 400 }])
})
