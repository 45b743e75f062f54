/*
 * Tests how `nodeOf` finds stored choices in a small company tree. `userDeptId` settles that a
 * person is meant; without it the label decides, and the person wins if no label fits.
 */
import { expect, it } from 'vitest'
import { nodeOf, nodesOf } from './nodes'

/**
 * Id 7 belongs to a person here and to a department below, so an id alone doesn't identify a node.
 */
const people = [{ id: 7, label: '陈知行', userDeptId: 1 }, { id: 9, label: '林若澄', userDeptId: 7 }]
const nodes = nodesOf({ id: 1, label: '鹿溪建工', children: [people[0]!, { id: 7, label: '财务部', children: [people[1]!] }] })

it.each([
  ['the person by the label', { id: 7, label: '陈知行' }, '陈知行'],
  ['the department by the label', { id: '7', label: '财务部' }, '财务部'],
  ['the person where both were renamed', { id: 7, label: '采购部' }, '陈知行'],
  ['the person who is named as one', { id: 7, label: '财务部', userDeptId: 1 }, '陈知行'],
  ['the only one with the id', { id: 9, label: '若澄' }, '林若澄'],
  ['nobody who has left', { id: 8, label: '周以宁' }, undefined],
])('looks up a stored choice in the company\'s tree, and finds %s', (_, choice, label) => {
  expect(nodeOf(choice, nodes)?.label).toBe(label)
})
