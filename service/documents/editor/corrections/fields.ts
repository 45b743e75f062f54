import type { Corrections } from './correction'
import { childOf, type Part, type Place } from './document'

/** A field to be filled in, in a format that an agency hands out. Those that hold whole lines have no range. */
export interface Field { id: string, nestingDepth: number, placeholder: boolean, range?: { start: number, end: number } }

interface Marked { from: Place, to: Place }

/** How the library's code asks for the field around that range, if one may write there. */
export const fieldAround = (session: string, range: string): string =>
  `corrected.innermostField(id=>$fieldsIn($partWith(${session},id)??${session}.part(),new Set([id])).filter($isWritable),${range})`

/** Without those of whole lines that are filled in already: nothing can get beside them. */
export function innermostField(fieldsOf: (paragraphId: string) => readonly Field[], { from, to }: Marked): Field | undefined {
  if (from.paragraphId !== to.paragraphId) return undefined
  return fieldsOf(from.paragraphId)
    .filter(({ range, placeholder }) => range ? range.start <= from.offset && to.offset <= range.end : placeholder)
    .reduce<Field | undefined>((inner, each) => inner && inner.nestingDepth >= each.nestingDepth ? inner : each, undefined)
}

/** An answer begins where its prompt does, wherever the caret stands in that. */
export const answerPlace = (place: Place, field?: Field): Place => field?.placeholder ? { ...place, offset: field.range?.start ?? 0 } : place

export const fieldsInRow: Corrections = {
  'What is typed into a field would get into the next one, if nothing stands between': [{
    place: 'function DU(e,t,n){',
    instead: 'function DU(e,t,n,inside){',
  }, {
    place: 'for(let a of Wt(o)){if(!ut(a.node).showingPlaceholder)continue;let l=i.spanOf(a.node);if(l&&n>=l.start',
    instead: 'for(let a of Wt(o)){if(!ut(a.node).showingPlaceholder||inside&&inside!==a.node.id)continue;let l=i.spanOf(a.node);if(l&&n>=l.start',
  }, {
    place: 'let a=DU(e,t.paragraphId,t.offset);',
    instead: 'let a=DU(e,t.paragraphId,t.offset,t.inside);',
  }, {
    place: 'if(l&&nf(l))return Mue(e,l,r,o);',
    instead: 'if(l&&nf(l)&&(!i||i===l.id))return Mue(e,l,r,o);',
  }],
}

export const pastedAnswers: Corrections = {
  'What is pasted into a field with its look would get beside it': [{
    place: 'html:l,text:s,forcePlain:c}',
    instead: `html:l,text:s,forcePlain:c||corrected.isAnswer(e.orderedRange(),${fieldAround('t', 'e.orderedRange()')},s,l)}`,
  }],
  'What is pasted into a field of whole lines would still count as its prompt': [{
    given: 'if(t.op==="insertBuildingBlock")return VV(e,t,n);',
    place: 'if(t.op==="insertFragment")return OB(e,t,n);',
    instead: 'if(t.op==="insertFragment"){let r=DU(e,t.paragraphId,t.offset);return OB(r?FU(e,r.control.id,n,t.paragraphId)??e:e,t,n)}',
  }],
  'A name copied from a cell or as a whole line would break the line of its field, and give a header a second one': [{
    given: 'function lD(e){let{session:t}=e,n=null;',
    place: 'let l=Uu(s),c=e.orderedRange(),',
    instead: `let c=e.orderedRange(),l=corrected.pastedText(Uu(s),e.storyScope().kind==="headerFooter"||!!${fieldAround('t', 'c')}),`,
  }],
}

/** Behind a single line, too, the clipboard has the line's end. */
export const pastedText = (text: string, isWithinLine: boolean): string => isWithinLine ? text.replace(/^(.+)\n$/, '$1') : text

/** Whether mere words are pasted over a prompt or at the edge of a field. */
export function isAnswer({ from, to }: Marked, field: Field | undefined, text: string, html: string | null): boolean {
  const { range, placeholder } = field ?? {}
  return !!range && (placeholder || range.start === from.offset || range.end === to.offset) && !!text.trim() && !/\n./.test(text) && !/<img/i.test(html ?? '')
}

export const answers: Corrections = {
  'What is typed into a field, or chosen there, would look like the prompt that it replaces': [{
    given: 'function FU(e,t,n,r){',
    place: 'c=jc(a,"",i,d,r)',
    instead: 'c=jc(We(corrected.likeAnswer(o)),"",i,d,r)',
  }, {
    given: 'function Vue(e,t,n,r){',
    place: 'd=o,c=m=>{let f=Ic(We(d),',
    instead: 'd=corrected.likeAnswer(o),c=m=>{let f=Ic(We(d),',
  }, {
    given: 'function Mue(e,t,n,r){',
    place: 's=Ic(We(t),u=>Kn(o,u?[u,...i]:i),o,l)',
    instead: 's=Ic(We(corrected.likeAnswer(t)),u=>Kn(o,u?[u,...i]:i),o,l)',
  }],
}

const styleOf = (look: Part) => childOf(look, 'rStyle')?.attributes?.find(({ localName }) => localName === 'val')?.value

/** A field that shows its prompt, in words that look as the field wants its answer, or at least without the prompt's style. */
export function likeAnswer(field: Part): Part {
  const properties = childOf(field, 'sdtPr')
  if (!properties || !childOf(properties, 'showingPlcHdr')) return field
  const wanted = childOf(properties, 'rPr')
  const restyle = (part: Part): Part => {
    if (part === properties) return part
    const look = part.localName === 'r' && childOf(part, 'rPr')
    if (!look) return { ...part, children: part.children?.map(restyle) }
    const isWanted = ({ localName }: Part) => localName !== 'rStyle' || (wanted && styleOf(wanted) !== styleOf(look))
    const children = (wanted ?? look).children?.filter(isWanted)
    return { ...part, children: part.children?.map(each => each === look ? { ...look, children } : each) }
  }
  return restyle(field)
}

export const emptiedFields: Corrections = {
  'What is typed into an emptied field would lose the font and size of the answer before': [{
    given: 'function We(e){',
    place: 'if(!zt(t))return Iw(e,t.id,n);',
    instead: 'if(!zt(t))return Iw(e,t.id,n,void 0,corrected.firstLook(We(t)));',
  }, {
    place: 'function Iw(e,t,n,r){',
    instead: 'function Iw(e,t,n,r,look){',
  }, {
    given: 'function jc(e,t,n,r,o){return Ic(e,i=>ep(n,t,i),n,r,o)}',
    place: 'u=jc(l,r??c??Bf(i.type),s,d);',
    instead: 'u=Ic(l,own=>ep(s,r??c??Bf(i.type),look?dP(look,s):own),s,d);',
  }],
  'An emptied field for any text would have no prompt, and be out of sight': [{
    given: 'd=bn(e.part,o.id)',
    place: '!voe.has(i.type)&&!(a&&i.type==="untyped")',
    instead: '!voe.has(i.type)&&!((a||i.placeholderDocPart&&bn(e.part,o.id))&&i.type==="untyped")',
  }],
}

/** How the first words there look. */
export function firstLook(part: Part | undefined): Part | undefined {
  if (part?.localName === 'r') return childOf(part, 'rPr')
  for (const each of part?.children ?? []) {
    const look = firstLook(each)
    if (look) return look
  }
  return undefined
}

export const choices: Corrections = {
  'Whoever types on after choosing a date or an entry of a list would write over it': [{
    given: 'function _M(e){let t=e?.children.find(',
    place: 'let Q=dt(_,it(),void 0,Et(a,m,je()),false);return G=Q.committed,Q}),G}',
    instead: 'let Q=dt(_,it(),void 0,Et(a,m,je()),false);return G=Q.committed,Q},()=>{let R=Hr(m),L=R&&_M(R)!=="checkbox"&&'
      + 'D1(R,{contentChildrenOf:N1,searchRoots:()=>(a.partFor(Et(a,m,je()))??a.part()).root.children});return L?Ke(L.head):null}),G}',
  }, {
    place: 'm.remove(),R&&rd(R,false),L&&S.focus({preventScroll:true});',
    instead: 'm.remove(),R&&rd(R,false),L&&ve.focus();',
  }],
}

export const fieldTexts: Corrections = {
  'A chosen date would be 2026\'年\'12\'月\'26\'日\'': [{
    place: 'l=t&&t.length>0?t:"M/d/yyyy",',
    instead: 'l=(t||"M/d/yyyy").replaceAll("\'",""),',
  }],
  'An emptied field would ask in English': [{
    place: 'cae={date:"Click here to enter a date.",dropDownList:"Choose an item.",comboBox:"Choose an item.",docPartList:"Choose a building block."},uae="Click here to enter text."',
    instead: 'cae={date:"单击此处输入日期。",dropDownList:"选择一项。",comboBox:"选择一项。",docPartList:"选择构建基块。"},uae="单击此处输入文字。"',
  }],
}
