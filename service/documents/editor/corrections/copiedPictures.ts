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

export const picturesOfMenu: Corrections = {
  'The menu would paste no picture': [{
    given: 'function si(){return useContext(Ou)}',
    place: 'function ea({icon:e,labelKey:t,shortcutKey:o,className:n,hidden:r}){let i=A(),',
    instead: 'function ea({icon:e,labelKey:t,shortcutKey:o,className:n,hidden:r}){let i=A(),pictures=si(),',
  }, {
    given: 'm&&dm(m)&&(clipboardPasteLandsContent(m)||(d.preventDefault(),o.insertFromDataTransfer(m)));',
    place: 'let{text:f,html:b}=await DR(c);',
    instead: 'let copied=pictures?.isEnabled&&await corrected.copiedPicture(hostWindowOf(c));'
      + 'if(copied&&!clipboardPasteLandsContent(copied)){pictures.insertFromDataTransfer(copied);return}let{text:f,html:b}=await DR(c);',
  }],
}

/** What the keys would paste, if there is a picture in it. */
export async function copiedPicture({ navigator }: Window): Promise<DataTransfer | undefined> {
  const copied = new DataTransfer()
  try {
    for (const item of await navigator.clipboard.read()) {
      for (const type of item.types) {
        const content = await item.getType(type)
        if (type.startsWith('image/')) copied.items.add(new File([content], 'picture', { type }))
        else copied.setData(type, await content.text())
      }
    }
  } catch {
    // Its text may still be had, and the menu says why where it may not.
    return undefined
  }
  return copied.files.length ? copied : undefined
}
