/*
 * Answers the paths about trade centres: the list by province, the searchable list, one centre's
 * detail, its trade figures and following it. Centres come from the store, but the figures are
 * counted anew from the published notices by `trade`, which the searchable list and the trade path
 * share. Follow marks go through `follows` and depend on the caller.
 */
import { groupBy } from 'lodash-es'
import type { CentreGroup, CentreServices, CentreTrade } from '@/contract/tenders/centres'
import { found } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers } from '../engine/gateway'
import { contains, page, within } from '../engine/lists'
import { ids, number } from '../engine/read'
import { follows } from '../platform/marks'
import { provinceOf, regionFilter, regionFullName, regionName } from '../platform/reference/regions'
import type { Service } from '../service'
import type { TradeCentre } from './records'
import { published, type Published } from './sections'

const MISSING = '交易中心不存在'

export const centres: Handlers<keyof CentreServices> = {
  '/lh-bidctr/pws/trade_center/list': ({ store }) => {
    // A Map keeps the order of insertion, so provinces appear in the order in which their first
    // centre is met.
    const groups = new Map<string, CentreGroup>()
    for (const { centerCode, centerName, regionCode } of store.centres.all()) {
      const province = provinceOf(regionCode)
      const group = groups.get(province) ?? { regionCode: province, regionName: regionName(province), items: [] }
      group.items.push({ centerCode, centerName })
      groups.set(province, group)
    }
    return [...groups.values()]
  },

  '/lh-bidctr/pws/trade_center/list/recommend': (call) => {
    const { request, store, files } = call
    const inRegion = regionFilter(request.cityCodeList)
    const rows = store.centres.filter(centre => contains(centre.centerName, request.centerName) && inRegion(centre.regionCode))
    // Grouped once before paging, so that each row looks its notices up instead of filtering them
    // all again. A centre without notices has no group and falls back to an empty list, which
    // gives zeros.
    const entries = groupBy(published(call), ({ section }) => section.tradeCenterCode)
    return page(rows, request, (centre) => {
      const { enterTradeNum, completedProjectNum } = trade(entries[centre.centerCode] ?? [])
      return {
        centerCode: centre.centerCode,
        centerName: centre.centerName,
        centerAvatarImgJson: files.picture(centre.picture),
        regionCode: centre.regionCode,
        regionName: regionName(centre.regionCode),
        regionFullName: regionFullName(centre.regionCode),
        centerDesc: centre.centerDesc,
        marketBodyNum: centre.marketBodyNum,
        ifFollow: follows.has(call, 'centre', centre.centerCode),
        baseFollow: followers(call, centre),
        enterTradeNum,
        completedProjectNum,
      }
    }, 10)
  },

  '/lh-bidctr/uws/trade_center/detail': (call) => {
    const centre = found(call.store.centres.get(call.request.centerCode), MISSING)
    return {
      centerCode: centre.centerCode,
      centerName: centre.centerName,
      centerAvatarImgJson: call.files.picture(centre.picture),
      regionFullName: regionFullName(centre.regionCode),
      followerNum: followers(call, centre),
      ifFollow: follows.has(call, 'centre', centre.centerCode),
      marketBodyNum: centre.marketBodyNum,
    }
  },

  '/lh-bidctr/uws/trade_center/detail/trade': (call) => {
    const { request, store } = call
    const centre = found(store.centres.get(request.centerCode), MISSING)
    // The period is tested against the time of each notice, so one section can have some of its
    // notices counted and others not.
    return trade(published(call).filter(({ section, notice }) =>
      section.tradeCenterCode === centre.centerCode && within(notice.noticeTime, request.startTime, request.endTime)))
  },

  '/lh-bidctr/uws/trade_center/follow': (call) => {
    // Any value other than 1, a missing one included, means to stop following.
    const follow = number(call.request.dataStatus) === 1
    for (const centerCode of ids(call.request.centerCode)) {
      // Following needs a centre that exists. Removal skips the lookup, so a mark can be cleared
      // by its code alone.
      if (follow) follows.add(call, 'centre', found(call.store.centres.get(centerCode), MISSING).centerCode)
      else follows.remove(call, 'centre', centerCode)
    }
  },
}

/**
 * Each entry is one notice with its section, and `newNoticeNum` counts them whatever their type.
 * The amount sums tender notices only, where a missing budget adds nothing: budgets of 120.5 and
 * none give 120.5 × 10,000 = 1,205,000. Rounding comes last and removes what floating point leaves
 * behind.
 */
function trade(entries: Published[]): CentreTrade {
  const tenders = entries.filter(({ notice }) => notice.noticeType === '3')
  return {
    newNoticeNum: entries.length,
    enterTradeNum: tenders.length,
    completedProjectNum: entries.filter(({ notice }) => notice.noticeType === '11').length,
    // Budgets are in 万元.
    tradeAmount: Math.round(tenders.reduce((sum, { section }) => sum + (section.bidBudget ?? 0), 0) * 10_000),
  }
}

/**
 * A stored base of 1200 with 3 follow marks gives 1203. The searchable list sends this sum as
 * `baseFollow`, the detail as `followerNum`, so the two agree.
 */
function followers(service: Service, centre: Stored<TradeCentre>): number {
  return centre.baseFollow + follows.count(service, 'centre', centre.centerCode)
}
