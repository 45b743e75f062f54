/*
 * Checks both ends of the greetings' spans, and hour 5, which only the fallback covers.
 */
import { expect, it } from 'vitest'
import { greeting } from './greeting'

it.each([
  [5, '夜深了要注意劳逸结合哦！'], [6, '早上好！'], [11, '早上好！'], [12, '中午好！'], [13, '中午好！'], [14, '下午好！'], [17, '下午好！'],
  [18, '晚上好！'], [21, '晚上好！'], [22, '夜深了要注意劳逸结合哦！'],
])('greets at %i o\'clock', (hour, words) => expect(greeting(hour)).toBe(words))
