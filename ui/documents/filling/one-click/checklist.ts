import type { FillData } from '@/contract/documents/fill-data'
import { isFilled } from '../isFilled'

/** What the dialog lists as data to be filled in, and whether the bid has it. */
export const checklist: { label: string, isThere: (fill: Partial<FillData>) => boolean }[] = [
  { label: '投标人信息', isThere: () => true },
  { label: '投标保证金', isThere: fill => isFilled(fill.guaranteeAmount) && isFilled(fill.bidBondFile) },
  { label: '项目人员', isThere: fill => [fill.projHeadUser, fill.constructionProjHeadUser, fill.designProjHeadUser, fill.projUser].some(isFilled) },
  { label: '企业业绩', isThere: fill => isFilled(fill.entPerformanceList) },
  { label: '资质证书', isThere: fill => isFilled(fill.qualifCertList) },
  { label: '荣誉证书', isThere: fill => isFilled(fill.honorCertList) },
  { label: '其他证书', isThere: fill => isFilled(fill.otherCertList) },
  { label: '财务信息', isThere: fill => isFilled(fill.financeList) },
]
