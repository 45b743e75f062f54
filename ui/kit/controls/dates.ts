import dayjs from 'dayjs'

/** How the values of each type of field are written. */
export const dateFormats = {
  year: 'YYYY',
  month: 'YYYY-MM',
  date: 'YYYY-MM-DD',
  daterange: 'YYYY-MM-DD',
  datetotimerange: 'YYYY-MM-DD',
  datetime: 'YYYY-MM-DD HH:mm:ss',
  datetimerange: 'YYYY-MM-DD HH:mm:ss',
  time: 'HH:mm:ss',
  timerange: 'HH:mm:ss',
}

export type DateType = keyof typeof dateFormats

/** A range has two, of which either may be empty. */
export type DateValue = string | string[] | null

export const isDateType = (type = ''): type is DateType => Object.hasOwn(dateFormats, type)

/** What users and services write for a date, as its field has it: "2025/3/1" too. Nothing for one that doesn't exist. */
export function readDate(text: string, type: DateType, isEnd = false): string | undefined {
  // Chinese typing may leave full-width digits.
  const numbers = text.normalize('NFKC').replace(/^(\d{4})(\d\d)(\d\d)?(?!\d)/, '$1-$2-$3').match(/\d+/g)
  if (!numbers) return undefined
  const format = dateFormats[type]
  // Who writes the day alone means it from beginning to end.
  const untimed: Record<string, string> = isEnd && numbers.length === 3 ? { HH: '23', mm: '59', ss: '59' } : { HH: '00', mm: '00', ss: '00' }
  const date = format.replace(/\w+/g, part => numbers.shift()?.padStart(part.length, '0') ?? untimed[part] ?? '')
  return dayjs(type.startsWith('time') ? `2000-01-01 ${date}` : date).format(format) === date ? date : undefined
}

/** What is wrong with a value, which holds whatever was typed. */
export function dateFault(value: unknown, type?: string): string | undefined {
  if (!isDateType(type)) return undefined
  const [start, end] = [value].flat().map((text, index) => text ? readDate(String(text), type, index === 1) ?? null : '')
  if (start === null || end === null) return type.startsWith('time') ? '请输入正确的时间' : '请输入正确的日期'
  return start && end && start > end ? '开始时间不能晚于结束时间' : undefined
}
