import type { Corrections } from './correction'
import { dropHidden } from './pasting'

export const copying: Corrections = {
  'Copied cells would break into a row for each of their lines, and have a strange sign for each picture': [{
    place: '=$linesOf($layout,[$cell.cell.id]).map(…).join(…)',
    instead: '=corrected.copiedCell($linesOf($layout,[$cell.cell.id]).map(…))',
  }, {
    place: '<td>${$escape($value)}</td>…{text:$copied.text,html:$tableOf($copied.text)}',
    instead: '<td>${$escape($value)}</td>…{text:$copied.text,html:corrected.copiedTable($copied.text,$escape)}',
  }, {
    place: '$visible=$text=>$clean($text).replaceAll($hidden,"")',
    instead: '$visible=$text=>$clean($text).replaceAll($hidden,"").replaceAll("\uFFFC","")',
  }],
}

export const wholeTables: Corrections = {
  'A table that is copied whole would come as its mere text': [{
    place: 'if($cells)return $flavoursOf({…,cellRectangle:true,coverage:null,pkg:null});…=$view.orderedRange(),$part=$session.part()',
    instead: 'if($cells){let isWholeTable=$view.storyScope().kind==="body"&&$isWholeTable($view.layout(),$cells),last=$copiedLines.at(-1);'
      + 'return $flavoursOf({…,cellRectangle:!isWholeTable,pkg:$session.currentPackage(),coverage:isWholeTable?$coverageOf($view.layout(),$session.part(),'
      + '{paragraphId:$copiedLines[0],offset:0},{paragraphId:last,offset:$textIn($view.layout(),last).length},$view.paragraphOrder()):null})}…=$view.orderedRange(),$part=$session.part()',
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
  // If a table's rows are divided differently, Word ends it with an empty row of no height.
  for (const unseen of body.querySelectorAll('style, tr[height="0"]')) unseen.remove()
  const table = body.querySelector('table')
  table?.remove()
  return table && !body.textContent.trim() ? table : undefined
}

/** Copied cells, row by row, unless some are merged. They are read from the table, if there is one: in Word's plain text, rows look like the lines of a cell. */
export function copiedCells(text: string, table?: HTMLTableElement): string[][] | undefined {
  if (!table?.rows.length) return valuesOf(text)
  const rows = [...table.rows].map(({ cells }) => [...cells])
  // Where words reach into the next cell, spreadsheets write both as if they were merged.
  const isMerged = ({ rowSpan, colSpan, outerHTML }: HTMLTableCellElement) => rowSpan > 1 || colSpan > 1 && !/^[^>]*mso-ignore:colspan/.test(outerHTML)
  if (rows.flat().some(isMerged)) return undefined
  return rows.map(row => row.flatMap(({ textContent, colSpan }) =>
    [textContent.replaceAll('\u00A0', ' ').replace(/ *\n */g, '\n').trim(), ...Array<string>(colSpan - 1).fill('')]))
}
