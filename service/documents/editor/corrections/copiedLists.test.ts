/*
 * Sends copied paragraphs through copiedLevel one after another and checks which list each falls
 * into and what number text its level gets. Each row holds the level, the copied number and the
 * expected result, in which A and B name the lists in the order of their first appearance.
 */
import { expect, it } from 'vitest'
import { copiedLevel } from './copiedLists'

/** The levels of two copied lists. The editor's library doesn't know Chinese numbers, and calls their kind "none". */
const section = [{ kind: 'none', format: { text: '%1、' } }, { kind: 'none', format: { text: '（%2）' } }, { kind: 'lowerLetter', format: { text: '%3)' } }]
const chapter = [{ kind: 'none', format: { text: '第%1章' } }, { kind: 'decimal', format: { text: '%1.%2' } }]

it.each([
  ['goes on from the copied number', section, [[0, '十二、', 'A %1、'], [0, '十三、  ', 'A %1、']]],
  ['begins anew behind the end of a section', section, [[1, '（三）', 'A （%2）'], [0, '五、', 'B %1、'], [1, '（一）', 'B （%2）'], [2, 'a)', 'B %3)'], [0, '六、', 'B %1、'], [1, '（一）', 'B （%2）']]],
  ['numbers sections whose chapter was not copied', chapter, [[1, '2.3', 'A 2.%2'], [1, '2.4', 'A 2.%2'], [0, '第三章', 'B 第%1章'], [1, '3.1', 'B %1.%2'], [0, '第四章', 'B 第%1章'], [1, '4.1', 'B %1.%2']]],
  ['keeps its number as text if the list can\'t number in that way', section, [[0, '壹、', undefined], [0, '01、', undefined]]],
  ['keeps its Chinese number as text if the copied text doesn\'t describe the list', [{ kind: 'bullet' }], [[0, '一、', undefined]]],
] as const)('a pasted list %s', (_, look, copied) => {
  // What was read of a list is kept by this object, so each case needs a fresh one: it would
  // otherwise go on with the numbers of the case before.
  const text = {}
  const lists: object[] = []
  expect(copied.map(([at, number]) => {
    const found = copiedLevel(text, 'l0 lfo1', at, number, { start: 1, ...look[at] })
    if (!found) return [at, number, undefined]
    // Lists are told apart by identity, since two of them may hold equal counts.
    if (!lists.includes(found.list)) lists.push(found.list)
    return [at, number, `${'ABC'[lists.indexOf(found.list)]} ${found.level.format!.text}`]
  })).toEqual(copied)
})
