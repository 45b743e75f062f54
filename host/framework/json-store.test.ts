/*
 * Runs the store against real files in a temporary folder, with only the paths and the log
 * replaced. A second store on the same name stands for a restart, as the two share nothing but the
 * file. Failures are provoked by a folder in the file's place, which can neither be read nor
 * replaced as a file.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmdirSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, afterEach, expect, it, vi } from 'vitest'
import { JsonStore } from './json-store'

/**
 * Hoisted because the mock's factory is moved above the imports; the path is looked up at each
 * call, so it can be filled in later.
 */
const folder = vi.hoisted(() => ({ path: '' }))
vi.mock('./paths', () => ({ dataDir: () => folder.path }))
vi.mock('./logger', () => ({ coreLog: { warn: () => undefined, error: () => undefined } }))
folder.path = mkdtempSync(join(tmpdir(), 'vuru-store-'))
afterAll(() => rmSync(folder.path, { recursive: true }))
afterEach(() => void vi.useRealTimers())

const open = () => new JsonStore<{ words: string[] }>('data', { words: [] })

it('keeps what was written, and sets a damaged file aside', () => {
  open().set('words', ['道路'])
  const store = open()
  // `get` hands out a clone, so this push reaches neither the store nor its file.
  store.get('words').push('lost')
  expect(store.get('words')).toEqual(['道路'])

  // The text breaks off inside a string, so parsing fails and the store starts from its empty
  // value.
  writeFileSync(join(folder.path, 'data.json'), '{"words":["道')
  expect(open().get('words')).toEqual([])
  expect(readdirSync(folder.path).some(name => name.startsWith('data.json.broken'))).toBe(true)
})

it('writes a value that changes all the time only once a second, and tries again when the file can\'t be replaced', () => {
  vi.useFakeTimers()
  const store = new JsonStore('busy', { step: 0 })
  const path = join(folder.path, 'busy.json')
  const written = () => (JSON.parse(readFileSync(path, 'utf8')) as { step: number }).step
  store.set('step', 1)
  // The first call starts the timer and the second leaves it running, so one write carries the
  // last value, 3.
  for (const step of [2, 3]) store.setSoon('step', step)
  expect([written(), store.get('step')]).toEqual([1, 3])
  vi.advanceTimersByTime(1000)
  expect(written()).toBe(3)

  // A folder of that name can't be replaced, like a file that another program holds.
  rmSync(path)
  mkdirSync(path)
  // The rename fails here and again after 1000 ms, and each failure sets the next timer. Only the
  // third attempt finds the path free.
  store.set('step', 4)
  vi.advanceTimersByTime(1000)
  rmdirSync(path)
  vi.advanceTimersByTime(1000)
  expect(written()).toBe(4)
})

it('works on when its file can\'t be opened at the start, and leaves that file as it is', () => {
  // A folder of that name can't be read, like a file that another program holds.
  const path = join(folder.path, 'held.json')
  mkdirSync(path)
  // This takes about a second of real time: 20 attempts to read, with 19 pauses of 50 ms that
  // block the thread.
  const store = new JsonStore('held', { words: [''] })
  store.set('words', ['道路'])
  expect(store.get('words')).toEqual(['道路'])
  // Not even `held.json.new` may appear: a store that couldn't read its file returns before it
  // writes anything.
  expect(readdirSync(folder.path).filter(name => name.startsWith('held'))).toEqual(['held.json'])
})
