/*
 * Types searches in the construction-market register: people, qualified companies, one company's
 * staff, certificates and credit scores, and whom a tenderer has worked with. Searches answer
 * pages, while the category and score calls answer everything at once. As `Paged` inherits an
 * optional list, a page without rows may have no `list` at all.
 */
import type { Day, Id, Paged, Paging } from '../envelope'

/** Rows of the public construction-market register. */
export interface RegisteredPerson {
  name: string
  company: string
  certificateName: string
  certificateMajor: string
  certificateNo: string
  validityPeriod: Day
}

export interface QualifiedCompany {
  company: string
  qualificationName: string[]
  qualificationLevelCount: number
}

export interface CompanyQualification {
  qualificationType: string
  qualificationName: string
  certificateNo: string
  dateOfIssue: Day
  validityPeriod: Day
  issuingAuthority: string
}

export interface CompanyRegistrar {
  name: string
  /** Masked. */
  idCard: string
  registeredCategory: string
  registeredMajor: string
  certificateNo: string
  dateOfIssue: Day
}

export interface CompanyManager {
  name: string
  certificateCategory: string
  certificateNo: string
  dateOfIssue: Day
  validityPeriod: Day
}

/**
 * Serves both the registrar and the manager call. `name` is the company and is required; a person
 * is searched by `managerName`.
 */
export interface CompanyStaffQuery extends Paging {
  /** The company's full name. */
  name: string
  managerName?: string
  /** A category's `path`. */
  registeredCategory?: string
  certificateNo?: string
}

/**
 * The two `type` calls answer these for a company's name; the chosen `path` then goes into
 * `registeredCategory` of the matching staff query.
 */
export interface StaffCategory {
  path: string
  type: string
}

/**
 * Holds what both kinds of score have in common. `quarter` and `years` are text while the scores
 * and the rank are numbers, so convert them before calculating.
 */
interface CreditScore {
  type: string
  totalScore: number
  rank: number
  usualBehavior: number
  quarter: string
  years: string
}

/** `aa` and `bb` are the same scores that `LandscapingCreditScore` gives by their names. */
export interface HousingCreditScore extends CreditScore {
  /** The score for the performance of contracts. */
  aa: number
  /** The score for quality and safety. */
  bb: number
}

export interface LandscapingCreditScore extends CreditScore {
  contractPerformance: number
  engineeringQualityCredit: number
}

/**
 * The two lists have different row types, so code that treats them alike can rely only on the
 * fields of `CreditScore`.
 */
export interface CreditScores {
  housingMunicipalCreditScoreVo: HousingCreditScore[]
  landscapingCreditScoreVo: LandscapingCreditScore[]
}

/** Money in ten thousands of yuan. */
export interface TendererCooperation {
  buildCorpName: string
  prjNumCnt: number
  /**
   * A value of 350 means 3,500,000 yuan.
   */
  tenderMoneySum: number
}

export interface AgencyCooperation {
  agencyCorpName: string
  /**
   * The project count has another key than `prjNumCnt` in `TendererCooperation`, so a table shared
   * by both needs a column key for each.
   */
  prjNumberTenderee: number
  tenderMoneySum: number
}

export interface MarketServices {
  '/lh-comp/uws/ent/mohurd/search/person': {
    request: Paging & { name?: string, cityCodeList?: string[] }
    reply: Paged<RegisteredPerson>
  }
  '/lh-comp/uws/ent/mohurd/search/qualification/level': {
    request: Paging & { company?: string, cityCodeList?: string[] }
    reply: Paged<QualifiedCompany>
  }
  '/lh-comp/uws/ent/mohurd/search/build/company/detail/qualification/level': {
    /**
     * Asks by id, while the other company detail calls ask by name. A `QualifiedCompany` row has
     * no id, so it can't fill this request alone.
     */
    request: Paging & { entId: Id }
    reply: Paged<CompanyQualification>
  }
  '/lh-comp/uws/ent/mohurd/search/build/company/detail/registrar': { request: CompanyStaffQuery, reply: Paged<CompanyRegistrar> }
  '/lh-comp/uws/ent/mohurd/search/build/company/detail/manager': { request: CompanyStaffQuery, reply: Paged<CompanyManager> }
  '/lh-comp/uws/ent/mohurd/search/build/company/detail/registrar/type': { request: { name: string }, reply: StaffCategory[] }
  '/lh-comp/uws/ent/mohurd/search/build/company/detail/manager/type': { request: { name: string }, reply: StaffCategory[] }
  '/lh-comp/uws/ent/mohurd/search/build/company/detail/credit/score': { request: { name: string }, reply: CreditScores }
  '/lh-comp/uws/mohurd/query_relationship/query_tender_cooperation_build': {
    /**
     * Names the tenderer; the rows answer the builders it worked with, and the agency call below
     * takes the same request.
     */
    request: Paging & { tenderCorpName: string }
    reply: Paged<TendererCooperation>
  }
  '/lh-comp/uws/mohurd/query_relationship/query_tender_cooperation_agent': {
    request: Paging & { tenderCorpName: string }
    reply: Paged<AgencyCooperation>
  }
}
