import type { GridCell } from './cells'
import { childOf, valueOf, type Part } from './document'

/** Each value with the cell that it gets into, row by row. */
export interface Filling { values: readonly string[][], grid: readonly string[][] }

/** The place in a table where one writes, and the means to read and change the table. */
export interface Writing {
  /** The document as it stands at the moment, also after a change. */
  readonly document: Part
  /** The cell that one writes in. */
  caret: GridCell | null
  linesOf: (cellId: string) => readonly string[]
  textOf: (paragraphId: string) => string
  change: (ops: readonly object[]) => void
}

export function rowsOf(document: Part, tableId: string): readonly Part[] {
  const find = (part: Part): Part | undefined => part.id === tableId ? part : part.children?.reduce<Part | undefined>((found, child) => found ?? find(child), undefined)
  return find(document)?.children ?? []
}

/** Whether a cell is neither merged nor a field, nor holds a table. */
export const isPlain = (cell: Part) => cell.localName === 'tc' && !childOf(cell, 'tbl')
  && !['gridSpan', 'vMerge', 'hMerge'].some(merged => childOf(childOf(cell, 'tcPr') ?? cell, merged))

/** The number of a row in a form or a list, or the title of the column with these. */
const NUMBER = /^(?:序\s*号|[(（]?(?:\d{1,3}|[一二三四五六七八九十]{1,3})[)）、.．]?)$/

/** Whether something in a table is a row or a cell, also one that is a field as a whole. */
const isRowOrCell = ({ localName }: Part) => ['tr', 'tc', 'sdt'].includes(localName!)
const cellsOf = ({ children = [] }: Part) => children.filter(isRowOrCell)

/** Whether Word itself numbers a cell. */
const isListed = ({ children = [] }: Part) => children.some((line) => {
  const list = childOf(childOf(line, 'pPr') ?? line, 'numPr')
  return list && valueOf(childOf(list, 'numId') ?? list, 'val') > 0
})

/** The rows from the caret's on that are empty but for their number, if no cell there is merged. */
function emptyRows({ document, caret, linesOf, textOf }: Writing): Part[] {
  const rows = rowsOf(document, caret!.tableId).filter(isRowOrCell)
  const start = rows.findIndex(row => cellsOf(row).some(({ id }) => id === caret!.cellId))
  const following = start < 0 ? [] : rows.slice(start)
  const isEmpty = (cell: Part, column: number) => {
    const text = linesOf(cell.id!).map(textOf).join('').trim()
    return isPlain(cell) && (!text || !column && NUMBER.test(text))
  }
  const end = following.findIndex(row => cellsOf(row).length !== cellsOf(following[0]).length || !cellsOf(row).every(isEmpty))
  return end < 0 ? following : following.slice(0, end)
}

/** What of a list gets beside a form's row numbers, if it is pasted onto these. A list with numbers of its own replaces those that were typed there. */
function besideNumber(list: readonly string[][], number: Part, { linesOf, textOf }: Writing): readonly string[][] | undefined {
  const isNumbered = list[0][0] && list.every(([first, ...others]) => others.length && (!first || NUMBER.test(first)))
  if (isListed(number)) return isNumbered ? list.map(([, ...others]) => others) : list
  return !isNumbered && linesOf(number.id!).some(textOf) ? list : undefined
}

/** A list that is pasted into an empty row fills empty rows only: below them, a total or a signature may stand. Rows that are lacking are added first. */
export function fitRows(copied: readonly string[][], writing: Writing): Filling | undefined {
  const rows = emptyRows(writing)
  // Empty rows that were copied below a list need no room.
  const list = copied.slice(0, copied.findLastIndex(row => row.some(Boolean)) + 1)
  if (!rows.length || !list.length) return undefined
  const { tableId, cellId } = writing.caret!
  const cells = cellsOf(rows[0])
  // A list as wide as the form begins in its first column, wherever the caret stands.
  const place = list[0].length === cells.length ? 0 : cells.findIndex(({ id }) => id === cellId)
  const beside = place ? undefined : besideNumber(list, cells[0], writing)
  const values = beside ?? list
  const start = beside ? 1 : place
  const end = start + values[0].length
  if (end > cells.length || values.some(({ length }) => start + length !== end)) return undefined
  const lacking = values.length - rows.length
  if (lacking > 0) writing.change(Array<object>(lacking).fill({ op: 'insertTableRow', tableId, rowId: rows.at(-1)!.id, where: 'below' }))
  const grid = emptyRows(writing).slice(0, values.length).map(row => cellsOf(row).slice(start, end).map(({ id }) => id!))
  return grid.length === values.length ? { values, grid } : undefined
}
