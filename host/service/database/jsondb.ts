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

  getList(name: Name): Entry[] {
    return this.store.get(name)
  }

  setList(name: Name, list: Entry[]): void {
    this.store.set(name, list)
  }

  addTestData(name: Name, entry: Entry): Entry[] {
    const list = [...this.store.get(name), entry]
    this.store.set(name, list)
    return list
  }

  /** Copies the fields onto the first entry with the same key field; nothing when there is none. */
  updateData(name: Name, key: keyof Entry, fields: Partial<Entry>): Entry | undefined {
    const list = this.store.get(name)
    const entry = list.find(each => each[key] === fields[key])
    if (!entry) return undefined
    Object.assign(entry, fields)
    this.store.set(name, list)
    return entry
  }

  /** Newest first. */
  getAllData(name: Name): Entry[] {
    return this.store.get(name).toReversed()
  }
}
