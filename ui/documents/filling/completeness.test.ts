// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import type { FillData, PersonnelEntry } from '@/contract/documents/fill-data'
import { blocks } from './blocks'
import { completionOf, firstIncomplete } from './completeness'

/**
 * Sends stored data through the `take` of each section and merges the parts, the same way
 * `useFillRecord` builds the form's data after loading.
 */
const read = (stored: Partial<FillData>): FillData => Object.assign({}, ...blocks.map(({ take }) => take(stored)))

/**
 * Any entry makes a role count as filled in, because `isFilled` looks only at the length of a
 * list.
 */
const person: PersonnelEntry = { puId: 1, certId: [], socialInsurance: true, contracts: false, personPerformanceList: [] }

it('saves every field even if nothing is picked, and empties the roles that no form shows', () => {
  const nothing: FillData = {
    principalPuId: '', docTime: '', isBidder: false, bidBondType: '1', guaranteeAmount: undefined, bidBondFile: {},
    projHeadUser: [], technologyHeadUser: [], constructionProjHeadUser: [], designProjHeadUser: [], projUser: [],
    supervisionEngineer: [], investigationProjHead: [],
    entPerformanceList: [], qualifCertList: [], honorCertList: [], creditCertList: [], otherCertList: [], financeList: [],
  }
  // `toStrictEqual` also minds keys whose value is undefined, so `guaranteeAmount` has to be there
  // even without an amount.
  expect(read({})).toStrictEqual(nothing)
  // An empty bond type falls back to '1', and a stored supervision engineer is replaced by an
  // empty list.
  expect(read({ bidBondType: '', supervisionEngineer: [person] })).toStrictEqual(nothing)
  // Lists missing from a stored entry are filled in. `toEqual` ignores undefined, so the two
  // missing flags may stay unset.
  expect(read({ projUser: [{ puId: 1 } as PersonnelEntry] }).projUser).toEqual([{ puId: 1, certId: [], personPerformanceList: [] }])
})

it('counts the fields that are filled in, and finds the first section that lacks one', () => {
  // Fills 16 of the 19 fields. The three roles left out here don't count towards the total.
  const all: Partial<FillData> = {
    principalPuId: 1, docTime: '2025-06-19 17:00:00', isBidder: true, bidBondType: '2', guaranteeAmount: 1, bidBondFile: { url: 'a' },
    projHeadUser: [person], constructionProjHeadUser: [person], designProjHeadUser: [person], projUser: [person],
    entPerformanceList: [{ perfId: 1, attachmentList: [] }],
    qualifCertList: [1], honorCertList: [1], creditCertList: [1], otherCertList: [1], financeList: [1],
  }
  // An amount of 0 and a file with only a name each cost one field in section 1. In the last case
  // `isBidder` and the default bond type make 2, while the technical head adds nothing.
  const cases: [stored: Partial<FillData>, complete: number, firstIncomplete: number][] = [
    [all, 16, -1],
    [{ ...all, guaranteeAmount: 0 }, 15, 1],
    [{ ...all, bidBondFile: { fileName: 'on its way.pdf' } }, 15, 1],
    [{ ...all, financeList: [] }, 15, 5],
    [{ isBidder: true, technologyHeadUser: [person] }, 2, 0],
  ]
  for (const [stored, complete, first] of cases) {
    expect(completionOf(read(stored))).toEqual({ complete, incomplete: 16 - complete, total: 16 })
    expect(firstIncomplete(read(stored))).toBe(first)
  }
})
