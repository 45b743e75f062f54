import type { Corrections } from './correction'
import { childOf, sum, valueOf, type Part } from './document'

export const insertedTables: Corrections = {
  'A table would be put above the sentence that it is to follow': [{
    place: 'op:"insertTable",beforeParagraphId:$selection.head.paragraphId,',
    instead: 'op:"insertTable",beforeParagraphId:$selection.head.paragraphId,follows:$selection.head.offset>0,',
  }, {
    place: 'let $at=$parent.children.findIndex($block=>$block.id===$line.id);…?{id:…,$inserted=$tableFor($change,…),$neighbour=$at>0?$parent.children[$at-1]:void 0,$lineBetween=$neighbour&&',
    instead: 'let $at=$parent.children.findIndex($block=>$block.id===$line.id);…?{id:…,$inserted=$tableFor($change,…),follows=$change.follows&&!corrected.endsSection($line),'
      + '$neighbour=follows?corrected.isBeforeLine($parent.children.slice(++$at))?void 0:$inserted.table:$at>0?$parent.children[$at-1]:void 0,$lineBetween=$neighbour&&',
  }, {
    place: 'let $blocks=$lineBetween?[$lineBetween,$inserted.table]:[$inserted.table],',
    instead: 'let $blocks=$lineBetween?follows?[$inserted.table,$lineBetween]:[$lineBetween,$inserted.table]:[$inserted.table],',
  }],
}

/** Whether a line of text comes next: without one, nobody can write below a table. */
export const isBeforeLine = (following: readonly Part[]): boolean =>
  following.find(({ localName = '' }) => ['p', 'tbl', 'sdt', 'sectPr'].includes(localName))?.localName === 'p'

export const tableLines: Corrections = {
  'A table from a spreadsheet would have no lines': [{
    place: '$xml.push(`<w:tbl>…</w:tbl>`)',
    instead: '$xml.push(corrected.withLines($pastedTable,`<w:tbl>…</w:tbl>`))',
  }],
}

const BORDERS = /<w:(tbl|tc)Borders>.*?<\/w:\1Borders>/gs
const LINES = ['top', 'left', 'bottom', 'right', 'insideH', 'insideV'].map(side => `<w:${side} w:val="single" w:sz="4" w:space="0" w:color="auto"/>`).join('')

/** Narrow margins within cells: the columns of a spreadsheet are just as wide as their numbers, which would otherwise break in print. */
const MARGINS = ['left', 'right'].map(side => `<w:${side} w:w="15" w:type="dxa"/>`).join('')

/** Gives a table from a spreadsheet borders: its own stood in CSS classes, which are lost here, but for a few of merged cells. Word names borders in each cell. */
export function withLines(copied: Element, table: string): string {
  const isSheet = copied.querySelector('td[class^=xl], td[class^=et]')
  if (copied.className.startsWith('Mso') || !isSheet && table.match(BORDERS)?.some(borders => /w:val="(?!nil)/.test(borders))) return table
  return table.replace(BORDERS, '').replace('</w:tblPr>', `<w:tblBorders>${LINES}</w:tblBorders><w:tblCellMar>${MARGINS}</w:tblCellMar></w:tblPr>`)
}

export const mergedCells: Corrections = {
  'A cell over several rows would have no lines beside and below the lower ones': [{
    place: '-=1;let $spans=$cellsAbove.map($cell=>$cell?$cell.span:null);',
    instead: '-=1;let $spans=$cellsAbove.map($cell=>$cell?$cell.span:null),looks=$cellsAbove.map($cell=>$cell?.look);',
  }, {
    place: ',$column,$span)}" w:type="dxa"/>${$spanMark}<w:vMerge/>',
    instead: ',$column,$span)}" w:type="dxa"/>${$spanMark}<w:vMerge/>${looks[$column]}',
  }, {
    place: '$cellsAbove[$column]={remaining:$rows-1,span:$span}),$row.push($xmlOf($cell,…,$isMirrored)),',
    instead: '$cellsAbove[$column]={remaining:$rows-1,span:$span,look:$cellLook($cell,$isMirrored)}),$row.push($xmlOf($cell,…,$isMirrored)),',
  }],
  'The columns below a merged cell would all be equally wide, and an empty row stand at the end': [{
    // The library takes all widths from the row that names most columns. If several name as many, the one with the most cells now counts.
    place: '$columnsNamed+=$span;}$column+=$span;}$columnsNamed>$mostNamed',
    instead: '$columnsNamed+=$span+.01;}$column+=$span;}$columnsNamed>$mostNamed',
  }, {
    place: '.nodesLeft)):$allRows,$widths=$widthsIn($rows,',
    instead: '.nodesLeft)):$allRows,$widths=$widthsIn([corrected.columnsOf($pastedTable),...$rows],',
  }, {
    place: '$cellsAbove[$column]=null));}let $cells=Array.from($row.children).filter(…),$next=0,$xml=[],',
    // Rows that a spreadsheet hides are left out only here, once cells from above have counted them, and stay if a cell over several rows begins there.
    instead: '$cellsAbove[$column]=null));}if($row.getAttribute("height")==="0"&&!$row.querySelector("[rowspan]"))continue;'
      + 'let $cells=Array.from($row.children).filter(…),$next=0,$xml=[],',
  }],
}

/** A row with the widths of a spreadsheet's columns, which it names before its cells. A table from Word ends with such a row itself, of no height. */
export function columnsOf(table: Element): Element {
  const row = document.createElement('tr')
  for (const { span, width } of table.querySelectorAll<HTMLTableColElement>(':scope > colgroup > col')) {
    row.append(...Array.from({ length: span }, () => Object.assign(document.createElement('td'), { width })))
  }
  return row
}

export const columns: Corrections = {
  'A table would grow off the page with each column': [{
    place: '$change.op==="deleteTableColumn")return $hasMergedCells($part,$change)?$changeMerged($part,$change,$context):$changeColumns($part,$change,$context);',
    instead: '$change.op==="deleteTableColumn"){let changed=$hasMergedCells($part,$change)?$changeMerged($part,$change,$context):$changeColumns($part,$change,$context);'
      + 'if(!changed.ok||$change.op==="deleteTableColumn")return changed;'
      + 'let fitted=$replaceNode(changed.part,$change.tableId,corrected.keepWidth($tableIn($part,$change.tableId),$tableIn(changed.part,$change.tableId)),$context);'
      + 'return fitted.ok?{...changed,part:fitted.part}:changed}',
  }],
}

export const rowHeights: Corrections = {
  'A row whose line was drawn would cut off what is written there later': [{
    // Office programs add the cells' margins to a least height. If it held them already, the line would land below the place that it was dragged to.
    place: '$row=$found.topology.rows.find($each=>$each.row.id===$change.rowId)?.row;…$attribute("val",String($change.heightTwips)),$attribute("hRule","exact")',
    instead: '$row=$found.topology.rows.find($each=>$each.row.id===$change.rowId)?.row;…'
      + '$attribute("val",String(Math.max(20,$change.heightTwips-corrected.roomAroundWords($found.topology.table,$row)))),$attribute("hRule","atLeast")',
  }],
}

/** The room above and below the words of a row's cells. */
export function roomAroundWords(table: Part, row: Part): number {
  const margins = (part: Part, look: string, name: string) => childOf(childOf(part, look) ?? part, name)
  const usual = margins(table, 'tblPr', 'tblCellMar')
  const cells = row.children?.filter(({ localName }) => localName === 'tc') ?? []
  return sum(['top', 'bottom'].map(side => Math.max(0, ...cells.map((cell) => {
    const own = margins(cell, 'tcPr', 'tcMar')
    const margin = own && childOf(own, side) || usual && childOf(usual, side)
    return margin ? valueOf(margin, 'w') : 0
  }))))
}

export const drawnLines: Corrections = {
  'A table that fits its columns to their words would throw them about when one of its lines is drawn': [{
    place: '$by=Math.round($moved*$twips),$plan;if($drag.target.kind==="rowDivider")$plan=$drawRow({part:$partOf($view.session(),',
    instead: '$by=Math.round($moved*$twips),$plan;'
      + 'if($drag.target.kind!=="rowDivider")$plan=corrected.drawLine($topologyOf($partOf($view.session(),$drag.target.tableId).root,$drag.target.tableId).topology?.rows??[],$drag.ref.table,$drag.target.edgeX,$by);'
      + 'else if($drag.target.kind==="rowDivider")$plan=$drawRow({part:$partOf($view.session(),',
  }, {
    // A file may have columns so narrow that nobody sees them.
    place: 'columnWidthsTwips.some($width=>!Number.isInteger($width)||$width<300',
    instead: 'columnWidthsTwips.some($width=>!Number.isInteger($width)||$width<1',
  }],
  'No line could be drawn beside a column at which no cell begins': [{
    // Any column will do here, since a dragged line is found by its position.
    place: '$before=$merged?$merged.ids.get($line-1)??null:$idAt($here.row,$line-1),$behind=$merged?$merged.ids.get($line)??null:',
    instead: '$before=$merged?$merged.ids.get($line-1)??$merged.ids.get(0):$idAt($here.row,$line-1),$behind=$merged?$merged.ids.get($line)??$merged.ids.get(0):',
  }, {
    place: '$last=$idAt($here.row,$column);return !$last||',
    instead: '$last=$idAt($here.row,$column)??$idAt($here.row,0);return !$last||',
  }],
}

/** Two rows whose column lines are this close seem to share one. In points, as all lengths on the page. */
const BESIDE = 2

/** No column can be dragged narrower, in points. */
const NARROW = 15

interface ShownTable { tableId: string, columnEdges: readonly number[], rows: readonly { cells: readonly { logicalGridColumn?: number }[] }[] }

/** Moves the line between two columns, and stores all widths as the page shows them: those in the file may be others. */
export function drawLine(rows: readonly { cells: readonly Part[] }[], { tableId, columnEdges, rows: shownRows }: ShownTable, from: number, twips: number) {
  // In a table from right to left, the file's first column stands at the right.
  if (shownRows.some(({ cells }) => cells.some(cell => cell.logicalGridColumn !== undefined))) {
    const width = columnEdges.at(-1)!
    columnEdges = columnEdges.map(edge => width - edge).reverse()
    from = width - from
    twips *= -1
  }
  const ends = rows.flatMap(({ cells }) => cells.map((_, last) => sum(cells.slice(0, last + 1).map(spanOf))))
  const others = columnEdges.filter((edge, column) => ends.includes(column) && Math.abs(edge - from) > BESIDE)
  const left = Math.max(0, ...others.filter(edge => edge < from))
  const right = Math.min(...others.filter(edge => edge > from))
  const to = Math.max(Math.min(from, left + NARROW), Math.min(from + twips / 20, Math.max(from, right - NARROW)))
  // Column edges that no row shows, between the lines next to the dragged one, move with it.
  const edges = columnEdges.map(edge => Math.round(20 * (edge > left && edge < right ? to : edge)))
  const columnWidthsTwips = edges.slice(1).map((edge, column) => Math.max(1, edge - edges[column]))
  // A line without room stays where it is. If that counted as a change, 恢复 would be lost.
  return { ok: to !== from, ops: [{ op: 'setTableProperties', tableId, columnWidthsTwips }], selection: { kind: 'preserveSelection' } }
}

function spanOf(cell: Part): number {
  const look = childOf(cell, 'tcPr')
  const span = look && childOf(look, 'gridSpan')
  return span ? valueOf(span, 'val') : 1
}

export const clearedLines: Corrections = {
  'After 下框线, 无框线 would take only the lowest line of the marked cells': [{
    place: 'scope:"none",target:$lines.activeTarget}',
    instead: 'scope:"none",target:"all"}',
  }],
}

export const columnButton: Corrections = {
  'Whoever clicks into the words right above a table would insert a column': [{
    place: '$button.style.top=`${$place.top}px`;}$layer.contains($button)||$layer.append($button);',
    instead: '$button.style.top=`${$place.top}px`;}$layer.contains($button)||$layer.append($button);corrected.coversWords($button)&&($removeButtons(null),$forgetButton());',
  }],
}

export function coversWords(button: HTMLElement): boolean {
  const { left, right, top, height } = button.getBoundingClientRect()
  // Large words reach only the button's upper edge, small ones only its middle.
  return [left, (left + right) / 2, right].some(x => [top, top + height / 2].some(y => document.elementsFromPoint(x, y).some(each => each.matches('.layout-run-text'))))
}

const gridWidth = (table: Part) => sum(childOf(table, 'tblGrid')?.children?.map(column => valueOf(column, 'w')) ?? [])

/** A table that has got a further column, made as wide as before. */
export const keepWidth = (before: Part, table: Part): Part => narrow(table, gridWidth(before))

/** A table, made as narrow as `width` if it is wider. */
export function narrow(table: Part, width: number, also: readonly string[] = []): Part {
  const share = width / gridWidth(table)
  const changed = ['tblGrid', 'gridCol', 'tr', 'tc', 'tcPr', 'tcW', ...also]
  const fit = (part: Part): Part => changed.includes(part.localName ?? '') && !part.attributes?.some(({ value }) => value === 'pct')
    ? {
        ...part,
        attributes: part.attributes?.map(each => each.localName === 'w' ? { ...each, value: String(Math.floor(Number(each.value) * share)) } : each),
        children: part.children?.map(fit),
      }
    : part
  return table.localName === 'tbl' && share > 0 && share < 1 ? { ...table, children: table.children?.map(fit) } : table
}

/** The room beside the text of a cell, where its table says nothing else. */
const CELL_MARGINS = 2 * 108

/** How much room a table has: in its cell, or between the page's margins, which its section names at its end. */
export function textWidth(document: Part, paragraphId: string): number {
  let isReached = false
  let cellWidth: Part | undefined
  const search = (part: Part, cell?: Part): Part | undefined => {
    if (part.id === paragraphId) {
      isReached = true
      const properties = cell && childOf(cell, 'tcPr')
      cellWidth = properties && childOf(properties, 'tcW')
    }
    if (isReached && part.localName === 'sectPr') return part
    for (const child of part.children ?? []) {
      const found = search(child, part.localName === 'tc' ? part : cell)
      if (found) return found
    }
  }
  const section = search(document)
  if (cellWidth?.attributes?.some(({ value }) => value === 'dxa')) return valueOf(cellWidth, 'w') - CELL_MARGINS
  const [page, margins] = ['pgSz', 'pgMar'].map(name => section && childOf(section, name))
  return page && margins ? valueOf(page, 'w') - valueOf(margins, 'left') - valueOf(margins, 'right') : 0
}
