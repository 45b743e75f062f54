import type { Paged, Paging } from '@/contract/envelope'
import { found } from '../engine/answers'
import type { Stored, Table } from '../engine/database'
import type { Incoming, SignedIn } from '../engine/gateway'
import { page } from '../engine/lists'
import { ids } from '../engine/read'
import type { Service, Store } from '../service'
import type { Edition } from './editions'
import type { Owned } from './records'

/** A kind of company data, such as persons or honours. */
export interface Family<Data> {
  table: (store: Store) => Table<Owned<Data>>
  /** The word for all of its records, and the name of a single one. */
  noun: string
  name: (data: Data) => string
}

type Asking = SignedIn & { request: { readonly entId?: unknown } }

/** The records of one kind as callers of one edition reach them: whatever isn't theirs counts as missing. */
export class Shelf<Data extends object> {
  constructor(private readonly family: Family<Data>, private readonly edition: Edition) {}

  /** Newest first. */
  all(call: Asking): Stored<Owned<Data>>[] {
    const entId = this.edition.place(call, call.request.entId)
    return this.family.table(call.store).filter(row => row.entId === entId).reverse()
  }

  /** A page of the records that match a search. Records asked for by their ids come all at once. */
  page<Row>(
    call: Asking & { request: Incoming<Paging & { idList?: unknown }> },
    fits: (data: Data) => boolean,
    show: (service: Service, row: Stored<Owned<Data>>) => Row,
  ): Paged<Row> {
    const chosen = new Set(ids(call.request.idList))
    const rows = this.all(call).filter(({ id, data }) => (!chosen.size || chosen.has(String(id))) && fits(data))
    return page(rows, call.request, row => show(call, row), chosen.size ? Infinity : 10)
  }

  get(call: SignedIn, id: unknown): Stored<Owned<Data>> {
    const row = this.family.table(call.store).get(id)
    return found(row && this.edition.sees(call, row.entId) && row)
  }

  add(call: Asking, data: Data, entId = this.edition.place(call, call.request.entId)): void {
    this.edition.change(call, `新增${this.family.noun}`, this.family.name(data))
    this.family.table(call.store).put({ id: call.nextId(), entId, data })
  }

  /** Replaces the fields given. */
  change(call: SignedIn, id: unknown, fields: Partial<Data>): void {
    const row = this.get(call, id)
    const data = { ...row.data, ...fields }
    this.edition.change(call, `修改${this.family.noun}`, this.family.name(data))
    this.family.table(call.store).patch(row.id, { data })
  }

  /** Removes all the records sent or, when one is missing, none. */
  remove(call: SignedIn, sent: unknown): Stored<Owned<Data>>[] {
    const rows = ids(sent).map(id => this.get(call, id))
    for (const { id, data } of rows) {
      this.edition.change(call, `删除${this.family.noun}`, this.family.name(data))
      this.family.table(call.store).remove(id)
    }
    return rows
  }
}
