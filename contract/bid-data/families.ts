import type { Id, Nothing, Paged, Paging } from '../envelope'
import type { FileRef, StoredFile } from '../files'

/** The same actions below each base: the company's own records, and those of a data folder in the personal edition. */
export type Below<Base extends string, Actions> = {
  [Action in keyof Actions & string as `${Base}${Action}`]: Actions[Action]
}

/** Personal requests name the data folder; the company's send none. */
export interface InFolder {
  entId?: Id
}

/** What a form sends of a record: empty fields as null or not at all, and of files only what the service needs to find them. */
export type Draft<Record> = { [Field in keyof Record]?: Sent<Exclude<Record[Field], undefined>> | null }

type Sent<Value> = Value extends StoredFile[] ? FileRef[] : Value extends FileRef ? FileRef : Value

/** What all kinds of company data have in common; `Noun` is the kind's word in the paths, `Key` the record's name in a request. */
export type RecordActions<Noun extends string, Key extends string, Row, Filters> = {
  [Action in `/do_${Noun}_query`]: { request: Paging & InFolder & Filters & { idList?: Id[] }, reply: Paged<Row> }
} & {
  [Action in `/do_${Noun}_add`]: { request: InFolder & { [Name in Key]: Draft<Row> }, reply: Nothing }
} & {
  [Action in `/do_${Noun}_mdf`]: { request: InFolder & { id: Id } & { [Name in Key]: Draft<Row> }, reply: Nothing }
} & {
  [Action in `/do_${Noun}_getdtl`]: { request: { id: Id }, reply: Row }
} & {
  [Action in `/do_${Noun}_del`]: { request: { idList: Id[] }, reply: Nothing }
}
