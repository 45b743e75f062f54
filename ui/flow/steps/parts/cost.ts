/*
 * Turns a stored cost record into form values, describes the fields for them and adds up the fees.
 * The fee table drives all of this: its keys name the record's values, the form's fields and the
 * summands, so a fee added there appears in each place. The total is computed apart from the
 * fields and handed to `costFields` as finished text.
 */
import { sumBy } from 'lodash-es'
import type { CostFees, CostForm } from '@/contract/projects/steps'
import { getCostEstimationDetail } from '@/ui/core/api/bid-flow/cost-estimation'
import type { FormField } from '@/ui/kit/form/field'
import type { Step } from '../frame/step'
import TotalCost from './TotalCost.vue'

const fees = { bidEntryFee: '投标报名费', bidFormFee: '标书费', bidBondFee: '保函费', otherFee: '其他费用' }
/**
 * The order of the keys is also the order of the inputs on the page.
 */
const feeNames = Object.keys(fees) as (keyof typeof fees)[]
/**
 * The remark is entered and stored like the fees, but it stays out of `feeNames` and so out of the
 * sum.
 */
const entered = [...feeNames, 'costDesc'] as const

export type Estimate = Pick<CostFees, typeof entered[number]>

/**
 * A fee of 0 is kept, since only null and undefined are replaced.
 */
export const estimateIn = (stored?: Partial<Estimate> | null) =>
  Object.fromEntries(entered.map(name => [name, stored?.[name] ?? ''])) as Partial<Estimate>

/** Adds hundredths, since 0.1 + 0.2 isn't exactly 0.3. */
export const totalOf = (estimate: Partial<Estimate>) =>
  (sumBy(feeNames, fee => Number(estimate[fee]) * 100 || 0) / 100).toFixed(2)

export const costFields = (total?: string): FormField<never>[] => [
  { prop: 'totalFee', label: '测算总费用', type: 'component', component: TotalCost, attrs: { total } },
  ...feeNames.map(fee => ({
    prop: fee, label: fees[fee], type: 'input-number' as const, span: 12, attrs: { append: '元', precision: 2, max: 99_999_999 },
  })),
  { prop: 'costDesc', label: '备注', type: 'textarea', attrs: { maxlength: 1000, showWordLimit: true } },
]

/** The estimate of what a bid costs: what the page that makes it and the one that audits it have in common. */
export const costEstimate = {
  name: '成本测算',
  load: getCostEstimationDetail,
  ownFirst: true,
  // The record and the form name the attachments differently.
  fill: stored => ({ ...estimateIn(stored), attachFileList: stored?.attachFiles ?? [] }),
} satisfies Partial<Step<Awaited<ReturnType<typeof getCostEstimationDetail>>['data'], Omit<CostForm, 'instId'>>>
