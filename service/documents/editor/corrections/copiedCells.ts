import type { GridCell } from './cells'
import type { Corrections } from './correction'
import { childOf, sum, valueOf, type Part, type Place } from './document'
import { missPicture } from './pastedPictures'
import { dropHidden } from './pasting'

export const copying: Corrections = {
  'Copied cells would be torn apart at their lines, and have a letter for each picture': [{
    given: 'function di(e,t,n=Ue$1){let r=X(e).get(t.tableId);',
    place: 'l=ge(e,[c.cell.id]).map(f=>n(e,f)).join(`\n`),u=i.get(c.rowIndex)',
    instead: 'l=corrected.copiedCell(ge(e,[c.cell.id]).map(f=>n(e,f))),u=i.get(c.rowIndex)',
  }, {
    given: 'function LK(e){return e.replace(/&/g,"&amp;")',
    place: 'return {text:e.text,html:FK(e.text)};',
    instead: 'return {text:e.text,html:corrected.copiedTable(e.text,LK)};',
  }, {
    place: 'y=O=>aD(O).replaceAll(Af,"")',
    instead: 'y=O=>aD(O).replaceAll(Af,"").replaceAll("\uFFFC","")',
  }],
}

export const wholeTables: Corrections = {
  'A table that is copied whole would come as its mere text': [{
    place: 'if(s)return cv({text:y(pa$1(e.layout(),s,h.spelledText)),cellRectangle:true,coverage:null,pkg:null});',
    instead: 'if(s){let isWholeTable=e.storyScope().kind==="body"&&ka(e.layout(),s),end=d.at(-1);'
      + 'return cv({text:y(pa$1(e.layout(),s,h.spelledText)),cellRectangle:!isWholeTable,pkg:t.currentPackage(),'
      + 'coverage:isWholeTable?GO(e.layout(),t.part(),{paragraphId:d[0],offset:0},{paragraphId:end,offset:Ue(e.layout(),end).length},e.paragraphOrder()):null})}',
  }],
}

/** Copied cells, row by row. A spreadsheet puts those of several lines between quotation marks. */
function valuesOf(text: string): string[][] {
  const rows: string[][] = [[]]
  for (const [, quoted, plain, end] of text.replace(/\r\n?/g, '\n').replace(/\n$/, '').matchAll(/(?:"((?:[^"]|"")*\n(?:[^"]|"")*)"|([^\t\n]*))(\t|\n|$)/g)) {
    rows.at(-1)!.push((quoted?.replaceAll('""', '"') ?? plain).trim())
    if (end === '\n') rows.push([])
    if (!end) break
  }
  return rows
}

/** The text of a copied cell, written as a spreadsheet does: each of its lines would otherwise be a row. */
export function copiedCell(lines: readonly string[]): string {
  const text = lines.join('\n').replaceAll('\t', ' ')
  return text.includes('\n') ? `"${text.replaceAll('"', '""')}"` : text
}

export const copiedTable = (text: string, escape: (value: string) => string): string =>
  `<div><table>${valuesOf(text).map(row => `<tr>${row.map(value => `<td>${escape(value).replaceAll('\n', '<br>')}</td>`).join('')}</tr>`).join('')}</table></div>`

export const filling: Corrections = {
  'Sums pasted onto marked cells would all get into the first one, and the others be emptied; a copied row would become a table within an empty one': [{
    given: 'function lD(e){let{session:t}=e,n=null;',
    place: 'let c=n!==null&&e.now()-n<NK;n=null;',
    instead: 'let c=n!==null&&e.now()-n<NK;n=null;'
      + 'e.flushPendingInputAndLayout();let{from,to}=e.orderedRange(),cells=corrected.fillCells(s,l,{get document(){return t.part().root},marked:e.cellSelection(),'
      + 'caret:from.paragraphId===to.paragraphId?sa$1(e.layout(),from.paragraphId):null,mark:(from,to)=>ia$1(e.layout(),from,to),'
      + 'linesOf:id=>ma$1(e.layout(),[id]),textOf:id=>Ue(e.layout(),id),lookOf:id=>ei(t.part(),id,0),'
      // A slow page is laid out only later.
      + 'change:ops=>{e.commit(()=>e.withoutPendingOnRejection(ops,ops,e.selectionMark()));e.flushPendingInputAndLayout()}});'
      + 'if(cells){e.commit(()=>e.withoutPendingOnRejection(cells.ops,cells.ops,e.selectionMark(),e.caretMark(cells.caret)),()=>Ke(cells.caret));return true}',
  }],
  'Sums pasted by the menu without their look would empty the marked cells, too': [{
    place: 'case "pasteWithoutFormatting":e.insertPlainText(t.text);',
    instead: 'case "pasteWithoutFormatting":e.pasteRich(t.text,null);',
  }],
}

interface MarkedCells { tableId: string, cellIds: readonly string[] }

/** What was copied, if that is a table and nothing else. */
function tableIn(html: string): HTMLTableElement | undefined {
  const { body } = new DOMParser().parseFromString(html.replace(/\s+/g, ' ').replace(/<br\b|<\/(?:p|div|li)>/gi, '\n$&'), 'text/html')
  dropHidden(body)
  // Word ends a table by an empty row of no height where its columns don't stand below each other.
  for (const unseen of body.querySelectorAll('style, tr[height="0"]')) unseen.remove()
  const table = body.querySelector('table')
  table?.remove()
  return table && !body.textContent.trim() ? table : undefined
}

/** Copied cells, row by row, unless some are merged. Word's text doesn't tell its rows from the lines of a cell. */
function copiedCells(text: string, table?: HTMLTableElement): string[][] | undefined {
  if (!table?.rows.length) return valuesOf(text)
  const rows = [...table.rows].map(({ cells }) => [...cells])
  // In a spreadsheet, words that reach into the next cell look merged with it.
  const isMerged = ({ rowSpan, colSpan, outerHTML }: HTMLTableCellElement) => rowSpan > 1 || colSpan > 1 && !/^[^>]*mso-ignore:colspan/.test(outerHTML)
  if (rows.flat().some(isMerged)) return undefined
  return rows.map(row => row.flatMap(({ textContent, colSpan }) =>
    [textContent.replaceAll('\u00A0', ' ').replace(/ *\n */g, '\n').trim(), ...Array<string>(colSpan - 1).fill('')]))
}

function rowsOf(document: Part, tableId: string): readonly Part[] {
  const find = (part: Part): Part | undefined => part.id === tableId ? part : part.children?.reduce<Part | undefined>((found, child) => found ?? find(child), undefined)
  return find(document)?.children ?? []
}

/** Whether a cell is neither merged nor a field, nor holds a table. */
const isPlain = (cell: Part) => cell.localName === 'tc' && !childOf(cell, 'tbl')
  && !['gridSpan', 'vMerge', 'hMerge'].some(merged => childOf(childOf(cell, 'tcPr') ?? cell, merged))

/** The marked cells as they stand, if all are plain. */
function gridOf(document: Part, { tableId, cellIds }: MarkedCells): string[][] | undefined {
  const marked = rowsOf(document, tableId).map(({ children = [] }) => children.filter(({ id }) => cellIds.includes(id!))).filter(row => row.length)
  return marked.flat().length === cellIds.length && marked.flat().every(isPlain) ? marked.map(row => row.map(({ id }) => id!)) : undefined
}

interface Pasting {
  /** As it stands after each change. */
  readonly document: Part
  marked: MarkedCells | null
  /** The cell that one writes in. */
  caret: GridCell | null
  mark: (from: GridCell, to: GridCell) => MarkedCells | null
  linesOf: (cellId: string) => readonly string[]
  textOf: (paragraphId: string) => string
  /** How the words look that are typed into an empty line. */
  lookOf: (paragraphId: string) => readonly object[]
  change: (ops: readonly object[]) => void
}

/** As many cells as were copied, from the caret's on, if they are there and empty. */
function emptyCells(copied: readonly string[][], { caret, mark, linesOf, textOf }: Pasting): MarkedCells | null {
  const [rows, columns] = [copied.length, copied[0].length]
  const cells = caret && mark(caret, { ...caret, rowIndex: caret.rowIndex + rows - 1, gridColumn: caret.gridColumn + columns - 1, gridSpan: 1 })
  return cells?.cellIds.length === rows * columns && cells.cellIds.flatMap(linesOf).every(line => !textOf(line)) ? cells : null
}

/** Each value with the cell that it gets into, row by row. */
interface Filling { values: readonly string[][], grid: readonly string[][] }

function fitCells(values: readonly string[][], cells: MarkedCells, document: Part): Filling | undefined {
  const grid = values.flat().length === 1 ? [cells.cellIds.slice(0, 1)] : gridOf(document, cells)
  const fits = grid && values.length <= grid.length && values.every(({ length }) => length === values[0].length && length <= grid[0].length)
  return fits ? { values, grid } : undefined
}

/** What stands before a row of a form or a list, or above such numbers. */
const NUMBER = /^(?:序\s*号|[(（]?(?:\d{1,3}|[一二三四五六七八九十]{1,3})[)）、.．]?)$/

/** A whole cell or row may be a field, too. */
const cellsOf = ({ children = [] }: Part) => children.filter(({ localName }) => localName === 'tc' || localName === 'sdt')
/** Whether a cell is numbered by itself. */
const isListed = ({ children = [] }: Part) => children.some((line) => {
  const list = childOf(childOf(line, 'pPr') ?? line, 'numPr')
  return list && valueOf(childOf(list, 'numId') ?? list, 'val') > 0
})

/** The rows from the caret's on that are empty but for their number, if no cell there is merged. */
function emptyRows({ document, caret, linesOf, textOf }: Pasting): Part[] {
  const rows = rowsOf(document, caret!.tableId).filter(({ localName }) => localName === 'tr' || localName === 'sdt')
  const start = rows.findIndex(row => cellsOf(row).some(({ id }) => id === caret!.cellId))
  const following = start < 0 ? [] : rows.slice(start)
  const isEmpty = (cell: Part, column: number) => {
    const text = linesOf(cell.id!).map(textOf).join('').trim()
    return isPlain(cell) && (!text || !column && NUMBER.test(text))
  }
  const end = following.findIndex(row => cellsOf(row).length !== cellsOf(following[0]).length || !cellsOf(row).every(isEmpty))
  return end < 0 ? following : following.slice(0, end)
}

/** What gets beside the number of a form's row, if a list is begun on that. Only typed numbers are replaced by those of the list. */
function besideNumber(list: readonly string[][], number: Part, { linesOf, textOf }: Pasting): readonly string[][] | undefined {
  const isNumbered = list[0][0] && list.every(([first, ...others]) => others.length && (!first || NUMBER.test(first)))
  if (isListed(number)) return isNumbered ? list.map(([, ...others]) => others) : list
  return !isNumbered && linesOf(number.id!).some(textOf) ? list : undefined
}

/** A list that is begun in an empty row fills such rows only: below them, a sum or a signature may stand. Those that it lacks are added first. */
function fitRows(copied: readonly string[][], pasting: Pasting): Filling | undefined {
  const rows = emptyRows(pasting)
  // Who copies a list with the empty rows below it needs no further ones for these.
  const list = copied.slice(0, copied.findLastIndex(row => row.some(Boolean)) + 1)
  if (!rows.length || !list.length) return undefined
  const { tableId, cellId } = pasting.caret!
  const cells = cellsOf(rows[0])
  // A list as wide as the form has only one place in it.
  const place = list[0].length === cells.length ? 0 : cells.findIndex(({ id }) => id === cellId)
  const beside = place ? undefined : besideNumber(list, cells[0], pasting)
  const values = beside ?? list
  const start = beside ? 1 : place
  const end = start + values[0].length
  if (end > cells.length || values.some(({ length }) => start + length !== end)) return undefined
  const lacking = values.length - rows.length
  if (lacking > 0) pasting.change(Array<object>(lacking).fill({ op: 'insertTableRow', tableId, rowId: rows.at(-1)!.id, where: 'below' }))
  const grid = emptyRows(pasting).slice(0, values.length).map(row => cellsOf(row).slice(start, end).map(({ id }) => id!))
  return grid.length === values.length ? { values, grid } : undefined
}

/**
 * What is pasted onto marked cells, each value in a cell of its own. What doesn't fit gets into the first one, before what stands there.
 * Copied cells fill empty ones from the caret's on, too, but only if they fit.
 */
export function fillCells(pastedText: string, pastedHtml: string | null, pasting: Pasting) {
  const { document, marked, linesOf, textOf, lookOf } = pasting
  // Some programs copy a picture's sign with the text.
  const [text, html] = [pastedText, pastedHtml ?? ''].map(each => each.replaceAll('\uFFFC', ''))
  if (!text || !marked && !pasting.caret) return undefined
  const table = tableIn(html)
  const values = copiedCells(text, table)
  const isOne = values?.flat().length === 1
  // Filled into cells, a table would lose its pictures.
  const isRow = html ? table && !table.querySelector('table, img[src^="data:"]') : text.includes('\t')
  // Word's tables of one cell are frames.
  const list = marked || !isRow || isOne && table?.className.startsWith('Mso') ? undefined : values
  const cells = marked ?? (list ? emptyCells(list, pasting) : null)
  const filling = list && !isOne && fitRows(list, pasting) || values && cells && fitCells(values, cells, document)
  if (!filling && !marked) return undefined
  if (/<img\b[^>]*\ssrc="(file|data):/.test(html)) missPicture()

  const write = (paragraphId: string, value: string) => value.split(/(\n)/).filter(Boolean).reverse()
    .map(part => part === '\n' ? { op: 'insertHardBreak', paragraphId, offset: 0 } : { op: 'insertText', paragraphId, offset: 0, text: part })
  if (!filling) {
    const [paragraphId] = linesOf(marked!.cellIds[0])
    const value = text.replace(/\r\n?/g, '\n').replace(/\n$/, '')
    return { ops: write(paragraphId, textOf(paragraphId) ? `${value}\n` : value), caret: { paragraphId, offset: value.length } }
  }
  let caret!: Place
  const ops = filling.values.flatMap((row, line) => row.flatMap((value, column) => {
    const lines = linesOf(filling.grid[line][column])
    const [paragraphId, ...others] = lines
    const former = sum(lines.map(each => textOf(each).length))
    const look = former ? [] : lookOf(paragraphId)
    caret = { paragraphId, offset: value.length }
    return [
      ...others.map(secondId => ({ op: 'joinParagraphs', firstId: paragraphId, secondId })),
      ...write(paragraphId, value),
      ...value && look.length ? [{ op: 'setRunProperties', paragraphId, start: 0, end: value.length, properties: look }] : [],
      ...former ? [{ op: 'deleteText', paragraphId, start: value.length, end: value.length + former }] : [],
    ]
  }))
  return { ops, caret }
}
