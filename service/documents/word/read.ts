import { isUtf8 } from 'node:buffer'
import { refuse } from '../../engine/answers'
import { relationsOf, targetPath } from './relations'
import { unzip } from './unzip'
import { isWellFormed } from './xml'

/** The files within a Word file, by their paths. */
export type WordParts = Map<string, Buffer>

const LARGEST = 512 * 1024 ** 2
const LARGEST_TEXT = 64 * 1024 ** 2

/** What a file with a password begins with, and every document of the time before .docx. */
const OLD_CONTAINER = Buffer.from('d0cf11e0a1b11ae1', 'hex')

const ROOT = /<w:document\s[^>]*xmlns:w\s*=\s*["']http:\/\/schemas.openxmlformats.org\/wordprocessingml\/2006\/main["']/

/** Text that programs take from other files when they open this one, and write into it when they save it. */
const ELSEWHERE = ['<w:altChunk', '<w:subDoc']

/** Takes a Word file apart. One that can't be shown, filled and joined in whole is refused, under the name that its user knows it by. */
export async function readWord(bytes: Buffer, name: string): Promise<WordParts> {
  if (bytes.indexOf(OLD_CONTAINER) === 0) refuse(`「${name}」设有密码，或是旧版 Word 文档，请另存为没有密码的 .docx 文件`)
  if (bytes.toString('latin1', 0, 2) !== 'PK') refuse(`「${name}」不是 Word 文档（.docx）`)
  const parts = await unzip(bytes, LARGEST).catch(error => refuse(`「${name}」${error instanceof RangeError ? '内容过大' : '已损坏'}，无法读取`))
  const main = parts.get(mainPath(parts))
  // Spreadsheets and slides have a main part, too.
  if (!main?.includes('wordprocessingml')) refuse(`「${name}」不是 Word 文档（.docx）`)
  if (!ROOT.test(main.toString('utf8', 0, 10_000)) || ELSEWHERE.some(mark => main.includes(mark))) refuse(`「${name}」的格式无法识别，请用 Word 或 WPS 另存为 .docx 文件`)
  const texts = [...parts].filter(([path]) => /^(word|_rels)\/.*\.(xml|rels)$|^\[Content_Types\]\.xml$/.test(path))
  if (texts.reduce((sum, [, text]) => sum + text.length, 0) > LARGEST_TEXT) refuse(`「${name}」内容过大，无法读取`)
  if (!texts.every(([, text]) => isUtf8(text) && isWellFormed(text.toString()))) refuse(`「${name}」已损坏，无法读取`)
  return parts
}

/** Where the text itself stands. Most programs call that file word/document.xml. */
export function mainPath(parts: WordParts): string {
  const main = relationsOf(parts, '').find(({ type }) => type.endsWith('/officeDocument'))
  return main ? targetPath('', main) : 'word/document.xml'
}
