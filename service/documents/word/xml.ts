export const HEAD = '<?xml version="1.0" encoding="UTF-8" standalone="yes"?>'

/** A tag, an instruction or a comment. */
const MARKUP = /<(?:(\/?)([^\s<>/="'!?]+)((?:\s+[^\s<>/="']+\s*=\s*(?:"[^"<]*"|'[^'<]*'))*)\s*(\/?)>|\?[^]*?\?>|!--[^]*?-->)/y

/** What stands between the names of a tag's attributes. */
const VALUE = /\s*=\s*(?:"[^"]*"|'[^']*')\s*/

const FORBIDDEN = /[\0-\x08\x0b\x0c\x0e-\x1f\ufffe\uffff]|&(?!(?:amp|lt|gt|quot|apos|#\d+|#x[\da-fA-F]+);)/

/**
 * Whether every element is closed where it should be, up to the end, and has each attribute once. Texts come to many megabytes, and a parser that builds
 * trees of them would hold up all other requests for seconds.
 */
export function isWellFormed(xml: string): boolean {
  if (FORBIDDEN.test(xml)) return false
  const open: string[] = []
  for (let at = xml.indexOf('<'); at >= 0; at = xml.indexOf('<', MARKUP.lastIndex)) {
    MARKUP.lastIndex = at
    const markup = MARKUP.exec(xml)
    if (!markup) return false
    const [, closing, name, attributes, empty] = markup
    if (closing && open.pop() !== name) return false
    if (name && !closing && !empty) open.push(name)
    if (attributes && hasRepetition(attributes.trim().split(VALUE))) return false
  }
  return open.length === 0
}

function hasRepetition(names: string[]): boolean {
  return new Set(names).size < names.length
}

/** Where the last element of this name begins before `at`. */
export function startBefore(xml: string, name: string, at = xml.length): number {
  // A blank or ">" may follow the name. Looking for each of the two would go through the whole text where only one is in use.
  let start = xml.lastIndexOf(`<${name}`, at)
  while (start > 0 && !/[\s>]/.test(xml[start + name.length + 1])) start = xml.lastIndexOf(`<${name}`, start - 1)
  return start
}

/** The value of a tag's attribute, or "". */
export function attribute(tag: string, name: string): string {
  const [, double, single] = new RegExp(`\\s${name}\\s*=\\s*(?:"([^"]*)"|'([^']*)')`).exec(tag) ?? []
  return unescape(double ?? single ?? '')
}

export function withAttribute(tag: string, name: string, value: string): string {
  return tag.replace(new RegExp(`(\\s${name}\\s*=\\s*)(?:"[^"]*"|'[^']*')`), (_whole, start: string) => `${start}"${escape(value)}"`)
}

const signs: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: '\'' }

export function unescape(text: string): string {
  return text.replace(/&(?:#(\d+)|#x([\da-f]+)|(\w+));/gi, (whole, decimal, hexadecimal, name) => {
    if (name) return signs[name] ?? whole
    return String.fromCodePoint(decimal ? Number(decimal) : parseInt(hexadecimal, 16))
  })
}

export function escape(text: string): string {
  // Control characters have no place in XML: a file with one does not open.
  return text.replace(/[\0-\x08\x0b\x0c\x0e-\x1f]/g, '').replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)
}
