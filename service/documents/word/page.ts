import { attribute } from './xml'

/** In twentieths of a point. */
export interface Room {
  width: number
  height: number
}

export interface Page extends Room {
  /** The height of a line in the page's grid. */
  line: number
}

/** The room on the page at a place in the text, or in its narrowest column. */
export function roomAt(xml: string, at: number): Page {
  // A section's page is described at its end.
  const section = xml.slice(xml.indexOf('<w:sectPr', at)).split('</w:sectPr>', 1)[0]
  const size = /<w:pgSz [^>]*>/.exec(section)?.[0] ?? ''
  const margins = /<w:pgMar [^>]*>/.exec(section)?.[0] ?? ''
  const length = (tag: string, name: string, usual: number) => Math.abs(Number(attribute(tag, `w:${name}`))) || usual
  const width = length(size, 'w', 11906) - length(margins, 'left', 1800) - length(margins, 'right', 1800)
  const height = length(size, 'h', 16838) - length(margins, 'top', 1440) - length(margins, 'bottom', 1440)
  const grid = /<w:docGrid (?=[^>]*w:type="(?:lines|linesAndChars|snapToChars)")[^>]*>/.exec(section)?.[0] ?? ''
  const line = length(grid, 'linePitch', 1)
  const columns = /<w:cols [^>]*>/.exec(section)?.[0] ?? ''
  const count = length(columns, 'num', 1)
  const column = Math.min((width - (count - 1) * length(columns, 'space', 720)) / count, ...Array.from(section.matchAll(/<w:col [^>]*>/g), ([tag]) => length(tag, 'w', width)))
  return { width: column, height: height - height % line, line }
}
