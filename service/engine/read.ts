import dayjs from 'dayjs'
import { refuse } from './answers'

/*
 * Requests may hold anything, so handlers read every field by one of the functions below: absent,
 * null and empty text are all "not given", and a wrong type is refused.
 */

const WRONG = '请求参数有误'

function given(value: unknown): boolean {
  return value !== undefined && value !== null && value !== ''
}

export function text(value: unknown, longest = 100_000): string {
  if (!given(value)) return ''
  if (typeof value !== 'string' && typeof value !== 'number') refuse(WRONG)
  const read = String(value)
  return read.length > longest ? refuse(`内容过长，最多${longest}个字`) : read
}

/** Text that must be there; `name` stands in the refusal. */
export function required(value: unknown, name: string, longest?: number): string {
  return text(value, longest).trim() || refuse(`请输入${name}`)
}

/** Text that must be there, written in paragraphs, of which the first keeps its indent. */
export function paragraphs(...given: Parameters<typeof required>): string {
  required(...given)
  return text(given[0]).replace(/^\s*\n/, '').trimEnd()
}

export function number(value: unknown): number | undefined {
  if (!given(value)) return undefined
  const read = typeof value === 'number' || typeof value === 'string' ? Number(value) : NaN
  return Number.isFinite(read) ? read : refuse(WRONG)
}

/** An id as the text that it is compared by; "" when there is none. */
export function id(value: unknown): string {
  return text(value, 64)
}

export function flag(value: unknown): boolean {
  return value === true || value === 1 || value === '1' || value === 'true'
}

/** A list; a single value counts as a list of one. */
export function list(value: unknown): unknown[] {
  if (!given(value)) return []
  return Array.isArray(value) ? value : [value]
}

export function ids(value: unknown): string[] {
  return list(value).map(id).filter(Boolean)
}

export function record(value: unknown): Record<string, unknown> {
  if (!given(value)) return {}
  return typeof value === 'object' && !Array.isArray(value) ? (value as Record<string, unknown>) : refuse(WRONG)
}

function time(value: unknown, format: string): string {
  const read = text(value, 64)
  if (!read) return ''
  const parsed = dayjs(read)
  return parsed.isValid() ? parsed.format(format) : refuse('日期格式有误')
}

export const dateTime = (value: unknown): string => time(value, 'YYYY-MM-DD HH:mm:ss')
export const day = (value: unknown): string => time(value, 'YYYY-MM-DD')
