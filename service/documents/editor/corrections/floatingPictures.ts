/*
 * Lets typing, marking and deleting work beside pictures that float over the text. Such a picture
 * takes one offset in its paragraph, like a letter, so carets and ranges can end up before or
 * behind it unnoticed. For drawing, a line gets extra places without width at these offsets. For
 * deletion, the caret or the ends of a marked range are first moved past the pictures that the
 * layout anchors there, and only then does the editor work out what goes.
 */
import type { Corrections } from './correction'
import type { Place, Range } from './document'

export const floatingPictures: Corrections = {
  'Before the first word of a line on which a floating picture hangs, Chinese would be typed elsewhere, and no marking be shown': [{
    place: '=[...$line.drawings??[]].sort(',
    instead: '=[...$line.drawings??[],...corrected.floatingOn($line)].sort(',
  }],
  'Whoever draws the mouse over a floating picture would mark all the words before': [{
    place: 'return $placeAt($layout,$index,{x:…,y:$point.y-$page.contentBox.y},$measurer?{measurer:$measurer}:{})',
    instead: 'let point={x:…,y:$point.y-$page.contentBox.y},options=$measurer?{measurer:$measurer}:{},place=$placeAt($layout,$index,point,options);'
      + 'return $drag&&place?.drawing?$letterAt($layout,$index,$page.fragments,point,options):place',
  }],
  'Floating pictures beside marked words would go with them': [{
    place: 'let{from:$from,to:$to}=$marked();return $deletionOf($view.layout(),',
    instead: 'let{from:$from,to:$to}=corrected.withoutPictures($marked(),$view.layout());return $deletionOf($view.layout(),',
  }],
  'Backspace and Delete would take a floating picture in place of the letter beside the caret': [{
    place: '$caretAt($edit.caret)),true)}function $deleteSpecial($way){',
    instead: '$caretAt($edit.caret)),true)}function $deleteSpecial($way){$takeTyped();$selection=corrected.besideLetter($selection,$layoutNow(),$way);',
  }],
}

interface Piece { paragraphId: string, start: number, end: number }
interface Line { range: Piece, spans: readonly { range: Piece }[], drawings?: readonly { start: number }[] }

/** The pictures that float before the first word of a line or behind its last, each without a width: the browser's caret needs a place beside them. */
export function floatingOn({ range: { paragraphId, start, end }, spans, drawings = [] }: Line) {
  // A drawing that stands in the line takes exactly one offset, hence start + 1.
  const shown = [...spans.map(({ range }) => range), ...drawings.map(({ start }) => ({ start, end: start + 1 }))]
  // With nothing shown, first and last both become the line's end, so each offset of the line
  // counts as floating. In a line from 0 to 10 whose spans cover 2 to 9, the places are 0, 1 and
  // 9; a gap between two spans is left alone.
  const first = Math.min(end, ...shown.map(each => each.start))
  const last = Math.max(first, ...shown.map(each => each.end))
  return Array.from({ length: end - start }, (_, place) => start + place)
    .filter(place => place < first || place >= last)
    .map(start => ({ paragraphId, start, advanceStart: 0, advanceEnd: 0, baselineOffset: 0 }))
}

interface Story { anchoredDrawings?: readonly { anchorParagraphId: string, start: number }[] }
interface Layout { pages: readonly (Story & { header?: Story, footer?: Story })[] }
type Way = 'backward' | 'forward'

/** Moves a place past the floating pictures beside it, which count as letters of their line. */
function passPictures({ paragraphId, offset }: Place, { pages }: Layout, way: Way): Place {
  // Pictures can be anchored in the body, header or footer of a page, and each of these may be
  // lacking.
  const pictures = pages.flatMap(page => [page, page.header, page.footer]).flatMap(story => story?.anchoredDrawings ?? [])
  const isPicture = (place: number) => pictures.some(({ anchorParagraphId, start }) => anchorParagraphId === paragraphId && start === place)
  // An offset lies between two letters: the one behind the caret has the same number, the one
  // before it has one less. With pictures at 3 and 4, a caret at 3 goes forward to 5, and one at 5
  // goes backward to 3.
  while (isPicture(way === 'forward' ? offset : offset - 1)) offset += way === 'forward' ? 1 : -1
  return { paragraphId, offset }
}

/**
 * Moves a bare caret only; a marked range comes back as it is, since its own ends say what to
 * delete.
 */
export function besideLetter({ anchor, head }: Range, layout: Layout, way: Way): Range {
  if (anchor.paragraphId !== head.paragraphId || anchor.offset !== head.offset) return { anchor, head }
  const place = passPictures(head, layout, way)
  return { anchor: place, head: place }
}

export function withoutPictures(marked: { from: Place, to: Place }, layout: Layout): { from: Place, to: Place } {
  // Whoever marks several lines means their pictures, too, and text that is cut takes its pictures along. Cutting by the menu arrives here as a click.
  if (marked.from.paragraphId !== marked.to.paragraphId || /^(cut|click)$/.test(window.event?.type ?? '')) return marked
  // Both ends move inwards, so only pictures at the edges are spared. One between two marked words
  // stays in the range.
  const from = passPictures(marked.from, layout, 'forward')
  const to = passPictures(marked.to, layout, 'backward')
  // If nothing but pictures is marked, the ends pass each other: 3 to 5 over two pictures gives 5
  // and 3. The range is then empty, at 5, rather than reversed.
  return { from, to: from.offset < to.offset ? to : from }
}
