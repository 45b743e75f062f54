import type { Corrections } from './correction'
import type { Place, Range } from './document'
import { inPageOrder } from './pageOrder'
import { plainPicture } from './photographs'

export const insertedPictures: Corrections = {
  'The caret would stand before an inserted picture': [{
    given: 'let{anchor:u}=n.state().selection,f=t.expectedPackageRevision',
    place: 'b=ls(e,i);return b||(g.ok?{ok:true,changed:g.change!==null}',
    instead: 'b=ls(e,i);!b&&g.ok&&corrected.putCaret(n,{...u,offset:u.offset+1});return b||(g.ok?{ok:true,changed:g.change!==null}',
  }, {
    place: 'setSelection:m=>{Ht(m,D)||X({kind:"programmatic"},false)',
    instead: 'setSelection:(m,picture)=>{Ht(m,D)||X(picture??{kind:"programmatic"},false)',
  }],
  'No picture could be inserted while another is selected': [{
    place: 'return jn(t)?{ok:false,code:"invalidArgs",reason:Sy}:',
    instead: 'return ',
  }],
  'No picture could be inserted before another': [{
    place: 'i.removeNodeIds.length>0&&i.node.kind!=="textValue"&&i.node.kind!=="tab"&&i.node.kind!=="hardBreak")return "invalid-range"',
    instead: 'i.removeNodeIds.length>0&&!["textValue","tab","hardBreak","drawing"].includes(i.node.kind))return "invalid-range"',
  }],
  'No picture could be inserted within the words of a cell': [{
    place: 'pp(e,t.paragraphId)&&t.offset!==o&&t.offset!==0&&!ke(r).find(d=>d.start===t.offset)?"cross-cell-drawing":null',
    instead: 'null',
  }],
  'Of several pictures only the first would be inserted, and none while another is on its way or its user writes on': [{
    place: 'let h=[...x.files].find(k=>k.type.startsWith("image/"));if(h){await p([h]);return}',
    instead: 'let h=[...x.files].filter(k=>k.type.startsWith("image/"));if(h.length)return p(h);',
  }, {
    place: 'let h=x?.[0];if(!h)return;let k=await h.arrayBuffer();await g(new Uint8Array(k));',
    instead: 'if(x?.length){t.focus();await corrected.insertPictures([...x],t.surface,g)}',
  }, {
    place: 'E.ok?t.focus():l(localizeDisabledReason(Dw(',
    instead: 'E.ok||l(localizeDisabledReason(Dw(',
  }, {
    given: 'setSelection:m=>{Ht(m,D)||',
    place: 'flushPendingInput:',
    instead: 'isComposing:()=>ze.isComposing(),selectedPicture:()=>z.kind==="pointer"?jn(ve):null,lengthOf:m=>zt(m).length,flushPendingInput:',
  }],
}

export interface Surface {
  state: () => { selection: Range }
  setSelection: (range: Range, picture?: { kind: 'none' | 'pointer', drawingNodeId?: string }) => void
  /** Takes in what was typed. */
  flushPendingInput: () => void
  isComposing: () => boolean
  selectedPicture: () => { start: number } | null
  lengthOf: (paragraphId: string) => number
  hostElement: () => HTMLElement
}

/** Of each document, the places of the pictures that are still on their way, and when the last of these is there. */
const queues = new WeakMap<Surface, { places: Set<Place>, last: Promise<void> }>()

/** One behind the other, where the caret stands now: a large photograph takes a second, in which its user may write on. */
export function insertPictures(files: File[], surface: Surface, insert: (picture: Uint8Array) => Promise<void>): Promise<void> {
  const queue = queues.get(surface) ?? { places: new Set(), last: Promise.resolve() }
  queues.set(surface, queue)
  surface.flushPendingInput()
  const { head } = surface.state().selection
  const selected = surface.selectedPicture()
  const place = { ...head, offset: selected ? selected.start + 1 : head.offset }
  queue.places.add(place)
  putCaret(surface, { ...place })

  async function insertAll() {
    for (const file of inPageOrder(files)) {
      const picture = await plainPicture(file)
      // Beneath a Chinese word that is still open, the text can't be changed.
      while (surface.isComposing() && surface.hostElement().isConnected) await new Promise(resolve => setTimeout(resolve, 50))
      surface.flushPendingInput()
      const { anchor, head } = surface.state().selection
      // What stood before may have been deleted.
      const start = { ...place, offset: Math.min(place.offset, surface.lengthOf(place.paragraphId)) }
      putCaret(surface, start)
      await insert(picture)
      // Nothing has moved where the picture was refused.
      const width = surface.state().selection.head.offset - start.offset
      const moved = (each: Place) => each.paragraphId === start.paragraphId && each.offset >= start.offset ? { ...each, offset: each.offset + width } : each
      surface.setSelection({ anchor: moved(anchor), head: moved(head) }, { kind: 'none' })
      for (const each of queue.places) Object.assign(each, moved(each))
    }
    queue.places.delete(place)
  }
  queue.last = queue.last.then(insertAll, insertAll)
  // A document that is stored meanwhile waits for them.
  surface.hostElement().dispatchEvent(new CustomEvent('pictures', { detail: queue.last, bubbles: true }))
  return queue.last
}

/** No picture counts as selected then, so that another one may follow. */
export function putCaret(surface: Surface, place: Place): void {
  surface.setSelection({ anchor: place, head: place }, { kind: 'none' })
}

export const selectedPictures: Corrections = {
  'A picture that stands below the words before it, where its line has no room left, couldn\'t be selected': [{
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

export const textBehindPictures: Corrections = {
  'What is typed behind a picture would look like that, which mostly has no font of its own': [{
    given: 'let Q=Bt()??(zt(D.head.paragraphId).length===0?',
    place: ':null);if(!Q||L===0||Q.properties.length===0',
    instead: ':null);Ht(D,Ke(D.head))&&(Q=corrected.lookBehindPicture(Q,zt(D.head.paragraphId),D.head.offset,'
      + 'U=>ei(de(a,D.head.paragraphId)??a.part(),D.head.paragraphId,U,Yt(),vt()),()=>di$1(de(a,D.head.paragraphId)??a.part(),D.head.paragraphId)));'
      + 'if(!Q||L===0||Q.properties.length===0',
  }],
}

type Look = readonly { localName: string }[]
/** What new words have in place of what stands there. */
interface Change { base: Look, properties: Look }

/** Behind a picture, that is the look of the nearest text in the line, or else of the line itself, with what was chosen for them. */
export function lookBehindPicture(chosen: Change | null, line: string, offset: number, lookAt: (offset: number) => Look, lookOfLine: () => Look): Change | null {
  const start = line.slice(0, offset).search(/\uFFFC+$/)
  if (start < 0) return chosen
  const next = line.slice(offset).search(/[^\uFFFC]/) + 1
  const look = start ? lookAt(start) : next ? lookAt(offset + next) : lookOfLine()
  const { base, properties } = chosen ?? { base: [], properties: [] }
  return { base, properties: [...look.filter(({ localName }) => ![...base, ...properties].some(each => each.localName === localName)), ...properties] }
}
