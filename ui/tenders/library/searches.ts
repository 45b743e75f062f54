import type { Paged, Paging, ResponseEnvelope } from '@/contract/envelope'
import type { RegisteredPerson, QualifiedCompany } from '@/contract/platform/market'
import type { CentreRow } from '@/contract/tenders/centres'
import type { MarketEnterpriseRow } from '@/contract/tenders/enterprises'
import type { BidNotice } from '@/contract/tenders/notices'
import { enterpriseQualification, searchPerson } from '@/ui/core/api/market'
import { checkCenter, checkCompany, getTencentList } from '@/ui/core/api/tenders'

/** What each search finds. */
export interface Found {
  bid: BidNotice
  enterprise: MarketEnterpriseRow
  center: CentreRow
  personnel: RegisteredPerson
  qualification: QualifiedCompany
}

export type SearchType = keyof Found

export interface Search<Row> {
  label: string
  request: (question: Paging) => Promise<ResponseEnvelope<Paged<Row>>>
  /** The name under which the keyword is sent. */
  keyword: string
}

export const searches: { [Type in SearchType]: Search<Found[Type]> } = {
  bid: { label: '找公告', request: getTencentList, keyword: 'projName' },
  enterprise: { label: '查企业', request: checkCompany, keyword: 'companyName' },
  center: { label: '查平台', request: checkCenter, keyword: 'centerName' },
  personnel: { label: '查人员', request: searchPerson, keyword: 'name' },
  qualification: { label: '查资质', request: enterpriseQualification, keyword: 'company' },
}
