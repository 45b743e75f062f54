/*
 * Feeds `accepted` short pieces of markup and compares the whole string that comes back. The same
 * small builders make a case's input and its expected text, so a change to one of them alters both
 * sides alike.
 */
import { expect, it } from 'vitest'
import { accepted } from './changes'

/**
 * The bare ">" is legal in an attribute, but would end the tag too early for patterns that stop at
 * the first one.
 */
const by = 'w:id="1" w:author="李 <li@x.cn>"'.replace('<', '&lt;')
const words = (text: string) => `<w:r><w:t>${text}</w:t></w:r>`
const paragraph = (content: string, look = '') => `<w:p>${look && `<w:pPr>${look}</w:pPr>`}${content}</w:p>`
const change = (kind: string, content: string) => `<w:${kind} ${by}>${content}</w:${kind}>`
/**
 * A paragraph's deleted end is marked within its look, so `numPr` has to go too once the next
 * paragraph's look takes over.
 */
const end = (kind = 'del') => `<w:numPr/><w:rPr><w:${kind} ${by}/></w:rPr>`
const row = (content: string, look = '') => `<w:tr><w:trPr>${look}</w:trPr><w:tc>${content}</w:tc></w:tr>`
const table = (...rows: string[]) => `<w:tbl><w:tblPr/>${rows.join('')}</w:tbl>`
const bookmark = '<w:bookmarkStart w:id="1" w:name="a"/><w:bookmarkEnd w:id="1"/>'
/**
 * Only the second has a look, which shows whose look a joined paragraph took.
 */
const [one, two] = [paragraph(words('一')), paragraph(words('二'), '<w:jc w:val="right"/>')]

// Joining can go on: 甲 takes the look of 乙, which is marked as well, so 二 joins too and its right
// alignment is what stays.
it.each([
  ['deleted text within deleted text', paragraph(change('moveFrom', words('旧') + change('del', words('更旧')) + words('旧')) + change('ins', words('新') + change('del', words('旧')))), paragraph(words('新'))],
  ['the marks where moved text began and ended', `<w:moveFromRangeStart ${by} w:name="m"/>${paragraph(change('moveFrom', words('旧')))}<w:moveFromRangeEnd w:id="1"/>${one}`, paragraph('') + one],
  ['the former format of a paragraph', paragraph(words('一'), `<w:jc w:val="left"/>${change('pPrChange', '<w:pPr><w:ind/></w:pPr>')}`), paragraph(words('一'), '<w:jc w:val="left"/>')],
  ['a deleted paragraph, whose bookmarks stay', paragraph(change('del', words('旧') + bookmark), end()) + two, paragraph(bookmark + words('二'), '<w:jc w:val="right"/>')],
  ['the deleted ends of paragraphs, which become one paragraph', paragraph(words('甲'), end()) + paragraph(words('乙'), end('moveFrom')) + two, paragraph(words('甲') + words('乙') + words('二'), '<w:jc w:val="right"/>')],
  ['a deleted paragraph before a table', one + paragraph(change('del', words('旧')), end()) + table(row(one)), one + table(row(one))],
  ['the text, but not the last paragraph, of an emptied cell', table(row(paragraph(change('del', words('旧')), end()))), table(row(paragraph('')))],
  ['deleted rows, with the tables in them', table(row(table(row(one)) + one, `<w:del ${by}/>`), row(one, `<w:ins ${by}/>`)), table(row(one))],
  ['a table whose rows were all deleted', one + table(row(one, `<w:del ${by}/>`)) + two, one + two],
])('accepts tracked changes, and leaves out %s', (_what, xml, left) => {
  expect(accepted(xml)).toBe(left)
})
