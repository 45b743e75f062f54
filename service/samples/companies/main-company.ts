/*
 * Builds the main company: its creator, the certified company, the tree of departments and the
 * staff. Each step needs ids from the one before, so the order is fixed: departments hang below
 * the root that comes with the company, members refer to departments, and heads of departments are
 * set last, when their users exist. Names of departments serve as keys throughout, so they must be
 * unique and spelled alike in all lists.
 */
import { createUser, userByPhone } from '../../accounts/users'
import { createCompany } from '../../companies/company'
import type { EnterpriseRole, WorkbenchRole } from '../../companies/records'
import { mainCompanyName } from '../people'
import type { Samples } from '../samples'
import { daysAgo, onDay } from '../times'
import { certify } from './papers'

/**
 * Takes exactly two digits, which complete a mobile number of eleven.
 */
const phone = (digits: string) => `138000000${digits}`

/** [name, parent's name, head's number] */
const departments: [string, string?, string?][] = [
  ['总经理办公室', undefined, '01'],
  ['经营中心'],
  ['财务部', undefined, '21'],
  ['资质管理部'],
  ['投标部', '经营中心', '13'],
  ['造价部', '经营中心', '14'],
  ['技术标组', '投标部', '12'],
  ['商务标组', '投标部'],
  ['安全质量部', undefined, '27'],
  ['项目管理部'],
  ['行政人事部', '总经理办公室'],
]

/**
 * The second role may be missing, as it is for plain, and the member is then stored without a
 * bidRoleCode.
 */
type Roles = readonly [EnterpriseRole, WorkbenchRole?]
const administrator: Roles = ['root', 'root']
const supervisor: Roles = ['1000', '1000']
const specialist: Roles = ['1000', '1001']
const estimator: Roles = ['1000', '1002']
const plain: Roles = ['1000']

/** [last digits of the number, name, department, position, roles] in order of joining */
const people: [string, string, string, string, Roles][] = [
  ['11', '林若澄', '总经理办公室', '副总经理', administrator],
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
  ['27', '傅云舟', '总经理办公室', '行政主管', administrator],
  ['28', '彭若水', '财务部', '会计', plain],
  ['29', '苏念慈', '商务标组', '资料员', plain],
  ['30', '卢承泽', '投标部', '投标专员', specialist],
  ['31', '蒋雨桐', '总经理办公室', '行政专员', plain],
]

/** People who were added by phone number and have never signed in. */
const expected: [string, string, string, 4 | 5][] = [
  ['41', '蔡明远', '技术标组', 4],
  ['42', '贾思齐', '造价部', 5],
]

export function sampleMainCompany(samples: Samples, password: string) {
  const { store, nextId, file } = samples
  const { userId: inviterUserId } = onDay(samples, 300, 9, () =>
    createUser(samples, phone('01'), { password, nickName: '周以宁', useVersionType: 2, headImg: file('avatar1') }))
  const { entId } = onDay(samples, 300, 10, () => createCompany(samples, inviterUserId, { enterpriseName: mainCompanyName }))
  certify(samples, entId, inviterUserId, {
    entDesc: '房屋建筑、市政公用与园林绿化工程施工总承包企业，业务覆盖福建、浙江、江西三省。',
    entEmail: 'office@luxi-build.example', entPhone: phone('01'), legalName: '周以宁',
  }, 299)

  const root = store.departments.find(each => each.entId === entId)!
  // The key undefined stands for the root, so a department listed without a parent is placed
  // directly below it.
  const deptIds = new Map<string | undefined, number>([[undefined, root.deptId]])
  departments.forEach(([deptName, parent], index) => {
    // The parent is looked up among the departments already stored, so it must be listed before
    // its children, as 投标部 is before 技术标组.
    const { deptId } = store.departments.put({ deptId: nextId(), entId, parentId: deptIds.get(parent)!, deptName, sortNum: index + 1 })
    deptIds.set(deptName, deptId)
  })

  // Looked up before the staff is added, while the creator is the company's only member.
  const creator = store.members.find(each => each.entId === entId)!
  store.members.patch(creator.entUserId, { position: '总经理', deptId: deptIds.get('总经理办公室') })
  people.forEach(([digits, realName, department, position, [roleCode, bidRoleCode]], index) => {
    // People join ten days apart: the first 290 days ago and the last of the 21, at index 20, 90
    // days ago. User and membership get the same time.
    const createTime = daysAgo(samples, 290 - index * 10)
    const { userId, bindPhone } = createUser(samples, phone(digits), {
      password, nickName: realName, useVersionType: 2, currentEntId: entId, dataCtime: createTime,
      headImg: index % 4 < 3 ? file((['avatar2', 'avatar3', 'avatar4'] as const)[index % 4]) : undefined,
    })
    store.members.put({
      entUserId: nextId(), entId, userId, bindPhone, realName, position, bindEmail: '',
      roleCode, bidRoleCode, deptId: deptIds.get(department), inviterUserId, jobStepStatus: 1, createTime,
    })
  })
  for (const [digits, realName, department, jobStepStatus] of expected) {
    // No user is created for these people, so the row has no userId and only the phone number
    // identifies them.
    store.members.put({
      entUserId: nextId(), entId, bindPhone: phone(digits), realName, position: '', bindEmail: '', roleCode: '1000',
      deptId: deptIds.get(department), inviterUserId, jobStepStatus, createTime: daysAgo(samples, 20),
    })
  }
  // A head is found by phone number, so the digits in the list of departments must belong to the
  // creator or to somebody in the list of people. Departments without digits get no head.
  for (const [name, , head] of departments)
    if (head) store.departments.patch(deptIds.get(name), { deptHeadUserId: userByPhone(samples, phone(head))!.userId })
}
