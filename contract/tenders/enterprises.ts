/*
 * Describes how enterprises of the market are searched, looked up and followed. Rows and detail
 * share the unexported `MarketEnterprise`, so a field added there appears in both. The detail is
 * asked for by `name`, whereas following takes one or several `entId`.
 */
import type { Id, Nothing, Paged, Paging } from '../envelope'

interface MarketEnterprise {
  entId: Id
  legalPerson: string
  typeName: string
  creditCode: string
  /** In 万元. */
  capiAmt: number
  tel: string
  zipCode: string
  address: string
  provinceName: string
  cityName: string
  ifFollow: boolean
}

export interface MarketEnterpriseRow extends MarketEnterprise {
  companyName: string
  subCompanyName: string
  hisBidInviteNum: number
  hisBidAwareNum: number
}

/**
 * Not interchangeable with a row: the names stand in `company` and `subCompany` here, in
 * `companyName` and `subCompanyName` there.
 */
export interface MarketEnterpriseDetail extends MarketEnterprise {
  company: string
  subCompany: string
}

export interface EnterpriseSearch extends Paging {
  companyName?: string
  cityCodeList?: string | string[]
  capiAmtStrat?: number | string
  capiAmtEnd?: number | string
  projName?: string
  centerName?: string
}

export interface MarketEnterpriseServices {
  '/lh-bidctr/pws/mohurd/search/company': { request: EnterpriseSearch, reply: Paged<MarketEnterpriseRow> }
  '/lh-bidctr/uws/mohurd/search/company/detail': { request: { name: string }, reply: MarketEnterpriseDetail }
  '/lh-bidctr/uws/ent/follow': { request: { entId: Id | Id[], dataStatus: number }, reply: Nothing }
}
