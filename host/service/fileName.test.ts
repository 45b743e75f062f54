/*
 * Checks `fileNameOf` on plain strings: what it replaces or strips, where it cuts a long name, and
 * where it finds a missing suffix.
 */
import { expect, it } from 'vitest'
import { fileNameOf } from './fileName'

/**
 * Neither this address nor the default type tells a suffix, so `saved` adds none unless a test
 * passes something else.
 */
const number = 'https://example.com/files/9f3a77c2e1d04b'
const saved = (name: string, address = number, type = 'application/octet-stream') => fileNameOf(name, [address], type)

it.each([
  ['招标文件.pdf', '招标文件.pdf'],
  ['A/B标段: "总价"?.xlsx', 'A_B标段_ _总价__.xlsx'],
  ['..\\..\\启动.pdf', '_.._启动.pdf'],
  ['清单\n\u202Efdp.zip', '清单 fdp.zip'],
  [' 图纸 .dwg. ', '图纸.dwg'],
  ['con.pdf', '_con.pdf'],
  ['LPT1', '_LPT1'],
  ['', ''],
  [' ...', ''],
])('makes the file name %j safe to save: %j', (name, expected) => expect(saved(name)).toBe(expected))

it('shortens a long name but keeps its suffix, and cuts no character in two', () => {
  // 66 letters take 198 of the 200 bytes; the two bytes left of the next letter decode to an
  // unreadable sign, which is removed.
  expect(saved(`${'标'.repeat(200)}.docx`)).toBe(`${'标'.repeat(66)}.docx`)
})

it.each([
  ['by the file\'s type', number, 'application/pdf', '.pdf'],
  ['by the path of its address', `${number}.gbq6?Expires=1`, undefined, '.gbq6'],
  ['by the query of its address', 'https://example.com/download.jsp?file=/2026/9f3a.docx&isDownload=1', undefined, '.docx'],
  ['by the file\'s type, not by the name of a script in its address', 'https://example.com/download.jsp?id=9', 'application/zip', '.zip'],
  ['not at all where neither type nor address tells one', number, undefined, ''],
])('completes a file name that lacks its suffix: %s', (_name, address, type, suffix) => {
  // A suffix needs a Latin letter, so the `.0` of `V2.0` isn't taken for one.
  expect(saved('投标函 V2.0', address, type)).toBe(`投标函 V2.0${suffix}`)
  expect(saved('投标函.doc', address, type)).toBe('投标函.doc')
})
