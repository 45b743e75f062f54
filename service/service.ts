import { existsSync, mkdirSync, renameSync } from 'node:fs'
import { join } from 'node:path'
import { accountTables } from './accounts/records'
import { bidDataTables } from './bid-data/records'
import { companyTables } from './companies/records'
import { documentTables } from './documents/records'
import { Clock } from './engine/clock'
import { RecordFile } from './engine/database'
import { FileStore } from './engine/files/files'
import { defaults, type Settings } from './engine/settings'
import { platformTables } from './platform/records'
import { projectTables } from './projects/records'
import { tenderTables } from './tenders/records'

/** What every handler works with. */
export interface Service {
  /** Everything that the service keeps lies in it. */
  folder: string
  store: Store
  files: FileStore
  clock: Clock
  settings: Settings
  /** Where clients reach the gateway, without a slash at the end. */
  address: () => string
  nextId: () => number
  transaction: <Result>(work: () => Result) => Result
  close: () => void
}

export type Store = ReturnType<typeof tables>

function tables(file: RecordFile) {
  return {
    ...accountTables(file),
    ...companyTables(file),
    ...platformTables(file),
    ...tenderTables(file),
    ...projectTables(file),
    ...documentTables(file),
    ...bidDataTables(file),
  }
}

export async function openService(folder: string, address: () => string, changed: Partial<Settings> = {}): Promise<Service> {
  mkdirSync(folder, { recursive: true })
  const settings = { ...defaults, ...changed }
  const { file, store } = openStore(folder)
  const files = new FileStore(join(folder, 'files'), file, store.files, settings, address)
  return {
    folder, store, files, settings, address,
    clock: new Clock(),
    nextId: () => file.nextId(),
    transaction: work => file.transaction(work),
    close: () => file.close(),
  }
}

/** A broken data file is set aside, so that the service starts and nothing of it is lost. The stored files go along: new ones would take their numbers. */
function openStore(folder: string) {
  const path = join(folder, 'records.db')
  let file: RecordFile | undefined
  try {
    file = new RecordFile(path)
    return { file, store: tables(file) }
  } catch (error) {
    file?.close()
    if (!isBroken(error)) throw error
    const mark = `.broken-${Date.now()}`
    // The journal goes along: left behind, it would be played into the new file.
    for (const name of ['files', 'records.db', 'records.db-wal', 'records.db-shm']) {
      const part = join(folder, name)
      if (existsSync(part)) renameSync(part, join(folder, name.replace(/^files|^records\.db/, `$&${mark}`)))
    }
    console.error(`[service] The data file can't be read and was set aside with the stored files: ${path}${mark}`, error)
    file = new RecordFile(path)
    return { file, store: tables(file) }
  }
}

/** Whether the file itself is no database, or its records can't be read. A full disk, a lock or a missing right say nothing about it. */
function isBroken(error: unknown): boolean {
  const { code = '' } = error as { code?: string }
  return error instanceof SyntaxError || /^SQLITE_(NOTADB|CORRUPT)/.test(code)
}
