import type { Corrections } from './correction'
import type { Place } from './document'
import { fieldAround, type Field } from './fields'

export const composing: Corrections = {
  'Chinese typed before its own first character would leave the caret behind that': [{
    given: 'function w(C){let O=e.textOf(C),',
    place: 'let T=RF(C,O,S);',
    instead: 'let T=RF(C,O,S,e.selection().head.offset);',
  }, {
    place: 'function RF(e,t,n){if(n===t)return null;let r=0;for(;r<n.length&&',
    instead: 'function RF(e,t,n,start){if(n===t)return null;let r=0;for(;r<start&&r<n.length&&',
  }],
  'Chinese typed where the line before was just deleted would be lost': [{
    given: 'f=(n.focusNode?.nodeType===Node.ELEMENT_NODE?n.focusNode:n.focusNode?.parentElement)?.closest("[data-line-id]")?.dataset.lineId;',
    place: 'if((o===void 0||d===o)&&(a===void 0||f===a))return',
    instead: 'if(f&&(o===void 0||d===o)&&(a===void 0||f===a))return',
  }],
  'Chinese typed over selected words would leave them behind it, and in a field get beside that': [{
    given: 'let S=Ke(e.selection().head);if(Ht(S,e.selection()))return;',
    place: 'let C=e.selection();b=C.anchor.paragraphId!==C.head.paragraphId,',
    instead: `let C=e.selection();b=!Ht(C,Ke(C.head))||!!${fieldAround('n', '{from:C.head,to:C.head}')},`,
  }],
  'After 撤销 and 恢复 of Chinese typing the caret would stand elsewhere': [{
    place: 'onCompositionEnd:C=>{p=false;',
    instead: 'onCompositionEnd:C=>{p=false;n.endComposition();',
  }, {
    place: 'commit:m=>Be(m),applyOps:(m,R,L)=>dt(m,R,void 0,L),',
    instead: 'commit:(m,R)=>Be(m,R),applyOps:(m,R,L)=>dt(m,R,void 0,L),',
  }, {
    place: 'e.applyOps(U,e.selectionMark(),M)}),e.setSelection(Ke({paragraphId:C,offset:W&&q!==void 0?q+W.text.length:T.caret}));',
    instead: 'e.applyOps(U,e.selectionMark(),M)},()=>Ke({paragraphId:C,offset:W&&q!==void 0?q+W.text.length:T.caret}));',
  }],
}

export const deleting: Corrections = {
  'Backspace, held a little long in a cell or below a table, would delete the text of the cells before': [{
    given: 'pe=$t.joinOps(te,_.paragraphId)',
    place: 'if(!pe){wt(Ke({paragraphId:te,offset:zt(te).length}));return}',
    instead: 'if(!pe)return;',
  }],
  'Delete would take a letter of the table, where only the line\'s end before it is marked': [{
    place: 'let R=po();if(R.ops.length>0){Be(()=>dt(R.ops,it(),uo(R.collapseTo)),()=>Ke(R.collapseTo));return}if(Ux("backward"))return;',
    instead: 'if(ve.deleteSelection()||Ux("backward"))return;',
  }, {
    place: 'let R=po();return R.ops.length===0?false:(',
    instead: 'let R=po();return R.ops.length===0?D.anchor.paragraphId!==D.head.paragraphId:(',
  }],
}

export const replacing: Corrections = {
  'Words typed over others, or pasted as mere text, would look like what stands before them, and in a field lose a letter': [{
    given: '[...Uf$1(R,L)]',
    place: 'type(m){let R=po(),L=R.replaceAt??R.collapseTo,',
    instead: `type(m){let R=po(),field=${fieldAround('a', 'fo()')},L=corrected.answerPlace(R.replaceAt??R.collapseTo,field),`,
  }, {
    place: 'Q=[...R.ops,GE(L,m,G)],te=VE(de(a,L.paragraphId)??a.part(),L.paragraphId,L.offset,m.length)',
    instead: 'Q=corrected.typeOver(R.ops,GE(L,m,G),fo().to,zt,field),te=L.offset+m.length',
  }, {
    given: 'let E=u.ops.length===0&&d.length===1?e.insertOwner?.():void 0;',
    place: 'f=u.replaceAt??u.collapseTo,p=d.join(""),',
    instead: `field=${fieldAround('t', 'c')},f=corrected.answerPlace(u.replaceAt??u.collapseTo,field),p=d.join(""),`,
  }, {
    place: 'g.push({op:"insertText",paragraphId:f.paragraphId,offset:f.offset,text:p,...E===void 0?{}:{inside:E}}),g.push(...b)',
    instead: 'g=corrected.typeOver(u.ops,{op:"insertText",paragraphId:f.paragraphId,offset:f.offset,text:p,...E===void 0?{}:{inside:E}},c.to,E=>Ue(e.layout(),E),field),g.push(...b)',
  }],
}

interface Insertion extends Place { op: string, inside?: string }
interface Deletion { op: string, paragraphId?: string, start?: number, end?: number }

/** New words in the place of marked ones look like the first of these: they get behind its first letter, which goes last. */
export function typeOver(
  deletions: readonly Deletion[], insertion: Insertion, end: Place, textOf: (paragraphId: string) => string, field?: Field,
): (Deletion | Insertion)[] {
  const { paragraphId, offset: start } = insertion
  const answer = field ? { ...insertion, inside: field.id } : insertion
  // A prompt makes room by itself.
  if (field?.placeholder) return [answer]
  const first = deletions.find(each => each.op === 'deleteText' && each.paragraphId === paragraphId && each.start === start)
  const line = first && textOf(paragraphId)
  // What is left of the last line keeps its own look, and new words that have no other line share it.
  const joinsRest = !start && first?.end === line?.length && deletions.some(({ op }) => op === 'joinParagraphs') && end.offset < textOf(end.paragraphId).length
  if (!line || joinsRest) return [...deletions, answer]
  const offset = start + String.fromCodePoint(line.codePointAt(start)!).length
  return [
    ...deletions.flatMap(each => each !== first ? each : first.end! > offset ? { ...first, start: offset } : []),
    { ...answer, offset },
    { op: 'deleteText', paragraphId, start, end: offset },
  ]
}
