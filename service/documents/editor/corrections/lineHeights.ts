import type { Corrections } from './correction'
import { attributeOf, childOf, type Part, type Place } from './document'

export const picturesInFixedLines: Corrections = {
  'A picture in lines of a fixed height would be printed as a strip of one': [{
    place: 'apply:B=>_(this.storyPartName,B),applyTo:',
    instead: 'apply:B=>{let U=l;return _(this.storyPartName,B)&&corrected.makeRoom(B,U,l,this.storyPartName,ee=>_(this.storyPartName,ee))},applyTo:',
  }],
  'Text that is parted from such a picture would have no fixed height any more': [{
    given: 'xm=Zt?[Zt,...te,...Jn]:[pe],',
    place: 'Be(()=>mr([...m.ops,...te,...xm],',
    instead: 'Be(()=>mr([...m.ops,...te,...corrected.partFromPicture(xm,R,zt(R.paragraphId),()=>rt().map(U=>eb$1(de(a,U)??a.part(),U)),a.currentPackage())],',
  }],
}

interface WordFile { parts: ReadonlyMap<string, { root: Part }> }
interface Operation { op: string, paragraphId?: string }
type Spacing = Record<string, string>

const linesIn = (part: Part): Part[] => part.kind === 'paragraph' ? [part] : part.children?.flatMap(linesIn) ?? []
const holdsPicture = (part: Part): boolean => part.localName === 'inline' || !!part.children?.some(holdsPicture)
const stylesOf = ({ parts }: WordFile) => parts.get('/word/styles.xml')?.root.children ?? []

const attributesOf = (part?: Part): Spacing => Object.fromEntries(part?.attributes?.map(({ localName, value }) => [localName, value]) ?? [])
const valueIn = (part: Part | undefined, name: string) => attributeOf(part && childOf(part, name), 'val')

/** What a line, or a style, says itself. */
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

/** All that the library changes of a line at once: what isn't named is taken away. */
const LOOK = /^(pStyle|jc|ind|tabs|numPr|keepNext|keepLines|widowControl|pageBreakBefore|contextualSpacing|shd|bidi)$/

function space(line: Part, spacing: Spacing) {
  const others = childOf(line, 'pPr')?.children?.filter(({ localName = '' }) => LOOK.test(localName)) ?? []
  const properties = others.map(each => ({ localName: each.localName!, attributes: attributesOf(each) }))
  return { op: 'setParagraphProperties', paragraphId: line.id!, properties: [...properties, ...Object.keys(spacing).length ? [{ localName: 'spacing', attributes: spacing }] : []] }
}

/** The fixed height of lines that have taken a picture becomes their least one. */
export function makeRoom({ op, paragraphId }: Operation, before: WordFile, after: WordFile, part: string, apply: (operation: Operation) => boolean): boolean {
  if (op !== 'insertDrawing' && op !== 'insertFragment') return true
  const former = new Set(linesIn(before.parts.get(part)!.root).map(({ id }) => id))
  const styles = stylesOf(after)
  const changed = linesIn(after.parts.get(part)!.root).filter(({ id }) => id === paragraphId || !former.has(id))
  return changed.filter(holdsPicture).every((line) => {
    const spacing = { ...styledSpacing(line, styles), ...ownSpacing(line) }
    return spacing.lineRule !== 'exact' || apply(space(line, { ...ownSpacing(line), line: spacing.line, lineRule: 'atLeast' }))
  })
}

/** Where Enter parts text from a picture, the text has the fixed height of the others again. */
export function partFromPicture(
  split: readonly Operation[], { paragraphId, offset }: Place, text: string, linesHere: () => readonly Part[], file: WordFile,
): readonly Operation[] {
  const [isAbove, isBelow] = [text.slice(0, offset), text.slice(offset)].map(each => each.includes('\uFFFC'))
  if (isAbove === isBelow || split.length > 1) return split
  const lines = linesHere()
  const line = lines.find(({ id }) => id === paragraphId)!
  const { line: height, lineRule, ...others } = ownSpacing(line)
  if (lineRule !== 'atLeast') return split
  const styles = stylesOf(file)
  const isFixed = (spacing: Spacing) => spacing.lineRule === 'exact' && spacing.line === height
  const isStyled = isFixed(styledSpacing(line, styles))
  if (!isStyled && !lines.some(each => isFixed({ ...styledSpacing(each, styles), ...ownSpacing(each) }))) return split
  const fixed = space(line, isStyled ? others : { ...others, line: height, lineRule: 'exact' })
  // The new line takes over what the old one has just then.
  return isBelow ? [...split, fixed] : [fixed, ...split, space(line, ownSpacing(line))]
}
