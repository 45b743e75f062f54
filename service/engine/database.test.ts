/*
 * Checks on a real file in a temporary folder that memory and file still agree after a failed
 * transaction, and that damage shows on opening.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it } from 'vitest'
import { RecordFile, Table } from './database'

const folder = mkdtempSync(join(tmpdir(), 'vuru-database-'))
afterAll(() => rmSync(folder, { recursive: true }))

interface Note { id: number, text: string }

function open() {
  const file = new RecordFile(join(folder, 'records.db'))
  return { file, notes: new Table<Note>(file, 'note', 'id') }
}

it('keeps the same records in memory as in the file, also after the disk was full', () => {
  const { file, notes } = open()
  const save = (id: number, text: string) => file.transaction(() => notes.put({ id, text }))
  save(1, 'first')

  // Ten pages, 40 KB at SQLite's default page size, can't hold the 100,000 characters below: the
  // second write fails, and the patch before it must be undone too.
  file['db'].exec('PRAGMA max_page_count = 10')
  expect(() => file.transaction(() => {
    notes.patch(1, { text: 'changed' })
    notes.put({ id: 2, text: 'x'.repeat(100_000) })
  })).toThrow('full')
  save(3, 'third')

  const kept = [{ id: 1, text: 'first' }, { id: 3, text: 'third' }]
  expect(notes.all()).toEqual(kept)
  file.close()
  const again = open()
  expect(again.notes.all()).toEqual(kept)
  again.file.close()
})

it('refuses a damaged file as soon as it is opened', () => {
  const { file, notes } = open()
  file.transaction(() => notes.put({ id: 4, text: 'x'.repeat(100_000) }))
  file.close()
  const broken = join(folder, 'broken.db')
  // Closing has moved the journal into the file, so this copy holds note 4. The overwritten bytes
  // lie in its long text, which the constructor reads to measure it.
  writeFileSync(broken, readFileSync(join(folder, 'records.db')).fill(0xff, 40_000, 80_000))
  expect(() => new RecordFile(broken)).toThrow('malformed')
})
