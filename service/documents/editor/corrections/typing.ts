/*
 * Replaces pieces of the library's code for composing, deleting and typing, and works out the
 * operations that put new words in the place of marked ones. Each entry pairs the code at a
 * `place` with what stands `instead`. What `replacing` puts in calls `typeOver` for typed and
 * pasted words alike, with the deletions, the insertion and the field around them, if there is
 * one. The list that comes back must keep its order, since its offsets count on the operations
 * before.
 */
import type { Corrections } from './correction'
import type { Place } from './document'
import { fieldAround, type Field } from './fields'

/**
 * The search for where the text changed now stops at the caret. With 你 typed at 0 before 你好, it
 * would otherwise run on to 1 and take the second 你 for the new one. `$replaces` now holds for
 * marked words within one line and for a caret in a field too, not just for a selection over
 * several lines.
 */
export const composing: Corrections = {
  'Chinese typed before the same character that it begins with would leave the caret behind that': [{
    place: '=$view.textOf($line),…=$changeOf($line,$text,$drawn);',
    instead: '=$view.textOf($line),…=$changeOf($line,$text,$drawn,$view.selection().head.offset);',
  }, {
    place: 'function $changeOf($line,$text,$drawn){if($drawn===$text)return null;let $start=0;for(;',
    instead: 'function $changeOf($line,$text,$drawn,caret){if($drawn===$text)return null;let $start=0;for(;$start<caret&&',
  }],
  'Chinese typed where the line before was just deleted would be lost': [{
    place: 'if((…)&&($wantedLine===void 0||$drawnLine===$wantedLine))return',
    instead: 'if($drawnLine&&(…)&&($wantedLine===void 0||$drawnLine===$wantedLine))return',
  }],
  'Chinese typed over selected words would leave them behind it, and in a field get beside that': [{
    place: 'let $marked=$view.selection();$replaces=$marked.anchor.paragraphId!==$marked.head.paragraphId,…,$session.beginComposition(',
    instead: `let $marked=$view.selection();$replaces=!$isSameRange($marked,$caretAt($marked.head))||!!${fieldAround('$session', '{from:$marked.head,to:$marked.head}')},…,$session.beginComposition(`,
  }],
  'After 撤销 and 恢复 of Chinese typing the caret would stand elsewhere': [{
    place: 'onCompositionEnd:$event=>{$isComposing=false;…=$session.revisionFor(',
    instead: 'onCompositionEnd:$event=>{$isComposing=false;$session.endComposition();…=$session.revisionFor(',
  }, {
    place: 'commit:$change=>$commit($change),applyOps:',
    instead: 'commit:($change,caretBehind)=>$commit($change,caretBehind),applyOps:',
  }, {
    place: '$view.selectionMark(),$story)}),$view.setSelection($caretAt(…));',
    instead: '$view.selectionMark(),$story)},()=>$caretAt(…));',
  }],
}

/**
 * The last two belong together: `deleteSelection` now also returns true if the selection spans two
 * lines but yields no operations, so that the `||` never gets to `$deleteTracked`, which would
 * take a letter.
 */
export const deleting: Corrections = {
  'Backspace, held a little long in a cell or below a table, would delete the text of the cells before': [{
    place: 'if(!$joining){$select($caretAt({paragraphId:$lineBefore,offset:$textOf($lineBefore).length}));return}',
    instead: 'if(!$joining)return;',
  }],
  'Delete would take a letter of the table, where only the line\'s end before it is marked': [{
    place: 'let $deletion=$deletionOfMarked();if($deletion.ops.length>0){…return}if($deleteTracked("backward"))return;',
    instead: 'if($surface.deleteSelection()||$deleteTracked("backward"))return;',
  }, {
    place: 'let $deletion=$deletionOfMarked();return $deletion.ops.length===0?false:(',
    instead: 'let $deletion=$deletionOfMarked();return $deletion.ops.length===0?$selection.anchor.paragraphId!==$selection.head.paragraphId:(',
  }],
}

export const waitingText: Corrections = {
  'An arrow key right after typing, while the new words aren\'t drawn yet, would send the caret elsewhere': [{
    place: 'function $isDrawn(){if(!$drawnPages)return true;',
    instead: 'function $isDrawn(){if($waitingDrawing!==null)return false;if(!$drawnPages)return true;',
  }],
}

/**
 * `fieldAround` gives code as text here; the field itself is looked up with each input. `$end`
 * counts from `$place`, not from where `typeOver` inserts, because the letter before the new words
 * is gone at the end.
 */
export const replacing: Corrections = {
  'Words typed over others, or pasted as mere text, would look like what stands before them, and in a field lose a letter': [{
    place: 'type($text){let $deletion=$deletionOfMarked(),$place=$deletion.replaceAt??$deletion.collapseTo,',
    instead: `type($text){let $deletion=$deletionOfMarked(),field=${fieldAround('$session', '$markedRange()')},$place=corrected.answerPlace($deletion.replaceAt??$deletion.collapseTo,field),`,
  }, {
    place: '=[...$deletion.ops,$insertion($place,$text,$field)],$end=$endOf(…,$place.offset,$text.length)',
    instead: '=corrected.typeOver($deletion.ops,$insertion($place,$text,$field),$markedRange().to,$textOf,field),$end=$place.offset+$text.length',
  }, {
    place: '($session,$marked.from,$marked.to,…$place=$deletion.replaceAt??$deletion.collapseTo,…$view.insertOwner?.():void 0;$changes.push({…}),$changes.push(',
    instead: `($session,$marked.from,$marked.to,…field=${fieldAround('$session', '$marked')},$place=corrected.answerPlace($deletion.replaceAt??$deletion.collapseTo,field),…$view.insertOwner?.():void 0;`
      + '$changes=corrected.typeOver($deletion.ops,{…},$marked.to,line=>$textIn($view.layout(),line),field),$changes.push(',
  }],
}

interface Insertion extends Place { op: string, inside?: string }
/**
 * `end` is the offset behind the last deleted letter.
 */
interface Deletion { op: string, paragraphId?: string, start?: number, end?: number }

/** New words in the place of marked ones look like the first of these: they are put behind its first letter, which is deleted last. */
export function typeOver(
  deletions: readonly Deletion[], insertion: Insertion, end: Place, textOf: (paragraphId: string) => string, field?: Field,
): (Deletion | Insertion)[] {
  const { paragraphId, offset: start } = insertion
  const answer = field ? { ...insertion, inside: field.id } : insertion
  // The library itself replaces a field's prompt.
  if (field?.placeholder) return [answer]
  // Without marked words nothing matches, `line` stays undefined, and the insertion goes out as it
  // came.
  const first = deletions.find(each => each.op === 'deleteText' && each.paragraphId === paragraphId && each.start === start)
  const line = first && textOf(paragraphId)
  // If the first line is deleted as a whole, the new words join what is left of the last one, and take its look.
  const joinsRest = !start && first?.end === line?.length && deletions.some(({ op }) => op === 'joinParagraphs') && end.offset < textOf(end.paragraphId).length
  if (!line || joinsRest) return [...deletions, answer]
  // A character outside the basic plane, such as an emoji, takes two units, which must not be
  // parted.
  const offset = start + String.fromCodePoint(line.codePointAt(start)!).length
  // If bc is marked in abcd and xy typed, c is deleted (2 to 3), xy inserted at 2, which gives
  // abxyd, and b deleted last (1 to 2): axyd. If only one letter is marked, the first step falls
  // away, as nothing is left to delete behind it.
  return [
    ...deletions.flatMap(each => each !== first ? each : first.end! > offset ? { ...first, start: offset } : []),
    { ...answer, offset },
    { op: 'deleteText', paragraphId, start, end: offset },
  ]
}
