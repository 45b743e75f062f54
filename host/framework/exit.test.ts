/*
 * Plays the page's part in ending the client, on fake timers and with spies for the quit, the
 * event and the window. Both cases run in one test and share the module's timer, so the first has
 * to leave none behind.
 */
import { expect, it, vi } from 'vitest'
import { answerExit, askToExit } from './exit'

const { quit, send, showMain } = vi.hoisted(() => ({ quit: vi.fn(), send: vi.fn(), showMain: vi.fn() }))
vi.mock('electron', () => ({ app: { quit } }))
vi.mock('./events', () => ({ send }))
vi.mock('./windows', () => ({ windows: { showMain } }))

it('keeps the client open while its page asks the user about closing it, and ends it if the page doesn\'t answer', () => {
  vi.useFakeTimers()
  askToExit()
  answerExit(false)
  // Had the refusal not cleared the waiting timer, running all timers would reach `endClient`
  // here.
  vi.runAllTimers()
  expect([showMain.mock.calls.length, quit.mock.calls.length]).toEqual([1, 0])

  askToExit()
  vi.advanceTimersByTime(3000)
  // An impatient second click doesn't prolong the waiting.
  askToExit()
  // 3000 and 1000 make up the 4000 ms of the first question; a timer restarted by the second one
  // would fire only at 7000.
  vi.advanceTimersByTime(1000)
  expect(quit).toHaveBeenCalledOnce()
})
