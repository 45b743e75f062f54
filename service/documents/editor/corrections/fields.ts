/*
 * Mends how form fields take what is typed, pasted or chosen, and how they look afterwards. The
 * corrections splice calls to the functions here into the library. For pasting, fieldAround writes
 * the code that finds the innermost writable field, whose result decides in isAnswer and
 * pastedText how the text goes in. Around a prompt, likeAnswer gives the content its look before
 * the answer is written, and firstLook saves the look of an answer for the prompt that follows it.
 * Document parts are copied with their changes, and not altered in place.
 */
import type { Corrections } from './correction'
import { childOf, type Part, type Place } from './document'

/** A field to be filled in, as in the forms that tendering agencies hand out. Those that hold whole lines have no range. */
export interface Field { id: string, nestingDepth: number, placeholder: boolean, range?: { start: number, end: number } }

/**
 * Both ends must be in order, with from first: the comparisons with a field's start and end rely
 * on it.
 */
interface Marked { from: Place, to: Place }

/** Code for the library that finds the innermost field around a range, if one may write there. */
export const fieldAround = (session: string, range: string): string =>
  `corrected.innermostField(id=>$fieldsIn($partWith(${session},id)??${session}.part(),new Set([id])).filter($isWritable),${range})`

/** The innermost field around marked words. A field of whole lines counts only while it shows its prompt: once it is filled in, no text can land beside it. */
export function innermostField(fieldsOf: (paragraphId: string) => readonly Field[], { from, to }: Marked): Field | undefined {
  // Words marked across several paragraphs belong to no field here, even if a field of whole lines
  // holds them all.
  if (from.paragraphId !== to.paragraphId) return undefined
  // Both edges count as inside. With fields at 2 to 5 and 5 to 9, a caret at 5 is in both, and if
  // they are nested equally deep, the earlier one wins. Otherwise the deeper one does, and
  // undefined comes back if none is left.
  return fieldsOf(from.paragraphId)
    .filter(({ range, placeholder }) => range ? range.start <= from.offset && to.offset <= range.end : placeholder)
    .reduce<Field | undefined>((inner, each) => inner && inner.nestingDepth >= each.nestingDepth ? inner : each, undefined)
}

/** What is typed into a field begins where its prompt does, wherever in the prompt the caret stands. */
export const answerPlace = (place: Place, field?: Field): Place => field?.placeholder ? { ...place, offset: field.range?.start ?? 0 } : place

/**
 * Where two fields touch, one offset belongs to both. The id of the field that is meant therefore
 * goes along, and prompts of other fields are passed over. Without an id, the first prompt found
 * there counts as before.
 */
export const fieldsInRow: Corrections = {
  'What is typed into a field would get into the next one, if nothing stands between': [{
    place: '"insertText"&&!$change.revision){let $prompt=$promptAt($part,$change.paragraphId,$change.offset);',
    instead: '"insertText"&&!$change.revision){let $prompt=$promptAt($part,$change.paragraphId,$change.offset,$change.inside);',
  }, {
    place: 'function $promptAt($part,$line,$offset){…for(let $field of $fieldsOf($paragraph)){if(!$stateOf($field.node).showingPlaceholder)continue;',
    instead: 'function $promptAt($part,$line,$offset,inside){…for(let $field of $fieldsOf($paragraph)){if(!$stateOf($field.node).showingPlaceholder||inside&&inside!==$field.node.id)continue;',
  }, {
    place: 'function $insertAt($part,$line,$offset,…,$inside,$side="left"){let $field=$fieldAt(…);if($field&&$showsPrompt($field))return',
    instead: 'function $insertAt($part,$line,$offset,…,$inside,$side="left"){let $field=$fieldAt(…);if($field&&$showsPrompt($field)&&(!$inside||$inside===$field.id))return',
  }],
}

/**
 * An answer is pasted as plain text, which isAnswer decides. For a field of whole lines, the
 * prompt is taken out before the lines are inserted, and the part stays as it is if that yields
 * nothing. In the last correction the marked range has to be declared before the text, because the
 * search for the field reads it.
 */
export const pastedAnswers: Corrections = {
  'What is pasted into a field with its look would get beside it': [{
    place: '$view.cellSelection()===null,…insertPlainText:$insertPlain},{html:$html,text:$text,forcePlain:$isPlain}',
    instead: `$view.cellSelection()===null,…insertPlainText:$insertPlain},{html:$html,text:$text,forcePlain:$isPlain||corrected.isAnswer($view.orderedRange(),${fieldAround('$pasteSession', '$view.orderedRange()')},$text,$html)}`,
  }],
  'What is pasted into a field of whole lines would still count as its prompt': [{
    place: 'if($change.op==="insertFragment")return $insertLines($part,$change,$options);',
    instead: 'if($change.op==="insertFragment"){let prompt=$promptAt($part,$change.paragraphId,$change.offset);'
      + 'return $insertLines(prompt?$withoutPrompt($part,prompt.control.id,$options,$change.paragraphId)??$part:$part,$change,$options)}',
  }],
  'A name copied from a cell or as a whole line would break the line of its field, and give a header a second one': [{
    place: 'let $text=$cleaned($copied),$marked=$view.orderedRange(),',
    instead: `let $marked=$view.orderedRange(),$text=corrected.pastedText($cleaned($copied),$view.storyScope().kind==="headerFooter"||!!${fieldAround('$pasteSession', '$marked')}),`,
  }],
}

/** Even a single copied line has its line break, which would also break the line that it is pasted into. */
export const pastedText = (text: string, isWithinLine: boolean): string => isWithinLine ? text.replace(/^(.+)\n$/, '$1') : text

/** Whether mere words are pasted over a prompt or at the edge of a field. */
export function isAnswer({ from, to }: Marked, field: Field | undefined, text: string, html: string | null): boolean {
  // Without a field, or with one of whole lines, there is no range, and the answer is false.
  const { range, placeholder } = field ?? {}
  // In the middle of an answer nothing needs to be forced: only a prompt or an edge does. A line
  // break counts against mere words only if something follows it on the next line, so a copied
  // line with its own break at the end passes, while two lines, a picture or mere blanks don't.
  return !!range && (placeholder || range.start === from.offset || range.end === to.offset) && !!text.trim() && !/\n./.test(text) && !/<img/i.test(html ?? '')
}

/**
 * The look has to change before the library takes the content out of the field, since the new
 * words are written into the runs found there. This happens in each of the three ways to an
 * answer: setting a text, choosing a value and typing over the prompt.
 */
export const answers: Corrections = {
  'What is typed into a field, or chosen there, would look like the prompt that it replaces': [{
    place: '$content=$contentOf($field),$properties=$propertiesOf($field),…{showingPlaceholder:false}…=$withText($content,"",',
    instead: '$content=$contentOf($field),$properties=$propertiesOf($field),…{showingPlaceholder:false}…=$withText($contentOf(corrected.likeAnswer($field)),"",',
  }, {
    place: '$kind=$kindOf($field),$answered=$field,$answer=$text=>{…};switch($kind){case "dropdown":',
    instead: '$kind=$kindOf($field),$answered=corrected.likeAnswer($field),$answer=$text=>{…};switch($kind){case "dropdown":',
  }, {
    place: 'function $answerPrompt($part,$field,$marks,$options){…==="inline",$answer=$withWords($contentOf($field),',
    instead: 'function $answerPrompt($part,$field,$marks,$options){…==="inline",$answer=$withWords($contentOf(corrected.likeAnswer($field)),',
  }],
}

const styleOf = (look: Part) => childOf(look, 'rStyle')?.attributes?.find(({ localName }) => localName === 'val')?.value

/** The field with its prompt in the look that it names for answers, or at least without the prompt's own style. */
export function likeAnswer(field: Part): Part {
  const properties = childOf(field, 'sdtPr')
  // Only a field that still shows its prompt is restyled. An answer keeps the look that it was
  // given, and the same object comes back.
  if (!properties || !childOf(properties, 'showingPlcHdr')) return field
  // This is the look that the field's own properties name for its content, not that of the prompt.
  const wanted = childOf(properties, 'rPr')
  const restyle = (part: Part): Part => {
    // The properties stay as they are, with the look for answers in them: only the content is to
    // change.
    if (part === properties) return part
    // Anything but a run with a look of its own is merely searched further down, so runs within
    // links or nested fields are reached too.
    const look = part.localName === 'r' && childOf(part, 'rPr')
    if (!look) return { ...part, children: part.children?.map(restyle) }
    // A style is kept only if the field names one for answers and it isn't the prompt's. If the
    // prompt has style A and the field wants A with a size of 24, only the size remains. If it
    // wants B with that size, both do.
    const isWanted = ({ localName }: Part) => localName !== 'rStyle' || (wanted && styleOf(wanted) !== styleOf(look))
    // Without a look for answers, the prompt's own is taken, so its font and size stay and only
    // its style goes.
    const children = (wanted ?? look).children?.filter(isWanted)
    // The new look takes the place of the old one among the run's children, as Word expects it
    // before the text.
    return { ...part, children: part.children?.map(each => each === look ? { ...look, children } : each) }
  }
  return restyle(field)
}

/**
 * The look is read from the field as it was before the deletion, since afterwards no answer is
 * left to read it from. It travels as an additional argument to where the prompt is written, and
 * is copied there under new ids. Callers that pass none leave the prompt with its own look. A
 * field for any text gets a prompt if it names one and stands within a line.
 */
export const emptiedFields: Corrections = {
  'What is typed into an emptied field would lose the font and size of the answer before': [{
    place: 'if(!$isTemporary($fieldBefore))return $withPrompt($result,$fieldBefore.id,$options);',
    instead: 'if(!$isTemporary($fieldBefore))return $withPrompt($result,$fieldBefore.id,$options,void 0,corrected.firstLook($contentOf($fieldBefore)));',
  }, {
    place: 'function $withPrompt($result,$id,$options,$prompt){if(!$result.ok)return $result;',
    instead: 'function $withPrompt($result,$id,$options,$prompt,look){if(!$result.ok)return $result;',
  }, {
    place: '=$withText($content,$prompt??$ownPrompt??$usualPrompt($state.type),$newId,$isInLine);',
    instead: '=$withWords($content,own=>$wordsLike($newId,$prompt??$ownPrompt??$usualPrompt($state.type),look?$copyOf(look,$newId):own),$newId,$isInLine);',
  }],
  'An emptied field for any text would have no prompt, and be out of sight': [{
    place: '!$typesWithPrompt.has($state.type)&&!($isAsked&&$state.type==="untyped"))return $result;…$isInLine($result.part,$field.id),',
    instead: '!$typesWithPrompt.has($state.type)&&!(($isAsked||$state.placeholderDocPart&&$isInLine($result.part,$field.id))&&$state.type==="untyped"))return $result;…$isInLine($result.part,$field.id),',
  }],
}

/** The look of the first words in a part of the text. */
export function firstLook(part: Part | undefined): Part | undefined {
  // A run without a look gives undefined, and the search goes on with the next one. So if the
  // first run has none and the second has a size of 24, that size is found.
  if (part?.localName === 'r') return childOf(part, 'rPr')
  for (const each of part?.children ?? []) {
    const look = firstLook(each)
    if (look) return look
  }
  return undefined
}

/**
 * The function added as a second argument to the commit gives the place behind the answer. It
 * looks the field up by its id only when it is called, so that it measures the text just chosen
 * and not the one before. For a checkbox, or if the field or its range isn't found, it gives null.
 */
export const choices: Corrections = {
  'Whoever types on after choosing a date or an entry of a list would write over it': [{
    place: 'setValue($id,$value){…return $commit(()=>{…$storyWith($session,$id,$story()),false);return $isSet=$result.committed,$result}),$isSet}',
    instead: 'setValue($id,$value){…return $commit(()=>{…$storyWith($session,$id,$story()),false);return $isSet=$result.committed,$result},'
      + '()=>{let field=$fieldWith($id),answer=field&&$typeOf(field)!=="checkbox"&&$rangeOf(field,{contentChildrenOf:$contentChildrenOf,'
      + 'searchRoots:()=>($session.partFor($storyWith($session,$id,$story()))??$session.part()).root.children});return answer?$caretAt(answer.head):null}),$isSet}',
  }, {
    // Focusing `$pages` would leave the browser's own caret elsewhere.
    place: '$menu.remove(),$field&&$markOpen($field,false),$hadFocus&&$pages.focus({preventScroll:true});',
    instead: '$menu.remove(),$field&&$markOpen($field,false),$hadFocus&&$surface.focus();',
  }],
}

/**
 * In a date format, quotation marks enclose literal text and are not to be shown. They are dropped
 * before the date is filled in, so yyyy'年'M'月' is read as yyyy年M月. A missing or empty format still
 * falls back to M/d/yyyy.
 */
export const fieldTexts: Corrections = {
  'A chosen date would be 2026\'年\'12\'月\'26\'日\'': [{
    place: '=$format&&$format.length>0?$format:"M/d/yyyy",',
    instead: '=($format||"M/d/yyyy").replaceAll("\'",""),',
  }],
  'An emptied field would ask in English': [{
    place: '={date:"Click here to enter a date.",dropDownList:"Choose an item.",comboBox:"Choose an item.",docPartList:"Choose a building block."},$promptForText="Click here to enter text."',
    instead: '={date:"单击此处输入日期。",dropDownList:"选择一项。",comboBox:"选择一项。",docPartList:"选择构建基块。"},$promptForText="单击此处输入文字。"',
  }],
}

/**
 * The marks are added once the chosen runs are known, and before the library goes on to give them
 * their new look. The list of them is complete before the first is added, so the growing set can't
 * bring in further fields.
 */
export const computedFields: Corrections = {
  'A page number would be printed in its former size and font after these were changed': [{
    place: 'let $line=$nodeIn($part,$former.id),$pieces=$piecesOn($line),$runs=new Set;if($chosen&&$chosen.length>0)…;else …;let $newId=',
    instead: 'let $line=$nodeIn($part,$former.id),$pieces=$piecesOn($line),$runs=new Set;if($chosen&&$chosen.length>0)…;else …;'
      + 'for(let id of corrected.marksAround($line,$pieces,$runs))$runs.add(id);let $newId=',
  }],
}

/** A field whose text office programs compute, such as a page number: they show it in the look of the hidden marks around it. */
interface ComputedField { removeNodeIds: readonly string[], formatRunIds?: readonly string[] }

/** The hidden marks around those fields whose text gets a new look. */
export function marksAround(line: Part, pieces: readonly ComputedField[], runs: ReadonlySet<string>): string[] {
  // A field counts if the first run of its shown text is among the changed ones. One without such
  // runs is dropped here, which is why formatRunIds can't be undefined further down.
  return pieces.filter(({ formatRunIds: [first] = [] }) => runs.has(first)).flatMap(({ removeNodeIds, formatRunIds }) => {
    const marksIn = ({ id, localName, children = [] }: Part): string[] => {
      // Runs may lie within other elements, such as links, so everything else is searched for
      // them.
      if (localName !== 'r') return children.flatMap(marksIn)
      const content = children.filter(each => each.localName !== 'rPr')
      // A run is a mark if all that it holds, apart from its look, belongs to the field. One that
      // also holds other text is left out, as are the runs of the shown text, which the library
      // handles itself. The length is checked because every is true of an empty list, and an empty
      // run would pass as a mark.
      return content.length && content.every(each => removeNodeIds.includes(each.id!)) && !formatRunIds!.includes(id!) ? [id!] : []
    }
    return marksIn(line)
  })
}
