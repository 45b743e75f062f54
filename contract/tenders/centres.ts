/*
 * Describes the trade-centre paths and the data they carry. A centre's `centerCode` ties them
 * together: the region groups and the paged rows supply it, and the detail, trade and follow
 * requests send it back. Every criterion of `CentreSearch` is optional, so a request with paging
 * alone fits the type.
 */
import type { DateTime, Nothing, Paged, Paging } from '../envelope'
import type { Picture } from '../files'

export interface CentreGroup {
  regionCode: string
  regionName: string
  items: { centerCode: string, centerName: string }[]
}

export interface CentreRow {
  centerCode: string
  centerName: string
  centerAvatarImgJson: Picture
  regionCode: string
  regionName: string
  regionFullName: string
  centerDesc: string
  ifFollow: boolean
  /** How many users follow the centre. */
  baseFollow: number
  marketBodyNum: number
  /**
   * `CentreTrade` has this field and the next one too, but there they are counted for a requested
   * time window; the request for these rows has no such window.
   */
  enterTradeNum: number
  completedProjectNum: number
}

export interface CentreDetail {
  centerCode: string
  centerName: string
  centerAvatarImgJson: Picture
  regionFullName: string
  followerNum: number
  ifFollow: boolean
  marketBodyNum: number
}

/** Counted from the notices of a time window. */
export interface CentreTrade {
  newNoticeNum: number
  enterTradeNum: number
  completedProjectNum: number
  /** In yuan. */
  tradeAmount: number
}

export interface CentreSearch extends Paging {
  centerName?: string
  cityCodeList?: string | string[]
  projName?: string
  companyName?: string
}

export interface CentreServices {
  '/lh-bidctr/pws/trade_center/list': { request: Nothing, reply: CentreGroup[] }
  '/lh-bidctr/pws/trade_center/list/recommend': { request: CentreSearch, reply: Paged<CentreRow> }
  '/lh-bidctr/uws/trade_center/detail': { request: { centerCode: string }, reply: CentreDetail }
  '/lh-bidctr/uws/trade_center/detail/trade': {
    /**
     * The window belongs to this path alone, so another period needs only this request, not the
     * centre's detail again.
     */
    request: { centerCode: string, startTime: DateTime, endTime: DateTime }
    reply: CentreTrade
  }
  '/lh-bidctr/uws/trade_center/follow': { request: { centerCode: string | string[], dataStatus: number }, reply: Nothing }
}
