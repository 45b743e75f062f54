import type { Corrections } from './correction'
import type { Place, Range } from './document'

export const upAndDown: Corrections = {
  'In a table the arrows up and down would lead to the next cell of the row': [{
    place: '{tableId:$table.tableId,rowId:$row.id,…$cell.gridColumn}',
    instead: '{tableId:$table.tableId,rowId:$row.id,…$cell.gridColumn,box:$cell.box,table:$table.box}',
  }, {
    place: '$way==="up"?-1:1,…,$line=>$stopsIn($layout,$line,…))',
    instead: '$way==="up"?-1:1,…,$line=>$stopsIn($layout,$line,…),(line,page)=>$cellsOn($layout.pages[page]).paragraphs.get(line))',
  }, {
    place: 'function $upOrDown($caret,$step,$wantedX,…,$stopsIn){…let $x=$wantedX??$stop.x,',
    instead: 'function $upOrDown($caret,$step,$wantedX,…,$stopsIn,cellAt){…let $x=$wantedX??$stop.x;$stopsIn=corrected.inColumn($stop,$x,$stopsIn,cellAt);let ',
  }],
}

interface Stop { position: Place, pageIndex: number }
interface Box { x: number, width: number }

/** On its way up or down, the caret tries all cells of the next row: only the one right above or below offers a place. */
export function inColumn<Found extends { stops: readonly Stop[] }>(
  caret: Stop, caretX: number, stopsOf: (paragraphId: string) => Found, cellAt: (paragraphId: string, page: number) => { box: Box, table: Box } | undefined,
) {
  const cellOf = (stop?: Stop) => stop && cellAt(stop.position.paragraphId, stop.pageIndex)
  const own = cellOf(caret)?.box
  return (paragraphId: string): Found => {
    const found = stopsOf(paragraphId)
    const cell = cellOf(found.stops[0])
    if (!cell) return found
    // Behind blanks at a line's end the caret may stand outside its cell, and in the text above a table beyond the table's edge.
    const { x, width } = own ?? cell.table
    const place = Math.max(x, Math.min(caretX, x + width - 1))
    return place < cell.box.x || place >= cell.box.x + cell.box.width ? { ...found, stops: [] } : found
  }
}

export const markedCells: Corrections = {
  'What is marked from cell to cell by the keys, or again after 撤销, would take in the cells of other columns': [{
    place: 'function $select($range,…="caret",…){',
    instead: 'function $select($range,…="caret",…){'
      + 'let cells=corrected.cellsBetween($range,line=>$cellAt($layoutNow(),line),(from,to)=>$cellsBetween($layoutNow(),from,to));if(cells){$markCells(cells);$keepInView(true,"head");return}',
  }, {
    place: 'navigate($way,$isMarking=false){',
    instead: 'navigate($way,$isMarking=false){if($isMarking&&$markedCells?.range)$selection=$markedCells.range;',
  }],
}

export interface Cell { tableId: string, cellId: string }
export interface GridCell extends Cell { rowIndex: number, gridColumn: number, gridSpan: number }
type CellAt = (paragraphId: string) => Cell | null

/** Who marks by keys from one cell into another marks whole cells, as with the mouse: the text between the two is also that of other columns. */
export function cellsBetween<Cells extends object>(range: Range, cellAt: CellAt, mark: (from: Cell, to: Cell) => Cells | null) {
  if (range.anchor.paragraphId === range.head.paragraphId) return undefined
  const [from, to] = [range.anchor, range.head].map(({ paragraphId }) => cellAt(paragraphId))
  const cells = from && to && from.cellId !== to.cellId && mark(from, to)
  return cells ? { ...cells, range } : undefined
}
