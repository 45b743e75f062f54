/*
 * Checks with real files in a temporary folder which names `openSoftware` accepts. A small script
 * stands both inside and outside the shipped folder, and a file that it creates shows whether it
 * has run.
 */
import { existsSync, mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it, vi } from 'vitest'
import { FrameworkController } from './framework'

/**
 * The path is filled in further down; the mocked `extraResourcesDir` reads it only when called, so
 * it gets the finished folder.
 */
const home = vi.hoisted(() => ({ path: '' }))
vi.mock('../addon/addons', () => ({}))
vi.mock('../framework/controllers', () => ({ Controller: class {} }))
vi.mock('../framework/logger', () => ({ log: { info: () => undefined, error: () => undefined } }))
vi.mock('../framework/paths', () => ({ extraResourcesDir: () => join(home.path, 'shipped') }))
home.path = mkdtempSync(join(tmpdir(), 'vuru-software-'))
afterAll(() => rmSync(home.path, { recursive: true }))

const started = join(home.path, 'started')
for (const folder of ['shipped/tools', 'other']) {
  mkdirSync(join(home.path, folder), { recursive: true })
  writeFileSync(join(home.path, folder, 'reader'), `#!/bin/sh\ntouch '${started}'\n`, { mode: 0o755 })
}
// Lies in the shipped folder but leads out of it, so it is refused only because links are followed
// before the comparison.
symlinkSync(join(home.path, 'other', 'reader'), join(home.path, 'shipped', 'link'))

// "missing" makes `realpathSync` throw, "tools" is a folder, and "tools/reader; true" counts as
// one file name because no shell splits it.
it.each(['', 'missing', 'tools', 'link', '../other/reader', join(home.path, 'other', 'reader'), 'tools/reader; true'])('starts nothing for "%s", which is no program shipped with the client', (name) => {
  expect(new FrameworkController().openSoftware(name)).toBe(false)
})

it('starts a program that is shipped with the client', async () => {
  expect(existsSync(started)).toBe(false)
  expect(new FrameworkController().openSoftware('tools/reader')).toBe(true)
  // `spawn` returns before the script has run, so its trace has to be waited for.
  await expect.poll(() => existsSync(started)).toBe(true)
})
