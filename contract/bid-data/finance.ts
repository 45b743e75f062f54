/*
 * Describes yearly finance records and derives their query, add, change, detail and delete calls,
 * for company and personal data alike.
 */
import type { Id } from '../envelope'
import type { StoredFile } from '../files'
import type { Below, RecordActions } from './families'

/** Amounts are in 元. */
export interface FinanceRecord {
  id: Id
  yearNum: string
  revenueAmt?: number
  netAssetsAmt?: number
  /** In percent. */
  liabilitiesRatio?: number
  netProfitAmt?: number
  assetsTotalAmt?: number
  infMemo: string
  attachImgList: StoredFile[]
}

/**
 * The year filter also takes a number, while a record holds its year as text.
 */
export type FinanceActions = RecordActions<'finance', 'entFinanceInf', FinanceRecord, { yearNum?: number | string }>

export type FinanceServices = Below<'/lh-bidctr/uws/ent/ent_finance_inf_mgr' | '/lh-bidctr/uws/pe/pe_finance_inf_mgr', FinanceActions>
