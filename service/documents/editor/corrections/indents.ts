/*
 * Keeps 首行缩进, the indent of a paragraph's first line, right in the dialog, in lists, at headings
 * and in the text begun below them. The functions get a paragraph's look as a list of properties,
 * of which "ind" holds the indents and "pStyle" the style. They change none of it in place, but
 * return a new look or operations that set one. The replaced code applies these together with its
 * own, so their order matters.
 */
import type { Corrections } from './correction'

/**
 * Widths are counted in twentieths of a point: two letters of 12 pt make 2 * 12 * 20 = 480. A
 * width that isn't 0 is kept.
 */
export const indents: Corrections = {
  '首行缩进 would have no width': [{
    place: '{format:$format,isEnabled:$isEnabled,apply:$apply}=$useLineLook(),[$alignment,$setAlignment]=useState("left"),',
    instead: '{format:$format,isEnabled:$isEnabled,apply:$apply}=$useLineLook(),fontSize=$useEditor(editor=>editor.formatting?.fontSizePt??12),[$alignment,$setAlignment]=useState("left"),',
  }, {
    place: '{$markChanged("special"),$setIndentKind($event.target.value);}',
    instead: '{$markChanged("special"),$setIndentKind($event.target.value),$indentWidth||$setIndentWidth(2*fontSize*20);}',
  }],
  'Word would leave out 首行缩进 beside a hanging one, even of 0': [{
    place: '($indent.firstLine=String($width),$indent.hanging="0")',
    instead: '($indent.firstLine=String($width),delete $indent.hanging)',
  }],
}

/**
 * Only lines without a list level so far are handed over, so items that are already in a list keep
 * their margins.
 */
export const listIndents: Corrections = {
  '编号 on a text with 首行缩进 would have its further lines before the number': [{
    place: '$changes=$wasList?[]:$listStyle.applyOps($lines);for(let $line of $lines){if($wasList){…}let $level=$levelOf($line);',
    instead: '$changes=$wasList?[]:corrected.listAtMargin($listStyle.applyOps($lines),$lines.filter(line=>!$levelOf(line)),line=>$paragraphProperties($storyPart(),line));'
      + 'for(let $line of $lines){if($wasList){…}let $level=$levelOf($line);',
  }],
}

interface Look { localName: string, attributes?: Record<string, string> }
/**
 * The operations built here carry the full list of properties, with those that stay the same, and
 * not just the changed one.
 */
interface Restyling { op: string, paragraphId: string, properties?: readonly Look[] }

/** Lines with 首行缩进 that become a list go on at the page's margin: the list's own indent would put their further lines between the margin and the number. */
export function listAtMargin(styles: readonly Restyling[], lines: readonly string[], lookOf: (paragraphId: string) => readonly Look[]): Restyling[] {
  // The styles must come first: an added operation repeats the properties of its line's style and
  // adds the margin, which the style's operation would undo if it came later.
  return [...styles, ...lines.flatMap((paragraphId) => {
    // What the list's style is about to set counts before what the line has now.
    const properties = styles.find(each => each.paragraphId === paragraphId)?.properties ?? lookOf(paragraphId)
    const indent = properties.find(({ localName }) => localName === 'ind')?.attributes ?? {}
    // A margin of the line's own is respected, even one of 0, since only the attribute's presence
    // is asked for.
    const isOwn = ['left', 'start', 'leftChars', 'startChars'].some(side => side in indent)
    if (isOwn || !['firstLine', 'firstLineChars'].some(name => Number(indent[name]) > 0)) return []
    // An indent of { firstLine: '480' } becomes { firstLine: '480', left: '0' }.
    return { op: 'setParagraphProperties', paragraphId, properties: properties.map(each => each.localName === 'ind' ? { ...each, attributes: { ...indent, left: '0' } } : each) }
  })]
}

export const headingIndents: Corrections = {
  'A line with 首行缩进 would keep it as a heading': [{
    place: 'return $isChanged?[{op:"setParagraphProperties",paragraphId:$line,properties:$look}]:[]',
    instead: 'return $isChanged?[{op:"setParagraphProperties",paragraphId:$line,properties:corrected.likeHeadings($look,$chosenLook,$formatSession.documentStyles())}]:[]',
  }],
}

interface Style { styleId: string, name: string }

/**
 * The style's name decides, not its id, and upper or lower case is the same: "heading 1",
 * "Subtitle" and "标题 2" count, "Title page" doesn't. A line without a style is no heading.
 */
function isHeading(look: readonly Look[], styles: readonly Style[]): boolean {
  const style = look.find(({ localName }) => localName === 'pStyle')?.attributes?.val
  return styles.some(({ styleId, name }) => styleId === style && /^heading|title$|标题/i.test(name))
}

/** A line with 首行缩进 that becomes a heading begins where other headings do. */
export function likeHeadings(look: readonly Look[], changes: readonly Look[], styles: readonly Style[]): readonly Look[] {
  // Only a heading style among the changes just chosen counts. A heading that gets some other
  // change keeps its indent.
  if (!isHeading(changes, styles)) return look
  return look.flatMap((each) => {
    if (each.localName !== 'ind') return each
    // A left margin of 0 is removed with 首行缩进: a numbered heading would otherwise have its number outside the text.
    const others = Object.entries(each.attributes ?? {}).filter(([name, value]) => !name.startsWith('firstLine') && !(name === 'left' && value === '0'))
    // Of { firstLine: '480', left: '0' } nothing is left, so the whole property goes; with a left
    // margin of 720, that margin stays.
    return others.length ? { ...each, attributes: Object.fromEntries(others) } : []
  })
}

/**
 * Where Enter also deletes something, or a blank line is handled, the former operations stay as
 * they were.
 */
export const textIndents: Corrections = {
  'The first text below a new heading would have no 首行缩进, unlike those above': [{
    place: '$changes=$blankLine?[$blankLine,...$marks,...$revisions]:[$split],',
    instead: '$changes=$blankLine?[$blankLine,...$marks,...$revisions]:$deletedByEnter.ops.length?[$split]'
      + ':corrected.likeTextAbove($split,$linesHere(),$documentStyles,line=>$paragraphProperties($partWith($session,line)??$session.part(),line)),',
  }],
}

const indentOf = (look: readonly Look[]) => Object.entries(look.find(({ localName }) => localName === 'ind')?.attributes ?? {})
/**
 * A width of 0 is no indent; firstLine and firstLineChars both count.
 */
const firstLineOf = (look: readonly Look[]) => indentOf(look).filter(([name, value]) => name.startsWith('firstLine') && Number(value) > 0)

/** A paragraph that is begun below a heading gets the 首行缩进 and the margin of the nearest text above. It copies them from the heading, which therefore has them for a moment. */
export function likeTextAbove<Split extends { paragraphId: string, tailStyleId?: string | null }>(
  split: Split, lines: readonly string[], styles: readonly Style[], lookOf: (paragraphId: string) => readonly Look[],
): (Split | Restyling)[] {
  const { paragraphId, tailStyleId } = split
  const heading = lookOf(paragraphId)
  // The comparison is strict because only undefined ends it here: a tailStyleId of null goes on. A
  // heading with a first-line indent of its own needs no help either.
  if (tailStyleId === undefined || !isHeading(heading, styles) || firstLineOf(heading).length) return [split]
  const restyle = (properties: readonly Look[]): Restyling => ({ op: 'setParagraphProperties', paragraphId, properties })
  // Goes upwards from the line just above the heading. Headings, list items and lines without the
  // indent are skipped, not taken as the end of the search.
  for (const line of lines.slice(0, lines.indexOf(paragraphId)).toReversed()) {
    const look = lookOf(line)
    if (!firstLineOf(look).length || isHeading(look, styles) || look.some(({ localName }) => localName === 'numPr')) continue
    const indent = look.filter(({ localName }) => localName === 'ind')
    // The order is essential: the heading takes the text's indent in place of its own, the split
    // passes it on to the new paragraph, and the last operation gives the heading back all its
    // former properties.
    return [restyle([...heading.filter(({ localName }) => localName !== 'ind'), ...indent]), split, restyle(heading)]
  }
  return [split]
}
