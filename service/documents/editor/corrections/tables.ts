import type { Corrections } from './correction'
import { childOf, sum, valueOf, type Part } from './document'

export const insertedTables: Corrections = {
  'A table would be put above the sentence that it is to follow': [{
    place: 'op:"insertTable",beforeParagraphId:D.head.paragraphId,',
    instead: 'op:"insertTable",beforeParagraphId:D.head.paragraphId,follows:D.head.offset>0,',
  }, {
    given: 'function Q6(e,t,n){let r=LE(e,t);',
    place: 'f=a>0?i.children[a-1]:void 0,p=f&&',
    instead: 'follows=t.follows&&!corrected.endsSection(o),f=follows?corrected.isBeforeLine(i.children.slice(++a))?void 0:m.table:a>0?i.children[a-1]:void 0,p=f&&',
  }, {
    place: 'let x=p?[p,m.table]:[m.table],',
    instead: 'let x=p?follows?[m.table,p]:[p,m.table]:[m.table],',
  }],
}

/** One can write behind a table only where a line follows it. */
export const isBeforeLine = (following: readonly Part[]): boolean =>
  following.find(({ localName = '' }) => ['p', 'tbl', 'sdt', 'sectPr'].includes(localName))?.localName === 'p'

export const tableLines: Corrections = {
  'A table from a spreadsheet would have no lines': [{
    given: 'function JP(e,t,n,r,o,i){',
    place: 'o.push(`<w:tbl><w:tblPr>${b?"<w:bidiVisual/>":""}${h}${d.xml}${w}${y}</w:tblPr><w:tblGrid>${v}</w:tblGrid>${E.join("")}</w:tbl>`)',
    instead: 'o.push(corrected.withLines(e,`<w:tbl><w:tblPr>${b?"<w:bidiVisual/>":""}${h}${d.xml}${w}${y}</w:tblPr><w:tblGrid>${v}</w:tblGrid>${E.join("")}</w:tbl>`))',
  }],
}

const BORDERS = /<w:(tbl|tc)Borders>.*?<\/w:\1Borders>/gs
const LINES = ['top', 'left', 'bottom', 'right', 'insideH', 'insideV'].map(side => `<w:${side} w:val="single" w:sz="4" w:space="0" w:color="auto"/>`).join('')

/** The cells of a spreadsheet are as narrow as their numbers, which would otherwise break in print. */
const MARGINS = ['left', 'right'].map(side => `<w:${side} w:w="15" w:type="dxa"/>`).join('')

/** Spreadsheets keep their borders in classes, of which nothing is left here, and name only a few in merged cells. Word names them in each cell. */
export function withLines(copied: Element, table: string): string {
  const isSheet = copied.querySelector('td[class^=xl], td[class^=et]')
  if (copied.className.startsWith('Mso') || !isSheet && table.match(BORDERS)?.some(borders => /w:val="(?!nil)/.test(borders))) return table
  return table.replace(BORDERS, '').replace('</w:tblPr>', `<w:tblBorders>${LINES}</w:tblBorders><w:tblCellMar>${MARGINS}</w:tblCellMar></w:tblPr>`)
}

export const mergedCells: Corrections = {
  'A cell over several rows would have no lines beside and below the lower ones': [{
    given: 'function JP(e,t,n,r,o,i){',
    place: 'let P=k.map(W=>W?W.span:null);',
    instead: 'let P=k.map(W=>W?W.span:null),looks=k.map(W=>W?.look);',
  }, {
    place: '<w:vMerge/></w:tcPr><w:p/></w:tc>',
    instead: '<w:vMerge/>${looks[T]}</w:tcPr><w:p/></w:tc>',
  }, {
    place: 'k[T]={remaining:Z-1,span:U}',
    instead: 'k[T]={remaining:Z-1,span:U,look:QP(q,b)}',
  }],
  'The columns below a merged cell would all be equally wide, and an empty row stand at the end': [{
    place: 'f+=w;}p+=w;}f>o',
    instead: 'f+=w+.01;}p+=w;}f>o',
  }, {
    place: 'p=jP(f,s,u)',
    instead: 'p=jP([corrected.columnsOf(e),...f],s,u)',
  }, {
    place: 'q.remaining<=0&&(k[W]=null));}',
    // A row that is hidden in a spreadsheet still counts for the cells that reach over it, and stays where one begins in it.
    instead: 'q.remaining<=0&&(k[W]=null));}if(I.getAttribute("height")==="0"&&!I.querySelector("[rowspan]"))continue;',
  }],
}

/** A row with the columns of a spreadsheet, which names their widths before its cells. Word has such a row itself, of no height, as the last one. */
export function columnsOf(table: Element): Element {
  const row = document.createElement('tr')
  for (const { span, width } of table.querySelectorAll<HTMLTableColElement>(':scope > colgroup > col')) {
    row.append(...Array.from({ length: span }, () => Object.assign(document.createElement('td'), { width })))
  }
  return row
}

export const columns: Corrections = {
  'A table would grow off the page with each column': [{
    given: 'return V(J(e,l.table.id,E,n),{dirty:[...g]',
    place: 'if(t.op==="insertTableColumn"||t.op==="deleteTableColumn")return g0(e,t)?a6(e,t,n):xV(e,t,n);',
    instead: 'if(t.op==="insertTableColumn"||t.op==="deleteTableColumn"){let r=g0(e,t)?a6(e,t,n):xV(e,t,n);if(!r.ok||t.op==="deleteTableColumn")return r;'
      + 'let o=J(r.part,t.tableId,corrected.keepWidth(T(e,t.tableId),T(r.part,t.tableId)),n);return o.ok?{...r,part:o.part}:r}',
  }],
}

export const rowHeights: Corrections = {
  'A row whose line was drawn would cut off what is written there later': [{
    place: 's("hRule","exact")',
    instead: 's("hRule","atLeast")',
  }],
}

export const columnButton: Corrections = {
  'Whoever clicks into the words right above a table would insert a column': [{
    place: 'oe.style.left=`${at.left}px`,oe.style.top=`${at.top}px`;}t.contains(oe)||t.append(oe);',
    instead: 'oe.style.left=`${at.left}px`,oe.style.top=`${at.top}px`;}t.contains(oe)||t.append(oe);corrected.coversWords(oe)&&(h(null),x());',
  }],
}

export function coversWords(button: HTMLElement): boolean {
  const { left, right, top, height } = button.getBoundingClientRect()
  // Large words reach only its upper edge, small ones only its middle.
  return [left, (left + right) / 2, right].some(x => [top, top + height / 2].some(y => document.elementsFromPoint(x, y).some(each => each.matches('.layout-run-text'))))
}

const gridWidth = (table: Part) => sum(childOf(table, 'tblGrid')?.children?.map(column => valueOf(column, 'w')) ?? [])

/** A table with a further column, as wide as before. */
export const keepWidth = (before: Part, table: Part): Part => narrow(table, gridWidth(before))

/** A table as wide as that, if it is wider. */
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

/** Beside the text of a cell, where its table says nothing else. */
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
