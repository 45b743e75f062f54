/*
 * Runs `withoutCodes` over small documents and compares what is left, paragraph by paragraph. In
 * each row stand the written paragraphs and the texts expected afterwards. The paragraphs go
 * through `writeDocx` and `readWord`, so the placeholders are replaced in real document XML.
 */
import { expect, it } from 'vitest'
import { withoutCodes } from './codes'
import { writeDocx } from './docx'
import { readWord } from './word/read'
import { textOf } from './word/text'

/**
 * The angle brackets in the name show that a value is escaped when it enters the XML and comes
 * back unchanged.
 */
const offer = { facts: { projName: '南湖路 <改造>' }, lists: { personnel: [] } }

/** Programs break a text into runs wherever they like: here at each "|". */
it.each([
  ['by its fact, also where a program has split it or blanks stand in it', ['{|{proj|Name}}、{{ projName }}。'], ['南湖路 <改造>、南湖路 <改造>。']],
  ['by its fact, also with Chinese braces or a capital letter', ['｛|｛projName}}{{ProjName｝｝｛｛#Personnel｝｝｛｛fullName｝｝｛｛/personnel｝｝'], ['南湖路 <改造>南湖路 <改造>']],
  ['by a blank to fill in, if its fact is unknown', ['日期：{{docTime}}'], ['日期：________']],
  ['by nothing, if it stands for a list', ['人员：{{personnel}}{{scans}}'], ['人员：']],
  ['by nothing, if it begins or ends a repetition, whose written text stays', ['{{#personnel}}{{fullName}}', '张三{{projName}}', '{{/personnel}}，{{projName}}'], ['', '张三', '，南湖路 <改造>']],
  ['by nothing, if it is the only end of a repetition that is left', ['{{#personnel}}一', '{{projName}}{{/finance}}'], ['一', '南湖路 <改造>']],
  ['not at all, if the braces hold no known placeholder', ['{{projName', 'projName}}{a}{{甲}}{{}}｛｛乙｝｝｛｛abc｝｝'], ['{{projName', 'projName}}{a}{{甲}}{{}}｛｛乙｝｝｛｛abc｝｝']],
])('replaces a placeholder that was never filled: %s', async (_what, paragraphs, left) => {
  const parts = await readWord(writeDocx(paragraphs), '')
  // Each "|" closes its run and opens a bold one, so `{|{proj|Name}}` lies in three pieces of
  // text.
  const xml = parts.get('word/document.xml')!.toString().replaceAll('|', '</w:t></w:r><w:r><w:rPr><w:b/></w:rPr><w:t>')
  expect(textOf(withoutCodes(parts.set('word/document.xml', Buffer.from(xml)), offer))).toEqual(left)
})
