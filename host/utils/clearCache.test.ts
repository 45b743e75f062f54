/*
 * Checks the age limit for log files at a fixed time, including a future date and a missing one.
 */
import { expect, it, vi } from 'vitest'
import { isRecentFile } from './clearCache'

vi.mock('electron', () => ({ app: {} }))

it.each([
  ['ee-20261220.log', true],
  ['ee-20261219.log', false],
  ['ee-20270101.log', true],
  ['ee.log', false],
])('on 22 December 2026, the log file %s is kept: %s', (name, kept) => expect(isRecentFile(name, new Date(2026, 11, 22, 18))).toBe(kept))
