/*
 * Checks how a Word template with placeholders in double braces is filled from an offer, and how
 * the scans it brings are sized and kept on pages with the text around them. Cases are written as
 * plain paragraphs for fill, as raw body markup for fillText, or as a document put together by
 * hand, and all of them go through fillTemplate. The result is judged as text, with some markup
 * turned into single marks before the tags are stripped, or by the sizes of the drawings. Sizes
 * are in twips, a twentieth of a point, while drawings use EMU, 635 to a twip. Many tests share
 * the same offer and enclosures, so a change to these shifts many expected values at once.
 */
import { sum } from 'lodash-es'
import { expect, it } from 'vitest'
import { readSample } from '../../samples/files'
import { writeDocx } from '../docx'
import { readWord } from '../word/read'
import { RELATION, setRelations } from '../word/relations'
import { textOf } from '../word/text'
import { writeWord } from '../word/write'
import type { Offer } from './offer'
import type { Enclosures, Scan } from './scans'
import { fillTemplate } from './template'

/**
 * An upright page. At the full text width of 8306 twips it would be 8306 × 877 / 620 ≈ 11749 high,
 * while a default page has 16838 - 2 × 1440 = 13958 twips of room. The size tests rely on this
 * small margin: a few lines of text beside the scan already make it shrink.
 */
const certificate = { jpeg: readSample('awardLetter'), width: 620, height: 877 }
/**
 * Maps a file's number to its scanned pages, or to a name where there is nothing to draw: number 2
 * comes out as the words （附件：章程.pdf）. Number 99, which bidBond asks for, must stay absent, since
 * one case needs a file that is gone.
 */
const enclosures: Enclosures = new Map<number, Scan[] | string>([[1, [certificate]], [2, '章程.pdf'], [3, [certificate]], [4, [certificate]]])
/**
 * The text is what a bare list placeholder prints, as in 证书 安全, while the facts answer
 * placeholders within a repetition.
 */
const record = (ctfName: string, ...files: number[]) => ({ text: `证书 ${ctfName}`, facts: { ctfName }, files })
/**
 * The project name holds characters that XML must escape, finance is empty, and the first
 * achievement has no file. A person's fact is called certificates, like a list: within the
 * personnel repetition the fact wins, so 甲 gets 建造师 and 安全员, not the list's records.
 */
const offer: Offer = {
  facts: { projName: '南湖路 <改造> & 扩建', principal: '________' },
  lists: {
    certificates: [record('安全', 1), record('质量', 2)], licences: [record('执照', 1)], achievements: [record('桥'), record('路', 1)], finance: [], bidBond: [{ text: '保函', facts: {}, files: [99] }],
    legalPersonIdCard: [{ text: '', facts: {}, files: [3, 4] }],
    personnel: [{ text: '甲', facts: { fullName: '甲', certificates: '建造师\n安全员' }, files: [] }, { text: '乙', facts: { fullName: '乙', certificates: '造价师' }, files: [] }],
  },
}

/** Programs break a text into runs wherever they like: here at each "|". */
async function fill(...paragraphs: string[]) {
  const template = await readWord(writeDocx(paragraphs), '资格')
  // Closes the run and opens another in the same paragraph, so {|{proj|Name}} lies in three runs
  // and must be put together again before it can be recognised.
  template.set('word/document.xml', Buffer.from(template.get('word/document.xml')!.toString().replaceAll('|', '</w:t></w:r><w:r><w:t>')))
  return readWord(await fillTemplate(writeWord(template), '资格', offer, enclosures), '资格')
}

// Expected values have one string for each paragraph, and an empty string after 证书 安全 is the
// paragraph of its scan. The names constructor and length exist on plain objects and arrays, so
// their case fails if a lookup reaches inherited properties.
it.each([
  ['a fact takes the place of its placeholder', ['项目：{|{proj|Name}}。'], ['项目：南湖路 <改造> & 扩建。']],
  ['placeholders may have Chinese braces and capitals, which keyboards and Word put in', ['{｛|proj|Name｝}｛｛甲｝｝｛｛abc｝｝{{#Certificates}}{{CtfName}}{{/certificates｝｝'], ['南湖路 <改造> & 扩建｛｛甲｝｝｛｛abc｝｝安全质量']],
  ['a list takes a line for each record, with the record\'s files below', ['{{certificates}}'], ['证书 安全', '', '证书 质量', '（附件：章程.pdf）']],
  ['a file that is gone leaves no trace', ['{{bidBond}}'], ['保函']],
  ['an empty list becomes a blank to fill in', ['{{finance}}'], ['________']],
  ['paragraphs within a list come once for each record', ['{{#certificates}}{{ctfName}}', '{{projName}}{{/certificates}}'], ['安全', '南湖路 <改造> & 扩建', '质量', '南湖路 <改造> & 扩建']],
  ['paragraphs come once for each record also in two lists, one after the other', ['{{#certificatesWithScans}}{{ctfName}}', '{{scans}}{{/certificatesWithScans}}', '{{#certificates}}{{ctfName}}', '。{{/certificates}}'],
    ['安全', '', '质量', '（附件：章程.pdf）', '安全', '。', '质量', '。']],
  ['words beside a list come once', ['附：{{#certificates}}', '{{ctfName}}', '{{/certificates}}完'], ['附：', '安全', '质量', '完']],
  ['words beside an empty list stay', ['附：{{#finance}}', '{{yearNum}}', '{{/finance}}完'], ['附：', '完']],
  ['a placeholder that only a record can fill comes with each record, though it stands beside the list', ['{{ctfName}}：{{#certificates}}', '。{{/certificates}}'], ['安全：', '。', '质量：', '。']],
  ['a list may begin where another ends', ['{{#certificates}}{{ctfName}}', '{{/certificates}}{{#licences}}', '{{ctfName}}{{/licences}}'], ['安全', '质量', '执照']],
  ['a value of several lines keeps them all', ['{{#personnel}}{{fullName}}（{{certificates}}）、{{/personnel}}完'], ['甲（建造师\n安全员）、乙（造价师）、完']],
  ['words within a line come once for each record', ['有{{#certificates}}{{ctfName}}、{{/certificates}}等'], ['有安全、质量、等']],
  ['unknown placeholders stay as they are', ['{{unknown}}{{constructor}}{{length}}', '{{#unknown}}一{{/unknown}}'], ['{{unknown}}{{constructor}}{{length}}', '{{#unknown}}一{{/unknown}}']],
  ['a list that stands within itself is repeated only once', ['{{#certificates}}{{#certificates}}一{{/certificates}}{{/certificates}}'], ['{{#certificates}}一{{/certificates}}', '{{#certificates}}一{{/certificates}}']],
])('fills a template: %s', async (_what, template, expected) => {
  expect(textOf(await fill(...template))).toEqual(expected)
})

/**
 * The text goes into the markup as it is, so callers must not pass characters that XML needs
 * escaped.
 */
const run = (text: string) => `<w:r><w:t>${text}</w:t></w:r>`
/**
 * A w:sectPr passed as look makes this paragraph the last of its section. The property element is
 * there also without a look, which lets a test insert properties behind its opening tag.
 */
const paragraph = (text: string, look = '') => `<w:p><w:pPr>${look}</w:pPr>${run(text)}</w:p>`
const row = (...cells: string[]) => `<w:tr>${cells.map(text => `<w:tc>${paragraph(text)}</w:tc>`).join('')}</w:tr>`
/**
 * A string pattern replaces only the first match, so just the row's first cell spans two grid
 * columns.
 */
const merged = (cells: string) => cells.replace('<w:tc>', '$&<w:tcPr><w:gridSpan w:val="2"/></w:tcPr>')
/**
 * The arguments are joined as they are, so table properties and a grid may be passed ahead of the
 * rows.
 */
const table = (...rows: string[]) => `<w:tbl>${rows.join('')}</w:tbl>`
/**
 * The fixed number 7 matters: when a repetition copies the box, two drawings would share it unless
 * the copy gets another.
 */
const box = (text: string) => `<w:r><w:drawing><wp:anchor><wp:docPr id="7"/><w:txbxContent>${paragraph(text)}</w:txbxContent></wp:anchor></w:drawing></w:r>`
const change = (kind: string, content: string) => `<w:${kind} w:id="1" w:author="李">${content}</w:${kind}>`
/**
 * An A4 page on its side. Tests search for this exact string to see where a section ends, so a
 * section written with other attributes isn't marked.
 */
const section = '<w:sectPr><w:pgSz w:w="16838" w:h="11906"/></w:sectPr>'

/**
 * Puts raw markup at the start of the body and returns the XML of the filled document part. The
 * markup becomes part of a replacement string, where a dollar sign could be read as a pattern.
 */
async function fillText(xml: string, scans = enclosures) {
  const template = await readWord(writeDocx([]), '资格')
  template.set('word/document.xml', Buffer.from(template.get('word/document.xml')!.toString().replace('<w:body>', `$&${xml}`)))
  return (await readWord(await fillTemplate(writeWord(template), '资格', offer, scans), '资格')).get('word/document.xml')!.toString()
}

/** "/" is where a row ends, "|" where a section does, "#" a line's number. */
it.each([
  ['a list in the first column repeats whole rows', table(row('{{#certificates}}{{ctfName}}'), row('号{{/certificates}}')), '安全/号/质量/号/'],
  ['a list with scans repeats whole rows', table(row('名', '{{#certificates}}{{ctfName}}'), row('附', '{{scans}}{{/certificates}}')), '名安全/附/名质量/附（附件：章程.pdf）/'],
  ['a list in a later column repeats that column, but not the table\'s title', table(row('表'), row('名', '{{#certificates}}{{ctfName}}'), row('号', '号{{/certificates}}')), '表/名安全质量/号号号/'],
  ['a list repeats its column also where other cells are merged', table(row('类', '名', '{{#certificates}}{{ctfName}}'), merged(row('{{projCode}}', '号{{ctfName}}')), row('', '', '{{/certificates}}')),
    '类名安全质量/{{projCode}}号安全号质量//'],
  ['a fact between the ends of a repeated column comes once', table(row('名', '{{#certificates}}{{ctfName}}'), merged(row('{{principal}}')), row('', '{{/certificates}}')), '名安全质量/________//'],
  ['a list repeats whole rows where several columns name the record', table(row('名', '{{#certificates}}{{ctfName}}', '{{ctfName}}'), row('号', '号{{/certificates}}', '')), '名安全安全/号号/名质量质量/号号/'],
  ['words behind a list stay behind its scans', paragraph('附：{{#certificates}}{{scans}}{{ctfName}}、{{/certificates}}完'), '附：安全、质量、（附件：章程.pdf）完'],
  ['text that was deleted while changes were tracked is no part of a placeholder', `<w:p>${run('{{')}${change('del', '<w:r><w:delText>old</w:delText></w:r>')}${change('ins', run('projCode'))}${run('}}')}</w:p>`, '{{projCode}}'],
  ['a text box beside a list comes once', `${paragraph('{{#certificates}}{{ctfName}}')}<w:p>${box('{{principal}}')}${run('{{/certificates}}')}</w:p>`, '安全质量________'],
  ['rows that held only the beginning or the end of a list are left out', table(row('名', '号'), row('{{#certificates}}', ''), row('{{ctfName}}', ''), row('{{/certificates}}', '')), '名号/安全/质量/'],
  ['a list without any content leaves no rows', table(row('名'), row('{{#certificates}}'), row('{{/certificates}}')), '名/'],
  ['numbered lines that held only the beginning or the end of a list are left out', ['{{#certificates}}', '{{ctfName}}', '{{/certificates}}'].map(text => paragraph(text, '<w:numPr/>')).join(''), '#安全#质量'],
  ['a numbered line that held only the beginning of a list comes with each record if it begins a page', paragraph('{{#certificates}}', '<w:numPr/><w:pageBreakBefore/>') + paragraph('{{ctfName}}{{/certificates}}'), '#安全#质量'],
  ['a section that begins before a list ends once, behind all records', paragraph('前') + paragraph('{{#certificates}}{{ctfName}}') + paragraph('{{/certificates}}', section) + paragraph('后'), '前安全质量|后'],
  ['a section that begins before an empty list still ends', paragraph('前') + paragraph('{{#finance}}{{yearNum}}') + paragraph('{{/finance}}', section) + paragraph('后'), '|前后'],
  ['a section that holds only a list comes once for each record', paragraph('前', section) + paragraph('{{#certificates}}{{ctfName}}{{/certificates}}', section), '|前|安全|质量'],
])('fills a template: %s', async (_what, xml, expected) => {
  // The marks must be set before the tags they stand for are stripped. Section properties lie in
  // front of a paragraph's runs, so "|" comes before the words of the paragraph that ends the
  // section: in "|前|安全|质量" each of the three ends its own. Paragraph ends leave no mark here.
  const text = (await fillText(xml)).replaceAll(section, '|').replaceAll('</w:tr>', '/').replaceAll('<w:numPr/>', '#')
  expect(text.replace(/<[^>]*>/g, '')).toBe(expected)
})

it.each([
  ['as wide as in the template', [1000, 2000], [1000, 2000, 2000]],
  ['as wide as the other columns leave room on the page', [1000, 8000], [1000, 4000, 4000]],
])('makes the columns that a list adds to a table %s', async (_how, [first, second], expected) => {
  // With 2000, the copy keeps its width, as 1000 + 2000 + 2000 = 5000 twips fit on the page. With
  // 8000, the same would come to 17000, so the two copies share the 8000 and the table stays 9000
  // wide.
  const grid = `<w:tblGrid><w:gridCol w:w="${first}"/><w:gridCol w:w="${second}"/></w:tblGrid>`
  // The cells start with widths in percent, so the test also sees that these are rewritten to
  // agree with the grid.
  const cells = (row('名', '{{#certificates}}{{ctfName}}') + row('号', '{{/certificates}}')).replaceAll('<w:tc>', '$&<w:tcPr><w:tcW w:w="50" w:type="pct"/></w:tcPr>')
  const text = await fillText(table(`<w:tblPr><w:tblW w:w="${first + second}" w:type="dxa"/></w:tblPr>`, grid, cells))
  const widths = (name: string) => Array.from(text.matchAll(new RegExp(`<w:${name} w:w="(\\d+)"`, 'g')), ([, width]) => Number(width))
  // The cell widths come row by row, hence the expected columns twice.
  expect([widths('gridCol'), widths('tcW'), widths('tblW')]).toEqual([expected, [...expected, ...expected], [sum(expected)]])
})

it('puts the figures of each record below each other, also where the cells of a table drawn by hand don\'t line up', async () => {
  const cell = (text: string, span: number) => `<w:tc><w:tcPr><w:tcW w:w="1000" w:type="dxa"/><w:gridSpan w:val="${span}"/></w:tcPr>${paragraph(text)}</w:tc>`
  // The first row divides three grid columns as 2 + 1, the second as 1 + 2, so the repeated cells
  // begin at different places.
  const rows = [cell('名', 2) + cell('{{#certificates}}{{ctfName}}', 1), cell('号', 1) + cell('{{/certificates}}', 2)].map(cells => `<w:tr>${cells}</w:tr>`)
  const text = await fillText(table(...rows))
  // Both rows must end as 2 + 1 + 1. The label of the second row widens from one column to two,
  // which brings the columns of each record below each other.
  expect(Array.from(text.matchAll(/gridSpan w:val="(\d)"/g), ([, span]) => span).join('')).toBe('211211')
})

// Word wants a paragraph in each cell and text box, and one behind a table that ends a cell. The
// first four cases empty such places through finance, which has no records, and expect a bare w:p
// there. The last one copies a drawing: the first keeps number 7 and the copy gets 100001.
it.each([
  ['a table without rows', table(row('{{#finance}}', '{{/finance}}')), /<w:body><w:p\/>/],
  ['a cell that ends with a table', `<w:tbl><w:tr><w:tc>${table(row('一'))}${paragraph('{{#finance}}二{{/finance}}')}</w:tc></w:tr></w:tbl>`, /<\/w:tbl><w:p\/><\/w:tc>/],
  ['a cell without a paragraph', table(row('{{#finance}}一{{/finance}}二').replace('<w:pPr>', '$&<w:numPr/>')), /<w:tc><w:p\/><\/w:tc>/],
  ['a text box without a paragraph', `<w:p>${box('{{#finance}}一{{/finance}}')}</w:p>`, /<w:txbxContent><w:p\/></],
  ['two drawings with the same number', `<w:p>${run('{{#certificates}}')}${box('{{ctfName}}')}${run('{{/certificates}}')}</w:p>`, /docPr id="7".*docPr id="100001"/],
])('doesn\'t leave %s, for which Word calls a document damaged', async (_what, xml, mended) => {
  expect(await fillText(xml)).toMatch(mended)
})

// The three notations come to the same 3000 twips: directly, as 1806 fiftieths of a percent of
// 8306, or, where the cell says auto, from its grid column. The scan is expected at 2760, which
// leaves 240 twips of the cell free.
it.each(['w:w="3000" w:type="dxa"', 'w:w="1806" w:type="pct"', 'w:w="0" w:type="auto"'])('shows a scan as wide as its page, or as its cell, whose width is written as %s', async (cellWidth) => {
  const parts = await readWord(writeDocx(['{{certificates}}', '{{#certificates}}{{scans}}{{/certificates}}']), '资格')
  // Wraps the paragraph that contains "scans" in the second cell of a table. The lookahead may not
  // cross a paragraph's end; without that limit the first paragraph would match instead.
  const xml = parts.get('word/document.xml')!.toString()
    .replace(/<w:p>(?=(?:(?!<\/w:p>).)*scans).*?<\/w:p>/, `<w:tbl><w:tblGrid><w:gridCol w:w="5306"/><w:gridCol w:w="3000"/></w:tblGrid><w:tr><w:tc><w:p/></w:tc><w:tc><w:tcPr><w:tcW ${cellWidth}/></w:tcPr>$&</w:tc></w:tr></w:tbl>`)
  parts.set('word/document.xml', Buffer.from(xml))
  const filled = await readWord(await fillTemplate(writeWord(parts), '资格', offer, enclosures), '资格')
  expect(filled.get('word/media/scan1-1.jpeg')).toEqual(certificate.jpeg)
  const widths = [...filled.get('word/document.xml')!.toString().matchAll(/<wp:extent cx="(\d+)"/g)].map(([, width]) => Number(width) / 635)
  // A precision of -1 allows a difference of less than 5 twips, enough for rounding. There are two
  // drawings because only the first certificate has scans; the second is just a name.
  expect(widths).toEqual([expect.closeTo(8306, -1), expect.closeTo(2760, -1)])
})

/** "=" is a row's fixed height. */
it.each([
  ['the scan stands in it', table(row('名'), row('{{licences}}'), row('号')), '=名/证书 执照/=号/'],
  ['the scan\'s cell reaches over it', table(row('名', '{{licences}}').replace(/(.*<w:tc>)/, '$1<w:tcPr><w:vMerge w:val="restart"/></w:tcPr>'),
    ...['号', '期'].map(text => row(text, '').replace(/(.*<w:tc>)/, '$1<w:tcPr><w:vMerge/></w:tcPr>')), row('额', '')), '名证书 执照/号/期/=额/'],
  ['the scan\'s table stands in it', table(row('名').replace('</w:tc>', `${table(row('{{#licences}}号'), row('{{scans}}{{/licences}}'))}<w:p/>$&`)), '名=号///'],
])('lets a table row of fixed height grow, which would cut a scan off, where %s', async (_which, xml, expected) => {
  // Each row starts with an exact height of 500 twips, and "=" remains where that rule survives.
  // In "名=号///" the outer row and the inner row with the scan have lost it, while the row of 号 has
  // kept it.
  const text = await fillText(xml.replaceAll('<w:tr>', '$&<w:trPr><w:trHeight w:val="500" w:hRule="exact"/></w:trPr>'))
  expect(text.replaceAll(/<w:trHeight [^>]*"exact"[^>]*>/g, '=').replaceAll('</w:tr>', '/').replace(/<[^>]*>/g, '')).toBe(expected)
})

it('gives each upright scan in a cell a page of its own', async () => {
  const heights = async (...files: number[]) => {
    const parts = await readWord(writeDocx(['{{bidBond}}']), '资格')
    parts.set('word/document.xml', Buffer.from(parts.get('word/document.xml')!.toString().replace(/<w:p>.*<\/w:p>/, '<w:tbl><w:tr><w:tc>$&</w:tc></w:tr></w:tbl>')))
    const sides = new Map(files.map(fileId => [fileId, [certificate]]))
    const filled = await readWord(await fillTemplate(writeWord(parts), '资格', { facts: {}, lists: { bidBond: [{ text: '', facts: {}, files }] } }, sides), '资格')
    return [...filled.get('word/document.xml')!.toString().matchAll(/<wp:extent [^>]*cy="(\d+)"/g)].map(([, height]) => Number(height) / 635)
  }
  // A scan alone sets the measure. Two of these can't share a page at this height, so equal
  // heights show that each has its own.
  const [whole] = await heights(1)
  expect(await heights(1, 2)).toEqual([whole, whole])
})

// The templates split lines and runs differently but must begin alike: 证书 执照 with w:keepNext,
// which holds a paragraph on the page of the one after it.
it.each([['{{licences}}'], ['{{#licences}}{{text}}', '{{|scans|}}{{/licen|ces}}'], ['{{#licences}}{{text}}', '{{ctfName}}', '{{scans}}{{/licences}}'], ['{{#licences}}', '{{text}}', '{{scans}}', '{{/licences}}']])('keeps a scan on one page with the text above it, where a template has %s', async (...template) => {
  const filled = await fill(...template)
  expect(filled.get('word/document.xml')!.toString()).toMatch(/<w:body><w:p><w:pPr><w:keepNext\/><\/w:pPr><w:r><w:t [^>]*>证书 执照</)
})

it.each([
  ['a name', table(row('题'), row('{{#certificates}}{{ctfName}}'), row('{{scans}}{{/certificates}}')), '安全'],
  ['all rows of its record', table(row('{{#licences}}一'), row('二'), row('三'), row('四'), row('五'), row('{{scans}}{{/licences}}')), '一二三四五'],
  ['the line above the table and the rows of its record', paragraph('{{#licences}}{{ctfName}}') + table(row('号'), row('{{scans}}')) + paragraph('{{/licences}}'), '执照号'],
  ['nothing that is outside of a list', table(row('执照'), row('{{licences}}').replace('</w:tc>', `${paragraph('{{licences}}')}$&`)), ''],
])('keeps on one page with a scan in a table what stands above it: %s', async (_what, xml, expected) => {
  // Collects the words of each paragraph with w:keepNext; the inner lookahead stops at the
  // paragraph's end. In the first case only 安全 is expected, because the file of 质量 is a mere name
  // and brings no scan to stay with.
  const kept = (await fillText(xml)).matchAll(/<w:keepNext\/>(?:(?!<\/w:p>).)*/g)
  expect(Array.from(kept, ([text]) => text.replace(/<[^>]*>/g, '')).join('')).toBe(expected)
})

it.each([
  ['makes a scan on a landscape page small enough for the table\'s header and the rows above it', 3, 9638 - 4 * 567],
  ['gives a scan the next page where the rows above would leave it hardly any room', 5, 9638],
])('%s', async (_what, count, room) => {
  const high = (text: string, look = '') => row(text).replace('<w:tr>', `$&<w:trPr><w:trHeight w:val="567"/>${look}</w:trPr>`)
  const rows = table(high('证书', '<w:tblHeader/>'), high('{{#licences}}一'), ...Array<string>(count - 1).fill(high('二')), row('{{scans}}{{/licences}}'))
  // The page leaves 11906 - 2 × 1134 = 9638 twips. With a count of 3, the header and three rows
  // take 4 × 567 = 2268, which leaves 7370 for the scan. With 5, six rows would take 3402, so the
  // scan goes to the next page and is measured against the full 9638.
  const page = '<w:sectPr><w:pgSz w:w="16838" w:h="11906"/><w:pgMar w:top="1134" w:right="1134" w:bottom="1134" w:left="1134"/></w:sectPr>'
  const text = await fillText(rows + paragraph('完', page))
  const height = Number(/<wp:extent [^>]*cy="(\d+)"/.exec(text)![1]) / 635
  expect(height).toBeLessThan(room)
  // Without a lower bound, a scan that is needlessly small would pass as well.
  expect(height).toBeGreaterThan(room - 2000)
  // With a count of 5, w:keepNext would pull the rows along to the scan's page, so it must be
  // absent there.
  expect(text.includes('<w:keepNext/>')).toBe(count === 3)
})

const pageEnd = '<w:r><w:br w:type="page"/></w:r>'

/** The height of a line: letters have 12 points where nothing is said of them. */
const line = 312

it('makes a scan small enough for the headings and long names above it, and the page break below it', async () => {
  const apart = (room: number) => `<w:spacing w:before="${room}"/>`
  // The two spaced paragraphs take a line each, and 100 characters of 240 twips need at least
  // three lines at a width of 8306, which makes the five lines counted below.
  const record = paragraph('{{#licences}}{{ctfName}}', apart(1000)) + table(row('名'.repeat(100)), row('{{scans}}')) + `<w:p>${pageEnd}</w:p>` + paragraph('{{/licences}}')
  const [, height] = /<wp:extent [^>]*cy="(\d+)"/.exec(await fillText(paragraph('证照', apart(2000)) + record))!
  // Spacing of 3000 and lines of 5 × 312 = 1560 leave less than 9398 of 13958 twips, clearly below
  // the 11749 that the scan has at full width.
  expect(Number(height) / 635 + 1000 + 2000 + 5 * line).toBeLessThan(16_838 - 2 * 1440)
})

it.each([
  ['a record', paragraph('{{#licences}}{{ctfName}}') + table(row('名'), row('{{scans}}')) + paragraph('{{/licences}}')],
  ['a table whose rows are records', table(row('{{#licences}}名'), row('{{scans}}{{/licences}}'))],
  ['a heading', paragraph('证照') + table(row('{{#licences}}名'), row('{{scans}}{{/licences}}'))],
])('makes a scan smaller for blank lines at the top of its page, above %s', async (_what, record) => {
  const text = await fillText(`<w:p>${pageEnd}</w:p>${'<w:p/>'.repeat(12)}${record}`)
  // Twelve blank lines and at least one with words take 13 × 312 = 4056 twips, so less than 9902
  // is left for the scan.
  expect(Number(/<wp:extent [^>]*cy="(\d+)"/.exec(text)![1]) / 635).toBeLessThan(16_838 - 2 * 1440 - 13 * line)
})

it('makes a scan smaller where the letters above it are larger', async () => {
  const height = async (size: number) => {
    const rows = table(row('{{#licences}}一'), ...Array<string>(9).fill(row('二')), row('{{scans}}{{/licences}}')).replaceAll('<w:r>', `$&<w:rPr><w:sz w:val="${size}"/></w:rPr>`)
    return Number(/<wp:extent [^>]*cy="(\d+)"/.exec(await fillText(rows))![1]) / 635
  }
  // w:sz counts half points, so the letters grow from 12 to 16 points. At 312 / 240 = 1.3 times
  // the letter size, each of the ten lines above the scan grows by about 104 twips, hence a bound
  // of 10 × 100.
  expect(await height(24) - await height(32)).toBeGreaterThan(10 * 100)
})

/**
 * Returns heights in EMU, not twips, so they may only be compared with each other. The given pages
 * stand in for file 1, the one file of licences.
 */
async function heightsBelow(above: string, pages: Scan[]) {
  const text = await fillText(table(row(`{{#licences}}${above}`), row('{{scans}}{{/licences}}')), new Map([[1, pages]]))
  return Array.from(text.matchAll(/<wp:extent [^>]*cy="(\d+)"/g), ([, height]) => Number(height))
}

it.each([
  ['only the first of several pages, which stands right below', [certificate, certificate, certificate], [true, false, false]],
  ['both sides of an identity card, which stay together', [{ ...certificate, height: 500 }, { ...certificate, height: 500 }], [true, true]],
])('makes scans smaller for the rows above them: %s', async (_what, pages, expected) => {
  // 250 characters fill at least eight lines, 2496 twips, where 一 takes one. With 11749 for a
  // certificate that is more than a page, so the first one shrinks, while the later ones have
  // pages without these rows. The two card sides share a page and therefore shrink together.
  const [low, high] = [await heightsBelow('一', pages), await heightsBelow('名'.repeat(250), pages)]
  expect(high.map((height, index) => height < low[index])).toEqual(expected)
})

it('gives each of two papers its own page where the rows above them leave no room for both on one', async () => {
  const papers = [certificate, certificate].map(paper => ({ ...paper, height: paper.width }))
  const [low, high] = [await heightsBelow('一', papers), await heightsBelow('名'.repeat(250), papers)]
  // Two squares of nearly 8306 twips can't share a page at full size. Below one line they do share
  // it, so neither exceeds (13958 - 312) / 2 = 6823. Below the long text each has a page of its
  // own and can be almost as wide as the page, hence the factor of 1.2.
  expect(Math.min(...high)).toBeGreaterThan(1.2 * Math.max(...low))
})

/** "图" is a scan, "|" where a page ends, "/" where a paragraph does, "§" a bookmark. */
it.each([
  ['a record', paragraph('{{#certificates}}{{ctfName}}') + paragraph('{{scans}}').replace('</w:p>', `${pageEnd}${run('{{/certificates}}')}$&`), '安全/图|/质量//（附件：章程.pdf）/'],
  ['a list', paragraph('{{licences}}').replace('</w:p>', `${pageEnd}${run('后')}$&`), '证书 执照/图|/后/'],
  ['a list in a link', `<w:p><w:hyperlink>${run('{{licences}}')}${pageEnd}</w:hyperlink>${run('后')}</w:p>`, '证书 执照/图|/后/'],
  ['each record but the last, if the text behind the list begins a new page anyway', paragraph('{{#certificates}}{{ctfName}}') + `<w:p>${pageEnd}</w:p>` + paragraph('{{/certificates}}') + paragraph('后', '<w:pageBreakBefore/>'), '安全/|//质量///后/'],
])('keeps a template\'s page break: below %s', async (_what, xml, expected) => {
  // In the last case no "|" follows 质量: 后 begins a new page by its look, and a break right before
  // it could leave an empty page.
  const text = (await fillText(xml)).replaceAll('<w:drawing>', '图').replaceAll('<w:br w:type="page"/>', '|').replaceAll('</w:p>', '/').replaceAll('<w:bookmarkStart w:id="1"/>', '§')
  expect(text.replace(/<[^>]*>/g, '')).toBe(expected)
})

/** "_" is a line without height, "|" where a page ends, "^" a line that begins a page by its look. */
it.each([
  ['above a page break', `<w:p/><w:p>${pageEnd}</w:p>`, paragraph('后'), '_|//后/'],
  ['above a paragraph that begins a page', '<w:p/>', paragraph('后', '<w:pageBreakBefore/>'), '^后/'],
  ['above a page break with words behind it', '', `<w:p>${pageEnd}${run('后')}</w:p>`, '^后/'],
  ['above a page break, on a page that has other words', '', `${paragraph('文').repeat(20)}<w:p/><w:p>${pageEnd}</w:p>${paragraph('后')}`, `/${'文/'.repeat(20)}_|/后/`],
  ['at a section\'s end', '', paragraph('', section) + paragraph('后'), '_/后/'],
  ['at the document\'s end', '<w:p/>', '', '_/_/'],
  ['but not above other text', '<w:p/>', paragraph('后'), '//后/'],
  ['but not if they are lines to sign on', '<w:p><w:r><w:rPr><w:u w:val="single"/></w:rPr><w:t xml:space="preserve">   </w:t></w:r></w:p><w:p><w:r><w:tab/></w:r></w:p>', '', '   //'],
  ['but not where a section ends within a page', '', paragraph('', section) + paragraph('后', '<w:sectPr><w:type w:val="continuous"/></w:sectPr>'), '//后/'],
])('flattens blank lines below a table with a scan, which could make an empty page: %s', async (_which, below, behind, expected) => {
  // The list has one record with its scan in a table. What is given as below lies within the
  // repetition, what is given as behind follows it.
  const text = await fillText(paragraph('{{#licences}}') + table(row('{{scans}}')) + below + paragraph('{{/licences}}') + behind)
  // Looks only at what follows the table. A flattened line is known by its w:line of 20 twips, one
  // point. In "_|//后/" the flattened line and the page break share a paragraph, as no "/" parts
  // them. Where words stood behind the break, "^后/" shows that it has become a property of their
  // paragraph.
  const marked = text.split('</w:tbl>')[1].replace(/<w:spacing [^>]*w:line="20"[^>]*>/g, '_').replaceAll('<w:br w:type="page"/>', '|').replaceAll('<w:pageBreakBefore/>', '^').replaceAll('</w:p>', '/').replaceAll('<w:p/>', '/')
  expect(marked.replace(/<[^>]*>/g, '')).toBe(expected)
})

it.each([
  ['both sides of a card, also as upright photographs', '{{legalPersonIdCard}}', 2, ''],
  ['both sides of a card that stand in a repetition', '{{#legalPersonIdCard}}{{scans}}{{/legalPersonIdCard}}', 2, ''],
  ['a scan', '{{licences}}', 1, ''],
  ['a scan in a cell', '{{licences}}', 1, 'w:tc'],
])('keeps the words of a form, and the lines to sign on below, on one page with %s', async (_what, list, count, cell) => {
  const code = paragraph(list)
  const form = [...Array<string>(4).fill(paragraph('特此证明。')), cell ? table(`<w:tr><w:tc>${code}</w:tc></w:tr>`) : code, '<w:p/>', ...Array<string>(3).fill(paragraph('投标人：（盖章）'))]
  const text = await fillText(form.join('') + paragraph('后', '<w:pageBreakBefore/>'))
  const heights = Array.from(text.matchAll(/<wp:extent [^>]*cy="(\d+)"/g), ([, height]) => Number(height) / 635)
  expect(heights).toHaveLength(count)
  // Four lines above the scans and four below, one of them blank, leave at most 13958 - 8 × 312 =
  // 11462 twips for the scans together.
  expect(sum(heights)).toBeLessThan(16_838 - 2 * 1440 - 8 * line)
  // The scans may lose at most six lines more than the form's own eight, so they must still reach
  // 9590 twips in sum.
  expect(sum(heights)).toBeGreaterThan(16_838 - 2 * 1440 - 14 * line)
})

/** A scan so narrow that it becomes as high as its page has room for. */
const narrow: Enclosures = new Map([[1, [{ ...certificate, width: 300 }]]])
const heightsIn = (text: string) => Array.from(text.matchAll(/<wp:extent [^>]*cy="(\d+)"/g), ([, height]) => Number(height) / 635)
const lines = (...texts: string[]) => texts.map(text => paragraph(text)).join('')
/**
 * A signature and its date count as one block, also across the blank line between them.
 */
const toSign = lines('投标人：（盖章）') + '<w:p/>' + lines('日期：  年  月  日')

it.each([
  ['notes below these lines take more than a third of a page', toSign + lines('注：1. 须盖章。', ...Array<string>(20).fill('2. 须签字。'))],
  ['other words below a blank line take more than a third of a page', `${toSign}<w:p/>${lines(...Array<string>(20).fill('须签字。'))}`],
  ['another form follows on the same page', `${toSign}<w:p/>${lines('授权委托书', '须签字。', '{{licences}}')}`],
  ['the scan needs the room of the blank lines above these lines', '<w:p/>'.repeat(8) + toSign],
  ['the scan needs the room of the short notes below these lines', toSign + lines('注：1. 须盖章。', ...Array<string>(7).fill('2. 须签字。'))],
])('keeps only the lines to sign on below a scan on its page, and no other text, where %s', async (_when, closing) => {
  const heightAbove = async (below: string) => {
    // At full width this scan would be 8306 × 877 / 300 ≈ 24281 twips high, far more than a page,
    // so its height shows the room it was given. The last paragraph begins a new page and thereby
    // limits what can share the scan's page.
    const text = await fillText(lines('姓名', '职务') + paragraph('{{licences}}') + below + paragraph('后', '<w:pageBreakBefore/>'), narrow)
    return heightsIn(text)[0]
  }
  // Equal heights mean that whatever the case adds to the lines to sign on has cost the scan no
  // room.
  expect(await heightAbove(closing)).toBe(await heightAbove(toSign))
})

it('keeps all lines to sign on below a scan on its page, also where a blank line parts them from other words', async () => {
  // At full width this scan takes about 10717 twips, so the eleven lines of words below already
  // limit it, and further lines show in its height.
  const heightAbove = async (below: string) => heightsIn(await fillText(lines('姓名') + paragraph('{{licences}}') + below, new Map([[1, [{ ...certificate, height: 800 }]]])))[0]
  const words = lines(...Array<string>(11).fill('须签字。'))
  // The blank line and the three paragraphs of toSign add four lines, of which the scan must give
  // up more than three.
  expect(await heightAbove(words) - await heightAbove(`${words}<w:p/>${toSign}`)).toBeGreaterThan(3 * line)
})

it.each([
  ['a line that names a scan goes to the next page with the scan', lines('附：复印件（加盖公章）'), '', ['附：复印件（加盖公章）']],
  ['so does one that only names the paper, and asks for a seal on it', lines('法定代表人身份证（加盖公章）'), '', ['法定代表人身份证（加盖公章）']],
  ['a date above a scan doesn\'t leave its signature for the scan\'s page', toSign, '', []],
  ['a signature and its date below a scan go to the next page together', '', lines(...Array<string>(30).fill('须签字。')) + toSign, ['投标人：（盖章）', '']],
  ['a signature goes to the next page also with a date whose words are written with blanks', '', lines(...Array<string>(30).fill('须签字。'), '投标人：（盖章）', '日  期：'), ['投标人：（盖章）']],
  ['a signature goes to the next page with its date also where its line names a paper', '', lines(...Array<string>(30).fill('须签字。'), '委托书（签字）：____', '日期：'), ['委托书（签字）：____']],
  ['each party\'s signature stays with its date, but two parties may sign on different pages', '', lines(...Array<string>(30).fill('须签字。'), '甲方：（盖章）', '日期：', '乙方：（盖章）', '日期：'), ['甲方：（盖章）', '乙方：（盖章）']],
  ['but a signature doesn\'t go to the next page with the form that follows', '', lines('投标人：（盖章）', '承诺函', '我方承诺。', '投标人：（盖章）', ...Array<string>(30).fill('须签字。')), []],
  ['but the years of a career and the chapters of a text may stand on different pages', '', lines(...Array<string>(30).fill('须签字。'), '2019年3月至2021年5月 项目经理', '2021年6月至今 项目经理', '第一章 总则', '第二章 质量'), []],
])('keeps on one page what belongs together: %s', async (_which, above, below, expected) => {
  const text = await fillText(lines(...Array<string>(30).fill('姓名。')) + above + paragraph('{{legalPersonIdCard}}') + below)
  // As w:keepNext ties a paragraph to the one after it, the last line of a group isn't listed: a
  // signature, a blank line and a date give the signature and an empty string. Paragraphs with a
  // drawing are left aside, since the sides of a card may be tied as well.
  const kept = text.split('</w:p>').filter(each => each.includes('<w:keepNext/>') && !each.includes('<w:drawing>'))
  expect(kept.map(each => each.replace(/<[^>]*>/g, ''))).toEqual(expected)
})

it.each([
  ['go to the next page with the lines to sign on below, even if these take more than a third of it', ('<w:p/>'.repeat(3) + lines('投标人：（盖章）')).repeat(5), 2],
  ['stay with the form above if as many other words follow', lines(...Array<string>(13).fill('须签字。')) + toSign, 1],
])('both sides of an identity card %s', async (_where, below, expected) => {
  // At full width a side is 8306 × 390 / 620 ≈ 5225 twips high. Both sides and the twenty lines
  // above, 6240 twips, are more than a page holds, so the text below decides where the card goes.
  const card = [{ ...certificate, height: 390 }]
  const text = await fillText(lines(...Array<string>(20).fill('姓名。')) + paragraph('{{legalPersonIdCard}}') + below, new Map([[3, card], [4, card]]))
  // Counts scans tied to the next paragraph. One means that only the first side is held to the
  // second; two means that the second is also held to the lines below.
  expect(text.match(/<w:keepNext\/>(?:(?!<\/w:p>).)*<w:drawing>/g)).toHaveLength(expected)
})

it.each(['', '<w:keepNext w:val="0"/>'])('keeps a title from standing at a page\'s end without its text, by leaving the blank lines above it (the title\'s look: "%s")', async (look) => {
  const text = await fillText(paragraph('{{licences}}') + toSign + '<w:p/>'.repeat(2) + paragraph('声明', look) + lines(...Array<string>(30).fill('须签字。')), narrow)
  // Three blank lines stand before the title, one of them between signature and date, and exactly
  // two must remain bare. A blank line that was flattened or tied to the next paragraph has
  // properties and no longer matches.
  expect(text.split('声明')[0].match(/<w:p\/>/g)).toHaveLength(2)
})

/** WPS also writes the properties that a paragraph or a row doesn't have, as turned off. */
it('fills a template that lists properties as turned off like one that doesn\'t list them', async () => {
  const filled = async (look = '', fixed = '') => {
    const blank = `<w:p><w:pPr>${look}</w:pPr></w:p>`
    const cell = `<w:tr><w:trPr>${fixed}</w:trPr><w:tc>${paragraph('{{scans}}', look)}</w:tc></w:tr>`
    const text = await fillText(paragraph('{{#certificates}}{{ctfName}}', look) + table(cell) + blank + paragraph('{{/certificates}}', look) + blank + `<w:p><w:pPr>${look}</w:pPr>${pageEnd}${run('后')}</w:p>`)
    // Turned-off properties and empty property elements are dropped from both results, so that
    // only differences in effect count. This also removes a w:keepNext of 0 that filling itself
    // writes.
    return text.replace(/<w:\w+ w:val="0"\/>/g, '').replace(/<w:(pPr|trPr)><\/w:\1>/g, '<w:$1/>')
  }
  expect(await filled('<w:keepNext w:val="0"/><w:pageBreakBefore w:val="0"/>', '<w:cantSplit w:val="0"/><w:tblHeader w:val="0"/>')).toBe(await filled())
})

it.each([
  ['the row\'s scans need several pages', '', [1, 3, 4], true],
  ['the row\'s scans need several pages, and stand below a blank line', ' ', [1, 3, 4], true],
  ['a page has room for the row\'s scan', '', [1], false],
  ['words stand above the row\'s scans', '附件', [1, 3, 4], false],
])('lets a table row break across pages against its template only for scans of several pages without words above: %s', async (_when, above, files, breaks) => {
  const parts = await readWord(writeDocx([]), '资格')
  const fixed = (text: string) => row(text).replace('<w:tr>', '$&<w:trPr><w:cantSplit/></w:trPr>')
  // An empty string adds no paragraph, while a single blank is truthy and adds one that looks
  // empty.
  const rows = table(fixed('名'), fixed('{{bidBond}}').replace('<w:tc>', `$&${above && paragraph(above)}`))
  parts.set('word/document.xml', Buffer.from(parts.get('word/document.xml')!.toString().replace('<w:body>', `$&${rows}`)))
  const filled = await readWord(await fillTemplate(writeWord(parts), '资格', { facts: {}, lists: { bidBond: [{ text: '', facts: {}, files }] } }, enclosures), '资格')
  // The row of 名 has no scan and keeps its w:cantSplit, so one match is left if the row of scans
  // may break, and two if it may not.
  expect(filled.get('word/document.xml')!.toString().match(/<w:cantSplit\/>/g)).toHaveLength(breaks ? 1 : 2)
})

it('doesn\'t make a scan smaller for the empty line that a heading\'s page break leaves on the page before', async () => {
  const heightsBelow = async (heading: string) => heightsIn(await fillText(paragraph('前') + heading + paragraph('{{licences}}'), narrow))
  // The part of the heading before its break stays on the old page. The room on the scan's page
  // must therefore be the same as below a heading that begins a page by its look.
  expect(await heightsBelow(`<w:p>${pageEnd}${run('证照')}</w:p>`)).toEqual(await heightsBelow(paragraph('证照', '<w:pageBreakBefore/>')))
})

/** A heading in letters of 22 points takes two lines of the grid, and more for its own line spacing. */
it('leaves a heading of large letters enough room above a scan on a page with a grid of lines', async () => {
  const heading = paragraph('{{#licences}}{{ctfName}}', '<w:spacing w:line="578" w:lineRule="auto"/>').replace('<w:r>', '$&<w:rPr><w:sz w:val="44"/></w:rPr>')
  const page = '<w:sectPr><w:docGrid w:type="lines" w:linePitch="312"/></w:sectPr>'
  const text = await fillText(heading + paragraph('{{scans}}{{/licences}}') + page, new Map([[1, [{ ...certificate, width: 300 }]]]))
  // The first 44 counts grid lines: that many of 312 twips fit whole into 13958. The heading needs
  // two of them, times its line spacing of 578 / 240 ≈ 2.41, about 1503 twips, so the scan must
  // leave at least 1430 free.
  expect(Number(/<wp:extent [^>]*cy="(\d+)"/.exec(text)![1]) / 635).toBeLessThan(44 * 312 - 1430)
})

it('keeps the lines to sign on at a document\'s end on the page of the last scan', async () => {
  const heightAbove = async (...end: string[]) => {
    const record = [paragraph('{{#licences}}'), table(row('{{scans}}')), '<w:p/>', paragraph('{{/licences}}')]
    const text = await fillText([...record, ...end].join(''), new Map([[1, [{ ...certificate, width: 300 }]]]))
    return Number(/<wp:extent [^>]*cy="(\d+)"/.exec(text)![1]) / 635
  }
  const [alone, signed, followed] = [await heightAbove(), await heightAbove('<w:p/>', ...Array<string>(3).fill(paragraph('投标人：（盖章）'))), await heightAbove(...Array<string>(20).fill(paragraph('后')))]
  // The blank line and the three signatures make four lines, and the scan must leave room for
  // them.
  expect(alone - signed).toBeGreaterThan(4 * line)
  // Twenty lines, 6240 twips, are more than a third of the page. They may run on to the next one,
  // so the scan stays as high as with nothing below it.
  expect(followed).toBe(alone)
})

it('gives each scan a page with room for two lines above it, where a document can\'t be laid out', async () => {
  const deep = `<w:p>${'<w:smartTag>'.repeat(150)}${'</w:smartTag>'.repeat(150)}</w:p>`
  const text = await fillText(deep + table(row('{{#licences}}名'), row('{{scans}}{{/licences}}')), new Map([[1, [{ ...certificate, width: 300 }]]]))
  // Without a layout the rows above can't be measured, so a fixed reserve applies: 13958 - 1500 -
  // 120 = 12338 twips, within 5.
  expect(Number(/<wp:extent [^>]*cy="(\d+)"/.exec(text)![1]) / 635).toBeCloseTo(16_838 - 2 * 1440 - 1500 - 120, -1)
  expect(text).not.toContain('<w:keepNext/>')
})

it.each(['{{licences}}', '{{#licences}}{{scans}}{{/licences}}'])('shows the scan for %s in a text box, too', async (code) => {
  expect(await fillText(`<w:p>${box(code)}</w:p>`)).toMatch(/txbxContent>.*<wp:extent .*<\/w:txbxContent>/)
})

it('doesn\'t align scans to a page\'s grid of lines, which would leave gaps around them', async () => {
  const text = await fillText(paragraph('{{licences}}', '<w:sectPr><w:docGrid w:type="lines" w:linePitch="5000"/></w:sectPr>'))
  // The bound is two grid lines of 5000 twips, as many as fit whole into the page's 13958.
  expect(Number(/<wp:extent [^>]*cy="(\d+)"/.exec(text)![1]) / 635).toBeLessThan(10_000)
  expect(text).toContain('<w:snapToGrid w:val="0"/>')
})

it('keeps the words below a scan on the scan\'s page, in place of moving them to the next scan', async () => {
  const filled = await fill('{{#licences}}{{scans}}', '{{text}}{{/licences}}')
  // Here the scan comes first, so its paragraph carries the tie. The words below it need
  // w:keepNext turned off, or they would be drawn to the next record's page.
  expect(filled.get('word/document.xml')!.toString()).toMatch(/<w:body><w:p><w:pPr><w:keepNext\/>.*?<\/w:p><w:p><w:pPr><w:keepNext w:val="0"\/><\/w:pPr><w:r><w:t [^>]*>证书 执照</)
})

it('turns blank lines beside a scan into room below it, in place of giving them a page of their own', async () => {
  const filled = await fill('{{#achievements}}', '{{ctfName}}', '{{scans}}', '', '{{/achievements}}')
  // 桥 has no file and 路 has one, so the empty string is the scan's paragraph. The template's blank
  // line appears for neither record; its room is the 480 twips of spacing checked next.
  expect(textOf(filled)).toEqual(['桥', '路', ''])
  expect(filled.get('word/document.xml')!.toString()).toContain('w:after="480"')
})

it('keeps the tables of two records apart, which Word would show as one', async () => {
  // Tables that follow each other directly run together in Word, so the empty paragraph between
  // them is essential.
  expect(await fillText(paragraph('附{{#certificates}}') + table(row('{{ctfName}}')) + paragraph('{{/certificates}}完'))).toContain('</w:tbl><w:p/><w:tbl>')
})

it.each(['certificates', 'licences'])('ends a section only behind everything that the list {{%s}} has brought', async (list) => {
  const template = await readWord(writeDocx([`{{${list}}}`, '二']), '资格')
  const section = '<w:sectPr><w:pgSz w:w="16838" w:h="11906"/></w:sectPr>'
  template.set('word/document.xml', Buffer.from(template.get('word/document.xml')!.toString().replace('<w:p>', `<w:p><w:pPr>${section}</w:pPr>`)))
  // A later entry with the same key replaces the earlier one, so file 1 now has two pages and
  // brings more than one scan.
  const filled = await readWord(await fillTemplate(writeWord(template), '资格', offer, new Map([...enclosures, [1, [certificate, certificate]]])), '资格')
  const paragraphs = filled.get('word/document.xml')!.toString().split('</w:p>')
  // The section must end in the paragraph right before 二. If it stayed at the list's first
  // paragraph, the rest of the list would fall into the next section and take its page size.
  expect(paragraphs.findIndex(each => each.includes(section))).toBe(paragraphs.findIndex(each => each.includes('二')) - 1)
})

it.each([
  ['{{projName', '{{projName'], ['{{projName}}，{{principal', '{{principal'], ['{{#certificates}}一', '{{#certificates}}'], ['一{{/certificates}}', '{{/certificates}}'],
])('refuses a template with the faulty placeholder in "%s", and names the template and the placeholder', async (text, faulty) => {
  // The anchor demands that the message ends with the faulty placeholder, so the second case must
  // name {{principal and not the complete one before it. The braces need no escape, as they form
  // no quantifier and the pattern has no u flag.
  await expect(fill(text)).rejects.toThrow(new RegExp(`「资格」.*占位符.*：${faulty}$`))
})

it('refuses a template whose repetition begins in a table and ends outside of it, and names the repetition', async () => {
  const template = await readWord(writeDocx(['{{#certificates}}一', '{{/certificates}}']), '资格')
  // Only the first paragraph moves into the cell, so the repetition has its two ends in different
  // containers and there is no whole range of rows or paragraphs to copy.
  template.set('word/document.xml', Buffer.from(template.get('word/document.xml')!.toString().replace(/<w:p>.*?<\/w:p>/, '<w:tbl><w:tr><w:tc>$&</w:tc></w:tr></w:tbl>')))
  await expect(fillTemplate(writeWord(template), '资格', offer, enclosures)).rejects.toThrow(/「资格」.*\{\{#certificates\}\}/)
})

it('refuses a placeholder that begins outside a link and ends in it', async () => {
  await expect(fillText(`<w:p>${run('{{甲')}<w:hyperlink>${run('乙}}')}</w:hyperlink></w:p>`)).rejects.toThrow(/「资格」.*占位符/)
})

it('refuses a faulty placeholder in a header, too', async () => {
  const template = await readWord(writeDocx(['一']), '资格')
  template.set('word/header.xml', Buffer.from('<w:hdr><w:p><w:r><w:t>{{projName</w:t></w:r></w:p></w:hdr>'))
  // A header belongs to a document through its relation, so adding the part alone wouldn't be
  // enough.
  setRelations(template, 'word/document.xml', [{ id: 'head', type: `${RELATION}header`, target: 'header.xml', external: false }])
  await expect(fillTemplate(writeWord(template), '资格', offer, enclosures)).rejects.toThrow(/「资格」.*\{\{projName/)
})
