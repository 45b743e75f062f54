import { zipSync } from 'fflate'
import type { WordParts } from './read'

/** Only these files are compressed: pictures are so already. */
const TEXT = /\.(xml|rels)$/

/** Always the same, so that the same content makes the same file. */
const mtime = new Date(1980, 0, 1)

export function writeWord(parts: WordParts): Buffer {
  const { buffer, byteOffset, length } = zipSync(Object.fromEntries([...parts].map(([path, content]) => [path, [content, { level: TEXT.test(path) ? 1 : 0, mtime }]])))
  // Without a copy: bids are large.
  return Buffer.from(buffer, byteOffset, length)
}
