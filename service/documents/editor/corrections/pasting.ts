import type { Corrections } from './correction'
import { attributeOf, childOf, type Part, type Place } from './document'
import { narrow, textWidth } from './tables'

export const pastedWords: Corrections = {
  'A pasted word would bring a blank, a single cell a table, and a text from Word what was hidden there': [{
    place: 'let $copied=$page.body;if(!$copied)return {ok:false,reason:"no-content"};',
    instead: 'let $copied=$page.body;if(!$copied)return {ok:false,reason:"no-content"};corrected.unwrapPaste($copied);',
  }],
}

/** Removes from a copied text what its program has put around it, or doesn't show. */
export function unwrapPaste(body: HTMLElement): void {
  dropHidden(body)
  // Word copies each tab of a table of contents with the dots that lead to the page's number: they are no text.
  for (const tab of body.querySelectorAll('[style*="mso-tab-count"]')) {
    tab.replaceChildren()
    tab.setAttribute('style', tab.getAttribute('style')!.replace(/(mso-tab-count:\s*\d+)[^;]*/, '$1'))
  }
  const [cell, ...others] = body.querySelectorAll('td, th')
  const table = cell?.closest('table')
  // A single cell from a spreadsheet goes into the sentence without its table. Word's tables of one cell are frames, and stay.
  if (table && !others.length && !table.className.startsWith('Mso') && table.textContent.trim() === body.textContent.trim()) table.replaceWith(...cell.childNodes)
  // The line break behind the last word would become a blank.
  const { lastChild } = body
  if (lastChild?.nodeType === Node.TEXT_NODE && !lastChild.textContent?.trim()) lastChild.remove()
}

/** Removes words that were hidden in Word, also the lines in which nothing else stands. */
export function dropHidden(body: HTMLElement): void {
  for (const hidden of body.querySelectorAll('[style*="mso-hide:all"]')) {
    const line = hidden.closest('p, h1, h2, h3, h4, h5, h6')
    hidden.remove()
    if (line && !line.textContent.trim() && !line.querySelector('img')) line.remove()
  }
}

export const behindPaste: Corrections = {
  'The caret would stand before what was pasted': [{
    place: '$place=$deletion.replaceAt??$deletion.collapseTo,$isPasted=false,$isRefused=false;return $view.commit(…=$session.applyFragmentPaste(',
    instead: '$place=$deletion.replaceAt??$deletion.collapseTo,$isPasted=false,$isRefused=false,behind=corrected.placeBehind('
      + '()=>$view.paragraphIds?.()??$session.paragraphIdsIn($view.storyScope()),'
      + 'line=>$lineLength($nodeIn($partWith($session,line)??$session.part(),line)),$view.orderedRange().to);return $view.commit(…=$session.applyFragmentPaste(',
  }, {
    place: '()=>$caretAt($place)),$isRefused?"unsupported-content":$isPasted}',
    instead: '()=>$caretAt($isPasted?behind($place):$place)),$isRefused?"unsupported-content":$isPasted}',
  }],
}

/** Where the caret stands after a paste: right before what stood behind it. */
export function placeBehind(paragraphs: () => readonly string[], length: (paragraphId: string) => number, end: Place) {
  const former = new Set(paragraphs())
  const rest = length(end.paragraphId) - end.offset
  return (start: Place): Place => {
    const paragraphId = paragraphs().findLast(id => !former.has(id)) ?? start.paragraphId
    return { paragraphId, offset: length(paragraphId) - rest }
  }
}

export const pastedLines: Corrections = {
  'The last word of a paragraph would be copied with the paragraph\'s end': [{
    place: 'coveredParagraphIds:[...$wholeLines],…lastMarkCovered:$end.offset===$textOf($lastLine).length}',
    instead: 'coveredParagraphIds:[...$wholeLines],…lastMarkCovered:$wholeLines.has($lastLine)}',
  }, {
    place: '$line.kind!=="paragraph")return {ok:false,reason:"unknown-paragraph"};let $newId=$idsFor($part,"paste"),…=$paste.blocks.map(',
    instead: '$line.kind!=="paragraph")return {ok:false,reason:"unknown-paragraph"};'
      + '$paste=corrected.fitPaste($paste,$lengthOf($line),$part.root);let $newId=$idsFor($part,"paste"),…=$paste.blocks.map(',
  }],
  'The last line from Word would become one with the line that it is put before, or look like an empty one': [{
    place: '($look,$paragraph,$projection.classAlignments),…paragraphMarkCovered:$look.styleId!==void 0||$look.numPr!==void 0',
    // Of several copied lines, Word writes only those as paragraphs whose line end was copied, too: a last line without it comes as bare words.
    instead: '($look,$paragraph,$projection.classAlignments),…paragraphMarkCovered:$look.styleId!==void 0||$look.numPr!==void 0'
      + '||$projection.wordHtml&&$paragraph.previousElementSibling!==null',
  }],
  'Whoever pastes a whole line into an empty one would go on in a further one': [{
    // Once all lines are pasted, what stood behind the caret is a line of its own, the first of the new blocks.
    place: '=$parentOf($part,$restId);…{...$context,deferValidation:true});…}let $effect={dirty:[$line.id,$restId],created:$newBlocks,deleted:[],...$paste.lastMarkCovered===true?{…dependencyKeys:$keys,',
    instead: '=$parentOf($part,$restId);…{...$context,deferValidation:true});…}'
      + 'if($paste.endsLine){let[,...pasted]=$newBlocks,joined=$apply($part,{op:"joinParagraphs",firstId:pasted.at(-1)??$line.id,secondId:$restId},$context);'
      + 'return joined.ok?{ok:true,part:joined.part,effect:{dirty:[$line.id],created:pasted,deleted:[],dependencyKeys:$keys,impact:"flow-structural"}}:joined}'
      + 'if($paste.replacesLine&&!corrected.isBelowTable($line.id,$parentOf($part,$restId))){let rest=$apply($part,{op:"deleteBlock",blockId:$line.id},$context);'
      + 'return rest.ok?{ok:true,part:rest.part,effect:{dirty:[$restId],created:$newBlocks,deleted:[$line.id],dependencyKeys:$keys,impact:"flow-structural"}}:rest}'
      + 'let $effect={dirty:[$line.id,$restId],created:$newBlocks,deleted:[],...$paste.lastMarkCovered===true?{…dependencyKeys:$keys,',
  }],
}

interface Paste {
  blocks: readonly Part[]
  paragraphId: string
  offset: number
  lastMarkCovered?: boolean
  /** Whether the paste ends with a whole paragraph, and is put at the end of a line. */
  endsLine?: boolean
  /** Whether the paste begins with a table, and is put into an empty line, which would otherwise stay above the table. */
  replacesLine?: boolean
}

/** Fits a paste to the paragraph that it gets into, which has this `length`. */
export function fitPaste<Operation extends Paste>(paste: Operation, length: number, document: Part): Operation {
  // The last pasted paragraph keeps its line end in an empty line and, if it isn't the only one, at the edge of a line. Elsewhere, the line goes on behind its words.
  const isBeside = paste.blocks.length > 1 ? paste.offset === 0 || paste.offset === length : !length
  const lastMarkCovered = paste.lastMarkCovered && isBeside
  const width = textWidth(document, paste.paragraphId)
  // At the end of a line, an empty one would be left below what is pasted.
  const endsLine = lastMarkCovered && paste.offset === length && paste.blocks.at(-1)?.kind === 'paragraph'
  const replacesLine = !length && paste.blocks[0].kind === 'table'
  return { ...paste, lastMarkCovered, endsLine, replacesLine, blocks: paste.blocks.map(block => narrow(block, width, ['tblPr', 'tblW'])) }
}

/** Whether a line stands right below a table. Without a line between them, two tables would become one. */
export const isBelowTable = (lineId: string, { children = [] }: Part): boolean => children[children.findIndex(({ id }) => id === lineId) - 1]?.kind === 'table'

export const pastedStyles: Corrections = {
  'A heading from another program would be mere text in a file that Chinese Word has written': [{
    // A text from another program names its styles, but doesn't bring them along.
    place: '$pastedStyles=$stylesIn(…"/word/styles.xml")),…,$styles=$stylesIn($file),$namesHere=new Map,',
    instead: '$pastedStyles=$stylesIn(…"/word/styles.xml")),…,$styles=$stylesIn($file),$namesHere=$pastedStyles.styles.length?new Map:corrected.stylesHere($styles.styles),',
  }],
}

/** The styles that a text from another program may have, by the library's names. */
const STYLES = ['Title', 'Subtitle', 'Caption', 'Quote', 'IntenseQuote', 'BodyText', 'FootnoteText', 'ListParagraph', ...[...'123456789'].flatMap(level => [`Heading${level}`, `TOC${level}`])]

/** By the library's names for the usual styles, their ids in this document: Chinese Word gives "heading 1" the id "1". Pasted lists bring their own indent, and get the default style. */
export function stylesHere(styles: readonly Part[]): Map<string, string | undefined> {
  const idOf = (style?: Part) => attributeOf(style, 'styleId')
  const usual = idOf(styles.find(style => attributeOf(style, 'type') === 'paragraph' && attributeOf(style, 'default') === '1'))
  const named = new Map(styles.map(style => [attributeOf(childOf(style, 'name'), 'val')?.replace(' ', '').toLowerCase(), idOf(style)]))
  const known = new Set(styles.map(idOf))
  return new Map(STYLES.filter(id => !known.has(id)).map(id => [id, id !== 'ListParagraph' && named.get(id.toLowerCase()) || usual]))
}

export const pastedFonts: Corrections = {
  'The font of a pasted text would count for Latin letters only': [{
    place: '$style.get("font-family");…($look.font=$font);',
    instead: '$style.get("font-family");…($look.font=$font,$look.eastAsia=corrected.farEastFont($style));',
  }, {
    place: 'let $font=$escaped($printable($look.font));…w:hAnsi="${$font}"/>',
    instead: 'let $font=$escaped($printable($look.font));…w:hAnsi="${$font}" w:eastAsia="${$escaped($printable($look.eastAsia??$look.font))}"/>',
  }],
}

/** Word names the font of Chinese characters separately if Latin letters have another one. */
export function farEastFont(style: ReadonlyMap<string, string>): string | undefined {
  return style.get('mso-fareast-font-family')?.split(',')[0].replace(/["']/g, '').trim() || undefined
}
