import { mapValues } from 'lodash-es'
import type { Component } from 'vue'
import type { FillData, PersonnelEntry } from '@/contract/documents/fill-data'
import AchievementBlock from './achievements/AchievementBlock.vue'
import BidderInfo from './bidder/BidderInfo.vue'
import BidSecurity from './bidder/BidSecurity.vue'
import CertificateBlock from './certificates/CertificateBlock.vue'
import FinanceBlock from './finance/FinanceBlock.vue'
import PersonnelBlock from './personnel/PersonnelBlock.vue'

/** A section of the form for the data that a bid is filled with. */
export interface Block {
  title: string
  /** Reads and writes the fields in `useDataFill().fill`. */
  component: Component
  /** Reads this section's fields from the stored data, with empty values for those that are missing. Fields that no section reads aren't saved. */
  take: (stored: Partial<FillData>) => Partial<FillData>
  /** Fields that don't count for how complete the bid's data is. */
  uncounted?: (keyof FillData)[]
}

/** Adds the lists that a stored person may lack, as empty ones. */
const complete = (people: PersonnelEntry[]) =>
  people.map(person => ({ ...person, certId: person.certId ?? [], personPerformanceList: person.personPerformanceList ?? [] }))

/** The sections of the form, from top to bottom. */
export const blocks: Block[] = [
  {
    title: '投标人信息',
    component: BidderInfo,
    take: ({ principalPuId = '', docTime = '', isBidder = false }) => ({ principalPuId, docTime, isBidder }),
  },
  {
    title: '投标保证金/保函',
    component: BidSecurity,
    take: ({ bidBondType, guaranteeAmount, bidBondFile = {} }) => ({ bidBondType: bidBondType || '1', guaranteeAmount, bidBondFile }),
  },
  {
    title: '项目人员',
    component: PersonnelBlock,
    take: ({ projHeadUser = [], technologyHeadUser = [], constructionProjHeadUser = [], designProjHeadUser = [], projUser = [] }) => ({
      ...mapValues({ projHeadUser, technologyHeadUser, constructionProjHeadUser, designProjHeadUser, projUser }, complete),
      supervisionEngineer: [], investigationProjHead: [],
    }),
    uncounted: ['technologyHeadUser', 'supervisionEngineer', 'investigationProjHead'],
  },
  {
    title: '企业业绩',
    component: AchievementBlock,
    take: ({ entPerformanceList = [] }) => ({ entPerformanceList: entPerformanceList.map(entry => ({ ...entry, attachmentList: entry.attachmentList ?? [] })) }),
  },
  {
    title: '企业证书',
    component: CertificateBlock,
    take: ({ qualifCertList = [], honorCertList = [], creditCertList = [], otherCertList = [] }) => ({
      qualifCertList, honorCertList, creditCertList, otherCertList,
    }),
  },
  {
    title: '财务资料',
    component: FinanceBlock,
    take: ({ financeList = [] }) => ({ financeList }),
  },
]
