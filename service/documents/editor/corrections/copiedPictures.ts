/*
 * Lets a selected picture be copied and cut, and pasted onto marked cells. Copying goes through
 * copyPicture, which marks the picture as a range of one character, has the library copy that
 * range and then selects the picture again. For the keys that copy or cut, isCopying makes the
 * library's key handler for pictures return early.
 */
import type { Corrections } from './correction'
import type { Surface } from './pictures'

/**
 * A copied picture comes with an empty text, so the check for something to copy must also accept
 * mere HTML.
 */
export const copiedPictures: Corrections = {
  'A selected picture could be neither copied nor cut': [{
    place: 'copyFlavours:()=>$copy()',
    instead: 'copyFlavours:()=>corrected.copyPicture($surface,$selectedPicture($surface),$copy)',
  }, {
    place: '!$copied.text||!$event.clipboardData?',
    instead: '!$copied.text&&!$copied.html||!$event.clipboardData?',
  }, {
    place: 'onDrawingKeyGesture($event){if($isKey($event)&&$keepsSelection.has($event.key))return;',
    instead: 'onDrawingKeyGesture($event){if($isKey($event)&&($keepsSelection.has($event.key)||corrected.isCopying($event)))return;',
  }, {
    place: '"deleteText"){let{…}=$surface.state().selection;if(…)return {ok:false,…"nothing is selected"}',
    instead: '"deleteText"){let{…}=$surface.state().selection;if(…&&!$selectedPicture($surface))return {ok:false,…"nothing is selected"}',
  }],
  'A copied picture could not be pasted onto marked cells': [{
    place: 'pasteRich:($text,$html)=>$paste($text,$html)',
    instead: 'pasteRich:($text,$html)=>{$markedCells&&!$text&&corrected.putCaret($surface,$selection.head);return $paste($text,$html)}',
  }],
}

/** Copies the selected picture, which stays selected unless it is being cut. */
export function copyPicture<Copied>(surface: Surface, picture: { drawingNodeId: string, start: number } | null, copy: () => Copied): Copied {
  if (!picture) return copy()
  const { selection } = surface.state()
  const [anchor, head] = [0, 1].map(step => ({ ...selection.head, offset: picture.start + step }))
  surface.setSelection({ anchor, head }, { kind: 'none' })
  // Waits until the running code is through, so that a cut can delete the picture first. The
  // selection comes back only if the head still has the offset behind the picture, such as 8 for
  // one that starts at 7.
  queueMicrotask(() => surface.state().selection.head.offset === head.offset && surface.setSelection(selection, { kind: 'pointer', drawingNodeId: picture.drawingNodeId }))
  // Other programs would show the letter that stands for a picture in the text.
  return { ...copy(), text: '' }
}

export const isCopying = ({ key, ctrlKey, metaKey }: KeyboardEvent): boolean => (ctrlKey || metaKey) && /^[cx]$/i.test(key)
