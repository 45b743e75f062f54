import { defineAsyncComponent, type Component } from 'vue'
import type { Paged, Paging, ResponseEnvelope } from '@/contract/envelope'
import type { QualifiedCompany, RegisteredPerson } from '@/contract/platform/market'
import type { CentreRow } from '@/contract/tenders/centres'
import type { MarketEnterpriseRow } from '@/contract/tenders/enterprises'
import type { BidNotice } from '@/contract/tenders/notices'
import { enterpriseQualification, searchPerson } from '@/ui/core/api/market'
import { checkCenter, checkCompany, getTencentList } from '@/ui/core/api/tenders'
import type { CriterionName } from './criteria/useCriteria'

/** What each kind of search finds. */
export interface Found {
  bid: BidNotice
  enterprise: MarketEnterpriseRow
  center: CentreRow
  personnel: RegisteredPerson
  qualification: QualifiedCompany
}

export type SearchType = keyof Found

/** The service's names for what a search sends. A range has two, for its ends. */
interface Names<Field> {
  keyword: Field
  /** The filters that this search uses. */
  criteria: Partial<Record<CriterionName, Field | [Field, Field]>>
}

interface More {
  label: string
  wall: Component
  /** The results are a table, which says by itself when it is empty. Such a search makes no suggestions, and what is typed isn't added to the history. */
  table?: true
}

export interface Search<Row> extends Names<string>, More {
  request: (question: Paging & Record<string, unknown>) => Promise<ResponseEnvelope<Paged<Row>>>
}

/** Defines a search. Its type allows only names that the request knows. */
function search<Question extends Paging, Row>(
  request: (question?: Question) => Promise<ResponseEnvelope<Paged<Row>>>,
  more: More & Names<keyof Question & string>,
): Search<Row> {
  return { request: question => request(question as Question), ...more }
}

export const searches: { [Type in SearchType]: Search<Found[Type]> } = {
  bid: search(getTencentList, {
    label: '找公告',
    keyword: 'projName',
    criteria: {
      releaseTime: ['noticeTimeStart', 'noticeTimeEnd'],
      location: 'bidOpenAddrRegionCodeList',
      project: 'projTypeList',
      budget: ['bidBudgetStart', 'bidBudgetEnd'],
      openTime: ['bidOpenTimeStart', 'bidOpenTimeEnd'],
      contact: 'existContact',
      attachment: 'existAttachment',
      scope: 'searchScope',
      match: 'searchType',
    },
    wall: defineAsyncComponent(() => import('../results/BidWall.vue')),
  }),
  enterprise: search(checkCompany, {
    label: '查企业',
    keyword: 'companyName',
    criteria: { location: 'cityCodeList', capital: ['capiAmtStrat', 'capiAmtEnd'] },
    wall: defineAsyncComponent(() => import('../results/EnterpriseWall.vue')),
  }),
  center: search(checkCenter, {
    label: '查平台',
    keyword: 'centerName',
    criteria: { location: 'cityCodeList' },
    wall: defineAsyncComponent(() => import('../results/CenterWall.vue')),
  }),
  personnel: search(searchPerson, {
    label: '查人员',
    keyword: 'name',
    criteria: { location: 'cityCodeList' },
    wall: defineAsyncComponent(() => import('../results/PersonnelWall.vue')),
    table: true,
  }),
  qualification: search(enterpriseQualification, {
    label: '查资质',
    keyword: 'company',
    criteria: { location: 'cityCodeList' },
    wall: defineAsyncComponent(() => import('../results/QualificationWall.vue')),
    table: true,
  }),
}
