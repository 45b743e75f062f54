import { expect, it } from 'vitest'
import { joinedSettings } from './settings'

const marks = '<w:ulTrailSpace/><w:doNotExpandShiftReturn/>'
const version = '<w:compatSetting w:name="compatibilityMode" w:uri="http://schemas.microsoft.com/office/word" w:val="15"/>'

it.each([
  ['no file says so', '', `<w:compat>${marks}</w:compat>`],
  ['the first part tells its version alone', `<w:compat>${version}</w:compat>`, `<w:compat>${marks}${version}</w:compat>`],
  ['it has them, among others', `<w:compat><w:spaceForUL/>${marks}<w:useFELayout/>${version}</w:compat>`, `<w:compat><w:spaceForUL/>${marks}<w:useFELayout/>${version}</w:compat>`],
  ['it has switched one off', '<w:compat><w:ulTrailSpace w:val="0"/><w:useFELayout/></w:compat>', `<w:compat>${marks}<w:useFELayout/></w:compat>`],
])('keeps lines to sign on and short lines as they were, where %s', (_case, first, expected) => {
  expect(joinedSettings(first, false)).toBe(expected)
})
