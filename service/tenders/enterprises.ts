/*
 * Answers the search for companies on the market, the detail of one company and following it.
 * Search and detail share `facts` for the common fields, which include whether the caller follows
 * the company. The search adds how many tenders each company invited and how many it won, both
 * counted from the sections' notices at the time of the call.
 */
import { countBy } from 'lodash-es'
import type { MarketEnterpriseServices } from '@/contract/tenders/enterprises'
import type { Viewer } from '../accounts/tokens'
import { found } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers } from '../engine/gateway'
import { contains, page } from '../engine/lists'
import { ids, number, text } from '../engine/read'
import { follows } from '../platform/marks'
import { provinceOf, regionFilter, regionName } from '../platform/reference/regions'
import type { Service } from '../service'
import type { MarketEnterprise } from './records'
import { awards, published } from './sections'

export const enterprises: Handlers<keyof MarketEnterpriseServices> = {
  '/lh-bidctr/pws/mohurd/search/company': (call) => {
    const { request, store } = call
    const inRegion = regionFilter(request.cityCodeList)
    // A missing bound becomes an infinity, so the comparison below needs no special case. Both
    // ends are inclusive: with only `capiAmtStrat` 500, a company with exactly 500 still matches.
    const [least, most] = [number(request.capiAmtStrat) ?? -Infinity, number(request.capiAmtEnd) ?? Infinity]
    const rows = store.marketEnterprises.filter(({ companyName, capiAmt, regionCode }) =>
      contains(companyName, request.companyName) && capiAmt >= least && capiAmt <= most && inRegion(regionCode))
    // Both counts are made once for the whole request, and rows only look themselves up.
    const won = countBy(awards(call), 'winnerEntId')
    // Wins are keyed by the winner's id, but invitations by the owner's name, so a company's
    // invitations are found only while `ownerName` equals its `companyName` exactly.
    const invited = countBy(published(call).filter(({ notice }) => notice.noticeType === '3'), ({ section }) => section.ownerName)
    return page(rows, request, enterprise => ({
      ...facts(call, enterprise),
      companyName: enterprise.companyName,
      subCompanyName: enterprise.subCompanyName,
      hisBidInviteNum: invited[enterprise.companyName] ?? 0,
      hisBidAwareNum: won[enterprise.entId] ?? 0,
    }), 10)
  },

  '/lh-bidctr/uws/mohurd/search/company/detail': (call) => {
    const name = text(call.request.name)
    // The name has to match in full here, unlike in the search, where a part of it is enough.
    const enterprise = found(call.store.marketEnterprises.find(({ companyName }) => companyName === name), '未找到该企业')
    return { ...facts(call, enterprise), company: enterprise.companyName, subCompany: enterprise.subCompanyName }
  },

  '/lh-bidctr/uws/ent/follow': (call) => {
    const follow = number(call.request.dataStatus) === 1
    for (const entId of ids(call.request.entId)) {
      // An unknown id is refused when following, but not looked up when the mark is removed.
      if (follow) follows.add(call, 'enterprise', found(call.store.marketEnterprises.get(entId), '未找到该企业').entId)
      else follows.remove(call, 'enterprise', entId)
    }
  },
}

/**
 * Leaves out the company's names, because search and detail send them under different keys. The
 * viewer is needed for `ifFollow`.
 */
function facts(call: Service & { viewer: Viewer | undefined }, enterprise: Stored<MarketEnterprise>) {
  return {
    entId: enterprise.entId,
    legalPerson: enterprise.legalPerson,
    typeName: enterprise.typeName,
    creditCode: enterprise.creditCode,
    capiAmt: enterprise.capiAmt,
    tel: enterprise.tel,
    zipCode: enterprise.zipCode,
    address: enterprise.address,
    provinceName: regionName(provinceOf(enterprise.regionCode)),
    cityName: regionName(enterprise.regionCode),
    ifFollow: follows.has(call, 'enterprise', enterprise.entId),
  }
}
