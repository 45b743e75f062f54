/** Names of the editor's library that corrections use, though the code that they replace doesn't have them. Each is found by a piece of code in which it stands. */
export const library: Record<string, string> = {
  // The open document, and what is selected, typed and drawn in it.
  session: 'session:$session,storyScope:$story,pagesLayer:',
  // The open document again: the code for pasting and that for looks have names of their own for it.
  pasteSession: '{let{session:$pasteSession}=$view,$plainSince=null;function',
  formatSession: '{session:$formatSession,commit:$commit,orderedRange:$markedRange,selectionMark:$selectionMark,textOf:$textOf}=$view',
  surface: 'replaceSelectionWith:$text=>$surface.type($text)',
  selection: 'pagesLayer:$pages,selection:()=>$selection,',
  markedRange: 'orderedRange:()=>$markedRange(),',
  markedCells: 'selectedCells:()=>$markedCells?.cellIds,',
  copiedLines: ',$copiedLines=$cells?$linesOf($view.layout(),$cells.cellIds):',
  markCells: 'return $markCells($plan.selection.cells)',
  keepInView: '.mirrorToDom(true),$keepInView(true,$what)',
  selectionMark: 'selectionMark:()=>$selectionMark(),',
  layoutNow: ',$layoutNow=()=>$frame?.layout($layout)??$layout,',
  linesHere: 'storyParagraphs:()=>$linesHere(),',
  textOf: 'textOf:$line=>$textOf($line),',
  waitingDrawing: '{$waitingDrawing=null,$passes.pending()===null&&',
  takeTyped: ',flushPendingInput:$takeTyped,type(',
  drag: 'dragging:()=>$drag!==null',
  composition: '()=>$composition.isComposing(),insertPlainText:',
  pictureIntent: 'drawingSelectionIntent:()=>$pictureIntent,',

  // What is pasted.
  hasText: 'function $hasText($clipboard){if(!$clipboard)return  false;if($isText($read($clipboard,"text/plain")))return',
  pastedTable: 'let $rows=$rowsOf($pastedTable);if($rows.length===0)return;let $columns=1,',
  cellLook: '\'<w:vMerge w:val="restart"/>\'),$xml+=$cellLook($cell,$isMirrored);',
  pastedImage: 'let $address=$pastedImage.getAttribute("src");if($address===null||',

  // The buttons beside a table, for further rows and columns.
  removeButtons: 'if(!$focused){$removeButtons(null),$forgetButton();return}',
  forgetButton: 'if(!$focused){$removeButtons(null),$forgetButton();return}',

  // A line's length: two files have a function of their own for it.
  lengthOf: '=$lengthOf($line);if(!Number.isInteger($change.offset)||',
  lineLength: '.kind==="paragraph"?$lineLength($line):0;$view.setSelection(',

  // General functions, which are handed what they work on.
  caretAt: 'function $caretAt($place){return {anchor:$place,head:$place}}',
  isSameRange: 'if($isSameRange($caret,$view.selection()))return;',
  pictureWith: '{if(!$layout)return null;let $picture=$pictureWith($layout,$id);return',
  selectedPicture: 'function $selectedPicture($surface){if(!$surface)return null;let $intent=$surface.drawingSelectionIntent();',
  letterAt: 'return $letterAt($layout,$note.pageIndex,$note.fragments,$note.local,',
  cellAt: 'let $first=$cellAt($layout,$range.anchor.nodeId),',
  cellsOn: '=$cellsOn($page).paragraphs.get(',
  linesOn: 'for(let $line of $linesOn($page))if($line.marker){',
  linesOf: '=$cells?$linesOf($view.layout(),$cells.cellIds):',
  isWholeTable: '!$isWholeTable($layout,$cells)?null:{ok:true,ops:[{op:"deleteBlock",',
  coverageOf: '=$coverageOf($view.layout(),$part,$from,$to,$view.paragraphOrder());return',
  cellsBetween: '=$cellsBetween($layout,$first,$last);return $cells?$boxes($layout,$cells.cellIds)',
  textIn: '=$textIn($layout,$line).split("");for(let{line:',
  letterEnds: 'function $letterEnds($words){…return $known.boundaries;',
  lookAt: 'properties:$lookAt($partWith($session,$place.paragraphId)??',
  lookOfLine: '"runProperties","rPr"),$names):$lookOfLine($part,$line)}',
  partWith: 'function $partWith($session,$id){if($id===void 0)return null;',
  nodeIn: '.find($part=>$nodeIn($part,$id)!==null)??null:',
  topologyOf: 'let $grid=$topologyOf($partOf($view.session(),$line.tableId).root,$line.tableId);if(!$grid.ok||$line.kind!=="rowDivider"',
  tableIn: 'let $table=$tableIn($part,$change.tableId),$look=$table&&',
  replaceNode: '=$replaceNode($part,$row.id,{...$row,attributes:',
  apply: '=$apply($part,{op:"splitParagraph",paragraphId:$line.id,offset:$paste.offset},$context);',
  fieldsIn: '?[...$fieldsIn($part,$lines)]:[...',
  isWritable: 'function $isWritable($field){if($field&&!($field.effectiveLock',
  contentsAt: 'function $contentsAt($part,$place){return $allContents($part).find(…)?.toc}',

  // Fields to be filled in.
  promptAt: '"insertText"&&!$change.revision){let $prompt=$promptAt($part,$change.paragraphId,$change.offset);',
  withoutPrompt: 'if($prompt){let $emptied=$withoutPrompt($part,$prompt.control.id,',
  contentOf: '$content=$contentOf($field),…=$withText($content,"",',
  withWords: 'function $withText($content,$text,$newId,$isInLine,$line){return $withWords($content,$look=>$wordsLike($newId,$text,$look),',
  wordsLike: 'function $withText($content,$text,$newId,$isInLine,$line){return $withWords($content,$look=>$wordsLike($newId,$text,$look),',
  copyOf: '?$lookOf($run):null;return $look?$copyOf($look,$newId):void 0}',
  fieldWith: '=$fieldWith($id);if(!$field)return  false;let $range=$rangeOf($field,{contentChildrenOf:',
  typeOf: '$typeOf($fields.find($id))===$type&&$fields.allowed($id)',
  rangeOf: '=$rangeOf($field,{contentChildrenOf:$contentChildrenOf,',
  contentChildrenOf: '=$rangeOf($field,{contentChildrenOf:$contentChildrenOf,',

  // What puts a computed field, such as a page number, into a line.
  insertRuns: '});return $insertRuns($part,$line,$change.offset,$runs,$options)}',
  lookBeside: 'properties:()=>$lookBeside($part,$line,$change.offset,$newId)});return',
  piecesOf: 'return $piecesOf($line).lengthOf(',
  wordNamespace: '.map($mark=>({id:$newId(),kind:"run",namespaceUri:$wordNamespace,',

  // What reads and changes the look of lines, and the dialog for it.
  paragraphProperties: 'directIndentSides:$line=>$sidesOf($paragraphProperties($storyPart(),$line))',
  storyPart: 'directIndentSides:$line=>$sidesOf($paragraphProperties($storyPart(),$line))',
  chosenLook: 'if($chosenLook.length===0)return;let $cells=$view.selectedCells?.(),',
  documentStyles: '$documentStyles=$session.documentStyles(),$listStyle=',
  deletedByEnter: '[...$deletedByEnter.ops,...$marks,...$changes],',
  useEditor: '=$useEditor($formatOf,$isSameFormat),…type:"setParagraphFormat"',
  indentWidth: '=useState("none"),[$indentWidth,$setIndentWidth]=useState(0)',
  setIndentWidth: '=useState("none"),[$indentWidth,$setIndentWidth]=useState(0)',
}
