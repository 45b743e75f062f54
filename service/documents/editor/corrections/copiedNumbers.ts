/*
 * Gives copied text the list numbers that stand before its paragraphs. On copying, numbersBefore
 * builds one lookup from the laid out pages, which serves both the plain text and the HTML. In the
 * HTML, isOfList decides whether a paragraph stays an entry of a list there or is written as an
 * ordinary paragraph, into which withNumber puts the number.
 */
import type { Corrections } from './correction'
import type { Place } from './document'

export const copiedNumbers: Corrections = {
  '一、 and （一） would arrive in other programs as 1., and in chats not at all': [{
    place: 'function $textBetween($layout,$from,$to,…){let …!$text.includes("\\uFFFC")?',
    instead: 'function $textBetween($layout,$from,$to,…,numberOf){let …!$text.includes("\\uFFFC")?',
  }, {
    place: ',$copied=$write($from.paragraphId,…);for(…;$copied+=$lineEnd+$write($line,',
    instead: ',$copied=(numberOf?.($from.paragraphId)??"")+$write($from.paragraphId,…);for(…;$copied+=$lineEnd+(numberOf?.($line)??"")+$write($line,',
  }, {
    place: ',$text=$visible($textBetween($view.layout(),$from,$to,…)),$story=$view.storyScope();',
    instead: ',numberOf=corrected.numbersBefore($view.layout().pages.flatMap(page=>[...$linesOn(page)]),$from,$to),'
      + '$text=$visible($textBetween($view.layout(),$from,$to,…,numberOf)),$story=$view.storyScope();',
  }, {
    place: '{text:$text,cellRectangle:false,…})',
    instead: '{text:$text,cellRectangle:false,…,number:numberOf})',
  }, {
    place: '$copied.coverage,{omitMedia:true})…=$htmlOf($part.package)',
    instead: '$copied.coverage,{omitMedia:true})…=$htmlOf($part.package,$copied.number)',
  }, {
    place: 'function $htmlOf($file,$numberOf){…"/word/footnotes.xml"…"/word/numbering.xml"…used:0}…noteBody:null}',
    instead: 'function $htmlOf($file,$numberOf){…"/word/footnotes.xml"…"/word/numbering.xml"…used:0}…noteBody:null,number:$numberOf}',
  }, {
    place: '$list=$listOf($copied,…);$list?$addToList($line,$list):($endLists(),$html+=$write($copied,$line,{asListItem:false},…));',
    instead: '$list=$listOf($copied,…),number=$list?$copied.number?.($line.id):void 0;'
      + '$list&&corrected.isOfList(number)?$addToList($line,$list):($endLists(),$html+=corrected.withNumber($write($copied,$line,{asListItem:false},…),number));',
  }],
}

interface Fragment { paragraphId: string, marker?: { text: string, numFmt: string } }

/** What stands before a copied paragraph as its number. Nothing where only a part of it was copied. */
export function numbersBefore(fragments: readonly Fragment[], from: Place, to: Place): (paragraphId: string) => string | undefined {
  // Bullets get no entry here. A number that ends like 一、 or （一） stays as it is, while 第三章 or 1.
  // gets a blank behind it, which isOfList counts on.
  const numbers = new Map(fragments.flatMap(({ paragraphId, marker }) =>
    marker && marker.numFmt !== 'bullet' ? [[paragraphId, /[、）①-⒇]$/.test(marker.text) ? marker.text : `${marker.text} `]] : []))
  // A paragraph copied alone, or a first one copied from offset 3 on, loses its number. It gets an
  // empty text, as isOfList would take undefined for a list entry.
  if (numbers.has(from.paragraphId) && (from.offset || from.paragraphId === to.paragraphId)) numbers.set(from.paragraphId, '')
  return paragraphId => numbers.get(paragraphId)
}

/** Whether a copied list entry needs no number of its own, since other programs number it alike by themselves. */
export const isOfList = (number?: string): boolean => number === undefined || /^\w+\. $/.test(number)

/**
 * The number goes right behind the opening tag. A function inserts it, because a $ in a
 * replacement string would have a meaning of its own.
 */
export const withNumber = (paragraph: string, number = ''): string => paragraph.replace(/^<[^>]*>/, tag => `${tag}${number}`)
