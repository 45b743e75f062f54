import { zipSync } from 'fflate'
import type { WordParts } from './read'

/** Pictures are compressed already. */
const TEXT = /\.(xml|rels)$/

export function writeWord(parts: WordParts): Buffer {
  return Buffer.from(zipSync(Object.fromEntries([...parts].map(([path, content]) => [path, [content, { level: TEXT.test(path) ? 1 : 0 }]]))))
}
