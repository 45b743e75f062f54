/*
 * Turns the parts of several documents into one Word file: each document is read against one
 * shared Joined, its body is checked and placed, and page numbers and contents are worked in
 * before packing. Steps on the way add lists, notes and relations to that Joined, so the parts
 * built from them are written near the end. The pauses matter because the work between them is
 * synchronous and would hold up the event loop.
 */
import { setImmediate as pause } from 'node:timers/promises'
import { refuse } from '../../engine/answers'
import type { WordParts } from '../word/read'
import { RELATION } from '../word/relations'
import { isWellFormed } from '../word/xml'
import { withContents } from './contents'
import { Joined, type Note } from './joined'
import { withoutOutdatedLines } from './outdated-contents'
import { withPageNumbers } from './page-numbers'
import { PartText } from './part-text'
import { BLANK, blanks, placed } from './sections'
import { joinedSettings } from './settings'

const notes: [Note, ...string[]][] = [['footnote', 'separator', 'continuationSeparator'], ['endnote', 'separator', 'continuationSeparator']]

export interface NamedDocument {
  name: string
  parts: WordParts
}

/** Joins several documents into one: each keeps its look, on pages of its own. One that would keep programs from opening the whole is refused by its name. */
export async function joinWord(documents: readonly NamedDocument[]): Promise<Buffer> {
  const joined = new Joined()
  const parts: { name: string, part: PartText }[] = []
  for (const [index, { name, parts: files }] of documents.entries()) {
    // Lets other requests come in between.
    await pause()
    parts.push({ name, part: new PartText(joined, files, { number: index + 1, count: documents.length }) })
  }
  await pause()
  // Needs all parts at once, since a table is judged by the chapters of the parts behind it. At
  // most one part gets a new text.
  const outdated = withoutOutdatedLines(parts.map(({ part }) => part))
  const texts: { name: string, part: PartText, body: string }[] = []
  for (const { name, part } of parts) {
    await pause()
    const body = part.joinedText(part === outdated?.part ? outdated.text : part.text)
    await pause()
    // Checked per document, while a refusal can still name the one concerned.
    if (![body, ...part.sheets].every(isWellFormed)) refuse(`「${name}」的格式无法识别，请用 Word 或 WPS 另存为 .docx 文件`)
    texts.push({ name, part, body })
  }
  await pause()
  const anyEvenPages = texts.some(({ part }) => part.evenPages)
  const bodies = texts.map(({ part: { evenPages }, body }, index) =>
    placed(body, { first: index === 0, last: index === texts.length - 1, evenPages, anyEvenPages }))
  await pause()
  const numbered = withPageNumbers(bodies, joined, anyEvenPages)

  for (const [id, kind, element] of blanks) joined.add(id, kind, element, BLANK)
  for (const [kind, ...separators] of notes) {
    if (!joined.notes[kind].length) continue
    // The index gives the separator the id -1 and the continuation separator 0, so ids from 1 up
    // stay free for notes.
    const lines = separators.map((type, index) => `<w:${kind} w:type="${type}" w:id="${index - 1}"><w:p><w:r><w:${type}/></w:r></w:p></w:${kind}>`)
    joined.add(`${kind}s`, `${kind}s`, `${kind}s`, [...lines, ...joined.notes[kind]].join(''), joined.relations[kind])
  }
  await pause()
  const text = withContents(numbered.map((text, index) => ({ name: texts[index].name, text })), joined, outdated !== undefined)
  joined.add('settings', 'settings', 'settings', joinedSettings(texts[0].part.settings, anyEvenPages))
  // The getter builds the kinds of list only now, looking up their style names as it goes.
  joined.add('numbering', 'numbering', 'numbering', joined.numbering.xml)
  joined.add('styles', 'styles', 'styles', joined.styles.xml)
  // The first theme found serves the whole file, as its relation has one fixed id.
  const theme = texts.map(({ part }) => part).find(part => part.pathOf('theme'))
  if (theme) joined.relations.document.push({ id: 'theme', type: `${RELATION}theme`, target: `/${theme.take(theme.pathOf('theme')!)}`, external: false })
  await pause()
  return joined.file(text)
}
