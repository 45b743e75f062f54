import dayjs from 'dayjs'
import { hashPassword } from '../accounts/passwords'
import type { User } from '../accounts/records'
import type { Viewer } from '../accounts/tokens'
import { createUser, userByPhone } from '../accounts/users'
import type { Company, EnterpriseRole, Member, WorkbenchRole } from '../companies/records'
import type { Stored } from '../engine/database'
import type { Service } from '../service'

/** The sample accounts that are worth knowing, by what they are for. All have the sample password. */
export const sampleAccounts = {
  creator: { mobile: '13800000001', name: '周以宁', purpose: '鹿溪建工的创建者，项目拥有者' },
  alone: { mobile: '13800000002', name: '用户0002', purpose: '未加入任何企业，个人版' },
  administrator: { mobile: '13800000011', name: '林若澄', purpose: '鹿溪建工的超级管理员，项目管理员' },
  specialist: { mobile: '13800000012', name: '陈知行', purpose: '鹿溪建工的成员，投标专员' },
  supervisor: { mobile: '13800000013', name: '吴清和', purpose: '鹿溪建工的成员，主管' },
  estimator: { mobile: '13800000014', name: '郑书瑶', purpose: '鹿溪建工的成员，预算员' },
  bystander: { mobile: '13800000015', name: '黄景行', purpose: '鹿溪建工的成员，没有工作台角色' },
} as const

export type SampleAccount = keyof typeof sampleAccounts

export function sampleUser(service: Service, who: SampleAccount): Stored<User> {
  return userByPhone(service, sampleAccounts[who].mobile)!
}

/** Lets the samples act as that account. */
export function sampleViewer(service: Service, who: SampleAccount): Viewer {
  return { userId: sampleUser(service, who).userId, sessionId: 0 }
}

/** The main sample company: projects, company data and notices belong to it. */
export function mainCompany({ store }: Service): Stored<Company> {
  return store.companies.find(company => company.enterpriseName === '鹿溪建工集团有限公司')!
}

/** Those of the main company who can sign in, in order of joining. */
export function mainMembers(service: Service): (Stored<Member> & { userId: number })[] {
  const { entId } = mainCompany(service)
  return service.store.members.filter(member => member.entId === entId)
    .flatMap(member => (member.userId ? [{ ...member, userId: member.userId }] : []))
}

/** [name, parent's name, head's number] */
const departments: [string, string?, string?][] = [
  ['总经理办公室', undefined, '13800000001'],
  ['经营中心'],
  ['财务部', undefined, '13800000021'],
  ['资质管理部'],
  ['投标部', '经营中心', '13800000013'],
  ['造价部', '经营中心', '13800000014'],
  ['技术标组', '投标部', '13800000012'],
  ['商务标组', '投标部'],
]

const root = ['root', 'root'] as const
const [owner, supervisor, specialist, estimator, plain] = [['0', '0'], ['1000', '1000'], ['1000', '1001'], ['1000', '1002'], ['1000']] as const

/** [last digits of the number, name, department, position, roles] */
const people: [string, string, string, string, readonly [EnterpriseRole, WorkbenchRole?]][] = [
  ['01', '周以宁', '总经理办公室', '总经理', owner],
  ['11', '林若澄', '总经理办公室', '副总经理', root],
  ['12', '陈知行', '技术标组', '投标专员', specialist],
  ['13', '吴清和', '投标部', '投标部经理', supervisor],
  ['14', '郑书瑶', '造价部', '造价部经理', estimator],
  ['15', '黄景行', '财务部', '出纳', plain],
  ['16', '许望舒', '投标部', '投标专员', specialist],
  ['17', '沈怀瑾', '技术标组', '技术标编制', specialist],
  ['18', '韩予安', '技术标组', '技术标编制', specialist],
  ['19', '唐映雪', '商务标组', '商务标编制', specialist],
  ['20', '冯千里', '商务标组', '商务标编制', specialist],
  ['21', '董思源', '财务部', '财务经理', supervisor],
  ['22', '萧远山', '造价部', '造价员', estimator],
  ['23', '程晚晴', '造价部', '造价员', estimator],
  ['24', '曹向阳', '投标部', '投标助理', specialist],
  ['25', '袁乐知', '商务标组', '资料员', specialist],
  ['26', '邓嘉树', '技术标组', '绘图员', specialist],
  ['27', '傅云舟', '总经理办公室', '行政主管', root],
  ['28', '彭若水', '财务部', '会计', plain],
  ['29', '苏念慈', '商务标组', '资料员', plain],
  ['30', '卢承泽', '投标部', '投标专员', specialist],
  ['31', '蒋雨桐', '总经理办公室', '行政专员', plain],
]

/** Added by number, and never signed in. */
const expected: [string, string, string, 4 | 5][] = [
  ['41', '蔡明远', '技术标组', 4],
  ['42', '贾思齐', '造价部', 5],
]

export function samplePeople(service: Service) {
  const { store, nextId, settings } = service
  const password = hashPassword(settings.samplePassword)
  const phone = (digits: string) => `138000000${digits}`
  const joined = (index: number) => dayjs(service.clock.now()).subtract(300 - index * 10, 'day').format('YYYY-MM-DD 09:30:00')

  const company = store.companies.put({
    entId: nextId(), enterpriseName: '鹿溪建工集团有限公司',
    entDesc: '房屋建筑、市政公用与园林绿化工程施工总承包企业，业务覆盖福建、浙江、江西三省。',
    entEmail: 'office@luxi-build.example', entPhone: '13800000001',
    entJoinReviewFlag: 1, needReplenishment: false, certifiedAt: joined(0), createTime: joined(0),
  })
  const deptIds = new Map<string | undefined, number>()
  const addDepartment = (deptName: string, parentId: number, sortNum?: number) =>
    store.departments.put({ deptId: nextId(), entId: company.entId, parentId, deptName, sortNum }).deptId
  deptIds.set(undefined, addDepartment(company.enterpriseName, 0))
  departments.forEach(([name, parent], index) => deptIds.set(name, addDepartment(name, deptIds.get(parent)!, index + 1)))

  let creatorId: number | undefined
  people.forEach(([digits, realName, department, position, [roleCode, bidRoleCode]], index) => {
    const { userId, bindPhone } = createUser(service, phone(digits), {
      password, nickName: realName, useVersionType: 2, currentEntId: company.entId, dataCtime: joined(index),
    })
    store.members.put({
      entUserId: nextId(), entId: company.entId, userId, bindPhone, realName, position, bindEmail: '',
      roleCode, bidRoleCode, deptId: deptIds.get(department), inviterUserId: creatorId, jobStepStatus: 1, createTime: joined(index),
    })
    creatorId ??= userId
  })
  for (const [digits, realName, department, jobStepStatus] of expected) {
    store.members.put({
      entUserId: nextId(), entId: company.entId, bindPhone: phone(digits), realName, position: '', bindEmail: '',
      roleCode: '1000', deptId: deptIds.get(department), inviterUserId: creatorId, jobStepStatus, createTime: joined(25),
    })
  }
  for (const [name, , head] of departments) {
    if (head) store.departments.patch(deptIds.get(name), { deptHeadUserId: userByPhone(service, head)!.userId })
  }

  createUser(service, sampleAccounts.alone.mobile, { password })
}
