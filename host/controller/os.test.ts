/*
 * Runs `openDirectory` against a mocked Electron that records the paths to be opened, using this
 * test's own folder and file as examples.
 */
import { expect, it, vi } from 'vitest'
import { OsController } from './os'

const opened = vi.hoisted(() => [] as string[])
vi.mock('../framework/controllers', () => ({ Controller: class {} }))
vi.mock('../framework/windows', () => ({}))
vi.mock('../service/services', () => ({}))
vi.mock('electron', () => ({
  app: { getPath: (name: string) => {
    if (name !== 'downloads') throw new Error(`Failed to get '${name}' path`)
    return import.meta.dirname
  } },
  shell: { openPath: (path: string) => opened.push(path) },
}))

it('opens folders, but never a file', () => {
  const open = (id: string) => new OsController().openDirectory({ id })
  // A path that does not exist counts as accepted: it is no file, and the shell is left to deal
  // with it.
  expect([open(''), open(import.meta.filename), open('downloads'), open('/not/there')]).toEqual([false, false, true, true])
  expect(opened).toEqual([import.meta.dirname, '/not/there'])
  // The error for an unknown folder name reaches the caller instead of becoming false.
  expect(() => open('nowhere')).toThrow()
})
