import type { DateTime } from '@/contract/envelope'
import type { Guarantee, NoticeType } from '@/contract/tenders/notices'
import type { RobotRule } from '@/contract/tenders/robot'
import { Table, type RecordFile } from '../engine/database'

/** A project that is put out to tender, with everything published about it. */
export interface TenderSection {
  projSecId: number
  projName: string
  projCode: string
  ownerName: string
  ownerLinkName: string
  /** Free text with numbers and names. */
  ownerLinkPhone: string
  agencyName: string
  regionCode: string
  /** A value of "projBuildType". */
  projType: string
  /** Amounts are in 万元. */
  bidBudget?: number
  bidTendDeposit?: number
  bidAwardAmt?: number
  bidApplyTimeEnd?: DateTime
  bidOpenTime?: DateTime
  bidTendDepositEndTime?: DateTime
  guarantees: Guarantee[]
  tradeCenterCode: string
  /** The market enterprise that won. */
  winnerEntId?: number
  takenDown?: boolean
  requirements: Requirement[]
  /** In the order of their publication; the first is the tender notice. */
  notices: TenderNotice[]
}

export interface TenderNotice {
  noticeId: number
  noticeType: NoticeType
  /** Until that time, the notice counts as not there. */
  noticeTime: DateTime
  dataMtime: DateTime
  html: string
  /** The trading centre has published the notice on its own site, too. */
  hasSource: boolean
  fileIds: number[]
}

/** Qualification levels of one kind that the tender asks for. */
export interface Requirement {
  qualifTypeName: string
  levels: { infCode: string, name: string }[]
}

export interface TradeCentre {
  centerCode: string
  centerName: string
  picture?: number
  regionCode: string
  centerDesc: string
  marketBodyNum: number
  /** Followers who use other clients. */
  baseFollow: number
}

/** A company of the public construction-market register. */
export interface MarketEnterprise {
  entId: number
  companyName: string
  subCompanyName: string
  legalPerson: string
  typeName: string
  creditCode: string
  /** In 万元. */
  capiAmt: number
  tel: string
  zipCode: string
  address: string
  regionCode: string
}

export interface Robot {
  userId: number
  rule: RobotRule
  /** Whether a rule has been saved. */
  configured: boolean
  pausedAt: DateTime
}

export function tenderTables(file: RecordFile) {
  return {
    sections: new Table<TenderSection>(file, 'section', 'projSecId'),
    centres: new Table<TradeCentre>(file, 'centre', 'centerCode'),
    marketEnterprises: new Table<MarketEnterprise>(file, 'marketEnterprise', 'entId'),
    robots: new Table<Robot>(file, 'robot', 'userId'),
  }
}
