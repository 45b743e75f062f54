/*
 * Writes a number in Word's Chinese formats for the library's own number writer, which asks here
 * first and goes on as before when it gets undefined.
 */
import type { Corrections } from './correction'

export const chineseNumbers: Corrections = {
  '第一章 would be shown as 第1章': [{
    place: 'function $write($format,$number){switch($format){case "decimal":',
    instead: 'function $write($format,$number){let chinese=corrected.chineseNumber($format,$number);if(chinese!==undefined)return chinese;switch($format){case "decimal":',
  }],
}

const DIGITS = '零一二三四五六七八九'
const UNITS = ['', '十', '百', '千']
const CIRCLED = '①②③④⑤⑥⑦⑧⑨⑩⑪⑫⑬⑭⑮⑯⑰⑱⑲⑳'

const series: Record<string, string> = {
  ideographTraditional: '甲乙丙丁戊己庚辛壬癸',
  ideographZodiac: '子丑寅卯辰巳午未申酉戌亥',
  decimalEnclosedCircle: CIRCLED,
  decimalEnclosedCircleChinese: CIRCLED,
  decimalEnclosedParen: '⑴⑵⑶⑷⑸⑹⑺⑻⑼⑽⑾⑿⒀⒁⒂⒃⒄⒅⒆⒇',
}

/** The number of a chapter or list entry in one of Word's Chinese formats, or nothing if the format can't write it. */
export function chineseNumber(format: string, number: number): string | undefined {
  // Other formats are looked up by place, so that 1 finds ① at index 0. A number past the end, or
  // an unknown format, gives undefined.
  if (!/^(chinese|japanese|taiwanese)Counting(Thousand)?$/.test(format)) return series[format]?.[number - 1]
  if (number < 1 || number > 9999) return undefined
  const digits = [...String(number)].map(Number)
  // 1005 is first 一千零零五: zeros at the end go, others in a row shrink to one, and a leading 一十
  // becomes 十, so 12 is 十二.
  return digits.map((digit, place) => DIGITS[digit] + (digit ? UNITS[digits.length - 1 - place] : '')).join('')
    .replace(/零+$/, '').replace(/零+/, '零').replace(/^一十/, '十')
}
