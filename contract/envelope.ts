/** Keys that stand at the top of every request body; all others travel in `data`. */
export interface Paging {
  pageNum?: number
  pageSize?: number
  pageNeedCount?: boolean
  sortField?: string
  sortOrder?: string
  funName?: string
  funPath?: string
}

/** A service may leave the list out when nothing is in it. */
export interface Listing<Row> {
  list?: Row[] | null
}

export interface Paged<Row> extends Listing<Row> {
  total: number
}

/** A list with tabs also counts every tab, with the same search values. */
export interface TabbedPage<Row> extends Paged<Row> {
  tabsTotal: TabTotal[]
}

export interface TabTotal {
  listType: number
  total: number
}

export interface ResponseEnvelope<Data = unknown> {
  code: number
  message: string
  data: Data
}

/** Ids are numbers; those that were read from a page's address are the same digits as text. */
export type Id = number | string

/** Local time, "YYYY-MM-DD HH:mm:ss". */
export type DateTime = string

/** "YYYY-MM-DD" */
export type Day = string

/** A request or a reply that carries nothing of its own. */
export type Nothing = Record<string, never>
