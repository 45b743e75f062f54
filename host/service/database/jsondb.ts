import type { DownloadRecord } from '@/contract/host'
import { JsonStore } from '../../framework/json-store'
import { Component } from '../../framework/registry'

interface Lists {
  download_record: DownloadRecord[]
}

type Name = keyof Lists
type Entry = Lists[Name][number]

/** The lists of the `cache` store, each in the order in which its entries were made. */
export class StorageService extends Component {
  private readonly store = new JsonStore<Lists>('cache', { download_record: [] })

  /** The list's entries, without whatever else a damaged file may hold. */
  getList(name: Name): Entry[] {
    const list: unknown = this.store.get(name)
    return Array.isArray(list) ? list.filter(isEntry) : []
  }

  setList(name: Name, list: Entry[]): void {
    this.store.set(name, list)
  }

  /** Writes a list that changes all the time to its file only once a second. */
  setListSoon(name: Name, list: Entry[]): void {
    this.store.setSoon(name, list)
  }

  addTestData(name: Name, entry: Entry): Entry[] {
    if (!isEntry(entry)) throw new Error(`no entry for ${name}`)
    const list = [...this.getList(name), entry]
    this.setList(name, list)
    return list
  }

  /** Copies the fields onto the first entry that has the same value for the key. Without one, nothing changes. */
  updateData(name: Name, key: keyof Entry, fields: Partial<Entry>): Entry | undefined {
    const list = this.getList(name)
    const entry = list.find(each => each[key] === fields[key])
    if (!entry) return undefined
    Object.assign(entry, fields)
    this.setList(name, list)
    return entry
  }

  /** All entries, the newest first. */
  getAllData(name: Name): Entry[] {
    return this.getList(name).toReversed()
  }
}

function isEntry(value: unknown): value is Entry {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}
