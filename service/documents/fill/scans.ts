import type { FileStore } from '../../engine/files/files'

/** A scan as it stands in a document: upright, and no finer than paper shows it. */
export interface Scan {
  jpeg: Buffer
  width: number
  height: number
}

/** By the files' ids: scans, and the names of those that are no pictures. */
export type Enclosures = ReadonlyMap<number, Scan | string>

/** What fills a page at 200 dots an inch. */
const FINEST = { width: 1650, height: 2340 }

/** Pictures are worked on beside all other requests, which need a way to their files meanwhile. */
const AT_ONCE = 3

export async function enclose(files: FileStore, fileIds: Iterable<number>): Promise<Enclosures> {
  const left = [...new Set(fileIds)]
  const enclosures = new Map<number, Scan | string>()
  const work = async () => {
    for (let fileId = left.pop(); fileId !== undefined; fileId = left.pop()) {
      const name = files.get(fileId)?.fileName
      if (name) enclosures.set(fileId, await files.read(fileId).then(upright).catch(() => name))
    }
  }
  await Promise.all(Array.from({ length: AT_ONCE }, work))
  return enclosures
}

async function upright(picture: Buffer): Promise<Scan> {
  const { default: sharp } = await import('sharp')
  const { format, space, width, height, orientation = 1 } = await sharp(picture).metadata()
  if (format === 'jpeg' && space === 'srgb' && orientation === 1 && width <= FINEST.width && height <= FINEST.height) return { jpeg: picture, width, height }
  const { data, info } = await sharp(picture).autoOrient().resize({ ...FINEST, fit: 'inside', withoutEnlargement: true })
    .flatten({ background: '#fff' }).jpeg({ quality: 85 }).toBuffer({ resolveWithObject: true })
  return { jpeg: data, width: info.width, height: info.height }
}
