import { officeMarkup, type XmlNode } from 'easy-template-x'

/** What a list has made of one of its records. */
export interface FilledRecord {
  /** Whether the template has lines that are repeated for each record. */
  isRepeated: boolean
}

/** Which record the paragraphs, tables and rows on the pages were made for. */
export type Records = Map<XmlNode, FilledRecord>

export function markRecord(records: Records, lines: readonly XmlNode[], isRepeated: boolean): void {
  const record = { isRepeated }
  for (const line of lines) records.set(line, record)
}

export function recordOf(records: Records, line: XmlNode): FilledRecord | undefined {
  return records.get(line) ?? (line.nodeName === 'w:tr' ? records.get(officeMarkup.query.containingTableNode(line)) : undefined)
}
