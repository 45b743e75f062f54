/*
 * Checks `readWord` from both sides: two files that have to give their paragraphs through
 * `textOf`, and a table of broken or foreign ones that have to be refused for the right reason.
 * The samples are built in memory, so each differs from a good file in a known way.
 */
import { zipSync } from 'fflate'
import { expect, it } from 'vitest'
import { writeDocx } from '../docx'
import { readWord } from './read'
import { textOf } from './text'

const whole = writeDocx(['报价 1,280,000 元', '编号：GB-2024-001'])
/**
 * A copy, since later cases still need `whole` undamaged.
 */
const damaged = Buffer.from(whole)
damaged.fill(7, whole.indexOf('word/document.xml') + 60, whole.indexOf('word/document.xml') + 66)
/**
 * Without a relations file, `mainPath` falls back to word/document.xml. Bytes are taken as they
 * are, which lets a case contain text that isn't UTF-8.
 */
const zipped = (main: string | Uint8Array) => Buffer.from(zipSync({ 'word/document.xml': Buffer.from(main) }))
/**
 * Its relation leads to a main part that exists, so the refusal rests on the missing
 * "wordprocessingml".
 */
const spreadsheet = Buffer.from(zipSync({
  '_rels/.rels': Buffer.from('<Relationships><Relationship Id="a" Type="http://schemas.openxmlformats.org/officeDocument/2006/relationships/officeDocument" Target="xl/workbook.xml"/></Relationships>'),
  'xl/workbook.xml': Buffer.from('<workbook xmlns="http://schemas.openxmlformats.org/spreadsheetml/2006/main"/>'),
}))
const document = (body: string) => `<w:document xmlns:w="http://schemas.openxmlformats.org/wordprocessingml/2006/main"><w:body>${body}</w:body></w:document>`

it('reads a whole Word file', async () => {
  expect(textOf(await readWord(whole, '报价.docx'))).toEqual(['报价 1,280,000 元', '编号：GB-2024-001'])
})

it('reads a Word file whose program writes its tags in another way', async () => {
  expect(textOf(await readWord(zipped(document('<w:p><w:t>甲</w:t></w:p>').replace(/xmlns:w="(.+?)"/, 'xmlns:w =\n\'$1\'')), ''))).toEqual(['甲'])
})

// Order matters in `readWord`, and each case has to get past the checks before its own. The 65 MiB
// of blanks, for instance, stay below the 512 MiB for the archive but exceed the 64 MiB for text.
// In the case of the repeated attribute, the `w:a` inside the quotes mustn't be counted.
it.each([
  ['a PDF', Buffer.from('%PDF-1.7'), '不是 Word 文档'],
  ['an empty file', Buffer.alloc(0), '不是 Word 文档'],
  ['an archive of another kind', Buffer.from(zipSync({ 'a.txt': Buffer.from('a') })), '不是 Word 文档'],
  ['a spreadsheet', spreadsheet, '不是 Word 文档'],
  ['a file with a password', Buffer.from('d0cf11e0a1b11ae1000000', 'hex'), '密码'],
  ['a file with six wrong bytes', damaged, '已损坏'],
  ['a file that was cut off', whole.subarray(0, whole.length - 200), '已损坏'],
  ['a file with an element that is never closed', zipped(document('<w:p>')), '已损坏'],
  ['a file with an attribute that is given twice', zipped(document('<w:p w:a="1" w:b=\'w:a="2"\' w:a="1"/>')), '已损坏'],
  ['a file whose text has another encoding', zipped(Buffer.from(document('价格\xb0'), 'latin1')), '已损坏'],
  ['a file with entities of its own', zipped(`<!DOCTYPE x [<!ENTITY a "b">]>${document('')}`), '已损坏'],
  ['a file in the strict variant of the format', zipped('<w:document xmlns:w="http://purl.oclc.org/ooxml/wordprocessingml/main"/>'), '无法识别'],
  ['a file whose text lies in another file', zipped(document('<w:altChunk\nr:id="a"/>')), '无法识别'],
  ['a small archive that unpacks to a huge text', zipped(Buffer.concat([Buffer.from(document('')), Buffer.alloc(65 * 1024 ** 2, 32)])), '过大'],
])('refuses %s, and names it in the message', async (_kind, bytes, reason) => {
  await expect(readWord(bytes, '报价.docx')).rejects.toThrow(new RegExp(`「报价.docx」.*${reason}`))
})
