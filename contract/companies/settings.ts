/*
 * Types what is read and changed about a company as a whole: its details, avatar, join review,
 * transfer, closure and operation log. An avatar takes two calls: the upload answers a
 * `StoredFile`, which then fits `entHeadImgJson` of the update.
 */
import type { CaptchaProof, CodeSending, SmsCode } from '../accounts/codes'
import type { DateTime, Id, Nothing, Paged, Paging } from '../envelope'
import type { FileRef, Picture, StoredFile, Upload } from '../files'
import type { CompanyStatus } from './companies'

export interface CompanyDetail {
  enterpriseName: string
  entNameStr: string
  entHeadImg: Picture
  entStatus: CompanyStatus
  entDesc: string
  entEmail: string
  entPhone: string
  /** 1: join requests wait for an administrator. */
  entJoinReviewFlag: 1 | 2
  entUserNum: number
  deptNum: number
  superAdminNum: number
  /** Associated organisations. */
  refEntNum: number
  /** Bid groups. */
  refGroupNum: number
}

/** A new avatar is sent without the other fields; an empty record in its place removes the old one. */
export interface CompanyChange {
  /**
   * Every field is optional, so the compiler accepts an update that names nothing to change.
   */
  entId?: Id
  enterpriseName?: string
  entDesc?: string
  entEmail?: string
  entPhone?: string
  /**
   * Written under this key but read back as `entHeadImg` in `CompanyDetail`, so a detail record
   * can't be sent back unchanged.
   */
  entHeadImgJson?: FileRef
}

export interface OperationLogFilter {
  optUserName?: string
  dataStartTime?: DateTime
  dataEndTime?: DateTime
}

export interface OperationLogRow {
  logId: Id
  optUserName: string
  optDeptName: string
  optName: string
  dataCtime: DateTime
}

export interface CompanySettingsServices {
  '/lh-comp/uws/ent_rbac/ent/detail': { request: { entId?: Id }, reply: CompanyDetail }
  '/lh-comp/uws/ent_rbac/ent/update': { request: CompanyChange, reply: Nothing }
  '/lh-comp/uws/ent_rbac/ent/headimg/upload': { request: Upload, reply: StoredFile }
  '/lh-comp/uws/ent_rbac/ent/join/review': { request: { entId?: Id, review: 1 | 2 }, reply: Nothing }
  '/lh-comp/uws/ent_rbac/ent/user/mgr/admin/list': { request: Nothing, reply: { userId: Id, realName: string }[] }
  '/lh-comp/uws/ent_rbac/ent/transfer': { request: { entId?: Id, userId: Id }, reply: Nothing }
  '/lh-comp/uws/ent_rbac/check/destroy': { request: { entId?: Id }, reply: Nothing }
  '/lh-comp/uws/ent_rbac/do_sms_code_send': {
    /**
     * The number is called `mobile` here but `phone` in the `ent/destroy` request.
     */
    request: { bsiCode: string, mobile: string, captchaImgCheck?: CaptchaProof }
    reply: CodeSending
  }
  '/lh-comp/uws/ent_rbac/ent/destroy': { request: SmsCode & { entId?: Id, phone: string }, reply: Nothing }
  '/lh-comp/uws/ent_inf/ent_sys_operation_log/do_log_query': {
    /**
     * The keys of both types lie side by side in this type, yet travel apart: with `pageNum` 2 and
     * an `optUserName`, the first stands at the top of the body and the second inside `data`.
     */
    request: Paging & OperationLogFilter
    reply: Paged<OperationLogRow>
  }
}
