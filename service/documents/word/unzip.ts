import { promisify } from 'node:util'
import { crc32, inflateRaw, inflateRawSync } from 'node:zlib'

const inflate = promisify(inflateRaw)

/** What the end of the archive's list of files begins with, and each entry in it. */
const LIST_END = 'PK\x05\x06'
const ENTRY = 0x02014b50
const STORED = 0

/** Smaller files are unpacked on the spot: handing them to another thread takes longer. */
const SMALL = 256 * 1024

interface Entry {
  name: string
  encrypted: boolean
  method: number
  sum: number
  size: number
  content: Buffer
}

/**
 * The files of a zip archive, unless they are larger than `limit` together. Sizes and check sums have to be right: what was damaged on its way would
 * otherwise come out as other text, and small archives as endless ones.
 */
export async function unzip(archive: Buffer, limit: number): Promise<Map<string, Buffer>> {
  const entries = entriesOf(archive)
  if (entries.reduce((sum, { size }) => sum + size, 0) > limit) throw new RangeError('The archive is too large')
  return new Map(await Promise.all(entries.map(async entry => [entry.name, await unpack(entry)] as const)))
}

function entriesOf(archive: Buffer): Entry[] {
  const end = archive.lastIndexOf(LIST_END, undefined, 'latin1')
  if (end < 0) throw new Error('The list of files is missing')
  const entries: Entry[] = []
  let at = archive.readUInt32LE(end + 16)
  for (let left = archive.readUInt16LE(end + 10); left > 0; left -= 1) {
    if (archive.readUInt32LE(at) !== ENTRY) throw new Error('The list of files is damaged')
    const nameEnd = at + 46 + archive.readUInt16LE(at + 28)
    // Right before its content, a file's name and notes are repeated, and may have another length than in the list.
    const place = archive.readUInt32LE(at + 42)
    const start = place + 30 + archive.readUInt16LE(place + 26) + archive.readUInt16LE(place + 28)
    entries.push({
      name: archive.toString('utf8', at + 46, nameEnd),
      encrypted: (archive.readUInt16LE(at + 8) & 1) === 1,
      method: archive.readUInt16LE(at + 10),
      sum: archive.readUInt32LE(at + 16),
      size: archive.readUInt32LE(at + 24),
      content: archive.subarray(start, start + archive.readUInt32LE(at + 20)),
    })
    at = nameEnd + archive.readUInt16LE(at + 30) + archive.readUInt16LE(at + 32)
  }
  return entries.filter(({ name }) => !name.endsWith('/'))
}

async function unpack({ name, encrypted, method, sum, size, content }: Entry): Promise<Buffer> {
  const options = { maxOutputLength: size || 1 }
  const whole = method === STORED ? content : size < SMALL ? inflateRawSync(content, options) : await inflate(content, options)
  if (encrypted || whole.length !== size || crc32(whole) !== sum) throw new Error(`${name} is damaged`)
  return whole
}
