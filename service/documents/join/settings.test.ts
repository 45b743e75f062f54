/*
 * Checks that the joined settings hold the three layout marks once each, in their prescribed
 * places, whatever the first part's `w:compat` says.
 */
import { expect, it } from 'vitest'
import { joinedSettings } from './settings'

const [lines, rows] = ['<w:ulTrailSpace/><w:doNotExpandShiftReturn/>', '<w:adjustLineHeightInTable/>']
const marks = lines + rows
/**
 * The neighbours pin the order: `spaceForUL` goes before the first two marks,
 * `footnoteLayoutLikeWW8` between them and the third, `useFELayout` behind.
 */
const all = `<w:compat><w:spaceForUL/>${lines}<w:footnoteLayoutLikeWW8/>${rows}<w:useFELayout/></w:compat>`
const version = '<w:compatSetting w:name="compatibilityMode" w:uri="http://schemas.microsoft.com/office/word" w:val="15"/>'

// Marks in the input are removed whatever their value, so `w:val="0"` doesn't survive.
it.each([
  ['the first part says nothing', '', `<w:compat>${marks}</w:compat>`],
  ['the first part names only its version', `<w:compat>${version}</w:compat>`, `<w:compat>${marks}${version}</w:compat>`],
  ['the first part has the settings for these', all, all],
  ['the first part has only other settings', all.replace(lines, '').replace(rows, ''), all],
  ['the first part has switched one of these settings off', '<w:compat><w:ulTrailSpace w:val="0"/><w:useFELayout/></w:compat>', `<w:compat>${marks}<w:useFELayout/></w:compat>`],
])('a joined bid keeps the lines to sign on, short lines and table rows as its parts had them, where %s', (_case, first, expected) => {
  expect(joinedSettings(first, false)).toBe(expected)
})
