/*
 * Feeds console messages from a bare event emitter into the fault log and counts what arrives
 * there. Every frame passes as the interface, so only the limit is at work.
 */
import { EventEmitter } from 'node:events'
import { expect, it, vi } from 'vitest'
import { logFaults } from './page-faults'

const { error } = vi.hoisted(() => ({ error: vi.fn() }))
vi.mock('./logger', () => ({ log: { error } }))
vi.mock('./start-page', () => ({ isInterface: () => true }))

it('logs fewer than a hundred errors a minute, so that an error in a loop doesn\'t fill the disk', () => {
  vi.useFakeTimers()
  const contents = new EventEmitter()
  logFaults(contents as never)
  // The number makes each message differ from the last; equal ones would be dropped as repeats
  // before the limit of 50 counts them.
  for (let time = 0; time < 1000; time++) contents.emit('console-message', { level: 'error', message: `fault ${time}` })
  expect(error.mock.calls.length).toBeLessThan(100)
  // The fake clock moves `Date.now()` too, so the next message falls into a new minute and the
  // count starts again.
  vi.advanceTimersByTime(60_000)
  contents.emit('console-message', { level: 'error', message: 'later' })
  expect(error).toHaveBeenLastCalledWith(expect.anything(), 'later')
})
