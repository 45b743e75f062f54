/** What replacements use of the editor's library: the shape that each has in its file, wherever the name stands there. */
export const library: Record<string, string> = {
  // The document that is open, and who writes in it.
  session: 'session:$session,storyScope:$story,pagesLayer:',
  surface: 'replaceSelectionWith:$text=>$surface.type($text)',
  selection: 'pagesLayer:$pages,selection:()=>$selection,',
  markedRange: 'orderedRange:()=>$markedRange(),',
  markedCells: 'selectedCells:()=>$markedCells?.cellIds,',
  selectionMark: 'selectionMark:()=>$selectionMark(),',
  layoutNow: ',$layoutNow=()=>$frame?.layout($layout)??$layout,',
  linesHere: 'storyParagraphs:()=>$linesHere(),',
  textOf: 'textOf:$line=>$textOf($line),',

  // Whoever calls them says which document.
  caretAt: 'function $caretAt($place){return {anchor:$place,head:$place}}',
  isSameRange: 'if($isSameRange($caret,$view.selection()))return;',
  selectedPicture: 'function $selectedPicture($surface){if(!$surface)return null;let $intent=$surface.drawingSelectionIntent();',
  cellAt: 'let $first=$cellAt($layout,$range.anchor.nodeId),',
  cellsBetween: '=$cellsBetween($layout,$first,$last);return $cells?$boxes($layout,$cells.cellIds)',
  textIn: '=$textIn($layout,$line).split("");for(let{line:',
  lookAt: 'properties:$lookAt($partWith($session,$place.paragraphId)??',
  partWith: 'function $partWith($session,$id){if($id===void 0)return null;',
  nodeIn: '.find($part=>$nodeIn($part,$id)!==null)??null:',
  lengthOf: '=$lengthOf($line);if(!Number.isInteger($change.offset)||',
  fieldsIn: '?[...$fieldsIn($part,$lines)]:[...',
  isWritable: 'function $isWritable($field){if($field&&!($field.effectiveLock',
  contentsAt: 'function $contentsAt($part,$place){return $allContents($part).find(…)?.toc}',
}
