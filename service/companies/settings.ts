/*
 * Answers the requests about a company as a whole: its details and settings, its handover, its
 * disbanding and its operation log. Each handler first asks `memberOf`, `administratorOf` or
 * `creatorOf` for the caller's own member record and takes the company's id from there. Changes to
 * a company that goes on existing are then written to the log under that member. Disbanding runs
 * in steps: a check for linked companies, a code sent by SMS, and the request that spends the code
 * and deletes the records.
 */
import type { CompanySettingsServices } from '@/contract/companies/settings'
import { sendCode, spendCode } from '../accounts/codes/codes'
import { self } from '../accounts/users'
import { Answer, refuse } from '../engine/answers'
import type { Handlers, SignedIn } from '../engine/gateway'
import { contains, newestFirst, page, within } from '../engine/lists'
import { record, required, text } from '../engine/read'
import { ownerOf, storeUpload } from '../platform/uploads'
import { deleteProjectWork, groupCount } from '../projects/membership'
import type { Service } from '../service'
import { linksOf } from './associations'
import { changeCompany, companyStatus, freeName } from './company'
import { logOperation } from './operation-log'
import { memberIn } from './people'
import type { Company } from './records'
import { settleCurrentCompany } from './team/membership'
import { administratorOf, creatorOf, memberOf } from './viewer'

export const settings: Handlers<keyof CompanySettingsServices> = {
  '/lh-comp/uws/ent_rbac/ent/detail': (call) => {
    const { store, files } = call
    const { entId } = memberOf(call, call.request.entId)
    const company = store.companies.get(entId)!
    const members = store.members.filter(member => member.entId === entId)
    // The root department has no parent and is not counted in `deptNum`, so a company with the
    // root and two departments reports 2. `entUserNum` also counts members who have no `userId`
    // yet.
    return {
      enterpriseName: company.enterpriseName,
      entNameStr: company.enterpriseName,
      entHeadImg: files.picture(company.entHeadImg),
      entStatus: companyStatus(call, company),
      entDesc: company.entDesc,
      entEmail: company.entEmail,
      entPhone: company.entPhone,
      entJoinReviewFlag: company.entJoinReviewFlag,
      entUserNum: members.length,
      deptNum: store.departments.filter(each => each.entId === entId && each.parentId > 0).length,
      superAdminNum: members.filter(member => member.roleCode === 'root').length,
      refEntNum: linksOf(call, entId).length,
      refGroupNum: groupCount(call, entId),
    }
  },

  '/lh-comp/uws/ent_rbac/ent/update': (call) => {
    const { request, files } = call
    const member = administratorOf(call, request.entId)
    // Collects only the fields that the request carries. An absent field keeps its stored value,
    // while an empty string counts as carried and goes through the same reading as other text.
    const change: Partial<Company> = {}
    if (request.enterpriseName !== undefined) change.enterpriseName = freeName(call, request.enterpriseName, member.entId)
    if (request.entDesc !== undefined) change.entDesc = text(request.entDesc, 500)
    if (request.entEmail !== undefined) change.entEmail = text(request.entEmail, 100)
    if (request.entPhone !== undefined) change.entPhone = text(request.entPhone, 50)
    if (request.entHeadImgJson !== undefined) change.entHeadImg = files.references(record(request.entHeadImgJson), ownerOf(call))[0]
    changeCompany(call, member.entId, change)
    // `in` tests for the key and not its value, so a request that carries the picture is logged as
    // a change of picture even if it changes the description as well.
    logOperation(call, member, 'entHeadImg' in change ? '修改了企业头像' : '修改了企业信息')
  },

  '/lh-comp/uws/ent_rbac/ent/headimg/upload': (call) => {
    // Called for its check alone; the upload itself needs nothing from the administrator's record.
    administratorOf(call)
    return storeUpload(call)
  },

  '/lh-comp/uws/ent_rbac/ent/join/review': (call) => {
    const member = administratorOf(call, call.request.entId)
    // Any value other than '1' turns the review off. The flag is stored as 1 for on and 2 for off,
    // and joining agrees to a new application at once when it finds 2.
    const reviewed = text(call.request.review) === '1'
    call.store.companies.patch(member.entId, { entJoinReviewFlag: reviewed ? 1 : 2 })
    logOperation(call, member, reviewed ? '开启了成员加入审核' : '关闭了成员加入审核')
  },

  '/lh-comp/uws/ent_rbac/ent/user/mgr/admin/list': (call) => {
    const { entId } = administratorOf(call)
    // Members without a `userId` are dropped, since the caller could not name them by one as the
    // new creator.
    return call.store.members.filter(member => member.entId === entId && member.roleCode === 'root')
      .flatMap(({ userId, realName }) => (userId ? [{ userId, realName }] : []))
  },

  '/lh-comp/uws/ent_rbac/ent/transfer': (call) => {
    const creator = creatorOf(call, call.request.entId)
    const heir = memberIn(call, creator.entId, text(call.request.userId))
    // This also refuses a person who is not in the company, for whom `heir` is undefined, and the
    // creators themselves, whose code is '0'.
    if (heir?.roleCode !== 'root') return refuse('只能移交给超级管理员')
    // The two patches belong together: the heir takes '0' and the old creator steps down to
    // 'root', so the company keeps one creator. The workbench roles change with them, replacing
    // whatever the heir had before.
    call.store.members.patch(heir.entUserId, { roleCode: '0', bidRoleCode: '0' })
    call.store.members.patch(creator.entUserId, { roleCode: 'root', bidRoleCode: 'root' })
    logOperation(call, creator, `将团队移交给了${heir.realName}`)
  },

  '/lh-comp/uws/ent_rbac/check/destroy': (call) => {
    refuseLinked(call, creatorOf(call, call.request.entId).entId)
  },

  '/lh-comp/uws/ent_rbac/do_sms_code_send': (call) => {
    const { entId } = creatorOf(call)
    // The flow, the target and the user id must match those that the destroy handler passes to
    // `spendCode`.
    return sendCode(call, {
      flow: 'disband', target: disbandPhone(call, entId, call.request.mobile), userId: call.viewer.userId, proof: call.request.captchaImgCheck,
    })
  },

  '/lh-comp/uws/ent_rbac/ent/destroy': (call) => {
    const { request, viewer: { userId } } = call
    const { entId } = creatorOf(call, request.entId)
    // Links may have been made since the check request, so they are looked at again, and before
    // the code is spent.
    refuseLinked(call, entId)
    const target = disbandPhone(call, entId, request.phone)
    const sent = spendCode(call, { flow: 'disband', target, userId, code: request.smsCode, sign: request.smsCodeSign })
    // An `Answer` in place of a result is the reply to give; returning it here stops before
    // anything is deleted.
    if (sent instanceof Answer) return sent
    disband(call, entId)
  },

  '/lh-comp/uws/ent_inf/ent_sys_operation_log/do_log_query': (call) => {
    const { request, store } = call
    const { entId } = memberOf(call)
    const rows = store.operationLog.filter(row => row.entId === entId
      && contains(row.optUserName, request.optUserName)
      && within(row.dataCtime, request.dataStartTime, request.dataEndTime))
    return page(newestFirst(rows, row => row.dataCtime), request)
  },
}

/**
 * Gives nothing back, so its callers depend on `refuse` throwing to stop them.
 */
function refuseLinked(service: Service, entId: number) {
  if (linksOf(service, entId).length) refuse('企业还有关联的组织，不能解散')
}

/** The code for disbanding a company may only be sent to two numbers: the creator's own and the company's. */
function disbandPhone(call: SignedIn, entId: number, phone: unknown): string {
  const number = required(phone, '手机号', 50)
  const allowed = [self(call).bindPhone, call.store.companies.get(entId)?.entPhone]
  return allowed.includes(number) ? number : refuse('只能使用您的手机号或企业联系电话验证')
}

/** Deletes the company with all records that name it. Files stay: people may use them elsewhere, as their picture for one. */
function disband(service: Service, entId: number) {
  // The order matters. The members are read first because the sweep removes their rows, and their
  // users are settled last, when the company is no longer among their memberships. Requests
  // between companies need a line of their own, as they name companies by `fromEntId` and
  // `toEntId`. The sweep takes rows by their `entId`, which includes the company's own row and its
  // log; a new table that names companies by another key must be handled here too.
  const { store } = service
  const members = store.members.filter(member => member.entId === entId)
  deleteProjectWork(service, entId)
  store.orgRequests.removeWhere(row => row.fromEntId === entId || row.toEntId === entId)
  for (const table of Object.values(store))
    if (table !== store.files) table.removeWhere((row: object) => 'entId' in row && row.entId === entId)
  for (const { userId } of members) if (userId) settleCurrentCompany(service, userId)
}
