import type { Corrections } from './correction'
import { attributeOf, childOf, type Part, type Place } from './document'
import { narrow, textWidth } from './tables'

export const pastedWords: Corrections = {
  'A pasted word would bring a blank, a single cell a table, and a text from Word what was hidden there': [{
    given: 'r=new DOMParser().parseFromString(e,"text/html")',
    place: 'let o=r.body;if(!o)return {ok:false,reason:"no-content"};',
    instead: 'let o=r.body;if(!o)return {ok:false,reason:"no-content"};corrected.unwrapPaste(o);',
  }],
}

/** What was copied, without what its program has put around it, or doesn't show. */
export function unwrapPaste(body: HTMLElement): void {
  dropHidden(body)
  // Word fills the tabs of its contents with points, which stand for those between a line and its page's number.
  for (const tab of body.querySelectorAll('[style*="mso-tab-count"]')) {
    tab.replaceChildren()
    tab.setAttribute('style', tab.getAttribute('style')!.replace(/(mso-tab-count:\s*\d+)[^;]*/, '$1'))
  }
  const [cell, ...others] = body.querySelectorAll('td, th')
  const table = cell?.closest('table')
  // A single sum from a spreadsheet belongs into the sentence. Word's tables of one cell are frames.
  if (table && !others.length && !table.className.startsWith('Mso') && table.textContent.trim() === body.textContent.trim()) table.replaceWith(...cell.childNodes)
  // The end of the line behind the last word would become a blank.
  const { lastChild } = body
  if (lastChild?.nodeType === Node.TEXT_NODE && !lastChild.textContent?.trim()) lastChild.remove()
}

/** Also lines in which nothing else stands. */
export function dropHidden(body: HTMLElement): void {
  for (const hidden of body.querySelectorAll('[style*="mso-hide:all"]')) {
    const line = hidden.closest('p, h1, h2, h3, h4, h5, h6')
    hidden.remove()
    if (line && !line.textContent.trim() && !line.querySelector('img')) line.remove()
  }
}

export const behindPaste: Corrections = {
  'The caret would stand before what was pasted': [{
    given: 'function lD(e){let{session:t}=e,n=null;',
    place: 'f=d.replaceAt??d.collapseTo,p=false,g=false;',
    instead: 'f=d.replaceAt??d.collapseTo,p=false,g=false,behind=corrected.placeBehind('
      + '()=>e.paragraphIds?.()??t.paragraphIdsIn(e.storyScope()),id=>Gi$1(eb$1(de(t,id)??t.part(),id)),e.orderedRange().to);',
  }, {
    given: 'o=eb$1(de(e.session,r)??e.session.part(),r),i=o?.kind==="paragraph"?Gi$1(o):0',
    place: '()=>Ke(f)),g?"unsupported-content":p}',
    instead: '()=>Ke(p?behind(f):f)),g?"unsupported-content":p}',
  }],
}

/** What stood behind the caret stands behind it after a paste, too. */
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
    given: 'd=VO(i,a,s,l,n,r),u=a[l];',
    place: 'lastMarkCovered:r.offset===i(u).length}',
    instead: 'lastMarkCovered:d.has(u)}',
  }, {
    given: 'let r=At(n);if(!Number.isInteger(t.offset)||t.offset<0||t.offset>r)return "offset-out-of-range"',
    place: 'function OB(e,t,n){let r=T(e,t.paragraphId);if(!r||r.kind!=="paragraph")return {ok:false,reason:"unknown-paragraph"};',
    instead: 'function OB(e,t,n){let r=T(e,t.paragraphId);if(!r||r.kind!=="paragraph")return {ok:false,reason:"unknown-paragraph"};'
      + 't=corrected.fitPaste(t,At(r),e.root);',
  }],
  'The last line from Word would become one with the line that it is put before, or look like an empty one': [{
    given: 'function sT(e,t,n,r){',
    place: 'paragraphMarkCovered:a.styleId!==void 0||a.numPr!==void 0',
    // Behind other lines, Word copies words without their line's end outside of any paragraph.
    instead: 'paragraphMarkCovered:a.styleId!==void 0||a.numPr!==void 0||n.wordHtml&&e.previousElementSibling!==null',
  }],
  'Whoever pastes a whole line into an empty one would go on in a further one': [{
    given: 'let f=Lo(d,{op:"splitParagraph",paragraphId:r.id,offset:t.offset},n);if(!f.ok)return f;let p=f.effect.split?.tail;',
    place: 'let b={dirty:[r.id,p],created:h,deleted:[],...t.lastMarkCovered===true?',
    instead: 'if(t.endsLine){let[,...own]=h,y=Lo(x,{op:"joinParagraphs",firstId:own.at(-1)??r.id,secondId:p},n);'
      + 'return y.ok?{ok:true,part:y.part,effect:{dirty:[r.id],created:own,deleted:[],dependencyKeys:Y,impact:"flow-structural"}}:y}'
      + 'if(t.replacesLine&&!corrected.isBelowTable(r.id,te(x,p))){let y=Lo(x,{op:"deleteBlock",blockId:r.id},n);'
      + 'return y.ok?{ok:true,part:y.part,effect:{dirty:[p],created:h,deleted:[r.id],dependencyKeys:Y,impact:"flow-structural"}}:y}'
      + 'let b={dirty:[r.id,p],created:h,deleted:[],...t.lastMarkCovered===true?',
  }],
}

interface Paste {
  blocks: readonly Part[]
  paragraphId: string
  offset: number
  lastMarkCovered?: boolean
  /** Whether its last paragraph ends the line that it is put into. */
  endsLine?: boolean
  /** Whether it begins with a table in an empty line, which would stay above that, too. */
  replacesLine?: boolean
}

/** A paste as it suits its place, a paragraph of that length. */
export function fitPaste<Operation extends Paste>(paste: Operation, length: number, document: Part): Operation {
  // Whole paragraphs stay paragraphs beside others. Within a sentence only their words are put.
  const isBeside = paste.blocks.length > 1 ? paste.offset === 0 || paste.offset === length : !length
  const lastMarkCovered = paste.lastMarkCovered && isBeside
  const width = textWidth(document, paste.paragraphId)
  // At the end of a line, an empty one would be left behind them.
  const endsLine = lastMarkCovered && paste.offset === length && paste.blocks.at(-1)?.kind === 'paragraph'
  const replacesLine = !length && paste.blocks[0].kind === 'table'
  return { ...paste, lastMarkCovered, endsLine, replacesLine, blocks: paste.blocks.map(block => narrow(block, width, ['tblPr', 'tblW'])) }
}

/** Without a line between them, two tables would become one. */
export const isBelowTable = (lineId: string, { children = [] }: Part): boolean => children[children.findIndex(({ id }) => id === lineId) - 1]?.kind === 'table'

export const pastedStyles: Corrections = {
  'A heading from another program would be mere text in a file that Chinese Word has written': [{
    place: 'h=vr(f$1),y=new Map,P=[],T=new Set(h.byId.keys())',
    instead: 'h=vr(f$1),y=m.styles.length?new Map:corrected.stylesHere(h.styles),P=[],T=new Set(h.byId.keys())',
  }],
}

/** As the library calls those that other programs name. */
const STYLES = ['Title', 'Subtitle', 'Caption', 'Quote', 'IntenseQuote', 'BodyText', 'FootnoteText', 'ListParagraph', ...[...'123456789'].flatMap(level => [`Heading${level}`, `TOC${level}`])]

/** The styles of a text from another program by their names here: Chinese Word gives "heading 1" the id "1". Its lists have an indent of their own. */
export function stylesHere(styles: readonly Part[]): Map<string, string | undefined> {
  const idOf = (style?: Part) => attributeOf(style, 'styleId')
  const usual = idOf(styles.find(style => attributeOf(style, 'type') === 'paragraph' && attributeOf(style, 'default') === '1'))
  const named = new Map(styles.map(style => [attributeOf(childOf(style, 'name'), 'val')?.replace(' ', '').toLowerCase(), idOf(style)]))
  const known = new Set(styles.map(idOf))
  return new Map(STYLES.filter(id => !known.has(id)).map(id => [id, id !== 'ListParagraph' && named.get(id.toLowerCase()) || usual]))
}

export const pastedFonts: Corrections = {
  'The font of a pasted text would count for Latin letters only': [{
    given: 'function Ui(e,t){',
    place: 'w.length>0&&w.length<=64&&(n.font=w);',
    instead: 'w.length>0&&w.length<=64&&(n.font=w,n.eastAsia=corrected.farEastFont(t));',
  }, {
    place: 'let a=W$1(Bn(e.font));t+=e.rtl?`<w:rFonts w:cs="${a}"/>`:`<w:rFonts w:ascii="${a}" w:hAnsi="${a}"/>`',
    instead: 'let a=W$1(Bn(e.font));t+=e.rtl?`<w:rFonts w:cs="${a}"/>`:`<w:rFonts w:ascii="${a}" w:hAnsi="${a}" w:eastAsia="${W$1(Bn(e.eastAsia??e.font))}"/>`',
  }],
}

/** Word names the font of Chinese characters by itself where another one is meant for the letters. */
export function farEastFont(style: ReadonlyMap<string, string>): string | undefined {
  return style.get('mso-fareast-font-family')?.split(',')[0].replace(/["']/g, '').trim() || undefined
}
