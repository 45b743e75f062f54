import type { Corrections } from './correction'
import type { Place, Range } from './document'
import { inPageOrder } from './pageOrder'
import { plainPicture } from './photographs'

export const insertedPictures: Corrections = {
  'The caret would stand before an inserted picture': [{
    place: '$inserted=await $surface.insertImage({paragraphId:$place.paragraphId,…commitGuard:…,$refusal=…;return $refusal||(',
    instead: '$inserted=await $surface.insertImage({paragraphId:$place.paragraphId,…commitGuard:…,$refusal=…;'
      + '!$refusal&&$inserted.ok&&corrected.putCaret($surface,{...$place,offset:$place.offset+1});return $refusal||(',
  }, {
    // When code puts the caret beside a picture, the library takes the picture for selected, unless `intent` says otherwise.
    place: 'setSelection:$range=>{$isSameRange($range,$selection)||$setPictureIntent({kind:"programmatic"}',
    instead: 'setSelection:($range,intent)=>{$isSameRange($range,$selection)||$setPictureIntent(intent??{kind:"programmatic"}',
  }],
  'No picture could be inserted while another is selected': [{
    place: '"insertImage")return $selectedPicture($surface)?{ok:false,…}:!(',
    instead: '"insertImage")return !(',
  }],
  'No picture could be inserted before another': [{
    place: '$next.node.kind!=="textValue"&&$next.node.kind!=="tab"&&$next.node.kind!=="hardBreak")return "invalid-range"',
    instead: '!["textValue","tab","hardBreak","drawing"].includes($next.node.kind))return "invalid-range"',
  }],
  'No picture could be inserted within the words of a cell': [{
    place: '$isInCell($part,$picture.paragraphId)&&…?"cross-cell-drawing":null',
    instead: 'null',
  }],
  'Of several pictures only the first would be inserted, and none while another is on its way or its user writes on': [{
    place: 'let $picture=[...$copied.files].find($file=>$file.type.startsWith("image/"));if($picture){await $insertFiles([$picture]);return}',
    instead: 'let pictures=[...$copied.files].filter($file=>$file.type.startsWith("image/"));if(pictures.length)return $insertFiles(pictures);',
  }, {
    place: '},[$editor,$wording]),$insertFiles=useCallback(async $files=>{let $file=$files?.[0];…await $insert(new Uint8Array($bytes));',
    instead: '},[$editor,$wording]),$insertFiles=useCallback(async $files=>{if($files?.length){$editor.focus();await corrected.insertPictures([...$files],$editor.surface,$insert)}',
  }, {
    place: '$inserted.ok?$editor.focus():$complain(',
    instead: '$inserted.ok||$complain(',
  }, {
    // What insertPictures needs to know of the document.
    place: 'flushPendingInput:',
    instead: 'isComposing:()=>$composition.isComposing(),selectedPicture:()=>$pictureIntent.kind==="pointer"?$selectedPicture($surface):null,'
      + 'lengthOf:line=>$textOf(line).length,flushPendingInput:',
  }],
}

export interface Surface {
  state: () => { selection: Range }
  setSelection: (range: Range, intent?: { kind: 'none' | 'pointer', drawingNodeId?: string }) => void
  /** Puts typed text that still waits into the document. */
  flushPendingInput: () => void
  isComposing: () => boolean
  selectedPicture: () => { start: number } | null
  lengthOf: (paragraphId: string) => number
  hostElement: () => HTMLElement
}

/** Of each document, the places of the pictures that are still to be inserted, and when the last of these is there. */
const queues = new WeakMap<Surface, { places: Set<Place>, last: Promise<void> }>()

/** Inserts pictures one behind the other where the caret stands now: a large photograph takes a second, in which its user may write on elsewhere. */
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
      // While a Chinese word is still being composed, the text can't be changed.
      while (surface.isComposing() && surface.hostElement().isConnected) await new Promise(resolve => setTimeout(resolve, 50))
      surface.flushPendingInput()
      const { anchor, head } = surface.state().selection
      // The text before may have been deleted meanwhile.
      const start = { ...place, offset: Math.min(place.offset, surface.lengthOf(place.paragraphId)) }
      putCaret(surface, start)
      await insert(picture)
      // 0 if the picture was refused.
      const width = surface.state().selection.head.offset - start.offset
      const moved = (each: Place) => each.paragraphId === start.paragraphId && each.offset >= start.offset ? { ...each, offset: each.offset + width } : each
      surface.setSelection({ anchor: moved(anchor), head: moved(head) }, { kind: 'none' })
      for (const each of queue.places) Object.assign(each, moved(each))
    }
    queue.places.delete(place)
  }
  queue.last = queue.last.then(insertAll, insertAll)
  // Saving the document waits for the pictures.
  surface.hostElement().dispatchEvent(new CustomEvent('pictures', { detail: queue.last, bubbles: true }))
  return queue.last
}

/** Puts the caret at a place without selecting the picture beside it. */
export function putCaret(surface: Surface, place: Place): void {
  surface.setSelection({ anchor: place, head: place }, { kind: 'none' })
}

export const selectedPictures: Corrections = {
  'A picture that stands below the words before it, where its line has no room left, couldn\'t be selected': [{
    place: 'return $pictureIn($drawnLine,…)??$floatingPicture($surface,$place.paragraphId,$place.offset,$pictureId)',
    instead: 'return $pictureIn($drawnLine,…)??$floatingPicture($surface,$place.paragraphId,$place.offset,$pictureId)'
      + '??$pictureIn({drawings:[$pictureWith($surface.layout(),$pictureId)?.record??{}]},$place.paragraphId,$place.offset,$pictureId)',
  }],
  'A double click on a picture would select the words beside it': [{
    place: '=$press.shiftKey?"character":$units[($clicks-1)%$units.length]',
    instead: '=$press.shiftKey||$press.target.closest("img")?"character":$units[($clicks-1)%$units.length]',
  }],
  'Text typed on a selected picture would get before it': [{
    place: '$event.stopImmediatePropagation(),…,$view.surface.deleteImage($picture.drawingNodeId);return}}$view.setIntent({kind:"none"});',
    instead: '$event.stopImmediatePropagation(),…,$view.surface.deleteImage($picture.drawingNodeId);return}}'
      + 'corrected.leavePicture($event,$view.intent().kind==="pointer"?$selectedPicture($view.surface):null,$view.surface);$view.setIntent({kind:"none"});',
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
    place: ',$selection.head.offset,$shownChanges(),$shownAuthors())}:null);if(!$newLook||',
    instead: ',$selection.head.offset,$shownChanges(),$shownAuthors())}:null);'
      + '$isSameRange($selection,$caretAt($selection.head))&&($newLook=corrected.lookBehindPicture($newLook,$textOf($selection.head.paragraphId),$selection.head.offset,'
      + 'offset=>$lookAt($partWith($session,$selection.head.paragraphId)??$session.part(),$selection.head.paragraphId,offset,$shownChanges(),$shownAuthors()),'
      + '()=>$lookOfLine($partWith($session,$selection.head.paragraphId)??$session.part(),$selection.head.paragraphId)));if(!$newLook||',
  }],
}

type Look = readonly { localName: string }[]
/** The look that new words get (`properties`), in place of that of the text around (`base`). */
interface Change { base: Look, properties: Look }

/** Behind a picture, new words look like the nearest text in the line, or else like the line itself, but for what was chosen for them. */
export function lookBehindPicture(chosen: Change | null, line: string, offset: number, lookAt: (offset: number) => Look, lookOfLine: () => Look): Change | null {
  const start = line.slice(0, offset).search(/\uFFFC+$/)
  if (start < 0) return chosen
  const next = line.slice(offset).search(/[^\uFFFC]/) + 1
  const look = start ? lookAt(start) : next ? lookAt(offset + next) : lookOfLine()
  const { base, properties } = chosen ?? { base: [], properties: [] }
  return { base, properties: [...look.filter(({ localName }) => ![...base, ...properties].some(each => each.localName === localName)), ...properties] }
}
