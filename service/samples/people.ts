/*
 * Names the sample accounts and finds the records that belong to them, to the main company and to
 * its members. An account's key leads to its phone number and from there to the stored user; the
 * company is found by its name. Nothing is kept between calls, so these functions see the current
 * store, but they work only once the users and the company have been put there.
 */
import type { User } from '../accounts/records'
import type { Viewer } from '../accounts/tokens'
import { userByPhone } from '../accounts/users'
import type { Company, Member } from '../companies/records'
import type { Stored } from '../engine/database'
import type { Service } from '../service'

/** The sample accounts that are worth knowing, by what they are for. All have the sample password, but for one that has none. */
export const sampleAccounts = {
  creator: { mobile: '13800000001', name: '周以宁', purpose: '鹿溪建工的创建者：每个投标环节都有待办，各类列表都有多页；个人版另有三份企业资料和自己的项目' },
  administrator: { mobile: '13800000011', name: '林若澄', purpose: '鹿溪建工的超级管理员，项目管理员：负责决策，带房建项目投标组' },
  supervisor: { mobile: '13800000013', name: '吴清和', purpose: '鹿溪建工的成员，主管：审核分析与测算，带市政项目投标组' },
  specialist: { mobile: '13800000012', name: '陈知行', purpose: '鹿溪建工的成员，投标专员：收集项目、做分析，维护企业资料' },
  estimator: { mobile: '13800000014', name: '郑书瑶', purpose: '鹿溪建工的成员，预算员：有成本测算的待办，企业资料只能查看' },
  bystander: { mobile: '13800000015', name: '黄景行', purpose: '鹿溪建工的成员，没有工作台角色：能看列表，不能处理项目' },
  submitter: { mobile: '13800000019', name: '唐映雪', purpose: '鹿溪建工的成员，投标专员：有标书待签章、待递交' },
  inTwoCompanies: { mobile: '13800000016', name: '许望舒', purpose: '同时是鹿溪建工和云岭路桥的成员' },
  partner: { mobile: '13800000051', name: '顾南风', purpose: '云岭路桥的创建者，与鹿溪建工关联，加入无需审核' },
  underReview: { mobile: '13800000052', name: '秦暮雪', purpose: '企业认证审核中' },
  refused: { mobile: '13800000053', name: '江临川', purpose: '企业认证未通过，可修改后重新提交' },
  supplement: { mobile: '13800000054', name: '白清歌', purpose: '已认证的企业需要补充认证资料' },
  supplementMember: { mobile: '13800000055', name: '骆青山', purpose: '上述企业的普通成员' },
  uncertified: { mobile: '13800000056', name: '温如言', purpose: '企业未认证，可以解散' },
  applicant: { mobile: '13800000061', name: '方知远', purpose: '申请加入鹿溪建工，等待审核' },
  rejected: { mobile: '13800000064', name: '石怀远', purpose: '加入鹿溪建工的申请被拒绝' },
  alone: { mobile: '13800000002', name: '苏见微', purpose: '未加入任何企业：只有个人版，为三家企业做标书' },
  disabled: { mobile: '13800000071', name: '用户0071', purpose: '账户已禁用' },
  wechat: { mobile: '13800000072', name: '叶知秋', purpose: '已绑定微信' },
  withoutPassword: { mobile: '13800000073', name: '用户0073', purpose: '没有密码，只能用短信验证码登录' },
} as const

/**
 * Derived from the table above, so a misspelt account name fails to compile.
 */
export type SampleAccount = keyof typeof sampleAccounts

export function sampleUser(service: Service, who: SampleAccount): Stored<User> {
  // An account that isn't stored yet comes back as undefined despite the type, and the caller
  // fails when it reads a property.
  return userByPhone(service, sampleAccounts[who].mobile)!
}

/** Lets the samples act as that account. */
export function sampleViewer(service: Service, who: SampleAccount): Viewer {
  // The session id is a fixed 0; no session is looked up or opened for it.
  return { userId: sampleUser(service, who).userId, sessionId: 0 }
}

/**
 * The sample notices also look for a department of exactly this name, so the company and that
 * department have to be renamed together.
 */
export const mainCompanyName = '鹿溪建工集团有限公司'

/** The main sample company: projects, company data and notices belong to it. */
export function mainCompany({ store }: Service): Stored<Company> {
  return store.companies.find(company => company.enterpriseName === mainCompanyName)!
}

/** Those of the main company who can sign in, in order of joining. */
export function mainMembers(service: Service): (Stored<Member> & { userId: number })[] {
  const { entId } = mainCompany(service)
  // Members without a userId are dropped, which is what lets the result type promise a number. The
  // entries are shallow copies: setting a field on one doesn't change the stored member.
  return service.store.members.filter(member => member.entId === entId)
    .flatMap(member => (member.userId ? [{ ...member, userId: member.userId }] : []))
}
