import { range } from 'lodash-es'
import type { FailOnOptions, Sharp } from 'sharp'
import type { FileStore } from '../../engine/files/files'
import { drawPages } from './pdf'

/** A scan as it stands in a document: upright, and no finer than paper shows it. */
export interface Scan {
  jpeg: Buffer
  width: number
  height: number
}

/** By a file's id, its pages, or its name if it can't be shown. */
export type Enclosures = ReadonlyMap<number, readonly Scan[] | string>

/** What fills a page at 200 dots an inch. */
const FINEST = { width: 1650, height: 2340 }

/** More than any paper has that a bid encloses. */
const MOST_PAGES = 100

/** Node works on pictures and reads files in the same four threads: one stays free for the files of other requests. */
const AT_ONCE = 3

/** A picture that is so many times as high as wide is taken for several pages below each other. */
const STRIP = 2.5

/** The last page that is cut off such a picture may be so many times as high as the others: the room in a document is a little higher, too. */
const SPARE = 1.1

/** Into how many rows and columns a page is divided to look for a row in which nothing is written. */
const [ROWS, COLUMNS] = [400, 200]

/** Complaints about a JPEG that has lost a part, and would be shown half grey. All others are about slips of phones and scanners, which viewers forgive, too. */
const LOST = /premature end of data|bad Huffman code/

/** Some devices leave this end out. Once it is added, a picture that lacks nothing else is read without any complaint. */
const JPEG_END = Buffer.from('ffd9', 'hex')

export async function enclose(files: FileStore, fileIds: Iterable<number>): Promise<Enclosures> {
  const left = [...new Set(fileIds)]
  const enclosures = new Map<number, readonly Scan[] | string>()
  const work = async () => {
    for (let fileId = left.pop(); fileId !== undefined; fileId = left.pop()) {
      const name = files.get(fileId)?.fileName
      if (name) enclosures.set(fileId, await files.read(fileId).then(pagesOf).catch(() => name))
    }
  }
  await Promise.all(Array.from({ length: AT_ONCE }, work))
  return enclosures
}

async function pagesOf(content: Buffer): Promise<Scan[]> {
  if (content.subarray(0, 1024).includes('%PDF-')) return drawPages(content, FINEST, MOST_PAGES)
  return pagesOfPicture(content, 'warning')
    .catch((complaint: Error) => LOST.test(complaint.message) ? Promise.reject(complaint) : pagesOfPicture(content, 'error'))
    .catch(() => pagesOfPicture(Buffer.concat([content, JPEG_END]), 'warning'))
}

async function pagesOfPicture(content: Buffer, failOn: FailOnOptions): Promise<Scan[]> {
  const { default: sharp } = await import('sharp')
  const { format, pages = 1 } = await sharp(content, { failOn }).metadata()
  // In other formats, several pages are an animation.
  const count = format === 'tiff' ? pages : 1
  if (count > MOST_PAGES) throw new Error(`${count} pages`)
  const scans: Scan[] = []
  for (const page of range(count)) scans.push(...await scansOf(content, () => sharp(content, { failOn, page })))
  return scans
}

/** A picture's only scan, or several if it is a strip of pages. */
async function scansOf(content: Buffer, picture: () => Sharp): Promise<Scan[]> {
  const { format, space, hasProfile, orientation = 1, autoOrient: { width, height } } = await picture().metadata()
  if (height >= width * STRIP && height <= width * MOST_PAGES) return cut(picture, width, height)
  const isPlain = format === 'jpeg' && space === 'srgb' && !hasProfile && orientation === 1
  if (isPlain && width <= FINEST.width && height <= FINEST.height && await isFaultless(content)) return [{ jpeg: content, width, height }]
  const { data, info } = await picture().autoOrient().resize({ ...FINEST, fit: 'inside', withoutEnlargement: true })
    .flatten({ background: '#fff' }).jpeg({ quality: 85 }).toBuffer({ resolveWithObject: true })
  return [{ jpeg: data, width: info.width, height: info.height }]
}

/** Reads a picture to its end: one that is cut off begins like any other. */
async function isFaultless(jpeg: Buffer): Promise<boolean> {
  const { default: sharp } = await import('sharp')
  return sharp(jpeg, { failOn: 'warning' }).resize(1).toBuffer().then(() => true, () => false)
}

/** Cuts a strip into pages, where the lines of a text leave room. */
async function cut(strip: () => Sharp, fullWidth: number, fullHeight: number): Promise<Scan[]> {
  const width = Math.min(fullWidth, FINEST.width)
  const height = Math.round(fullHeight * width / fullWidth)
  const page = width * FINEST.height / FINEST.width
  const picture = () => strip().autoOrient().flatten({ background: '#fff' })

  const rows = Math.round(ROWS * height / page)
  const dots = await picture().resize({ width: COLUMNS, height: rows, fit: 'fill' }).greyscale().raw().toBuffer()
  const marks = Array.from({ length: rows }, (_, row) => unevenness(dots.subarray(row * COLUMNS, (row + 1) * COLUMNS)))
  const pages: Scan[] = []
  for (let top = 0; top < rows;) {
    const isLast = rows - top <= ROWS * SPARE
    const end = isLast ? rows : emptiest(marks, top + ROWS * 0.8, top + ROWS)
    const [from, to] = [top, end].map(row => Math.round(row * height / rows))
    const jpeg = await picture().resize({ width, height, fit: 'fill' }).extract({ left: 0, top: from, width, height: to - from }).jpeg({ quality: 85 }).toBuffer()
    pages.push({ jpeg, width, height: to - from })
    top = end
  }
  return pages
}

/** How much the dots of a row differ: nothing is cut through where they don't. */
function unevenness(row: Buffer): number {
  const mean = row.reduce((sum, dot) => sum + dot, 0) / row.length
  return row.reduce((sum, dot) => sum + Math.abs(dot - mean), 0)
}

/** The row above which least is written. */
function emptiest(marks: number[], first: number, last: number): number {
  const above = (row: number) => marks[row - 1] + marks[row]
  return range(last, first - 1).reduce((best, row) => above(row) < above(best) ? row : best)
}
