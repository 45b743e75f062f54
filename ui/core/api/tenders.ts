/*
 * Requests for tender notices, companies and trading centres, with the user's stars, footprints
 * and follows. The marking requests wrap a private `post`, which lets callers give one id or
 * several while the service gets a list.
 */
import type { Id } from '@/contract/envelope'
import type { NoticeKind } from '@/contract/tenders/notices'
import { post, postField } from '../request/post'

export const getTencentList = post('/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_notice_query_min')
export const getBidHistory = post('/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_query_min')
export const bidDetailUnion = post('/lh-bidctr/uws/project/proj_sec_inf/notice_detail')
export const getBidDetail = postField('/lh-bidctr/uws/project/proj_sec_inf/do_proj_sec_detail_for_pc', 'projSecId')
export const getBidDetailSimplify = postField('/lh-bidctr/uws/project/proj_sec_inf/do_proj_sec_detail_min', 'projSecId')

/** `dataStatus` 1 stars or follows, 0 ends it. */
type Marking = 0 | 1

const star = post('/lh-bidctr/uws/proj/extend/star')
/**
 * `bidCollect(7, 1)` sends `projSecId: [7]`; a list of ids is sent unchanged.
 */
export const bidCollect = (sections: Id | Id[], dataStatus: Marking) => star({ dataStatus, projSecId: [sections].flat() })
/**
 * Uses the same path as `bidCollect`, but names a kind of notice in place of section ids.
 */
export const cancelAllCollect = (bidFlowStepStatus: NoticeKind) => star({ dataStatus: 0, bidFlowStepStatus })

const footprints = post('/lh-bidctr/uws/proj/extend/browse')
/**
 * The default comes before the spread, so `dataStatus` is 0 unless the caller gives another.
 */
export const deleteFootsteps = (notices: { bidFlowStepStatus: NoticeKind, dataStatus?: Marking }) => footprints({ dataStatus: 0, ...notices })

export const checkCompany = post('/lh-bidctr/pws/mohurd/search/company')
export const getEnterpriseDetail = post('/lh-bidctr/uws/mohurd/search/company/detail')

const follow = post('/lh-bidctr/uws/ent/follow')
/**
 * Takes ids like `bidCollect`, but sends them as `entId`.
 */
export const followEnterprise = (enterprises: Id | Id[], dataStatus: Marking) => follow({ entId: [enterprises].flat(), dataStatus })

export const checkCenter = post('/lh-bidctr/pws/trade_center/list/recommend')
export const tradingCenterList = post('/lh-bidctr/pws/trade_center/list')
export const centerDetail = post('/lh-bidctr/uws/trade_center/detail')
export const centerData = post('/lh-bidctr/uws/trade_center/detail/trade')

const followCentre = post('/lh-bidctr/uws/trade_center/follow')
/**
 * Centres go by their code, a string, and not by an `Id`.
 */
export const followCenter = (centres: string | string[], dataStatus: Marking) =>
  followCentre({ centerCode: [centres].flat(), dataStatus })
