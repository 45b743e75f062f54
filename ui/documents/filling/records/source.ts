import type { VNodeChild } from 'vue'
import type { Id, Paged, Paging, ResponseEnvelope } from '@/contract/envelope'
import type { Folder } from '@/ui/enterprise-data/family'
import type { TableField } from '@/ui/kit/table/fields'
import type { EditPage } from '../useDataFill'

export interface RecordColumn<Row extends object, Entry = unknown> extends TableField<Row, keyof Entry & string> {
  /** Draws a cell that is more than text. `entry` is what the bid's data stores about the record, or would if it were picked. */
  cell?(scope: { row: Row, entry: Entry }): VNodeChild
}

/** `entry` is what would be stored about a record, with the user's changes; `offered` is the same without them. */
export interface Draft<Entry> {
  entry: Entry
  offered?: Entry
}

/**
 * Records of the bidder from which the user picks some for a bid. A `Row` is the full record, an `Entry` what the bid's
 * data stores about a picked one. Where all records are of one kind, `kind` is left out.
 */
export interface RecordSource<Row extends object, Entry> {
  /** The picker's title. */
  title: string
  /** The picker's tabs. */
  kinds?: { label: string, value: number }[]
  /** Tells to which tab a record belongs, where one field of the bid's data holds the records of all tabs. */
  kindOf?(row: Row): number
  /** The picker doesn't number its rows. */
  unnumbered?: boolean
  /** The columns of the picker, or of the table of picked records. */
  columns(kind: number | undefined, picking: boolean): RecordColumn<Row, Entry>[]
  ask(folder: Folder, question: Paging & { idList?: Id[] }, kind?: number): Promise<ResponseEnvelope<Paged<Row>>>
  idOf(entry: Entry): Id
  /** What is stored about a record when it is picked and nothing in it is changed. */
  entryOf(row: Row): Entry
  /** The picker's button to the page where the records are edited. It closes the picker, unless `stays` is set. */
  edit: { label: string, page: EditPage, stays?: boolean }
}
