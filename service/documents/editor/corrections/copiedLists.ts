import { chineseNumber } from './chineseNumber'
import type { Corrections } from './correction'

export const copiedLists: Corrections = {
  'The numbers 一、, （一）, 第三章 and ① of a copied text would become bullets, and others begin anew': [{
    place: '"mso-level-number-format"?$kind=$kinds.get($format)??null',
    instead: '"mso-level-number-format"?$kind=$kinds.get($format)??"none"',
  }, {
    place: '$number.trim().length>0?…,$name=`mso:…;return {numId:$listFor($text,$name,$level,$at),ilvl:$at}',
    instead: '$number.trim().length>0?…,$name=`mso:…;'
      + 'let copied=corrected.copiedLevel($text,$name,$at,$number,$level);return copied&&{numId:$listFor($text,copied.list,copied.level,$at),ilvl:$at}',
  }, {
    place: '=$format?.text??`%…<w:numFmt w:val="${$kind}"/>',
    instead: '=$format?.text??`%…<w:numFmt w:val="${$kind}"/>${corrected.besideNumber($format)}',
  }, {
    place: '$look.get("mso-level-tab-stop"),…{tabTwips:$tab}:{}}',
    instead: '$look.get("mso-level-tab-stop"),…{tabTwips:$tab}:{},behind:$look.get("mso-level-suffix")}',
  }],
  'A copied text with very many lists would lose their look': [{
    place: '$longest=262144;…getElementsByTagName("style")',
    instead: '$longest=1/0;…getElementsByTagName("style")',
  }, {
    place: 'if($styles.length===0||$styles.length>262200)return $lists;$rule.lastIndex=0;…!==null&&$count<512;',
    instead: '$rule.lastIndex=0;…!==null;',
  }],
  'A pasted list would go on with the numbers of those that were pasted before': [{
    place: '<w:abstractNum w:abstractNumId="${$id}"><w:multiLevelType w:val="hybridMultilevel"/>',
    instead: '<w:abstractNum w:abstractNumId="${$id}"><w:nsid w:val="${corrected.listName()}"/><w:multiLevelType w:val="hybridMultilevel"/>',
  }],
}

interface Level {
  kind: string
  start: number
  format?: Format
}

interface Format {
  text?: string
  isLegal?: boolean
  /** What stands behind the number, if that is no tab. */
  behind?: string
}

/** A list as far as it was read: the numbers that its levels have come to, and those that they begin with. */
interface List {
  /** The list's first level. The numbers of levels further up belong to another list. */
  top: number
  counts: number[]
  starts: number[]
}

/** What was read of each list, by the text that is pasted and the list's name there. */
const lists = new WeakMap<object, Map<string, List>>()

function read(written: string) {
  if (!/\d/.test(written)) {
    for (const kind of ['chineseCounting', 'decimalEnclosedCircle', 'decimalEnclosedParen']) {
      for (let number = 1; number < 1000; number++) if (chineseNumber(kind, number) === written) return { written, kind, number }
    }
  }
  return { written, kind: 'decimal', number: Number(written) }
}

/**
 * The list and the level of a paragraph, by the number that it was copied with. Where its list wouldn't reach that number by counting, since only a part of
 * it was copied, a new list begins. A number of an unknown kind stays mere text.
 */
export function copiedLevel(text: object, name: string, at: number, copied: string, level: Level): { list: List, level: Level } | undefined {
  const numbers = (copied.match(/\d+|[零一二三四五六七八九十百]+|[①-⒇]/g) ?? []).map(read)
  const own = numbers.at(-1)
  const template = level.format?.text ?? ''
  const told = Array.from(template.matchAll(/%(\d)/g), ([, place], order) => ({ ...numbers[order], place: Number(place) - 1 }))
  // Where the copied text doesn't describe its lists, the library takes Chinese numbers for bullets.
  const isUnknown = level.kind === 'none' || (!level.format && !!own && own.kind !== 'decimal')
  const isRead = own && told.length === numbers.length && (isUnknown ? own.kind !== 'decimal' : level.kind === 'decimal')
  if (isUnknown && !isRead) return undefined

  const known = lists.get(text) ?? new Map<string, List>()
  lists.set(text, known)
  const comesTo = ({ counts, starts }: List) => told.every(({ place, number }) =>
    number === (place !== at ? counts[place] : at in counts ? counts[at] + 1 : starts[at] ?? number))
  const former = known.get(name)
  const list = former && at >= former.top && (!isRead || comesTo(former)) ? former : { top: at, counts: [], starts: [] }
  known.set(name, list)
  list.counts = list.counts.slice(0, at)
  if (!isRead) return { list, level }

  for (const { place, number } of told) list.counts[place] = number
  list.starts[at] ??= own.number
  const format = {
    ...level.format,
    text: template.replace(/%(\d)/g, (own, place) => place > list.top ? own : told.find(each => each.place === place - 1)!.written),
    // Below 第三章, the number is 3.1, and not 三.1.
    isLegal: numbers.length > 1 && numbers.every(({ kind }) => kind === 'decimal'),
  }
  return { list, level: { ...level, kind: own.kind, start: own.number, format } }
}

export const besideNumber = ({ isLegal, behind }: Format = {}): string =>
  `${isLegal ? '<w:isLgl/>' : ''}${behind === 'space' ? '<w:suff w:val="space"/>' : behind === 'none' ? '<w:suff w:val="nothing"/>' : ''}`

/** Lists that look the same are numbered as one, unless each has a name of its own. */
export const listName = (): string => Math.floor(Math.random() * 0x7FFFFFFF).toString(16).toUpperCase().padStart(8, '0')
