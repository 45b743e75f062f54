import type { Corrections } from './correction'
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

/** What was copied, if that is a table and nothing else. */
export function tableIn(html: string): HTMLTableElement | undefined {
  const { body } = new DOMParser().parseFromString(html.replace(/\s+/g, ' ').replace(/<br\b|<\/(?:p|div|li)>/gi, '\n$&'), 'text/html')
  dropHidden(body)
  // Word ends a table by an empty row of no height where its columns don't stand below each other.
  for (const unseen of body.querySelectorAll('style, tr[height="0"]')) unseen.remove()
  const table = body.querySelector('table')
  table?.remove()
  return table && !body.textContent.trim() ? table : undefined
}

/** Copied cells, row by row, unless some are merged. Word's text doesn't tell its rows from the lines of a cell. */
export function copiedCells(text: string, table?: HTMLTableElement): string[][] | undefined {
  if (!table?.rows.length) return valuesOf(text)
  const rows = [...table.rows].map(({ cells }) => [...cells])
  // In a spreadsheet, words that reach into the next cell look merged with it.
  const isMerged = ({ rowSpan, colSpan, outerHTML }: HTMLTableCellElement) => rowSpan > 1 || colSpan > 1 && !/^[^>]*mso-ignore:colspan/.test(outerHTML)
  if (rows.flat().some(isMerged)) return undefined
  return rows.map(row => row.flatMap(({ textContent, colSpan }) =>
    [textContent.replaceAll('\u00A0', ' ').replace(/ *\n */g, '\n').trim(), ...Array<string>(colSpan - 1).fill('')]))
}
