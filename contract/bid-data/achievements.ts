/*
 * Describes a company's project records and the calls that search, add, change, read and delete
 * them. A record's images are optional lists, mixed into the record by extension. The record and
 * its filters go into RecordActions, which builds the action paths, and Below then puts these
 * under a company base and a personal base, so both take the same requests.
 */
import type { Day, Id } from '../envelope'
import type { StoredFile } from '../files'
import type { Below, RecordActions } from './families'

/** Empty lists are left out: a list screen shows a label for each that is there. */
export interface AchievementImages {
  /**
   * Check for undefined before reading any of these lists. In a request, Draft turns each into
   * FileRef[].
   */
  engSurveyContractImgList?: StoredFile[]
  engSurveyPreviewImgList?: StoredFile[]
  projAcceptAchieveImgList?: StoredFile[]
  projCertificateHonorImgList?: StoredFile[]
  projConstructPermitImgList?: StoredFile[]
  projContractEntrustImgList?: StoredFile[]
  projDesignContractImgList?: StoredFile[]
  projEndCertifImgList?: StoredFile[]
  projWinBidAnnImgList?: StoredFile[]
  workPlanImgList?: StoredFile[]
}

/** Amounts are in 万元. */
export interface Achievement extends AchievementImages {
  id: Id
  /** 102 construction, 103 supervision, 104 survey, 105 design. */
  buildBidType: number
  projCode: string
  projName: string
  projAddr: string
  performType: string
  performTypeName: string
  buildCompanyName: string
  buildCompanyLineName: string
  buildCompanyPhone: string
  projStartDate: Day
  projEndDate: Day
  /** 1 under construction, 2 not accepted, 3 accepted. */
  projStatus?: number
  projStatusName: string
  projFinishCode: string
  projInvestAmtWan?: number
  projHitBidAmtWan?: number
  projContractAmtWan?: number
  projSettleAmtWan?: number
  projBuildAmtWan?: number
  projBuildAmt?: number
  projActSquare?: number
  projQuality: string
  engCharacterIndex: string
  projBuildScale: string
  engSurveyProjLevel: string
  workPlanWinDate: Day
  /**
   * The id is optional but the name is not, so a manager may be named without a link to a person.
   */
  projManagerPuId?: Id
  projManagerFullname: string
  projTechePuId?: Id
  projTechFullname: string
  projRemark: string
}

export interface AchievementFilters {
  buildBidType?: number | string
  projCode?: string
  projName?: string
  buildCompanyName?: string
  projManagerPuId?: Id
  projTechePuId?: Id
  projStatus?: number | string
  /** A person who was the project's manager or technical lead. */
  puId?: Id
}

export type AchievementActions = RecordActions<'performance', 'entPerformanceInf', Achievement, AchievementFilters>

/**
 * Two bases times five actions give ten paths, such as
 * "/lh-bidctr/uws/bs_inf/ent_performance_inf_mgr" with "/do_performance_add".
 */
export type AchievementServices = Below<
  '/lh-bidctr/uws/bs_inf/ent_performance_inf_mgr' | '/lh-bidctr/uws/pe/pe_performance_inf_mgr',
  AchievementActions
>
