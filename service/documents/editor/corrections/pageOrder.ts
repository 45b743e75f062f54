const byNumber = new Intl.Collator('zh', { numeric: true }).compare

/** A file's name without its suffix, and with ordinary digits for full-width ones. */
const nameOf = (file: File) => file.name.replace(/\.\w+$/, '').normalize('NFKC')

/** Whether the later of two names first differs in a number, as 第2页 from 第1页, or adds one, as 扫描 (2) to 扫描. */
function isNumbered(one: string, later: string): boolean {
  const parts = one.split(/(\d+)/)
  const place = later.split(/(\d+)/).findIndex((part, at) => part !== parts[at])
  return place % 2 === 1 || later.startsWith(one) && /^\P{L}*\d/u.test(later.slice(one.length))
}

/**
 * The same rule as in ui/kit/uploads/parts/page-order.ts, which can't be imported here: change both together.
 * Windows puts the file first that was clicked last or is under the mouse: numbered files are put in the order of their
 * numbers again. Any other order is kept as the user's own, also where names differ by words.
 */
export function inPageOrder(files: File[]): File[] {
  const rising = files.toSorted((one, other) => byNumber(nameOf(one), nameOf(other)))
  const start = rising.indexOf(files[0]!)
  const turned = [...rising.slice(start), ...rising.slice(0, start)]
  const firstMoved = [files[0], ...rising.toSpliced(start, 1)]
  const isByWindows = [turned, firstMoved].some(order => order.every((file, at) => file === files[at]))
  return isByWindows && rising.every((file, at) => !at || isNumbered(nameOf(rising[at - 1]!), nameOf(file))) ? rising : files
}
