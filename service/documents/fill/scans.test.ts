/*
 * Runs small made-up files through `enclose` and looks at the scans or names that come back. The
 * helpers build their input in memory: PDFs as plain text, pictures drawn by sharp. Results are
 * judged by size, by count and by the darkness of chosen parts, since JPEG loss rules out exact
 * pixels. Only the time limit is tested on `drawPages` directly, as `enclose` would turn the error
 * into a name.
 */
import sharp from 'sharp'
import { expect, it } from 'vitest'
import type { FileStore } from '../../engine/files/files'
import { writePdf } from '../../samples/pdf'
import { drawPages } from './pdf'
import { enclose, type Scan } from './scans'

/**
 * Every file has the same name, so a result is either an array of pages or this string, which
 * means that showing the file failed.
 */
async function enclosed(content: string | Buffer) {
  const files = { get: () => ({ fileName: '投标保函.pdf' }), read: async () => Buffer.from(content) }
  return (await enclose(files as unknown as FileStore, [1])).get(1)!
}

/** How dark, from 0 to 1, a part of a page is in red light and in blue. */
async function darkness({ jpeg, width, height }: Scan, [left, top, right, bottom]: number[]) {
  const part = { left: Math.round(left * width), top: Math.round(top * height), width: Math.round((right - left) * width), height: Math.round((bottom - top) * height) }
  // The part is encoded before it is measured: `stats` reads the original input and would ignore a
  // pending `extract`.
  const { channels: [red, , blue] } = await sharp(await sharp(jpeg).extract(part).toBuffer()).stats()
  return [red, blue].map(({ mean }) => 1 - mean / 255)
}

/** A PDF whose pages are all the same. Objects from number 5 on come with `more`. */
function pdf({ box = '0 0 600 800', draws = '', page = '', pages = 1, more = '', trailer = '' }) {
  // There is no table of object positions, so the reader has to find the objects itself. `draws`
  // must be ASCII, as its length in characters is given as bytes.
  return `%PDF-1.7
1 0 obj<</Type/Catalog/Pages 2 0 R/AcroForm<</Fields[5 0 R]/SigFlags 3>>>>endobj
2 0 obj<</Type/Pages/Count ${pages}/Kids[${'3 0 R '.repeat(pages)}]>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[${box}]/Contents 4 0 R ${page}>>endobj
4 0 obj<</Length ${draws.length}>>stream\n${draws}\nendstream endobj
${more}
trailer<</Root 1 0 R ${trailer}>>`
}

/**
 * The red 9 by 9 form is stretched over the lower right quarter, since a PDF counts heights from
 * the bottom. Red light gives darkness 0 there, blue gives 1.
 */
const seal = pdf({
  page: '/Annots[5 0 R]',
  more: `5 0 obj<</Type/Annot/Subtype/Widget/FT/Sig/T(seal)/F 4/Rect[300 0 600 400]/AP<</N 6 0 R>>>>endobj
6 0 obj<</Type/XObject/Subtype/Form/BBox[0 0 9 9]/Length 20>>stream\n1 0 0 rg 0 0 9 9 re f\nendstream endobj`,
})
/** A PDF with so many tiles that drawing them takes hours. */
const endless = pdf({
  page: '/Resources<</Pattern<</P 5 0 R>>>>', draws: '/Pattern cs /P scn 0 0 600 800 re f',
  more: '5 0 obj<</PatternType 1/PaintType 1/TilingType 1/BBox[0 0 9 9]/XStep 0.01/YStep 0.01/Resources<<>>/Length 14>>stream\n0 0 5 5 re f  \nendstream endobj',
})

it('shows the pages of a PDF with their seals, whatever size the pages have', async () => {
  const [sealed] = await enclosed(seal) as Scan[]
  // The width is the tighter limit: 1650 / 600 = 2.75, and 800 * 2.75 = 2200.
  expect(sealed).toMatchObject({ width: 1650, height: 2200 })
  expect(await darkness(sealed, [0.55, 0.55, 0.95, 0.95])).toEqual([expect.closeTo(0, 1), expect.closeTo(1, 1)])
  expect(await darkness(sealed, [0, 0, 0.45, 1])).toEqual([0, 0])
  expect(await enclosed(pdf({ box: '0 0 9000000 9000000', pages: 2 }))).toMatchObject(Array(2).fill({ width: 1650, height: 1650 }))
})

it('shows the Chinese text of a PDF that brings no font', async () => {
  const [page] = await enclosed(writePdf('投标保函', [])) as Scan[]
  expect((await darkness(page, [0.1, 0.05, 0.25, 0.1]))[0]).toBeGreaterThan(0.05)
})

it.each([
  ['can\'t be read', '%PDF-1.7'],
  ['has a password', pdf({ more: `5 0 obj<</Filter/Standard/V 1/R 2/O(${'o'.repeat(32)})/U(${'u'.repeat(32)})/P -4>>endobj`, trailer: '/Encrypt 5 0 R/ID[(1)(1)]' })],
  ['has no page', pdf({ pages: 0 })],
  ['has more than a hundred pages', pdf({ pages: 101 })],
])('gives only the name, in place of the pages, of a PDF that %s', async (_what, content) => {
  expect(await enclosed(content)).toBe('投标保函.pdf')
})

it('gives up drawing a PDF that takes too long', async () => {
  // One second instead of the default twenty keeps the test short. Steps of 0.01 over 600 by 800
  // make 4.8 billion tiles.
  await expect(drawPages(Buffer.from(endless), { width: 1650, height: 2340 }, 100, 1_000)).rejects.toThrow()
})

it('cuts a picture that holds several pages into these, between two lines of text', async () => {
  // Bars 14 high in steps of 20 leave white gaps of 6, where a cut can pass.
  const lines = Array.from({ length: 60 }, (_, index) => `<rect x="20" y="${index * 20 + 4}" width="260" height="14"/>`)
  const strip = await sharp(Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="300" height="1200">${lines.join('')}</svg>`)).png().toBuffer()
  const pages = await enclosed(strip) as Scan[]
  // The heights add up to the whole strip, so no row is lost or shown twice at a cut.
  expect(pages.map(({ height }) => height).reduce((sum, height) => sum + height)).toBe(1200)
  expect(pages).toHaveLength(3)
  // This part is just the lowest row of pixels, which is white if the cut missed the bars.
  for (const page of pages) expect(await darkness(page, [0, 1 - 1 / page.height, 1, 1])).toEqual([expect.closeTo(0, 1), expect.closeTo(0, 1)])
  // 700 / 300 is about 2.3, below the 2.5 from which a picture counts as a strip.
  expect(await enclosed(await sharp(strip).resize(300, 700, { fit: 'fill' }).toBuffer())).toHaveLength(1)
})

const paper = (width = 300, height = 400) => sharp({ create: { width, height, channels: 3, background: '#c33' } })
  .composite([{ input: Buffer.from('<svg width="200" height="200"><circle cx="100" cy="100" r="80"/></svg>') }])
/**
 * The first size may be kept as it is, the second has to be scaled down, so both ways through the
 * code are tried.
 */
const sizes = [[300, 400], [3000, 4000]]
const JPEG_END = Buffer.from('ffd9', 'hex')

it.each([
  ['has stray bytes', (jpeg: Buffer) => Buffer.concat([jpeg.subarray(0, 2), Buffer.alloc(2), jpeg.subarray(2)])],
  ['lacks its end mark', (jpeg: Buffer) => jpeg.subarray(0, -JPEG_END.length)],
])('shows a JPEG that %s, in a form that all programs read', async (_what, spoil) => {
  for (const [width, height] of sizes) {
    const [scan] = await enclosed(spoil(await paper(width, height).jpeg().toBuffer())) as Scan[]
    // With `warning`, reading fails at the slightest complaint, so this line is the check even
    // without an `expect`.
    await sharp(scan.jpeg, { failOn: 'warning' }).stats()
  }
})

it('gives only the name, in place of the picture, of a JPEG that has lost a part', async () => {
  for (const [width, height] of sizes) {
    const jpeg = await paper(width, height).jpeg().toBuffer()
    const rest = jpeg.subarray(0, jpeg.length * 0.7)
    // An added end mark must not make a cut-off picture pass as whole.
    expect([await enclosed(rest), await enclosed(Buffer.concat([rest, JPEG_END]))]).toEqual(['投标保函.pdf', '投标保函.pdf'])
  }
})

it('leaves a small JPEG unchanged, unless it has a colour profile', async () => {
  const plain = await paper().jpeg().toBuffer()
  expect(await enclosed(plain)).toEqual([{ jpeg: plain, width: 300, height: 400 }])
  const [converted] = await enclosed(await paper().withIccProfile('p3').jpeg().toBuffer()) as Scan[]
  expect(await sharp(converted.jpeg).metadata()).toMatchObject({ hasProfile: false })
  // The corner from 0.8 on lies outside the circle, so it shows the plain background colour, which
  // must survive the conversion.
  const [wanted, shown] = await Promise.all([plain, converted.jpeg].map(jpeg => darkness({ jpeg, width: 300, height: 400 }, [0.8, 0.8, 1, 1])))
  expect(shown).toEqual(wanted.map(each => expect.closeTo(each, 1)))
})

it('shows all pages that a copier has put into one TIFF, up to a hundred', async () => {
  const page = await paper().png().toBuffer()
  const tiff = (pages: number) => sharp(Array<Buffer>(pages).fill(page), { join: { animated: true } }).tiff().toBuffer()
  expect(await enclosed(await tiff(3))).toMatchObject(Array(3).fill({ width: 300, height: 400 }))
  // One page more than `MOST_PAGES` gives up the whole file, not just the surplus page.
  expect(await enclosed(await tiff(101))).toBe('投标保函.pdf')
})
