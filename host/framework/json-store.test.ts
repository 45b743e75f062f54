import { mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it, vi } from 'vitest'
import { JsonStore } from './json-store'

const folder = vi.hoisted(() => ({ path: '' }))
vi.mock('./paths', () => ({ dataDir: () => folder.path }))
vi.mock('./logger', () => ({ coreLog: { error: () => undefined } }))
folder.path = mkdtempSync(join(tmpdir(), 'vuru-store-'))
afterAll(() => rmSync(folder.path, { recursive: true }))

const open = () => new JsonStore<{ words: string[] }>('data', { words: [] })

it('keeps what was written, and sets an unreadable file aside', () => {
  open().set('words', ['道路'])
  const store = open()
  store.get('words').push('lost')
  expect(store.get('words')).toEqual(['道路'])

  writeFileSync(join(folder.path, 'data.json'), '{"words":["道')
  expect(open().get('words')).toEqual([])
  expect(readdirSync(folder.path).some(name => name.startsWith('data.json.broken'))).toBe(true)
})
