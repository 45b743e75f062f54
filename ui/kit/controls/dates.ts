import dayjs from 'dayjs'
import { plain } from '@/ui/core/utils/written'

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
  timeminute: 'HH:mm',
  timerange: 'HH:mm:ss',
}

export type DateType = keyof typeof dateFormats

/** The value of a range is a list of two, of which either may be empty. */
export type DateValue = string | string[] | null

export const isDateType = (type = ''): type is DateType => Object.hasOwn(dateFormats, type)

// The parts are named as in the formats above, such as "YYYY".
const year = String.raw`(?<YYYY>[1-9]\d{3})`
const month = String.raw`${year}[-/.年](?<MM>\d\d?)`
const day = String.raw`${month}[-/.月](?<DD>\d\d?)(?:[日号T ]|(?!\d))`
const hour = String.raw`(?:(?<late>下午)|上午(?!1[3-9]|2\d))?(?<HH>\d\d?)`
const time = String.raw`${hour}(?:[时点]|[:∶时点](?<mm>\d\d?)(?:分|[:∶分](?<ss>\d\d?)(?:\.\d+)?秒?)?)整?`

/** How people write the values of each format. In fields for days, services add a time. */
const writings: Record<string, string> = { 'YYYY': `${year}(?:年度?)?`, 'YYYY-MM': `${month}月?`, 'HH:mm:ss': time, 'HH:mm': time }
const dayWithTime = `${day}(?:${time})?`

/** Drops what doesn't change the date: blanks, and remarks such as "（北京时间）", but not "（晚上）". */
const bare = (text: string) => plain(text).replace(/\((?![^()]*[ap]\.?m)[^()\d午早晚晨夜]*\)/gi, ' ').trim()
  .replace(/\s+/g, ' ').replace(/(?<!\d) | (?!\d)/g, '')
  .replace(/^(\d{4})(\d\d)$/, '$1-$2').replace(/^(\d{4})(\d\d)(\d\d)(?!\d)/, '$1-$2-$3')

/** Reads a date as users and services write it, such as "2025/3/1", into the form that its field stores. Nothing for a date that doesn't exist. */
export function readDate(text: string, type: DateType, isEnd = false): string | undefined {
  const format = dateFormats[type]
  const parts = new RegExp(`^${writings[format] ?? dayWithTime}$`).exec(bare(text))?.groups
  if (!parts) return undefined
  // People also write "下午14时", which needs no 12 hours more.
  if (parts.late && Number(parts.HH) < 12) parts.HH = String(Number(parts.HH) + 12)
  // A day without a time means the whole day.
  const untimed: Record<string, string> = isEnd && !parts.HH ? { HH: '23', mm: '59', ss: '59' } : { HH: '00', mm: '00', ss: '00' }
  const date = format.replace(/\w+/g, part => (parts[part] ?? untimed[part] ?? '').padStart(part.length, '0'))
  return dayjs(type.startsWith('time') ? `2000-01-01 ${date}` : date).format(format) === date ? date : undefined
}

/** What is wrong with a value, which may be any text that was typed. */
export function dateFault(value: unknown, type?: string): string | undefined {
  if (!isDateType(type)) return undefined
  const [start, end] = [value].flat().map((text, index) => text ? readDate(String(text), type, index === 1) ?? null : '')
  if (start === null || end === null) return type.startsWith('time') ? '请输入正确的时间' : '请输入正确的日期'
  return start && end && start > end ? '开始时间不能晚于结束时间' : undefined
}
