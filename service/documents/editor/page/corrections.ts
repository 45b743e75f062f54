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

interface Paste { blocks: readonly unknown[], offset: number, lastMarkCovered?: boolean }

/** Whole paragraphs stay paragraphs beside others. Within a sentence only their words are put. */
export function withoutBreak<Operation extends Paste>(paste: Operation, length: number): Operation {
  const isBeside = paste.blocks.length > 1 ? paste.offset === 0 || paste.offset === length : !length
  return isBeside ? paste : { ...paste, lastMarkCovered: false }
}

interface Surface {
  state: () => { selection: { head: Place } }
  setSelection: (range: { anchor: Place, head: Place }, picture?: 'none') => void
}

/** No picture counts as selected then, so that another one may follow. */
export function putCaret(surface: Surface, place: Place): void {
  surface.setSelection({ anchor: place, head: place }, 'none')
}

/** Who writes while a picture is selected goes on behind it. */
export function leavePicture({ key = '', inputType = '' }: { key?: string, inputType?: string }, picture: { start: number } | null, surface: Surface): void {
  if (picture && (key.length === 1 || key === 'Enter' || key === 'Process' || inputType.startsWith('insert'))) {
    putCaret(surface, { ...surface.state().selection.head, offset: picture.start + 1 })
  }
}

/** Word names the font of Chinese characters by itself where another one is meant for the letters. */
export function farEastFont(style: ReadonlyMap<string, string>): string | undefined {
  return style.get('mso-fareast-font-family')?.split(',')[0].replace(/["']/g, '').trim() || undefined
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

interface Part { kind: string, localName?: string, attributes?: readonly { localName: string, value: string }[], children?: readonly Part[] }

const widthOf = ({ attributes = [] }: Part) => Number(attributes.find(({ localName }) => localName === 'w')?.value ?? 0)
const HOLDERS = ['tblGrid', 'tr', 'tc', 'tcPr']

function gridWidth({ children = [] }: Part): number {
  const columns = children.find(({ localName }) => localName === 'tblGrid')?.children ?? []
  return columns.reduce((sum, column) => sum + widthOf(column), 0)
}

/** A table with a further column, as wide as before. */
export function keepWidth(before: Part, table: Part): Part {
  const share = gridWidth(before) / gridWidth(table)
  const fit = (part: Part): Part => {
    if (HOLDERS.includes(part.localName ?? '')) return { ...part, children: part.children?.map(fit) }
    const isWidth = part.localName === 'gridCol' || part.localName === 'tcW' && part.attributes?.some(({ value }) => value === 'dxa')
    if (!isWidth) return part
    return { ...part, attributes: part.attributes?.map(each => each.localName === 'w' ? { ...each, value: String(Math.floor(Number(each.value) * share)) } : each) }
  }
  return share > 0 && share < 1 ? { ...table, children: table.children?.map(fit) } : table
}
