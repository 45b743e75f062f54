import type { TableColumnCtx } from 'element-plus'
import { get, isEmpty, isNumber } from 'lodash-es'
import type { QualificationNeed } from '@/contract/projects/project'

/** At most one column of each of these stands in a table. */
export const structuralTypes = ['expand', 'index', 'selection', 'button'] as const

/** Columns whose cells are more than text. */
const drawnTypes = ['button', 'multiline', 'ctfStatus', 'state', 'avatarwithname', 'projectavatarwithname', 'countdown', 'tips'] as const

export type TableColumnType = typeof structuralTypes[number] | typeof drawnTypes[number] | 'units' | 'slot'

/** A key of the row, or of a record in it: "headImg.srcImgUrl". */
type KeyOf<Row> = Row extends object ? { [Key in keyof Row & string]: Key | `${Key}.${MemberOf<Row[Key]>}` }[keyof Row & string] : never
type MemberOf<Value> = Value extends unknown[] ? never : Value extends object ? keyof Value & string : never

/** A column. Screens keep a list of them; the table never changes it. `Drawn` are names of columns that the screen draws itself and that are no keys of the row. */
export interface TableField<Row extends object = object, Drawn extends string = never> {
  /** Without a type the column shows the value as text. */
  type?: TableColumnType
  /** The row's key, the key sent for sorting, and the column's name in the column settings. */
  prop?: KeyOf<Row> | Drawn
  label?: string
  /** Settings of the standard control's column, such as `fixed`, `width` or `sortable: 'custom'`. */
  attrs?: Partial<TableColumnCtx>
  hidden?: boolean | (() => boolean)
  permission?: unknown
  /** Returns what the column shows and tests instead of the row's value. */
  outputFormat?(value: unknown, row: Row): unknown
  /** Whether the column settings open from this column's header. */
  columnFilter?: boolean
  /** A hint on the header. */
  tip?: string
  /** Marks the hint with a warning instead of an "i". */
  tipIcon?: boolean
  buttons?: TableButton<Row>[]
  /** For a "multiline" column whose names are no links. */
  leadsNowhere?: boolean
  /** The row's key that holds the picture of an avatar column. */
  imgurl?: KeyOf<Row>
  /** Width of the index column. */
  width?: number
}

export interface TableButton<Row extends object = object> {
  label: string
  /** What `handle-button` reports. */
  handle: string
  /** Filled, or outlined when `plain`; "text" looks like a link. */
  type?: 'text' | 'default' | 'primary' | 'danger'
  size?: 'small' | 'normal'
  plain?: boolean
  /** Underlines the label. */
  line?: boolean
  hidden?: boolean | ((row: Row) => boolean)
  permission?: unknown
}

/** The fields of a row that some column types read besides their own value. */
export interface MarkedRow {
  projSource?: number
  bidNoticeSrcUrl?: string | null
  qualifVo?: QualificationNeed[] | null
  stepStatus?: number
  ctfStatus?: number
}

export function isStructural({ type }: { type?: TableColumnType }): boolean {
  return structuralTypes.some(each => each === type)
}

export function isDrawn({ type }: { type?: TableColumnType }): boolean {
  return drawnTypes.some(each => each === type)
}

export function valueOf<Row extends object>(field: TableField<Row, string>, row: Row): unknown {
  const value: unknown = field.prop ? get(row, field.prop) : undefined
  return field.outputFormat ? field.outputFormat(value, row) : value
}

/** 0 is a value; a missing one, an empty text and an empty list are shown as "-". */
export function orDash(value: unknown): string {
  return !isNumber(value) && typeof value !== 'boolean' && isEmpty(value) ? '-' : String(value)
}

/** A project entered by hand has no notice that its name could lead to. */
export function hasNotice(row: MarkedRow): boolean {
  return row.projSource !== 2 || !!row.bidNoticeSrcUrl
}

/** One qualification is enough to say that the company meets a tender's needs. */
export function meetsAny(needs?: QualificationNeed[] | null): boolean {
  return !!needs?.some(group => group.list.some(need => need.match))
}
