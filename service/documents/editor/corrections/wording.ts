/*
 * Pairs text of the editor's library with replacements, so that it measures in centimetres and
 * words its labels and hints in Chinese. Each key names what would be wrong without its entries.
 * Names with $ recur in both halves of an entry: what is matched in the place is used again in the
 * replacement, so both must spell them alike.
 */
import type { Corrections } from './correction'

/**
 * Plain String is enough for display, since toCentimetres has already rounded to two decimals.
 */
export const units: Corrections = {
  'Widths would be in inches': [{
    place: '$inInches=$twips=>Math.round($twips/1440*100)/100,$asText=$twips=>$inInches($twips).toLocaleString(void 0,{maximumFractionDigits:2}),$inTwips=$twips=>Math.round($twips*1440)',
    instead: '$inInches=corrected.toCentimetres,$asText=$twips=>String($inInches($twips)),$inTwips=corrected.fromCentimetres',
  }, {
    place: 'function $inInches($twips){return Math.round($twips/1440*100)/100}function $inTwips($inches){return Math.round($inches*1440)}',
    instead: 'const $inInches=corrected.toCentimetres,$inTwips=corrected.fromCentimetres;',
  }, {
    place: '"headerDistanceTwips",…"docx-hf-chrome__unit",children:"in"',
    instead: '"headerDistanceTwips",…"docx-hf-chrome__unit",children:"厘米"',
  }, {
    place: '"footerDistanceTwips",…"docx-hf-chrome__unit",children:"in"',
    instead: '"footerDistanceTwips",…"docx-hf-chrome__unit",children:"厘米"',
  }],
}

const TWIPS_PER_CENTIMETRE = 1440 / 2.54
/**
 * 1440 twips give 2.54. Rounding to hundredths loses single twips: 100 become 0.18, which
 * fromCentimetres turns into 102.
 */
export const toCentimetres = (twips: number): number => Math.round(twips / TWIPS_PER_CENTIMETRE * 100) / 100
/**
 * Whole twips are finer than a hundredth of a centimetre, so a width typed with two decimals reads
 * the same afterwards.
 */
export const fromCentimetres = (width: number): number => Math.round(width * TWIPS_PER_CENTIMETRE)

/**
 * The inserted pieces and both lengths must agree: 2 + 1 + 5 + 1 + 2 = 11 characters, each number
 * counting as one. Otherwise the caret would land inside or beyond the label.
 */
export const labels: Corrections = {
  '第 1 页 共 2 页 would be 1 of 2': [{
    place: '[...$marksOf("PAGE"),$newId=>$words($newId,$of),...$marksOf("NUMPAGES")]',
    instead: '[$newId=>$words($newId,"第 "),...$marksOf("PAGE"),$newId=>$words($newId," 页 共 "),...$marksOf("NUMPAGES"),$newId=>$words($newId," 页")]',
  }, {
    place: '"PAGE_X_OF_Y"?1+$of.length+1:1',
    instead: '"PAGE_X_OF_Y"?"第 1 页 共 2 页".length:1',
  }, {
    place: 'offset:$place.offset+($label==="PAGE_X_OF_Y"?6:1)',
    instead: 'offset:$place.offset+($label==="PAGE_X_OF_Y"?"第 1 页 共 2 页".length:1)',
  }],
  'All marks of a page\'s number would share a run, and not all programs show a number then': [{
    place: '$marks=$marksOf($change.field);return $change.revision?…:$insertAt($part,$line,$change.offset,$marks,$options)}case "deleteText"',
    instead: '$marks=$marksOf($change.field);return $change.revision?…:$insertRuns($part,$line,$change.offset,$marks.map(mark=>({'
      + 'kind:"run",namespaceUri:$wordNamespace,localName:"r",prefix:"w",namespaceBindings:[],attributes:[],'
      + 'children:[...$lookBeside($part,$line,$piecesOf($line).segments.find(piece=>piece.end>=$change.offset)?.end??$change.offset,()=>""),mark(()=>"")]})),$options)}case "deleteText"',
  }],
  'Some hints would be in English': [{
    place: 'DISABLED_REASON_KEYS[$reason] : void 0; return $key ? $translate($key) : $reason;',
    instead: 'DISABLED_REASON_KEYS[$reason] : void 0; return $key ? $translate($key) : $reason === "nothing is selected" ? "请先选择内容" : $translate("disabledReason.unavailable");',
  }],
}
