import { headCells, type HeadCell } from '@/ui/flow/head-cells'

const { creator, code, budget, city, notice, owner, ownerLink, ownerPhone, qualifications } = headCells

/** The facts in the head of a project in the personal edition, column by column. */
export const personalCells: HeadCell[][] = [
  [creator, { label: '投标企业资料', prop: 'enterpriseAlias' }, code, { ...budget, label: '项目预算' }],
  [city, notice, owner, ownerLink],
  [ownerPhone, qualifications],
]
