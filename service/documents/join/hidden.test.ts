import { expect, it } from 'vitest'
import { withoutHiddenWords } from './hidden'

const run = (content: string, look = '<w:b/><w:vanish/>') => `<w:r w:rsidR="1"><w:rPr>${look}</w:rPr>${content}</w:r>`
const words = '<w:t xml:space="preserve">内部成本 </w:t>'
const field = '<w:fldChar w:fldCharType="begin"/><w:instrText> PAGE </w:instrText>'
const place = (name: string, content: string) => `<w:bookmarkStart w:id="1" w:name="${name}"/>${content}<w:bookmarkEnd w:id="1"/>`
const repeating = run('<w:instrText> REF 总</w:instrText><w:instrText>价 </w:instrText>', '')

it.each([
  ['with the tabs and line breaks among them', run(`${words}<w:tab/><w:br/>${words}`), run('')],
  ['also within a bookmark that a program has made', place('_Toc1', run(words)), place('_Toc1', run(''))],
  ['also behind a bookmark whose text a field repeats', place('总价', '') + run(words) + repeating, place('总价', '') + run('') + repeating],
  ['but none that a field repeats elsewhere', place('总价', run(words)) + repeating],
  ['but none that are shown although their style hides them', run(words, '<w:vanish w:val="false"/>')],
  ['but not the visible words of a paragraph whose end is hidden', `<w:p><w:pPr><w:rPr><w:vanish/><w:specVanish/></w:rPr></w:pPr>${run(words, '')}</w:p>`],
  ['but no hidden fields', run(field)],
])('removes hidden words, %s', (_what, xml, left = xml) => {
  expect(withoutHiddenWords(xml, new Map([['word/document.xml', Buffer.from(xml)]]))).toBe(left)
})
