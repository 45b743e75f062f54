/*
 * Checks how useDraft merges newer records into a form that the user is editing. Each test starts
 * from a record, changes the draft as a control or a user would, and then loads again. What counts
 * is the comparison of the draft with `kept`, the last values known from the service.
 */
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { useDraft } from './useDraft'

it('lets a newer record change only the fields that the user hasn\'t changed', () => {
  const { draft, startFrom } = useDraft<{ fee: unknown, note: string, files: object[], rows: object[] }>(() => true)
  startFrom({ fee: '300', note: '旧', files: [], rows: [{}] })
  // A control may convert its value by itself, which is no change by the user.
  draft.value.fee = 300
  // An added empty value is no change either, so the next record may replace the row.
  draft.value.rows[0] = { cost: '' }
  draft.value.note = '新写的'
  startFrom({ fee: '500', note: '同事写的', files: [{ fileId: 1 }], rows: [{ cost: 7 }] })
  expect(draft.value).toEqual({ fee: '500', note: '新写的', files: [{ fileId: 1 }], rows: [{ cost: 7 }] })

  // `kept` holds its own copy of the list. If both shared one, this removal would change both and
  // go unnoticed.
  draft.value.files.pop()
  startFrom({ fee: '', note: '同事写的', files: [{ fileId: 1 }], rows: [] })
  expect(draft.value).toEqual({ fee: '', note: '新写的', files: [], rows: [] })
})

it('doesn\'t take it for a change by the user when a control rounds a record\'s value', async () => {
  const { draft, kept, startFrom } = useDraft<{ fee: number }>(() => true)
  startFrom({ fee: 300.129 })
  draft.value.fee = 300.13
  // The draft's rounded value is copied to `kept` only after rendering. Without this wait, 300.13
  // would differ from 300.129 and block the later 500.
  await nextTick()
  expect(kept.value).toEqual({ fee: 300.13 })
  startFrom({ fee: 500 })
  expect(draft.value).toEqual({ fee: 500 })
})

it('no longer counts a field as changed once the service has the value that was entered', () => {
  const { draft, kept, startFrom } = useDraft<{ note: string }>(() => true)
  startFrom({ note: '' })
  draft.value.note = '已递交'
  startFrom({ note: '已递交' })
  expect(kept.value).toEqual({ note: '已递交' })
})

it('lets a colleague\'s newer value replace the user\'s, once the user\'s has been stored', () => {
  const { draft, kept, startFrom, keep } = useDraft<{ fee: number }>(() => true)
  startFrom({ fee: 300 })
  draft.value.fee = 500
  // Makes 500 the known value, so the draft counts as unchanged and 400 gets in. Otherwise 500
  // would differ from both 300 and 400, and stay.
  keep({ fee: 500 })
  startFrom({ fee: 400 })
  expect([draft.value, kept.value]).toEqual([{ fee: 400 }, { fee: 400 }])
})
