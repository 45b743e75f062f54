import { describe, expect, it } from 'vitest'
import { writeDocx } from '../docx'
import { readWord, type WordParts } from '../word/read'
import { relationsOf, setRelations, targetPath, type Relation } from '../word/relations'
import { textOf } from '../word/text'
import { writeWord } from '../word/write'
import { joinWord } from './join'

const OFFICE = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
const ROOT = `xmlns:w="http://schemas.openxmlformats.org/wordprocessingml/2006/main" xmlns:r="${OFFICE}"`

const paragraph = (text: string, look = '') => `<w:p><w:pPr>${look}</w:pPr><w:r><w:t>${text}</w:t></w:r></w:p>`
const field = (instruction: string, text: string) => `<w:p><w:r><w:fldChar w:fldCharType="begin"/></w:r><w:r><w:instrText>${instruction}</w:instrText></w:r>`
  + `<w:r><w:fldChar w:fldCharType="separate"/></w:r><w:r><w:t>${text}</w:t></w:r><w:r><w:fldChar w:fldCharType="end"/></w:r></w:p>`

interface Parts {
  body: string
  styles?: string
  header?: string
  footer?: string
  theme?: string
  diagram?: string
}

/** A file as another program makes it, with a list, a footnote, a picture and a link. */
async function foreign({ body, styles = '', header, footer, theme, diagram }: Parts): Promise<WordParts> {
  const parts: WordParts = await readWord(writeDocx([]), '')
  const add = (kind: string, content: string, external = false): Relation => {
    if (!external) parts.set(`word/${kind}.xml`, Buffer.from(content))
    return { id: kind, type: `${OFFICE}/${kind}`, target: external ? content : `${kind}.xml`, external }
  }
  parts.set('word/document.xml', Buffer.from(`<w:document ${ROOT}><w:body>${body}</w:body></w:document>`))
  setRelations(parts, 'word/document.xml', [
    add('styles', `<w:styles ${ROOT}>${styles}</w:styles>`),
    add('numbering', `<w:numbering ${ROOT}><w:abstractNum w:abstractNumId="0"><w:lvl w:ilvl="0"><w:lvlText w:val="第%1章"/></w:lvl></w:abstractNum><w:num w:numId="7"><w:abstractNumId w:val="0"/></w:num></w:numbering>`),
    add('footnotes', `<w:footnotes ${ROOT}><w:footnote w:id="3">${paragraph('脚注')}</w:footnote></w:footnotes>`),
    ...header ? [add('header', `<w:hdr ${ROOT}>${paragraph(header)}</w:hdr>`)] : [],
    ...footer ? [add('footer', `<w:ftr ${ROOT}>${footer}</w:ftr>`)] : [],
    ...theme ? [add('theme', theme)] : [],
    ...diagram ? [add('diagramData', diagram), add('diagramDrawing', '<dsp:drawing/>')] : [],
    add('hyperlink', 'https://example.com/', true),
    add('image', 'https://example.com/track.png', true),
  ])
  return readWord(writeWord(parts), '')
}

async function joined(...documents: Parts[]) {
  const whole = await readWord(await joinWord(await Promise.all(documents.map(async (each, index) => ({ name: `第${index + 1}份`, parts: await foreign(each) })))), '')
  const read = (path: string) => whole.get(path)!.toString()
  return { whole, read, xml: read('word/document.xml') }
}

const all = (xml: string, pattern: RegExp) => Array.from(xml.matchAll(pattern), ([, found]) => found)

it('keeps each part on its own pages, with its own header or none', async () => {
  const wide = '<w:sectPr><w:headerReference w:type="default" r:id="header"/><w:type w:val="continuous"/><w:pgSz w:w="16838" w:h="11906" w:orient="landscape"/></w:sectPr>'
  const { whole, read, xml } = await joined({ body: paragraph('一') + wide, header: '甲' }, { body: `<w:sdt><w:sdtPr><w:text/></w:sdtPr><w:sdtContent>${paragraph('二')}</w:sdtContent></w:sdt><w:tbl/>` }, { body: paragraph('三') + wide, header: '丙' })
  const heads = xml.split('</w:sectPr>').slice(0, -1).map((section) => {
    const id = /<w:headerReference w:type="default" r:id="(.+?)"/.exec(section)?.[1]
    const relation = relationsOf(whole, 'word/document.xml').find(each => each.id === id)!
    return [section.includes('landscape'), all(read(targetPath('word/document.xml', relation)), /<w:t>(.*?)</g).join()]
  })
  expect(heads).toEqual([[true, '甲'], [false, ''], [true, '丙']])
  expect(all(xml, /<w:type w:val="(continuous)"/g)).toHaveLength(1)
  expect(textOf(whole)).toEqual(['一', '二', '', '三'])
})

it('keeps floating tables and frames at a part\'s beginning or end on the pages of that part', async () => {
  const table = '<w:tbl><w:tblPr><w:tblpPr w:tblpY="1"/></w:tblPr></w:tbl>'
  const { xml } = await joined({ body: paragraph('框', '<w:framePr w:w="3000"/>') }, { body: table + paragraph('二') })
  expect(xml).toMatch(/框<\/w:t><\/w:r><\/w:p><w:p><w:pPr><w:sectPr>.*?<\/w:sectPr><\/w:pPr><\/w:p><w:p>.*?<\/w:p><w:tbl>/)
})

it('numbers the pages from the first part to the last, in the number format of the first', async () => {
  const section = (numbers: string) => `${field(' SECTIONPAGES ', '3')}${field(' PAGE \\* ROMAN ', 'I')}${paragraph('')}<w:sectPr><w:pgNumType${numbers}/></w:sectPr>`
  const told = (xml: string) => all(xml, /(?<=<w:pgNumType|<w:instrText>)([^>]*)(?=\/>|<\/w:instrText>)/g).map(each => each.trim())
  const roman = section(' w:fmt="lowerRoman" w:start="0"')
  const { xml } = await joined({ body: roman }, { body: roman }, { body: section(' w:fmt="numberInDash" w:start="1"') })
  expect(told(xml)).toEqual(['NUMPAGES', 'PAGE \\* ROMAN', 'w:fmt="lowerRoman" w:start="0"', 'NUMPAGES', 'PAGE', '', 'NUMPAGES', 'PAGE', 'w:fmt="numberInDash"'])
  expect(told((await joined({ body: roman })).xml)[0]).toBe('SECTIONPAGES')
})

it('keeps styles, lists and bookmarks of the same name apart, and equal styles only once', async () => {
  const style = (look: string) => `<w:style w:type="paragraph" w:styleId="1"><w:name w:val="heading 1"/><w:rPr>${look}</w:rPr></w:style>`
  const body = paragraph('标题', '<w:pStyle w:val="1"/>') + paragraph('项', '<w:numPr><w:numId w:val="7"/></w:numPr>') + '<w:p><w:r><w:footnoteReference w:id="3"/></w:r></w:p>'
    + '<w:p><w:bookmarkStart w:id="0" w:name="价格"/><w:bookmarkEnd w:id="0"/></w:p>' + field(' REF 价格 \\h ', '9,999元') + field(' =ROUND(价格*2,0) ', '19,998')
  const { read, xml } = await joined({ body, styles: style('<w:b/>') }, { body, styles: style('<w:i/>') }, { body, styles: style('<w:b/>') })
  const [first, second, third] = all(xml, /<w:pStyle w:val="(.+?)"/g)
  expect([third, second === first]).toEqual([first, false])
  expect(all(read('word/styles.xml'), new RegExp(`w:styleId="${second}">.*?<w:rPr>(.*?)</w:rPr>`, 'g'))).toEqual(['<w:i/>'])
  expect(all(xml, /<w:numId w:val="(\d+)"/g)).toEqual(['1', '2', '3'])
  expect(all(xml, /<w:footnoteReference w:id="(\d+)"/g)).toEqual(['1', '2', '3'])
  const bookmarks = all(xml, /<w:bookmarkStart [^>]*w:name="(.+?)"/g)
  expect(new Set(bookmarks).size).toBe(3)
  expect(all(xml, / REF (\S+) /g)).toEqual(bookmarks)
  expect(all(xml, / =ROUND\((\S+)\*2,0\) /g)).toEqual(bookmarks)
})

it('replaces a font that a part\'s theme chooses by its own name, also where an empty font name stands beside it', async () => {
  const theme = '<a:theme><a:minorFont><a:latin typeface="R&amp;D Sans"/><a:ea typeface="黑体"/></a:minorFont></a:theme>'
  const { xml } = await joined({ body: '<w:p><w:r><w:rPr><w:rFonts w:eastAsia="" w:eastAsiaTheme="minorEastAsia" w:asciiTheme="minorAscii"/></w:rPr></w:r></w:p>', theme })
  expect(all(xml, /<w:rFonts([^>]*)\/>/g)).toEqual([' w:eastAsia="黑体" w:ascii="R&#38;D Sans"'])
})

it('leads a reference to the bookmark in its own part, or else to that of another part', async () => {
  const bookmark = '<w:bookmarkStart w:id="0" w:name="业绩"/><w:bookmarkEnd w:id="0"/>'
  const reference = `${field(' PAGEREF 业绩 \\h ', '9')}<w:p><w:hyperlink w:anchor="业绩"/></w:p>`
  const { read, xml } = await joined({ body: reference }, { body: `<w:p>${bookmark}</w:p>` }, { body: reference, header: bookmark }, { body: reference })
  expect(all(xml, /(?:PAGEREF |w:name="|w:anchor=")([^\s"]+)/g)).toEqual(['业绩', '业绩', '业绩', '业绩_3', '业绩_3', '业绩', '业绩'])
  expect(read('word/part3/header.xml')).toContain('w:name="业绩_3"')
})

it('joins parts in the same way however their programs write the tags, and keeps the values in these', async () => {
  const section = '<w:sectPr><w:type w:val="continuous"/><w:pgSz w:w="16838" w:h="11906"/></w:sectPr>'
  const body = `<w:p><w:pPr/><w:fldSimple w:instr=" IF  1 > 2 "/></w:p><w:p><w:pPr>${section}</w:pPr></w:p><w:p/>${section}`
  const both = await Promise.all([body, body.replace(/(?=\/>)/g, ' ').replace(/ w:w="(\d+)"/g, '\n  w:w = \'$1\'')].map(each => joined({ body: '' }, { body: each }, { body: '' })))
  expect(both[1].xml).toBe(both[0].xml)
  expect(both[1].xml).toContain('" IF  1 > 2 "')
})

it('refuses a part that would damage the whole document, and names it', async () => {
  const [cover, price] = await Promise.all([foreign({ body: '' }), foreign({ body: '' })])
  price.set('word/document.xml', Buffer.from(`<w:document ${ROOT}><w:body><w:p></w:body></w:document>`))
  await expect(joinWord([{ name: '封面', parts: cover }, { name: '报价', parts: price }])).rejects.toThrow('「报价」')
})

it('keeps a part\'s default format within that part, where a table\'s own style overrides it', async () => {
  const usual = (after: number) => `<w:docDefaults><w:pPrDefault><w:pPr><w:spacing w:after="${after}"/></w:pPr></w:pPrDefault></w:docDefaults>`
  const grid = '<w:style w:type="table" w:styleId="G"><w:name w:val="Grid"/><w:pPr><w:spacing w:after="0"/></w:pPr></w:style>'
  const table = `<w:tbl><w:tblPr><w:tblStyle w:val="G"/></w:tblPr><w:tr><w:tc>${paragraph('格')}</w:tc></w:tr></w:tbl>`
  const { read, xml } = await joined({ body: paragraph('一'), styles: usual(100) }, { body: paragraph('二') + table, styles: usual(160) + grid })
  const spacing = (id: string): string[] => {
    const style = new RegExp(`w:styleId="${id}">.*?</w:style>`).exec(read('word/styles.xml'))?.[0] ?? ''
    return [...all(style, /w:after="(\d+)"/g), ...all(style, /<w:basedOn w:val="(.+?)"/g).flatMap(spacing)]
  }
  const [outside, within] = all(xml, /<w:pStyle w:val="(.+?)"/g)
  expect([spacing(outside)[0], spacing(within)]).toEqual(['160', []])
  expect(spacing(all(xml, /<w:tblStyle w:val="(.+?)"/g)[0])).toEqual(['0', '160', '0'])
})

it('leaves out what would be fetched from elsewhere, and keeps plain links', async () => {
  const { whole, xml } = await joined({
    body: `<w:p><w:hyperlink\n  r:id='hyperlink'/></w:p><w:p><w:r><w:pict r:link="image"/></w:r></w:p>${field(' INCLUDETEXT "c:/a" ', '旧值')}${field('DDEAUTO excel', '旧价')}`,
  }, { body: '' })
  expect(relationsOf(whole, 'word/document.xml').filter(({ external }) => external).map(({ target }) => target)).toEqual(['https://example.com/'])
  expect(xml).not.toMatch(/INCLUDETEXT|DDE|r:link/)
  expect(textOf(whole)).toEqual(expect.arrayContaining(['旧值', '旧价']))
})

it('keeps what fields have shown of their former file, such as its title, and counts each part\'s captions from one', async () => {
  const caption = '<w:p><w:fldSimple w:instr=" SEQ 图 "><w:r><w:t>1</w:t></w:r></w:fldSimple></w:p>'
  const { whole, xml } = await joined({ body: caption + field(' SEQ 图 ', '2') }, { body: field(' DOCPROPERTY Title ', '施工方案') + field(' DATE \\@ "yyyy年" ', '2025年') + field(' SEQ 图 ', '1') })
  expect(textOf(whole)).toEqual(['1', '2', '施工方案', '2025年', '1'])
  expect(all(xml, /(?:instr="|instrText>)\s*(\w+.*?)\s*["<]/g)).toEqual(['SEQ 图 \\r 1', 'SEQ 图', 'ADDIN', 'ADDIN', 'SEQ 图 \\r 1'])
})

it.each([
  ['a page number less one', 'PAGE', ['-1'], ['']],
  ['a number of pages less one', ' NUMPAGES ', [' - ', '1', ' \\* MERGEFORMAT '], ['', '', '']],
  ['a page number plus two, in a format of its own', 'PAGE', ['+2 \\# 00'], ['\\# 00']],
  ['but sums of other figures stay', 'REF 总价', ['-1000'], ['-1000']],
])('once a part is joined with others, its page numbers count its cover, too: %s', async (_what, number, behind, left) => {
  const [begin, separate, end] = ['begin', 'separate', 'end'].map(type => `<w:r><w:fldChar w:fldCharType="${type}"/></w:r>`)
  const marks = [begin, '=', begin, number, separate, '2', end, ...behind, separate, end].map(each => each.startsWith('<') ? each : `<w:r><w:instrText>${each}</w:instrText></w:r>`)
  const body = `<w:p><w:bookmarkStart w:id="0" w:name="总价"/>${marks.join('')}<w:bookmarkEnd w:id="0"/></w:p>`
  const told = async (...parts: Parts[]) => all((await joined(...parts)).xml, /<w:instrText>(.*?)</g)
  expect([await told({ body }, { body: '' }), await told({ body })]).toEqual([['=', number, '2', ...left], ['=', number, '2', ...behind]])
})

it('finds the style of a paragraph or a table also where it is named behind other properties', async () => {
  const styles = '<w:style w:type="paragraph" w:styleId="1"><w:name w:val="Item"/><w:pPr/></w:style><w:style w:type="table" w:styleId="2"><w:name w:val="Grid"/><w:tblPr/></w:style>'
  const body = `${paragraph('一', '<w:jc w:val="left"/><w:pStyle w:val="1"/>')}<w:tbl><w:tblPr><w:tblW w:w="0"/><w:tblStyle w:val="2"/></w:tblPr></w:tbl>`
  const { read, xml } = await joined({ body, styles })
  expect(all(read('word/styles.xml'), /<w:name w:val="(Item|Grid)"/g)).toEqual(['Item', 'Grid'])
  expect(all(xml, /<w:(?:p|tbl)Pr><w:(\w+)/g)).toEqual(['pStyle', 'tblStyle'])
})

it('keeps the drawing of a diagram', async () => {
  const { whole, read } = await joined({ body: '<w:p><w:r><dgm:relIds r:dm="diagramData"/></w:r></w:p>', diagram: '<dgm:dataModel><dsp:dataModelExt relId="diagramDrawing"/></dgm:dataModel>' })
  const relations = relationsOf(whole, 'word/document.xml')
  const data = targetPath('word/document.xml', relations.find(({ type }) => type.endsWith('/diagramData'))!)
  expect(all(read(data), / relId="(.+?)"/g)).toEqual([relations.find(({ type }) => type.endsWith('/diagramDrawing'))!.id])
})

it.each([
  ['pen strokes', 'customXml', 'application/inkml+xml', '<inkml:ink/>'],
  ['embedded tables', 'package', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet', '<table/>'],
  ['charts, without the workbook behind them', 'chart', 'application/vnd.openxmlformats-officedocument.drawingml.chart+xml',
    '<c:chart/><c:externalData r:id="book"><c:autoUpdate c:val="0"/></c:externalData>', '<c:chart/>'],
  ['charts in the newer format, without the workbook behind them', 'chartEx', 'application/vnd.ms-office.chartex+xml', '<cx:externalData r:id="book" cx:autoUpdate="0"/><cx:data/>', '<cx:data/>'],
  ['but no data that nobody sees', 'customXml', 'application/xml', '<data/>', undefined],
])('takes into the joined bid what a part shows beside its text: %s', async (_what, kind, type, content, ...left) => {
  const parts = await foreign({ body: '<w:p><w:r r:id="shown"/></w:p>' })
  const types = parts.get('[Content_Types].xml')!.toString().replace('</Types>', `<Override PartName="/word/shown.xml" ContentType="${type}"/>$&`)
  for (const [path, text] of [['[Content_Types].xml', types], ['word/shown.xml', content], ['word/book.xlsx', 'PK']]) parts.set(path, Buffer.from(text))
  setRelations(parts, 'word/document.xml', [{ id: 'shown', type: `${OFFICE}/${kind}`, target: 'shown.xml', external: false }])
  setRelations(parts, 'word/shown.xml', [{ id: 'book', type: `${OFFICE}/package`, target: 'book.xlsx', external: false }])
  const whole = await readWord(await joinWord([{ name: '', parts }]), '')
  const id = /<w:r r:id="(.+?)"/.exec(whole.get('word/document.xml')!.toString())?.[1]
  const relation = relationsOf(whole, 'word/document.xml').find(each => each.id === id)
  expect(relation && whole.get(targetPath('word/document.xml', relation))!.toString()).toBe(left.length ? left[0] : content)
  if (kind.startsWith('chart')) expect([...whole.keys()].join()).not.toContain('book')
})

it('leaves out pictures that were deleted from the text', async () => {
  const parts = await foreign({ body: '<w:p><w:r r:embed = \'shown\'/></w:p>' })
  const names = ['shown', 'deleted']
  for (const name of names) parts.set(`word/${name}.png`, Buffer.from(name))
  setRelations(parts, 'word/document.xml', names.map(id => ({ id, type: `${OFFICE}/image`, target: `${id}.png`, external: false })))
  const whole = await readWord(await joinWord([{ name: '', parts }]), '')
  expect([...whole.keys()].filter(path => path.endsWith('.png'))).toEqual(['word/part1/shown.png'])
})

it('leaves out hidden words, and the file names of pictures', async () => {
  const body = '<w:p><w:r><w:rPr><w:vanish/></w:rPr><w:t>内部成本</w:t></w:r><w:r><w:drawing><wp:docPr id="5" name="云岭" descr="C:\\投标 > 执照.jpg"/>'
    + '<pic:cNvPr id="0" name="执照" title="执照"/></w:drawing><w:pict><v:shape alt="执照"><v:imagedata o:title="执照"/></v:shape></w:pict></w:r></w:p>'
  const { whole, xml } = await joined({ body })
  expect(textOf(whole)).toEqual([''])
  expect(xml).toContain('<wp:docPr id="1" name=""/><pic:cNvPr id="0" name=""/></w:drawing><w:pict><v:shape><v:imagedata/></v:shape>')
})

it('fills an empty table of contents, and keeps what was written beside it', async () => {
  const heading = '<w:style w:type="paragraph" w:styleId="1"><w:name w:val="heading 1"/><w:rPr/></w:style>'
  const { whole, xml } = await joined(
    { body: field(' TOC \\o "1-2" ', '目录在这里生成').replace('</w:p>', '<w:r><w:t>手工更正</w:t></w:r></w:p>') },
    { body: paragraph('投标函', '<w:pStyle w:val="1"/>'), styles: heading })
  expect(textOf(whole)).toEqual(['投标函\t\u2007\u2007', '手工更正', '投标函'])
  expect(all(xml, / PAGEREF (\S+) /g)).toEqual(all(xml, /<w:bookmarkStart [^>]*w:name="(_Contents\d+)"/g))
})

it('shows the numbers of headings in the table of contents, but not the words of text boxes beside them', async () => {
  const styles = '<w:style w:type="paragraph" w:styleId="1"><w:name w:val="heading 1"/><w:pPr><w:numPr><w:numId w:val="7"/></w:numPr></w:pPr></w:style>'
  const box = `<w:r><w:pict><w:txbxContent>${paragraph('框')}</w:txbxContent></w:pict></w:r>`
  const numbered = paragraph('依据', '<w:pStyle w:val="1"/>').replace('</w:pPr>', `$&${box}`)
  const { xml } = await joined({ body: field(' TOC \\o "1-2" ', '') + numbered + paragraph('附件', '<w:pStyle w:val="1"/><w:numPr><w:numId w:val="0"/></w:numPr>'), styles })
  expect(all(xml, /<w:hyperlink (.*?)<\/w:hyperlink>/g).map(entry => [...all(entry, / (REF _Contents\d+ \\n)/g), ...all(entry, /<w:t [^>]*>(.*?)</g)])).toEqual([['REF _Contents1 \\n', ' 依据'], ['附件']])
  expect(xml).toMatch(/<w:bookmarkStart [^>]*"_Contents1"\/>.*框.*依据<\/w:t><\/w:r><w:bookmarkEnd [^>]*><\/w:p>/)
})

it.each(['', '<w:pageBreakBefore w:val="0"/>'])('the table of contents gives the page of a heading\'s words, also if the heading begins with a page break (its look: "%s")', async (off) => {
  const styles = '<w:style w:type="paragraph" w:styleId="1"><w:name w:val="heading 1"/></w:style>'
  const heading = paragraph('依据', `<w:pStyle w:val="1"/><w:keepNext/>${off}<w:jc w:val="left"/>`).replace('<w:t>', '<w:br w:type="page"/>$&')
  const { xml } = await joined({ body: field(' TOC \\o "1-2" ', '') + heading, styles })
  expect(xml).toMatch(/<w:keepNext\/><w:pageBreakBefore\/><w:jc w:val="left"\/><\/w:pPr><w:bookmarkStart [^>]*"_Contents1"\/><w:r><w:t>依据</)
})

it('gives each heading a bookmark of its own, also where a part from an earlier bid has some already', async () => {
  const heading = (mark: string) => paragraph('一', '<w:outlineLvl w:val="0"/><w:pStyle w:val="1"/>').replace('</w:pPr>', `$&${mark}`)
  const styles = '<w:style w:type="paragraph" w:styleId="1"><w:name w:val="heading 1"/><w:rPr/></w:style>'
  const earlier = heading('<w:bookmarkStart w:id="0" w:name="_Contents2"/><w:bookmarkEnd w:id="0"/>')
  const { xml } = await joined({ body: field(' TOC \\o "1-2" ', '') }, { body: earlier + heading(''), styles })
  const names = all(xml, /<w:bookmarkStart [^>]*w:name="(.+?)"/g)
  expect([names.length, new Set(names).size]).toEqual([3, 3])
})

it('leaves a list of figures alone, and renews the page numbers in a part\'s own table of contents', async () => {
  const [begin, end] = ['begin', 'end'].map(type => `<w:r><w:fldChar w:fldCharType="${type}"/></w:r>`)
  const instruction = (text: string) => `<w:r><w:instrText>${text}</w:instrText></w:r>`
  const table = `<w:p>${begin}${instruction(' TOC \\o ')}${begin}${instruction(' PAGEREF _Toc1 ')}<w:r><w:t>一</w:t></w:r>${end}</w:p><w:p>${end}</w:p>`
  const { whole, xml } = await joined({ body: `${table}${field(' TOC \\h \\c "图" ', '没有图')}${paragraph('一', '<w:outlineLvl w:val="0"/>')}` }, { body: table + paragraph('二', '<w:outlineLvl w:val="0"/>') })
  expect(textOf(whole)).toEqual(['一', '', '没有图', '一', '一', '', '二'])
  expect(all(xml, /"begin" w:dirty="true".*?<w:instrText>(.*?)</g)).toEqual([' PAGEREF _Toc1 ', ' PAGEREF _Toc1_2 '])
  // Only the first part's table of contents stays a field: no part before it changes its page numbers.
  expect(all(xml, /<w:instrText>( TOC .*?)</g)).toEqual([' TOC \\o ', ' TOC \\h \\c "图" '])
})

describe('a table of contents that a part brings along', () => {
  const styles = '<w:style w:type="paragraph" w:styleId="1"><w:name w:val="heading 1"/></w:style>'
  const [begin, end] = ['begin', 'end'].map(type => `<w:r><w:fldChar w:fldCharType="${type}"/></w:r>`)
  const lines = ['甲', '乙', '丙'].map((text, index) => `<w:r><w:t>${text}</w:t></w:r>${field(` PAGEREF _Toc${index} \\h `, `旧${index}`).slice('<w:p>'.length)}`)
  const table = `<w:p>${begin}<w:r><w:instrText> TOC \\o "1-3" </w:instrText></w:r>${lines.join('<w:p>')}<w:p>${end}</w:p>`
  const heading = (text: string, place?: number) =>
    paragraph(text, '<w:pStyle w:val="1"/>').replace('<w:r>', place === undefined ? '$&' : `<w:bookmarkStart w:id="${place}" w:name="_Toc${place}"/><w:bookmarkEnd w:id="${place}"/>$&`)

  /** The headings with all their bookmarks, as a copy of the part has them. */
  const copied = heading('甲', 0) + heading('乙', 1) + heading('丙', 2)
  it.each<[string, string[], string[], other?: string]>([
    ['the first heading was replaced', [heading('新'), heading('乙', 1), heading('丙', 2)], ['新', '乙', '丙']],
    ['the first heading was replaced, and another part is an older copy', [heading('新'), heading('乙', 1), heading('丙', 2)], ['新', '乙', '丙'], copied],
    ['the last heading has moved to another part, and a new one has its place', [heading('甲', 0), heading('乙', 1), heading('新')], ['甲', '乙', '丙'], heading('丙', 2)],
    ['two headings in a row were replaced', [heading('甲', 0), heading('新'), heading('新的')], ['甲', '新', '新的']],
    ['one heading was replaced, and another one added beside it', [heading('甲', 0), heading('新'), heading('新的'), heading('丙', 2)], ['甲', '旧1', '丙']],
    ['one heading was deleted', [heading('甲', 0), paragraph('正文'), heading('丙', 2)], ['甲', '旧1', '丙']],
  ])('leads to its part\'s headings as they are now, or keeps the former page number of one that can\'t be found: %s', async (_case, headings, expected, other = table + copied) => {
    const { xml } = await joined({ body: other, styles }, { body: table + headings.join(''), styles })
    const shown = xml.slice(xml.indexOf('</w:sectPr>')).split('</w:p>').slice(1, 4).map((line) => {
      const name = /PAGEREF (\S+)/.exec(line)?.[1]
      return name ? all(xml.slice(xml.indexOf(`w:name="${name}"`)), /<w:t>(.*?)</g)[0] : all(line, /<w:t>(.*?)</g).at(-1)
    })
    expect(shown).toEqual(expected)
  })

  const old = ['甲旧0', '乙旧1', '丙旧2']
  const earlier = [1, 2].map(number => `<w:p><w:hyperlink w:anchor="_Contents${number}" w:history="1"><w:r><w:t>旧${number}</w:t></w:r></w:hyperlink></w:p>`).join('')
  it.each<[string, string[], string[]]>([
    ['where it lists none of these', [heading('目录', 9) + table, heading('投标函')], ['目录', '投标函\t', '投标函']],
    ['where it lacks one of these', [heading('封面'), table, copied, heading('财务')], ['封面', '甲\t', '乙\t', '丙\t', '财务\t', '甲', '乙', '丙', '财务']],
    ['where words stand beside it', [table.replace('<w:p>', '$&<w:r><w:t>目录</w:t></w:r>').replace(/(?=<\/w:p>$)/, '<w:r><w:t>附注</w:t></w:r>'), heading('投标函')], ['目录', '投标函\t', '附注', '投标函']],
    ['where it was made for an earlier bid', [earlier, heading('投标函', 7).replace('_Toc7', '_Contents1')], ['投标函\t', '投标函']],
    ['but not where it lists all of these', [table, copied], [...old, '甲', '乙', '丙']],
    ['but not where a chapter of its own part follows it', [table + heading('总则'), heading('投标函')], [...old, '总则', '投标函']],
    ['but not where it leads to lower headings of its own part', [table + copied.replaceAll('"1"', '"2"'), heading('投标函')], [...old, '甲', '乙', '丙', '投标函']],
    ['but not where another part has an empty table of contents to be filled', [table, field(' TOC \\o ', ''), heading('投标函')], [...old, '投标函\t', '投标函']],
  ])('is made anew from the chapters of the whole bid, %s', async (_case, bodies, expected) => {
    const { whole } = await joined(...bodies.map(body => ({ body, styles: `${styles}${styles.replace('"1"', '"2"').replace('heading 1', 'heading 2')}` })))
    expect(textOf(whole).filter(Boolean).map(line => line.replace('\u2007\u2007', ''))).toEqual(expected)
  })

  it('is no longer blue and underlined like links once it is plain text', async () => {
    const character = (id: string, name: string) => `<w:style w:type="character" w:styleId="${id}"><w:name w:val="${name}"/><w:rPr/></w:style>`
    const looks = character('a3', 'Hyperlink') + character('a4', 'FollowedHyperlink') + character('a5', 'Superscript')
    const styled = (id: string) => `<w:r><w:rPr><w:rStyle w:val="${id}"/></w:rPr><w:t>${id}</w:t></w:r>`
    const { xml } = await joined({ body: '' }, { body: table.replace('<w:r><w:t>乙', `${styled('a3')}${styled('a4')}${styled('a5')}$&`) + `<w:p>${styled('a3')}</w:p>${copied}`, styles: styles + looks })
    expect(all(xml, /<w:rStyle w:val="(.*?)"/g)).toEqual(['a5', 'a3'])
  })
})

it('keeps the last text of a reference whose bookmark is gone', async () => {
  const split = field(' REF _Re', '第七条').replace('</w:instrText></w:r>', '$&<w:r><w:instrText>f7 \\r </w:instrText></w:r>')
  const { whole, xml } = await joined({ body: `${field(' PAGEREF _Ref7 \\h ', '7')}${split}<w:p><w:fldSimple w:instr=" NOTEREF _Ref7 "><w:r><w:t>5</w:t></w:r></w:fldSimple></w:p>` })
  expect(textOf(whole)).toEqual(['7', '第七条', '5'])
  expect(xml).not.toMatch(/REF|dirty/)
})

it('lists a part without headings in the table of contents by the levels of its paragraphs, or else by its name', async () => {
  const level = (text: string, depth: number) => paragraph(text, `<w:outlineLvl w:val="${depth}"/>`)
  const { xml } = await joined({ body: field(' TOC \\o "1-2" ', '') },
    { body: level('方案', 0) + level('测量', 1) + level('仪器', 2) }, { body: `<w:p/>${paragraph('粗体标题')}` },
    { body: `${paragraph('')}<w:p><w:r><w:drawing/></w:r></w:p>` }, { body: '<w:p/>' })
  expect(all(xml, /<w:hyperlink .*?<w:t [^>]*>(.*?)</g)).toEqual(['方案', '测量', '第3份', '第4份'])
  expect(all(xml, /<w:bookmarkStart [^>]*"_Contents\d"\/>(?:<w:r>)(<.*?)<\//g)).toEqual(['<w:t>方案', '<w:t>测量', '<w:t>粗体标题', '<w:drawing/>'])
})

it('a header that repeats the present chapter finds it in its own part, whatever the part calls the chapters\' style', async () => {
  const styles = '<w:style w:type="paragraph" w:styleId="1"><w:name w:val="heading 1"/><w:aliases w:val="章"/></w:style>'
  const body = `${paragraph('一', '<w:pStyle w:val="1"/>')}${field(' STYLEREF 1 \\s ', '1')}${field(' SEQ 图 \\s 1 ', '1')}<w:sectPr><w:headerReference w:type="default" r:id="header"/></w:sectPr>`
  const heads = ['"标题 1" \\* MERGEFORMAT', '"Heading 1,章"', '章', '1'].map(name => ({ body, styles, header: `</w:t></w:r>${field(` STYLEREF ${name} `, '一').slice(5, -6)}<w:r><w:t>` }))
  const { read, xml } = await joined({ body, styles }, ...heads)
  const names = all(read('word/styles.xml'), /<w:name w:val="(heading 1.*?)"/g)
  expect(names).toHaveLength(5)
  expect(heads.map((_head, index) => /STYLEREF &#34;(.*?)&#34;/.exec(read(`word/part${index + 2}/header.xml`))?.[1])).toEqual(names.slice(1))
  expect(all(xml, /<w:instrText>(.*?)</g).slice(2, 4)).toEqual([' STYLEREF &#34;heading 1 2&#34; \\s ', ' SEQ 图 \\s 1 '])
})

it('numbers pages without a footer from the table of contents on, where the lower margin has room', async () => {
  const section = (bottom: number, more = '') => `<w:sectPr>${more}<w:pgMar w:bottom="${bottom}" w:footer="992"/></w:sectPr>`
  const own = '<w:footerReference w:type="default" r:id="footer"/>'
  const [contents, numbers] = [field(' TOC \\o "1-2" ', ''), field(' PAGE ', '1')]
  const { whole, xml } = await joined(
    { body: paragraph('封面') + section(1440) }, { body: contents + section(1440, own), footer: `${numbers}<w:p/><w:p><w:pPr/><w:r><w:rPr></w:rPr></w:r></w:p>` },
    { body: `<w:p><w:pPr>${section(1440)}</w:pPr></w:p><w:p><w:pPr>${section(720)}</w:pPr></w:p>${paragraph('页')}${section(400)}` },
    { body: section(1440, own), footer: paragraph('内部资料') },
    { body: `<w:p><w:pPr>${section(1440)}</w:pPr></w:p>${section(1440, '<w:headerReference w:type="default" r:id="header"/>')}`, header: `</w:t></w:r>${field(' PAGE ', '1').slice(5, -6)}<w:r><w:t>` })
  // A section without a footer repeats that of the section before.
  let id: string | undefined
  const feet = xml.split('</w:sectPr>').slice(0, -1).map((each) => {
    id = /<w:footerReference w:type="default" r:id="(.+?)"/.exec(each)?.[1] ?? id
    const relation = relationsOf(whole, 'word/document.xml').find(each => each.id === id)
    return [relation ? textOf(whole, targetPath('word/document.xml', relation)).join('') : '', /w:footer="(\d+)"/.exec(each)?.[1]]
  })
  expect(feet).toEqual([['', '992'], ['1', '992'], ['1', '992'], ['1', '420'], ['', '0'], ['内部资料', '992'], ['1', '992'], ['', '0']])
})
