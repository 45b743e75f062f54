import type { Corrections } from './correction'
import { attributeOf, childOf, sum, type Part, type Place } from './document'

export const picturesInFixedLines: Corrections = {
  'A picture in lines of a fixed height would be printed as a strip of one': [{
    place: '=>$file.parts.get(this.storyPartName)…{apply:$change=>$apply(this.storyPartName,$change),',
    instead: '=>$file.parts.get(this.storyPartName)…{apply:$change=>{let before=$file;'
      + 'return $apply(this.storyPartName,$change)&&corrected.makeRoom(before,$file,this.storyPartName,more=>$apply(this.storyPartName,more))},',
  }],
  'Text that is parted from such a picture would have no fixed height any more': [{
    place: '($session,$place.paragraphId,…([...$deletion.ops,…,...$split],[',
    instead: '($session,$place.paragraphId,…([...$deletion.ops,…,...corrected.partFromPicture($split,$place,$textOf($place.paragraphId),'
      + '()=>$linesHere().map(line=>$nodeIn($partWith($session,line)??$session.part(),line)),$session.currentPackage())],[',
  }],
}

interface WordFile { parts: ReadonlyMap<string, { root: Part }> }
interface Operation { op: string, paragraphId?: string }
type Spacing = Record<string, string>

const linesIn = (part: Part): Part[] => part.kind === 'paragraph' ? [part] : part.children?.flatMap(linesIn) ?? []
/** The number of pictures in a line, without those in its text boxes. */
const picturesIn = ({ localName, children = [] }: Part): number => localName === 'inline' ? 1 : sum(children.map(each => each.kind === 'paragraph' ? 0 : picturesIn(each)))
const stylesOf = ({ parts }: WordFile) => parts.get('/word/styles.xml')?.root.children ?? []

const attributesOf = (part?: Part): Spacing => Object.fromEntries(part?.attributes?.map(({ localName, value }) => [localName, value]) ?? [])
const valueIn = (part: Part | undefined, name: string) => attributeOf(part && childOf(part, name), 'val')

/** The spacing that a line, or a style, names itself. */
function ownSpacing(part: Part): Spacing {
  const look = childOf(part, 'pPr')
  return attributesOf(look && childOf(look, 'spacing'))
}

function spacingOfStyle(id: string | undefined, styles: readonly Part[], level = 0): Spacing {
  const style = id && styles.find(each => attributeOf(each, 'styleId') === id)
  // A faulty file may base two styles on each other.
  if (style && level < 20) return { ...spacingOfStyle(valueIn(style, 'basedOn'), styles, level + 1), ...ownSpacing(style) }
  const general = styles.flatMap(each => childOf(each, 'pPrDefault') ?? [])
  return general.length ? ownSpacing(general[0]) : {}
}

function styledSpacing(line: Part, styles: readonly Part[]): Spacing {
  const usual = styles.find(each => attributeOf(each, 'type') === 'paragraph' && attributeOf(each, 'default') === '1')
  return spacingOfStyle(valueIn(childOf(line, 'pPr'), 'pStyle') ?? attributeOf(usual, 'styleId'), styles)
}

/** The properties of a line that the library replaces as a whole: those that aren't named again would be lost. */
const LOOK = /^(pStyle|jc|ind|tabs|numPr|keepNext|keepLines|widowControl|pageBreakBefore|contextualSpacing|shd|bidi)$/

function space(line: Part, spacing: Spacing) {
  const others = childOf(line, 'pPr')?.children?.filter(({ localName = '' }) => LOOK.test(localName)) ?? []
  const properties = others.map(each => ({ localName: each.localName!, attributes: attributesOf(each) }))
  return { op: 'setParagraphProperties', paragraphId: line.id!, properties: [...properties, ...Object.keys(spacing).length ? [{ localName: 'spacing', attributes: spacing }] : []] }
}

/** The lines that an operation has made or changed, each behind its former state. All others are still the same objects. */
function changedLines(before: Part | undefined, after: Part): [before: Part | undefined, after: Part][] {
  if (after.kind === 'paragraph') return [[before, after]]
  const { children: former = [] } = before ?? {}
  const { children = [] } = after
  const start = children.findIndex((each, place) => each !== former[place])
  const end = children.findLastIndex((each, place) => each !== former[place + former.length - children.length])
  return start < 0 ? [] : children.slice(start, end + 1).flatMap(each => changedLines(former.find(({ id }) => id === each.id), each))
}

/** Gives a line that has lost its picture its fixed height back, if its style or other lines have that height. */
function fixedAgain(line: Part, lines: () => readonly Part[], file: WordFile): Operation | undefined {
  const { line: height, lineRule, ...others } = ownSpacing(line)
  if (lineRule !== 'atLeast') return undefined
  const styles = stylesOf(file)
  const isFixed = (spacing: Spacing) => spacing.lineRule === 'exact' && spacing.line === height
  if (isFixed(styledSpacing(line, styles))) return space(line, others)
  const isUsual = lines().some(each => isFixed({ ...styledSpacing(each, styles), ...ownSpacing(each) }))
  return isUsual ? space(line, { ...others, line: height, lineRule: 'exact' }) : undefined
}

/** A line's fixed height becomes its least one once it holds a picture, and fixed again once it holds none. */
export function makeRoom(before: WordFile, after: WordFile, part: string, apply: (operation: Operation) => boolean): boolean {
  const [former, text] = [before, after].map(({ parts }) => parts.get(part)!.root)
  const styles = stylesOf(after)
  return changedLines(former, text).every(([old, line]) => {
    const [count, oldCount] = [picturesIn(line), old ? picturesIn(old) : 0]
    if (count > oldCount) {
      const spacing = { ...styledSpacing(line, styles), ...ownSpacing(line) }
      return spacing.lineRule !== 'exact' || apply(space(line, { ...ownSpacing(line), line: spacing.line, lineRule: 'atLeast' }))
    }
    const fixed = oldCount && !count && fixedAgain(line, () => linesIn(text), after)
    return !fixed || apply(fixed)
  })
}

/** A line that Enter begins behind a picture gets the fixed height of the other lines. */
export function partFromPicture(
  split: readonly Operation[], { paragraphId, offset }: Place, text: string, linesHere: () => readonly Part[], file: WordFile,
): readonly Operation[] {
  if (!text.slice(0, offset).includes('\uFFFC') || text.slice(offset).includes('\uFFFC') || split.length > 1) return split
  const lines = linesHere()
  const line = lines.find(({ id }) => id === paragraphId)!
  const fixed = fixedAgain(line, () => lines, file)
  // The new line copies the old one's height, which is therefore fixed for a moment.
  return fixed ? [fixed, ...split, space(line, ownSpacing(line))] : split
}
