import { expect, it } from 'vitest'
import { withoutCodes } from './codes'
import { writeDocx } from './docx'
import { readWord } from './word/read'
import { textOf } from './word/text'

const offer = { facts: { projName: '南湖路 <改造>' }, lists: { personnel: [] } }

/** Programs break a text into runs wherever they like: here at each "|". */
it.each([
  ['facts, wherever they stand', ['{|{proj|Name}}、{{ projName }}。'], ['南湖路 <改造>、南湖路 <改造>。']],
  ['facts, also behind wide braces and a capital', ['｛|｛projName}}{{ProjName｝｝｛｛#Personnel｝｝｛｛fullName｝｝｛｛/personnel｝｝'], ['南湖路 <改造>南湖路 <改造>']],
  ['a blank for what nobody knows', ['日期：{{docTime}}'], ['日期：________']],
  ['nothing for lists', ['人员：{{personnel}}{{scans}}'], ['人员：']],
  ['nothing for a repetition, but keeps what was written into it', ['{{#personnel}}{{fullName}}', '张三{{projName}}', '{{/personnel}}，{{projName}}'], ['', '张三', '，南湖路 <改造>']],
  ['nothing for a repetition without its other half, but keeps the rest', ['{{#personnel}}一', '{{projName}}{{/finance}}'], ['一', '南湖路 <改造>']],
  ['facts or nothing, but keeps other braces', ['{{projName', 'projName}}{a}{{甲}}{{}}｛｛乙｝｝｛｛abc｝｝'], ['{{projName', 'projName}}{a}{{甲}}{{}}｛｛乙｝｝｛｛abc｝｝']],
])('puts in the place of unfilled placeholders: %s', async (_what, paragraphs, left) => {
  const parts = await readWord(writeDocx(paragraphs), '')
  const xml = parts.get('word/document.xml')!.toString().replaceAll('|', '</w:t></w:r><w:r><w:rPr><w:b/></w:rPr><w:t>')
  expect(textOf(withoutCodes(parts.set('word/document.xml', Buffer.from(xml)), offer))).toEqual(left)
})
