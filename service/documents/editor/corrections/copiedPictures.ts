import type { Corrections } from './correction'
import type { Surface } from './pictures'

export const copiedPictures: Corrections = {
  'A selected picture could be neither copied nor cut': [{
    given: 'function jn(e){if(!e)return null;let t=e.drawingSelectionIntent();',
    place: 'copyFlavours:()=>M8()',
    instead: 'copyFlavours:()=>corrected.copyPicture(ve,jn(ve),M8)',
  }, {
    place: '!a.text||!i.clipboardData?',
    instead: '!a.text&&!a.html||!i.clipboardData?',
  }, {
    place: 'if(es(o)&&dW.has(o.key))return;',
    instead: 'if(es(o)&&(dW.has(o.key)||corrected.isCopying(o)))return;',
  }, {
    place: 'if(d.paragraphId===u.paragraphId&&d.offset===u.offset)return {ok:false,refusal:{ok:false,code:"unsupported",reason:"nothing is selected"}}',
    instead: 'if(d.paragraphId===u.paragraphId&&d.offset===u.offset&&!jn(t))return {ok:false,refusal:{ok:false,code:"unsupported",reason:"nothing is selected"}}',
  }],
  'A copied picture could not be pasted onto marked cells': [{
    given: 'copyFlavours:()=>M8()',
    place: 'pasteRich:(m,R)=>A8(m,R)',
    instead: 'pasteRich:(m,R)=>{F&&!m&&corrected.putCaret(ve,D.head);return A8(m,R)}',
  }],
}

/** Copies the selected picture, which stays selected unless it is cut at once. */
export function copyPicture<Copied>(surface: Surface, picture: { drawingNodeId: string, start: number } | null, copy: () => Copied): Copied {
  if (!picture) return copy()
  const { selection } = surface.state()
  const [anchor, head] = [0, 1].map(step => ({ ...selection.head, offset: picture.start + step }))
  surface.setSelection({ anchor, head }, { kind: 'none' })
  queueMicrotask(() => surface.state().selection.head.offset === head.offset && surface.setSelection(selection, { kind: 'pointer', drawingNodeId: picture.drawingNodeId }))
  // Other programs would show its sign.
  return { ...copy(), text: '' }
}

export const isCopying = ({ key, ctrlKey, metaKey }: KeyboardEvent): boolean => (ctrlKey || metaKey) && /^[cx]$/i.test(key)
