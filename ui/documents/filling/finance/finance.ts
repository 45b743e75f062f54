/*
 * Describes the bidder's yearly finance records to the record picker: the columns, the request for
 * the rows, and the id as all that a bid stores about a picked record.
 */
import { h } from 'vue'
import type { FinanceRecord } from '@/contract/bid-data/finance'
import type { Id } from '@/contract/envelope'
import { entFinanceList } from '@/ui/enterprise-data/requests'
import ItemTag from '../parts/ItemTag.vue'
import type { RecordColumn, RecordSource } from '../records/source'

/**
 * However many attachments a record has, its cell shows a single tag.
 */
const columns: RecordColumn<FinanceRecord>[] = [
  { label: '年度', prop: 'yearNum', attrs: { width: 80 } },
  { label: '营业收入金额（元）', prop: 'revenueAmt' },
  { label: '净资产（元）', prop: 'netAssetsAmt' },
  { label: '资产负债率（%）', prop: 'liabilitiesRatio' },
  { label: '净利润金额（元）', prop: 'netProfitAmt' },
  { label: '资产总额（元）', prop: 'assetsTotalAmt' },
  { label: '附件', prop: 'attachImgList', attrs: { width: 104 }, cell: ({ row }) => row.attachImgList?.length ? h(ItemTag, { label: '财务附件' }) : undefined },
]

export const finance: RecordSource<FinanceRecord, Id> = {
  title: '财务资料',
  // The picker and the table of picked records get the same array, as no column depends on the
  // arguments.
  columns: () => columns,
  ask: entFinanceList,
  idOf: id => id,
  entryOf: ({ id }) => id,
  edit: { label: '编辑财务资料', page: 'financeInfo', stays: true },
}
