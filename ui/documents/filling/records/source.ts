import type { VNodeChild } from 'vue'
import type { Id, Paged, Paging, ResponseEnvelope } from '@/contract/envelope'
import type { Folder } from '@/ui/enterprise-data/family'
import type { TableField } from '@/ui/kit/table/fields'
import type { EditPage } from '../useDataFill'

export interface RecordColumn<Row extends object, Entry = unknown> extends TableField<Row, keyof Entry & string> {
  /** Draws what is more than text. The entry is what the bid's data holds of the record, or will once it is picked. */
  cell?(scope: { row: Row, entry: Entry }): VNodeChild
}

/** The entry that a record has in a picker, or would have, and what the record itself brought along when it was last seen. */
export interface Draft<Entry> {
  entry: Entry
  offered?: Entry
}

/**
 * Records of the bidder from which a bid picks some. An entry is what the bid's data holds of a picked one. Where all
 * records are of one kind, `kind` is left out.
 */
export interface RecordSource<Row extends object, Entry> {
  /** Of the picker. */
  title: string
  /** Its tabs. */
  kinds?: { label: string, value: number }[]
  /** The tab of a record, where one field of the bid's data holds those of all tabs. */
  kindOf?(row: Row): number
  /** The picker doesn't number its rows. */
  unnumbered?: boolean
  /** For the picker, or for the records that are chosen. */
  columns(kind: number | undefined, picking: boolean): RecordColumn<Row, Entry>[]
  ask(folder: Folder, question: Paging & { idList?: Id[] }, kind?: number): Promise<ResponseEnvelope<Paged<Row>>>
  idOf(entry: Entry): Id
  /** What a record brings along when it is picked. */
  entryOf(row: Row): Entry
  /** The way to where the records are kept. The picker closes with it, unless it `stays`. */
  edit: { label: string, page: EditPage, stays?: boolean }
}
