import type { Corrections } from './correction'
import type { Place, Range } from './document'

export const insertedPictures: Corrections = {
  'The caret would stand before an inserted picture': [{
    given: 'let{anchor:u}=n.state().selection,f=t.expectedPackageRevision',
    place: 'b=ls(e,i);return b||(g.ok?{ok:true,changed:g.change!==null}',
    instead: 'b=ls(e,i);!b&&g.ok&&corrected.putCaret(n,{...u,offset:u.offset+1});return b||(g.ok?{ok:true,changed:g.change!==null}',
  }, {
    place: 'setSelection:m=>{Ht(m,D)||X({kind:"programmatic"},false)',
    instead: 'setSelection:(m,picture)=>{Ht(m,D)||X(picture??{kind:"programmatic"},false)',
  }],
  'No picture could be inserted while text is selected': [{
    given: 'let{anchor:u}=n.state().selection,f=t.expectedPackageRevision',
    place: 'let r=wC(n,t.type);if(r)return r;let o=cs(t,n);if(o)return o;',
    instead: 'let r=wC(n,t.type);if(r)return r;let o=cs(t,n);if(o)return o;t.type==="insertImage"&&corrected.putCaret(n,n.state().selection.head);',
  }],
  'No picture could be inserted before another': [{
    place: 'i.removeNodeIds.length>0&&i.node.kind!=="textValue"&&i.node.kind!=="tab"&&i.node.kind!=="hardBreak")return "invalid-range"',
    instead: 'i.removeNodeIds.length>0&&!["textValue","tab","hardBreak","drawing"].includes(i.node.kind))return "invalid-range"',
  }],
  'No picture could be inserted within the words of a cell': [{
    place: 'pp(e,t.paragraphId)&&t.offset!==o&&t.offset!==0&&!ke(r).find(d=>d.start===t.offset)?"cross-cell-drawing":null',
    instead: 'null',
  }],
  'Of several pictures only the first would be inserted': [{
    place: 'let h=[...x.files].find(k=>k.type.startsWith("image/"));if(h){await p([h]);return}',
    instead: 'let h=[...x.files].filter(k=>k.type.startsWith("image/"));for(let k of h)await p([k]);if(h.length)return;',
  }],
}

export interface Surface {
  state: () => { selection: Range }
  setSelection: (range: Range, picture?: { kind: 'none' | 'pointer', drawingNodeId?: string }) => void
}

/** No picture counts as selected then, so that another one may follow. */
export function putCaret(surface: Surface, place: Place): void {
  surface.setSelection({ anchor: place, head: place }, { kind: 'none' })
}

export const selectedPictures: Corrections = {
  'A picture that begins a line could be selected at its right half only': [{
    given: 'function vs(e,t,n){if(!e)return null;let r=Fe(e,t);return !r||r.record.paragraphId!==n?null:',
    place: 'i=t.kind==="pointer"?t.drawingNodeId:null;return p3(o,n.paragraphId,n.offset,i)??m3(e,n.paragraphId,n.offset,i)',
    instead: 'i=t.kind==="pointer"?t.drawingNodeId:null;return p3(o,n.paragraphId,n.offset,i)??m3(e,n.paragraphId,n.offset,i)'
      + '??p3({drawings:[Fe(e.layout(),i)?.record??{}]},n.paragraphId,n.offset,i)',
  }],
  'A double click on a picture would select the words beside it': [{
    given: 'let et=y(N.clientX,N.clientY);',
    place: 'st=N.shiftKey?"character":q[(He-1)%q.length]',
    instead: 'st=N.shiftKey||N.target.closest("img")?"character":q[(He-1)%q.length]',
  }],
  'Text typed on a selected picture would get before it': [{
    given: 'onDrawingKeyGesture(o){',
    place: 'e.surface.deleteImage(d.drawingNodeId);return}}e.setIntent({kind:"none"});',
    instead: 'e.surface.deleteImage(d.drawingNodeId);return}}'
      + 'corrected.leavePicture(o,e.intent().kind==="pointer"?jn(e.surface):null,e.surface);e.setIntent({kind:"none"});',
  }],
}

/** Who writes while a picture is selected goes on behind it. */
export function leavePicture({ key = '', inputType = '' }: { key?: string, inputType?: string }, picture: { start: number } | null, surface: Surface): void {
  if (picture && (key.length === 1 || key === 'Enter' || key === 'Process' || inputType.startsWith('insert'))) {
    putCaret(surface, { ...surface.state().selection.head, offset: picture.start + 1 })
  }
}
