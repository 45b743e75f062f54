import type { GridCell } from './cells'
import { copiedCells, tableIn } from './copiedCells'
import type { Corrections } from './correction'
import { sum, type Part, type Place } from './document'
import { fitRows, isPlain, rowsOf, type Filling, type Writing } from './formRows'
import { missPicture } from './pastedPictures'

export const filling: Corrections = {
  'Sums pasted onto marked cells would all get into the first one, and the others be emptied; a copied row would become a table within an empty one': [{
    place: 'function $paste($text,$html){let …$view.now()-$plainSince<…;$plainSince=null;',
    instead: 'function $paste($text,$html){let …$view.now()-$plainSince<…;$plainSince=null;'
      + '$view.flushPendingInputAndLayout();let{from,to}=$view.orderedRange(),filled=corrected.fillCells($text,$html,{get document(){return $pasteSession.part().root},marked:$view.cellSelection(),'
      + 'caret:from.paragraphId===to.paragraphId?$cellAt($view.layout(),from.paragraphId):null,mark:(from,to)=>$cellsBetween($view.layout(),from,to),'
      + 'linesOf:cell=>$linesOf($view.layout(),[cell]),textOf:line=>$textIn($view.layout(),line),lookOf:line=>$lookAt($pasteSession.part(),line,0),'
      // The second argument of withoutPendingOnRejection is tried if the first is refused: here both are the same. Without the flush, a slow page would be laid out only later.
      + 'change:ops=>{$view.commit(()=>$view.withoutPendingOnRejection(ops,ops,$view.selectionMark()));$view.flushPendingInputAndLayout()}});'
      + 'if(filled){$view.commit(()=>$view.withoutPendingOnRejection(filled.ops,filled.ops,$view.selectionMark(),$view.caretMark(filled.caret)),()=>$caretAt(filled.caret));return true}',
  }],
  'Sums pasted by the menu without their look would empty the marked cells, too': [{
    place: 'case "pasteWithoutFormatting":$surface.insertPlainText($command.text);',
    instead: 'case "pasteWithoutFormatting":$surface.pasteRich($command.text,null);',
  }],
}

interface MarkedCells { tableId: string, cellIds: readonly string[] }

interface Pasting extends Writing {
  marked: MarkedCells | null
  mark: (from: GridCell, to: GridCell) => MarkedCells | null
  /** How the words look that are typed into an empty line. */
  lookOf: (paragraphId: string) => readonly object[]
}

/** The marked cells, row by row, unless one is merged, a field or around another table. */
function gridOf(document: Part, { tableId, cellIds }: MarkedCells): string[][] | undefined {
  const marked = rowsOf(document, tableId).map(({ children = [] }) => children.filter(({ id }) => cellIds.includes(id!))).filter(row => row.length)
  return marked.flat().length === cellIds.length && marked.flat().every(isPlain) ? marked.map(row => row.map(({ id }) => id!)) : undefined
}

/** As many cells as were copied, from the caret's cell on, if there are so many and all are empty. */
function emptyCells(copied: readonly string[][], { caret, mark, linesOf, textOf }: Pasting): MarkedCells | null {
  const [rows, columns] = [copied.length, copied[0].length]
  const cells = caret && mark(caret, { ...caret, rowIndex: caret.rowIndex + rows - 1, gridColumn: caret.gridColumn + columns - 1, gridSpan: 1 })
  return cells?.cellIds.length === rows * columns && cells.cellIds.flatMap(linesOf).every(line => !textOf(line)) ? cells : null
}

function fitCells(values: readonly string[][], cells: MarkedCells, document: Part): Filling | undefined {
  const grid = values.flat().length === 1 ? [cells.cellIds.slice(0, 1)] : gridOf(document, cells)
  const fits = grid && values.length <= grid.length && values.every(({ length }) => length === values[0].length && length <= grid[0].length)
  return fits ? { values, grid } : undefined
}

const insert = (paragraphId: string, value: string): object[] => value.split(/(\n)/).filter(Boolean).reverse()
  .map(part => part === '\n' ? { op: 'insertHardBreak', paragraphId, offset: 0 } : { op: 'insertText', paragraphId, offset: 0, text: part })

/** Puts each value in the place of what stands in its cell. */
function write({ values, grid }: Filling, { linesOf, textOf, lookOf }: Pasting) {
  let caret!: Place
  const ops = values.flatMap((row, line) => row.flatMap((value, column) => {
    const lines = linesOf(grid[line][column])
    const [paragraphId, ...others] = lines
    const former = sum(lines.map(each => textOf(each).length))
    const look = former ? [] : lookOf(paragraphId)
    caret = { paragraphId, offset: value.length }
    return [
      ...others.map(secondId => ({ op: 'joinParagraphs', firstId: paragraphId, secondId })),
      ...insert(paragraphId, value),
      ...value && look.length ? [{ op: 'setRunProperties', paragraphId, start: 0, end: value.length, properties: look }] : [],
      ...former ? [{ op: 'deleteText', paragraphId, start: value.length, end: value.length + former }] : [],
    ]
  }))
  return { ops, caret }
}

/**
 * Spreads pasted values over the marked cells. If they don't fit, all get into the first cell, before its text.
 * Where no cells are marked, copied ones fill the empty cells from the caret's on, if they fit.
 */
export function fillCells(pastedText: string, pastedHtml: string | null, pasting: Pasting) {
  const { document, marked, linesOf, textOf } = pasting
  // Some programs copy the character that stands for a picture with the text.
  const [text, html] = [pastedText, pastedHtml ?? ''].map(each => each.replaceAll('\uFFFC', ''))
  if (!text || !marked && !pasting.caret) return undefined
  const table = tableIn(html)
  const values = copiedCells(text, table)
  const isOne = values?.flat().length === 1
  // A copied table with pictures doesn't fill cells: its pictures would be lost.
  const isRow = html ? table && !table.querySelector('table, img[src^="data:"]') : text.includes('\t')
  // A table of one cell from Word is a frame, no value to fill in.
  const list = marked || !isRow || isOne && table?.className.startsWith('Mso') ? undefined : values
  const cells = marked ?? (list ? emptyCells(list, pasting) : null)
  const filling = list && !isOne && fitRows(list, pasting) || values && cells && fitCells(values, cells, document)
  if (!filling && !marked) return undefined
  if (/<img\b[^>]*\ssrc="(file|data):/.test(html)) missPicture()

  if (filling) return write(filling, pasting)
  const [paragraphId] = linesOf(marked!.cellIds[0])
  const value = text.replace(/\r\n?/g, '\n').replace(/\n$/, '')
  return { ops: insert(paragraphId, textOf(paragraphId) ? `${value}\n` : value), caret: { paragraphId, offset: value.length } }
}
