/*
 * Sends small documents through the real layout thread and compares the heights that come back. A
 * body given as markup replaces that of a generated Word file, which is then copied for layout and
 * measured, so the expected numbers rest on the library and the thread's letter sizes together.
 */
import { xml } from 'easy-template-x'
import { expect, it } from 'vitest'
import { writeDocx } from '../../docx'
import { readWord } from '../../word/read'
import { copyToLayOut } from './copy'
import { layOut } from './laying-out'

async function measure(body: string) {
  const template = await readWord(writeDocx([]), '资格')
  const text = template.get('word/document.xml')!.toString().replace(/<w:body>.*<\/w:body>/, `<w:body>${body}</w:body>`)
  const measured = await layOut(copyToLayOut(template, xml.parser.parse(text)))
  return measured && Object.fromEntries(Array.from(measured, ([place, { height, page }]) => [place, [height, page].map(Math.round)]))
}

/**
 * `size` is in half-points: 24 gives a line of 1.299 × 12 × 20 = 311.76, just within one grid step
 * of 312.
 */
const line = (text: string, look = '', size = 24) => `<w:p><w:pPr>${look}</w:pPr><w:r><w:rPr><w:sz w:val="${size}"/></w:rPr><w:t>${text}</w:t></w:r></w:p>`

/** Another version of the library that places something otherwise is noticed here. */
it('measures each paragraph and table row as high as office programs print it', async () => {
  // At 14 points a line needs about 364, so it takes two grid steps, 624, and outgrows the row's
  // 600.
  const row = `<w:tr><w:trPr><w:trHeight w:val="600"/></w:trPr><w:tc><w:tcPr><w:tcW w:w="4000" w:type="dxa"/></w:tcPr>${line('格', '', 28)}</w:tc></w:tr>`
  const page = '<w:sectPr><w:pgSz w:w="11906" w:h="16838"/><w:pgMar w:top="1000" w:right="1800" w:bottom="1000" w:left="1800"/><w:docGrid w:type="lines" w:linePitch="312"/></w:sectPr>'
  // The comment takes no place number, while `w:tblGrid` does, so the row is 0.0.4.1.
  expect(await measure([
    line('一'), '<!-- 注 -->', line('名'.repeat(40)), line('上', '<w:spacing w:before="200"/>'), '<scan>1</scan>', `<w:tbl><w:tblGrid><w:gridCol w:w="4000"/></w:tblGrid>${row}</w:tbl>`,
    line('新', '<w:pageBreakBefore/>'), page,
  ].join(''))).toEqual({
    '0.0.0': [312, 14_838], '0.0.1': [624, 14_838], '0.0.2': [512, 14_838], '0.0.3': [20, 14_838],
    '0.0.4.1': [624, 14_838], '0.0.4.1.1.1': [624, 14_838], '0.0.5': [312, 14_838],
  })
})

it('gives no measures for a file that can\'t be laid out', async () => {
  expect(await layOut(Buffer.from('PK'))).toBeUndefined()
})
