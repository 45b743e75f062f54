/** What the editor's library calls where it is corrected (vite.editor.config.ts). */
export { chineseNumber } from './chineseNumber'

interface Place { paragraphId: string, offset: number }

/** What stood behind the caret stands behind it after a paste, too. */
export function placeBehind(paragraphs: () => readonly string[], length: (paragraphId: string) => number, end: Place) {
  const former = new Set(paragraphs())
  const rest = length(end.paragraphId) - end.offset
  return (start: Place): Place => {
    const paragraphId = paragraphs().findLast(id => !former.has(id)) ?? start.paragraphId
    return { paragraphId, offset: length(paragraphId) - rest }
  }
}

/** What was copied, without what its program has put around it. */
export function unwrapPaste(body: HTMLElement): void {
  const [cell, ...others] = body.querySelectorAll('td, th')
  const table = cell?.closest('table')
  // A single sum from a spreadsheet belongs into the sentence. Word's tables of one cell are frames.
  if (table && !others.length && !table.className.startsWith('Mso') && table.textContent.trim() === body.textContent.trim()) table.replaceWith(...cell.childNodes)
  // The end of the line behind the last word would become a blank.
  const { lastChild } = body
  if (lastChild?.nodeType === Node.TEXT_NODE && !lastChild.textContent?.trim()) lastChild.remove()
}

/** What the keys would paste, if there is a picture in it. */
export async function copiedPicture({ navigator }: Window): Promise<DataTransfer | undefined> {
  const copied = new DataTransfer()
  try {
    for (const item of await navigator.clipboard.read()) {
      for (const type of item.types) {
        const content = await item.getType(type)
        if (type.startsWith('image/')) copied.items.add(new File([content], 'picture', { type }))
        else copied.setData(type, await content.text())
      }
    }
  } catch {
    // Its text may still be had, and the menu says why where it may not.
    return undefined
  }
  return copied.files.length ? copied : undefined
}

interface Part { kind: string, id?: string, localName?: string, attributes?: readonly { localName: string, value: string }[], children?: readonly Part[] }

interface Paste {
  blocks: readonly Part[]
  paragraphId: string
  offset: number
  lastMarkCovered?: boolean
  /** Whether its last paragraph ends the line that it is put into. */
  endsLine?: boolean
}

/** A paste as it suits its place, a paragraph of that length. */
export function fitPaste<Operation extends Paste>(paste: Operation, length: number, document: Part): Operation {
  // Whole paragraphs stay paragraphs beside others. Within a sentence only their words are put.
  const isBeside = paste.blocks.length > 1 ? paste.offset === 0 || paste.offset === length : !length
  const lastMarkCovered = paste.lastMarkCovered && isBeside
  const width = textWidth(document, paste.paragraphId)
  // At the end of a line, an empty one would be left behind them.
  const endsLine = lastMarkCovered && paste.offset === length && paste.blocks.at(-1)?.kind === 'paragraph'
  return { ...paste, lastMarkCovered, endsLine, blocks: paste.blocks.map(block => narrow(block, width, ['tblPr', 'tblW'])) }
}

interface Range { anchor: Place, head: Place }
interface Surface {
  state: () => { selection: Range }
  setSelection: (range: Range, picture?: { kind: 'none' | 'pointer', drawingNodeId?: string }) => void
}

/** No picture counts as selected then, so that another one may follow. */
export function putCaret(surface: Surface, place: Place): void {
  surface.setSelection({ anchor: place, head: place }, { kind: 'none' })
}

/** Copies the selected picture, which stays selected unless it is cut at once. */
export function copyPicture<Copied>(surface: Surface, picture: { drawingNodeId: string, start: number } | null, copy: () => Copied): Copied {
  if (!picture) return copy()
  const { selection } = surface.state()
  const [anchor, head] = [0, 1].map(step => ({ ...selection.head, offset: picture.start + step }))
  surface.setSelection({ anchor, head }, { kind: 'none' })
  queueMicrotask(() => surface.state().selection.head.offset === head.offset && surface.setSelection(selection, { kind: 'pointer', drawingNodeId: picture.drawingNodeId }))
  // Other programs would show its sign.
  return { ...copy(), text: '' }
}

export const isCopying = ({ key, ctrlKey, metaKey }: KeyboardEvent): boolean => (ctrlKey || metaKey) && /^[cx]$/i.test(key)

const TWIPS_PER_CENTIMETRE = 1440 / 2.54
export const toCentimetres = (twips: number): number => Math.round(twips / TWIPS_PER_CENTIMETRE * 100) / 100
export const fromCentimetres = (width: number): number => Math.round(width * TWIPS_PER_CENTIMETRE)

/** Who writes while a picture is selected goes on behind it. */
export function leavePicture({ key = '', inputType = '' }: { key?: string, inputType?: string }, picture: { start: number } | null, surface: Surface): void {
  if (picture && (key.length === 1 || key === 'Enter' || key === 'Process' || inputType.startsWith('insert'))) {
    putCaret(surface, { ...surface.state().selection.head, offset: picture.start + 1 })
  }
}

interface Insertion extends Place { op: string }
interface Deletion { op: string, paragraphId?: string, start?: number, end?: number }

/** New words in the place of marked ones look like the first of these: they get behind its first letter, which goes last. */
export function typeOver(deletions: readonly Deletion[], insertion: Insertion, end: Place, textOf: (paragraphId: string) => string): (Deletion | Insertion)[] {
  const { paragraphId, offset: start } = insertion
  const first = deletions.find(each => each.op === 'deleteText' && each.paragraphId === paragraphId && each.start === start)
  const line = first && textOf(paragraphId)
  // What is left of the last line keeps its own look, and new words that have no other line share it.
  const joinsRest = !start && first?.end === line?.length && deletions.some(({ op }) => op === 'joinParagraphs') && end.offset < textOf(end.paragraphId).length
  if (!line || joinsRest) return [...deletions, insertion]
  const offset = start + String.fromCodePoint(line.codePointAt(start)!).length
  return [
    ...deletions.flatMap(each => each !== first ? each : first.end! > offset ? { ...first, start: offset } : []),
    { ...insertion, offset },
    { op: 'deleteText', paragraphId, start, end: offset },
  ]
}

const words = new Intl.Segmenter('zh', { granularity: 'word' })

/** The places where the caret stops in a line, and those between Chinese words, which no blank parts. */
export function withWordEnds(stops: ReadonlySet<number>, line: string): ReadonlySet<number> {
  const ends = new Set(stops)
  let isBehindWord = false
  for (const { index, isWordLike = false } of words.segment(line)) {
    if (isBehindWord && isWordLike) ends.add(index)
    isBehindWord = isWordLike
  }
  return ends
}

/** A line in which 12,000.00 is a single word: half of a sum, replaced by a whole one, would be printed as a wrong one. */
export const joinSums = (line: string): string => line.replace(/(?<=\d)[.,](?=\d)/g, '0')

/** Word names the font of Chinese characters by itself where another one is meant for the letters. */
export function farEastFont(style: ReadonlyMap<string, string>): string | undefined {
  return style.get('mso-fareast-font-family')?.split(',')[0].replace(/["']/g, '').trim() || undefined
}

interface Look { localName: string, attributes?: Record<string, string> }
interface Restyling { op: string, paragraphId: string, properties?: readonly Look[] }

/** Lines with 首行缩进 that become a list go on at the margin. The list's own indent would put their further lines before the number. */
export function listAtMargin(styles: readonly Restyling[], lines: readonly string[], lookOf: (paragraphId: string) => readonly Look[]): Restyling[] {
  return [...styles, ...lines.flatMap((paragraphId) => {
    const properties = styles.find(each => each.paragraphId === paragraphId)?.properties ?? lookOf(paragraphId)
    const indent = properties.find(({ localName }) => localName === 'ind')?.attributes ?? {}
    const isOwn = ['left', 'start', 'leftChars', 'startChars'].some(side => side in indent)
    if (isOwn || !['firstLine', 'firstLineChars'].some(name => Number(indent[name]) > 0)) return []
    return { op: 'setParagraphProperties', paragraphId, properties: properties.map(each => each.localName === 'ind' ? { ...each, attributes: { ...indent, left: '0' } } : each) }
  })]
}

/** A line with 首行缩进 that becomes a heading begins where the others do. */
export function likeHeadings(look: readonly Look[], changes: readonly Look[], styles: readonly { styleId: string, name: string }[]): readonly Look[] {
  const style = changes.find(({ localName }) => localName === 'pStyle')?.attributes?.val
  if (!styles.some(({ styleId, name }) => styleId === style && /^heading|title$|标题/i.test(name))) return look
  return look.flatMap((each) => {
    if (each.localName !== 'ind') return each
    // The margin belongs to the indent: the heading's own list would otherwise have its number outside the text.
    const others = Object.entries(each.attributes ?? {}).filter(([name, value]) => !name.startsWith('firstLine') && !(name === 'left' && value === '0'))
    return others.length ? { ...each, attributes: Object.fromEntries(others) } : []
  })
}

const BORDERS = /<w:(tbl|tc)Borders>.*?<\/w:\1Borders>/gs
const LINES = ['top', 'left', 'bottom', 'right', 'insideH', 'insideV'].map(side => `<w:${side} w:val="single" w:sz="4" w:space="0" w:color="auto"/>`).join('')

/** The cells of a spreadsheet are as narrow as their numbers, which would otherwise break in print. */
const MARGINS = ['left', 'right'].map(side => `<w:${side} w:w="15" w:type="dxa"/>`).join('')

/** Spreadsheets keep their borders in classes, of which nothing is left here. Word names them in each cell. */
export function withLines({ className }: { className: string }, table: string): string {
  if (className.startsWith('Mso') || table.match(BORDERS)?.some(borders => /w:val="(?!nil)/.test(borders))) return table
  return table.replace(BORDERS, '').replace('</w:tblPr>', `<w:tblBorders>${LINES}</w:tblBorders><w:tblCellMar>${MARGINS}</w:tblCellMar></w:tblPr>`)
}

const valueOf = ({ attributes = [] }: Part, name: string) => Number(attributes.find(({ localName }) => localName === name)?.value ?? 0)
const sum = (numbers: readonly number[]) => numbers.reduce((total, each) => total + each, 0)
const childOf = ({ children = [] }: Part, name: string) => children.find(({ localName }) => localName === name)
const gridWidth = (table: Part) => sum(childOf(table, 'tblGrid')?.children?.map(column => valueOf(column, 'w')) ?? [])

/** Whether what stands behind that line belongs to another section. */
export function endsSection(line: Part): boolean {
  const look = childOf(line, 'pPr')
  return !!look && !!childOf(look, 'sectPr')
}

/** One can write behind a table only where a line follows it. */
export const isBeforeLine = (following: readonly Part[]): boolean =>
  following.find(({ localName = '' }) => ['p', 'tbl', 'sdt', 'sectPr'].includes(localName))?.localName === 'p'

/** A line of that length that takes in the next one: an empty one leaves that its look, unless a section ends there. */
export function likeNext(line: Part, length: number, next: Part): Part | undefined {
  const look = childOf(line, 'pPr')
  if (length || endsSection(line)) return undefined
  return { ...line, children: [childOf(next, 'pPr'), ...line.children ?? []].filter(part => part && part !== look) as Part[] }
}

/** A table with a further column, as wide as before. */
export const keepWidth = (before: Part, table: Part): Part => narrow(table, gridWidth(before))

function narrow(table: Part, width: number, also: readonly string[] = []): Part {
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

/** Beside the text of a cell, where its table says nothing else. */
const CELL_MARGINS = 2 * 108

/** How much room a table has: in its cell, or between the page's margins, which its section names at its end. */
function textWidth(document: Part, paragraphId: string): number {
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

interface Stop { position: Place, pageIndex: number }
interface Box { x: number, width: number }

/** Up and down lead through all cells of a row: those that don't stand above or below the caret have no place for it. */
export function inColumn<Found extends { stops: readonly Stop[] }>(
  caret: Stop, caretX: number, stopsOf: (paragraphId: string) => Found, cellAt: (paragraphId: string, page: number) => { box: Box, table: Box } | undefined,
) {
  const cellOf = (stop?: Stop) => stop && cellAt(stop.position.paragraphId, stop.pageIndex)
  const own = cellOf(caret)?.box
  return (paragraphId: string): Found => {
    const found = stopsOf(paragraphId)
    const cell = cellOf(found.stops[0])
    if (!cell) return found
    // Blanks at a line's end may stand out of their cell, and the text above beyond the table.
    const { x, width } = own ?? cell.table
    const place = Math.max(x, Math.min(caretX, x + width - 1))
    return place < cell.box.x || place >= cell.box.x + cell.box.width ? { ...found, stops: [] } : found
  }
}

interface Cell { tableId: string, cellId: string }
interface GridCell extends Cell { rowIndex: number, gridColumn: number, gridSpan: number }
type CellAt = (paragraphId: string) => Cell | null

/** Who marks beyond a cell marks cells, as by the mouse: the text between them is that of other columns, too. */
export function cellsBetween<Cells extends object>(range: Range, cellAt: CellAt, mark: (from: Cell, to: Cell) => Cells | null) {
  if (range.anchor.paragraphId === range.head.paragraphId) return undefined
  const [from, to] = [range.anchor, range.head].map(({ paragraphId }) => cellAt(paragraphId))
  const cells = from && to && from.cellId !== to.cellId && mark(from, to)
  return cells ? { ...cells, range } : undefined
}

interface MarkedCells { tableId: string, cellIds: readonly string[] }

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

/** What was copied, if that is a table and nothing else. */
function tableIn(html: string): HTMLTableElement | undefined {
  const { body } = new DOMParser().parseFromString(html.replace(/\s+/g, ' ').replace(/<br\b|<\/(?:p|div|li)>/gi, '\n$&'), 'text/html')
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

/** The marked cells as they stand, if they are neither merged nor hold a table. */
function gridOf(document: Part, { tableId, cellIds }: MarkedCells): string[][] | undefined {
  const find = (part: Part): Part | undefined => part.id === tableId ? part : part.children?.reduce<Part | undefined>((found, child) => found ?? find(child), undefined)
  const marked = (find(document)?.children ?? []).map(({ children = [] }) => children.filter(({ id }) => cellIds.includes(id!))).filter(row => row.length)
  const isPlain = (cell: Part) => !childOf(cell, 'tbl') && !['gridSpan', 'vMerge', 'hMerge'].some(merged => childOf(childOf(cell, 'tcPr') ?? cell, merged))
  return marked.flat().length === cellIds.length && marked.flat().every(isPlain) ? marked.map(row => row.map(({ id }) => id!)) : undefined
}

interface Pasting {
  document: Part
  marked: MarkedCells | null
  /** The cell that one writes in. */
  caret: GridCell | null
  mark: (from: GridCell, to: GridCell) => MarkedCells | null
  linesOf: (cellId: string) => readonly string[]
  lengthOf: (paragraphId: string) => number
}

/** As many cells as were copied, from the caret's on, if they are there and empty. */
function emptyCells(copied: readonly string[][], { caret, mark, linesOf, lengthOf }: Pasting): MarkedCells | null {
  const [rows, columns] = [copied.length, copied[0].length]
  const cells = caret && mark(caret, { ...caret, rowIndex: caret.rowIndex + rows - 1, gridColumn: caret.gridColumn + columns - 1, gridSpan: 1 })
  return cells?.cellIds.length === rows * columns && cells.cellIds.flatMap(linesOf).every(line => !lengthOf(line)) ? cells : null
}

/**
 * What is pasted onto marked cells, each value in a cell of its own. What doesn't fit gets into the first one, before what stands there.
 * Copied rows fill empty cells from the caret's on, too, but only if they fit.
 */
export function fillCells(pastedText: string, pastedHtml: string | null, pasting: Pasting) {
  const { document, marked, linesOf, lengthOf } = pasting
  // Some programs copy a picture's sign with the text.
  const [text, html] = [pastedText, pastedHtml ?? ''].map(each => each.replaceAll('\uFFFC', ''))
  if (!text || !marked && !pasting.caret) return undefined
  const table = tableIn(html)
  const values = copiedCells(text, table)
  const isOne = values?.flat().length === 1
  // Filled into cells, a table would lose its pictures.
  const isRow = html ? table && !table.querySelector('table, img[src^="data:"]') : text.includes('\t')
  const cells = marked ?? (values && !isOne && isRow ? emptyCells(values, pasting) : null)
  if (!cells) return undefined
  const grid = isOne ? [cells.cellIds.slice(0, 1)] : gridOf(document, cells)
  const fits = grid && values && values.length <= grid.length && values.every(({ length }) => length === values[0].length && length <= grid[0].length)
  if (!fits && !marked) return undefined

  const write = (paragraphId: string, value: string) => value.split(/(\n)/).filter(Boolean).reverse()
    .map(part => part === '\n' ? { op: 'insertHardBreak', paragraphId, offset: 0 } : { op: 'insertText', paragraphId, offset: 0, text: part })
  if (!fits) {
    const [paragraphId] = linesOf(cells.cellIds[0])
    const value = text.replace(/\r\n?/g, '\n').replace(/\n$/, '')
    return { ops: write(paragraphId, lengthOf(paragraphId) ? `${value}\n` : value), caret: { paragraphId, offset: value.length } }
  }
  let caret!: Place
  const ops = values.flatMap((row, line) => row.flatMap((value, column) => {
    const lines = linesOf(grid[line][column])
    const [paragraphId, ...others] = lines
    const former = sum(lines.map(lengthOf))
    caret = { paragraphId, offset: value.length }
    return [
      ...others.map(secondId => ({ op: 'joinParagraphs', firstId: paragraphId, secondId })),
      ...write(paragraphId, value),
      ...former ? [{ op: 'deleteText', paragraphId, start: value.length, end: value.length + former }] : [],
    ]
  }))
  return { ops, caret }
}
