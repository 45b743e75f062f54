import { headCells, type HeadCell } from '@/ui/flow/head-cells'

const { creator, code, budget, city, notice, owner, ownerLink, ownerPhone, qualifications } = headCells

/** What the head of a personal project tells, column by column. */
export const personalCells: HeadCell[][] = [
  [creator, { label: '投标企业资料', prop: 'enterpriseAlias' }, code, { ...budget, label: '项目预算' }],
  [city, notice, owner, ownerLink],
  [ownerPhone, qualifications],
]
