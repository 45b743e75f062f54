import type { Correction } from './correction'

/** What places and replacements consist of: "…", a $name, or code that stands for itself. The library's own names may hold a $, too. */
const TOKEN = /…|\$[a-z]\w*(?![\w$])|[\w$]+|\s+|[^]/gi
const isName = (token: string) => /^\$[a-z]\w*$/i.test(token)

/** A minifier may break the line between any two words or signs, within a string behind a backslash. */
const LINE_END = '(?:\\\\?\\n)?'

/** All spots where a correction's `place` stands in the code, with what its $names and "…" are there. Looks for its longest word first, and from there to both sides: the library has megabytes. */
function find(code: string, place: string) {
  const tokens = place.match(TOKEN)!
  const words = tokens.map(token => token === '…' || isName(token) ? '' : token)
  const word = words.reduce((longest, each) => each.length > longest.length ? each : longest)
  if (!code.includes(word)) return []

  const known = new Set<string>()
  function write(token: string, at: number) {
    if (token === '…') return `(?<_${at}>[^]{0,200}?)`
    if (!isName(token)) return token.trim() ? token.replace(/\W/g, '\\$&') : '\\s+'
    const name = known.has(token) ? `\\k<${token}>` : `(?<${token}>[\\w$]+)`
    known.add(token)
    return `(?<![\\w$])${name}(?![\\w$])`
  }
  const middle = words.indexOf(word)
  // A lookbehind matches from its end: a name is captured where it stands last, and earlier ones refer to that.
  const before = tokens.slice(0, middle).reduceRight((text, token, at) => write(token, at) + LINE_END + text, '')
  const after = tokens.slice(middle + 1).reduce((text, token, at) => text + LINE_END + write(token, middle + 1 + at), '')
  const pattern = new RegExp(`${write(word, middle)}(?<=(?<before>${before})${write(word, middle)})${after}`, 'g')
  return Array.from(code.matchAll(pattern), ({ 0: text, index, groups: { before, ...names } = {} }) =>
    ({ start: index - before.length, end: index + text.length, names }))
}

/** A correction whose place was found, and why it can't be made there, if so. */
export interface Finding { correction: Correction, misfit?: string }

/** Corrects a file of the library. By `shapes` (library.ts), it finds the names that a correction uses and its place doesn't have. */
export function correct(code: string, corrections: readonly Correction[], shapes: Readonly<Record<string, string>>): { corrected: string, findings: Finding[] } {
  const meanings = new Map<string, string | undefined>()
  function meaningOf(name: string) {
    if (!meanings.has(name)) {
      const [meaning, ...others] = new Set(find(code, shapes[name.slice(1)] ?? name).map(({ names }) => names[name]))
      meanings.set(name, others.length ? undefined : meaning)
    }
    return meanings.get(name)
  }

  const changes = corrections.flatMap((correction) => {
    const { place, instead } = correction
    const found = find(code, place)
    return found.map(({ start, end, names }) => {
      const pieces = Object.keys(names).filter(name => name.startsWith('_')).map(name => names[name])
      const unknown: string[] = []
      const text = instead.replace(TOKEN, (token) => {
        const meaning = token === '…' ? pieces.shift() : isName(token) ? names[token] ?? meaningOf(token) : token
        if (meaning === undefined) unknown.push(token)
        return meaning ?? token
      })
      return { correction, start, end, text, isAlone: found.length === 1, misfit: unknown.length ? `nothing found for ${unknown.join(' ')}` : undefined }
    })
  }).sort((one, other) => one.start - other.start)

  let corrected = ''
  let end = 0
  for (const change of changes) {
    if (change.start < end) change.misfit ??= 'overlaps another one'
    // Made all the same, it might break the code, and that error would hide which correction doesn't fit.
    if (change.misfit || !change.isAlone) continue
    corrected += code.slice(end, change.start) + change.text
    end = change.end
  }
  return { corrected: corrected + code.slice(end), findings: changes }
}
