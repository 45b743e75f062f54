import type { Day } from '@/contract/envelope'
import type { CompanyQualification, HousingCreditScore, LandscapingCreditScore } from '@/contract/platform/market'

/** Each of these records belongs to a company of the market, by its `entId`. */
export interface MarketPerson {
  personId: number
  entId: number
  kind: 'registrar' | 'manager'
  name: string
  /** Masked. */
  idCard: string
  category: string
  /** What a search for the category sends. */
  categoryPath: string
  major: string
  certificateNo: string
  dateOfIssue: Day
  validityPeriod: Day
}

export interface MarketQualification extends CompanyQualification {
  qualificationId: number
  entId: number
}

export interface MarketCredit {
  entId: number
  housing: HousingCreditScore[]
  landscaping: LandscapingCreditScore[]
}
