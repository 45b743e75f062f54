import { expect, it } from 'vitest'
import { joinedSettings } from './settings'

const [lines, rows] = ['<w:ulTrailSpace/><w:doNotExpandShiftReturn/>', '<w:adjustLineHeightInTable/>']
const marks = lines + rows
const all = `<w:compat><w:spaceForUL/>${lines}<w:footnoteLayoutLikeWW8/>${rows}<w:useFELayout/></w:compat>`
const version = '<w:compatSetting w:name="compatibilityMode" w:uri="http://schemas.microsoft.com/office/word" w:val="15"/>'

it.each([
  ['the first part says nothing', '', `<w:compat>${marks}</w:compat>`],
  ['the first part tells its version alone', `<w:compat>${version}</w:compat>`, `<w:compat>${marks}${version}</w:compat>`],
  ['it has the marks for these, among others', all, all],
  ['it lacks these marks, but has others', all.replace(lines, '').replace(rows, ''), all],
  ['it has switched one off', '<w:compat><w:ulTrailSpace w:val="0"/><w:useFELayout/></w:compat>', `<w:compat>${marks}<w:useFELayout/></w:compat>`],
])('keeps lines to sign on, short lines and rows of tables as they were, where %s', (_case, first, expected) => {
  expect(joinedSettings(first, false)).toBe(expected)
})
