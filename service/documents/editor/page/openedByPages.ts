const LIST_END = [0x50, 0x4b, 5, 6]
const LARGE = 512 * 1024

/**
 * The same Word file, made large by zeros that no program reads. The editor shows the first pages of a large file at
 * once, but a small one only as a whole, which takes seconds if it has a hundred pages of plain text.
 */
export function openedByPages(file: Uint8Array<ArrayBuffer>): Uint8Array<ArrayBuffer> {
  const end = file.findLastIndex((_, at) => LIST_END.every((byte, place) => file[at + place] === byte))
  if (file.length >= LARGE || end < 0) return file
  const list = new DataView(file.buffer, file.byteOffset).getUint32(end + 16, true)
  const large = new Uint8Array(file.length + LARGE)
  large.set(file.subarray(0, list))
  large.set(file.subarray(list), list + LARGE)
  new DataView(large.buffer).setUint32(end + LARGE + 16, list + LARGE, true)
  return large
}
