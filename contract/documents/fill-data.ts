import type { DateTime, Id } from '../envelope'
import type { FileRef } from '../files'

/** A person in one role of the bid, and which of the person's papers go into it. */
export interface PersonnelEntry {
  puId: Id
  certId: Id[]
  socialInsurance: boolean
  contracts: boolean
  personPerformanceList: Id[]
}

export interface PerformanceEntry {
  perfId: Id
  /** Names of the achievement's image lists. */
  attachmentList: string[]
}

/** What the documents of a project are filled with: picked from the bidder's own records. */
export interface FillData {
  principalPuId: Id
  docTime: DateTime
  isBidder: boolean
  /** "1" letter of guarantee, "2" deposit. */
  bidBondType: string
  /** In yuan. */
  guaranteeAmount?: number
  bidBondFile: FileRef
  projHeadUser: PersonnelEntry[]
  technologyHeadUser: PersonnelEntry[]
  constructionProjHeadUser: PersonnelEntry[]
  designProjHeadUser: PersonnelEntry[]
  projUser: PersonnelEntry[]
  supervisionEngineer: PersonnelEntry[]
  investigationProjHead: PersonnelEntry[]
  entPerformanceList: PerformanceEntry[]
  qualifCertList: Id[]
  honorCertList: Id[]
  creditCertList: Id[]
  otherCertList: Id[]
  financeList: Id[]
}
