import { expect, it } from 'vitest'
import { withOwnRuns, withPagesOutdated } from './fields'

const run = (...contents: string[]) => contents.map(each => `<w:r w:rsidR="1"><w:rPr><w:b/></w:rPr>${each}</w:r>`).join('')
const [begin, separate, end] = ['begin', 'separate', 'end'].map(type => `<w:fldChar w:fldCharType="${type}"/>`)
const instruction = '<w:instrText>PAGE</w:instrText>'

it.each([
  ['a field between words', run(`<w:t>第</w:t>${begin}${instruction}${separate}<w:t>1</w:t>${end}<w:t>页</w:t>`), run('<w:t>第</w:t>', begin, instruction, separate, '<w:t>1</w:t>', end, '<w:t>页</w:t>')],
  ['two fields side by side, and a mark with data', `<w:r>${end}<w:fldChar w:fldCharType="begin"><w:ffData/></w:fldChar></w:r>`, `<w:r>${end}</w:r><w:r><w:fldChar w:fldCharType="begin"><w:ffData/></w:fldChar></w:r>`],
  ['a field whose marks have one each already', run(begin, instruction, end), run(begin, instruction, end)],
])('gives each mark of a Word field a text run of its own: %s', (_case, xml, expected) => {
  expect(withOwnRuns(xml)).toBe(expected)
})

it('keeps the tab before a page number when office programs renew the number', () => {
  const field = (number: string) => run(begin, instruction.replace('PAGE', 'PAGEREF _Toc1 \\h'), separate, `${number}<w:t>2</w:t>`, end)
  expect(withPagesOutdated(run('<w:t>总则</w:t>') + field('<w:tab/>'))).toBe(run('<w:t>总则</w:t>', '<w:tab/>') + withPagesOutdated(field('')))
})
