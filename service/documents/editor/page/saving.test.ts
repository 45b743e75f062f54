// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { Saving } from './saving'

/** What the service answers a save with; none without a network. */
let answer: (() => Response) | undefined
let saves: number[]
let told: string[]
let saving: Saving

/**
 * Characters 11 to 15 of this time are what is told: 09:30.
 */
const stored = () => Response.json({ saved: '2026-03-02 09:30:00' })
const refused = () => Response.json({ message: '文档已在别处修改' }, { status: 409 })

beforeEach(() => {
  vi.useFakeTimers()
  const start = Date.now()
  answer = stored
  saves = []
  told = []
  vi.stubGlobal('fetch', async () => {
    saves.push(Date.now() - start)
    // `fetch` rejects like this without a network; `request` turns that into `Unanswered`, which
    // is retried.
    return answer ? answer() : Promise.reject(new TypeError())
  })
  saving = new Saving('', async () => new ArrayBuffer(), text => told.push(text), () => {})
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/**
 * Letters come 200 ms apart, less than the 800 ms of `DELAY`, so a save during typing comes from
 * `LONGEST_DELAY` alone.
 */
async function type(seconds: number) {
  for (let letter = 0; letter < seconds * 5; letter++) {
    saving.change()
    await vi.advanceTimersByTimeAsync(200)
  }
}

it('saves a document every five seconds while its user types without a pause, and calls it saved only when all is', async () => {
  await type(12)
  expect([saves, told.at(-1)]).toEqual([[5000, 10_000], '正在保存…'])
  // The last letter came at 11,800 ms, so the third save goes out at 12,600.
  await vi.advanceTimersByTimeAsync(800)
  expect([saves.length, told.at(-1)]).toEqual([3, '已保存 09:30'])
})

it.each([
  ['a lost network', undefined, '尚未保存，正在自动重试'],
  ['a refusal', refused, '保存失败：文档已在别处修改'],
])('goes on telling why a document isn\'t saved while its user types on after %s', async (_, failure, reason) => {
  answer = failure
  await type(1)
  await vi.advanceTimersByTimeAsync(800)
  await type(12)
  // The first text is left out: it was told before anything failed.
  expect(new Set(told.slice(1))).toEqual(new Set([reason]))
  answer = stored
  // `leave` clears the refusal, which would otherwise block every further save.
  await saving.leave()
  expect(saving.isDone).toBe(true)
})
