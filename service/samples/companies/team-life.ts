/*
 * Gives the main sample company a past and some open business: requests to join, links with other
 * companies, notices and a log of operations. The fixed lists at the top supply the texts, and
 * sampleTeamLife turns them into records whose dates are counted back from the service's clock. It
 * looks up users, members and departments that must exist already, and fails on the first one it
 * can't find. The nine applicants are the users it creates itself.
 */
import dayjs from 'dayjs'
import type { NoticeStatus } from '@/contract/companies/notices'
import { createUser } from '../../accounts/users'
import { logOperation } from '../../companies/operation-log'
import { memberIn } from '../../companies/people'
import { receiversOf } from '../../companies/team/notices'
import { mainCompany, mainCompanyName, mainMembers, sampleUser, type SampleAccount } from '../people'
import type { Samples } from '../samples'
import { daysAgo, onDay } from '../times'

/** [who, what] newest first; three a day */
const operations: [SampleAccount, string][] = [
  ['creator', '修改了企业信息'],
  ['administrator', '添加了成员蔡明远'],
  ['administrator', '将陈知行、许望舒添加到投标小组'],
  ['creator', '将傅云舟设为超级管理员'],
  ['supervisor', '将卢承泽设为投标专员'],
  ['administrator', '同意了蒋雨桐的加入申请'],
  ['creator', '发送了公告「关于规范投标文件归档的通知」'],
  ['administrator', '将「商务标组」的成员迁移到「投标部」'],
  ['administrator', '新建了部门「资质管理部」'],
  ['creator', '开启了成员加入审核'],
  ['supervisor', '将工作台角色「主管」备注为「投标经理」'],
  ['administrator', '修改了成员苏念慈的信息'],
  ['administrator', '同意了卢承泽的加入申请'],
  ['creator', '修改了企业头像'],
  ['administrator', '添加了成员贾思齐'],
  ['supervisor', '移除了黄景行的工作台角色'],
  ['creator', '撤回了公告「办公楼停电通知」'],
  ['administrator', '同意了苏念慈的加入申请'],
  ['administrator', '拒绝了石怀远的加入申请'],
  ['creator', '定时发送了公告「月度经营例会」'],
  ['administrator', '新建了部门「商务标组」'],
  ['administrator', '新建了部门「技术标组」'],
  ['creator', '将林若澄设为超级管理员'],
  ['creator', '新建了部门「经营中心」'],
  ['creator', '修改了企业信息'],
]

/** [title, text, state, days ago]: 1 draft, 2 to be sent, 3 sent, 4 withdrawn */
const notices: [string, string, NoticeStatus, number][] = [
  ['关于规范投标文件归档的通知', '开标结束后三个工作日内，请将投标文件终稿、中标通知书上传到企业资料。', 3, 2],
  ['新员工培训安排', '本周五下午两点在三楼会议室进行制标工作台使用培训，请新同事准时参加。', 3, 12],
  ['企业资质延续工作启动', '请各部门配合资质管理部，在月底前补齐人员证书和业绩材料。', 3, 25],
  ['投标专员值班表', '节假日期间由陈知行、许望舒轮流值守，遇到开标时间变更请电话联系。', 3, 33],
  ['电子证书统一更换', '本月底前完成投标用数字证书更换，旧证书由商务标组统一回收。', 3, 41],
  ['三季度投标情况通报', '三季度共投标二十六项，中标九项，市政类中标率最高。', 3, 58],
  ['关于使用新版报价模板的通知', '新版模板增加了主材基准价一栏，旧模板下周一起停用。', 3, 66],
  ['安全生产月活动安排', '各项目部自查临边防护和临时用电，检查表交办公室汇总。', 3, 79],
  ['年度体检预约', '体检时间为每周二、四上午，请在行政处登记。', 3, 92],
  ['差旅报销提醒', '异地开标的差旅费请在返程后五个工作日内报销。', 3, 104],
  ['欢迎新同事', '卢承泽、蒋雨桐本周入职，分别在投标部和总经理办公室工作。', 3, 118],
  ['企业资料整理完成', '近五年的业绩证明已重新分类，请按项目类别查找。', 3, 131],
  ['月度经营例会', '请各部门负责人准备本月投标情况汇报。', 2, 1],
  ['办公楼停电通知', '周六全天检修线路，需要加班的同事请提前登记。', 4, 30],
  ['年度优秀项目评选', '评选标准正在拟定。', 1, 3],
  ['办公区域调整', '投标部将搬至五楼，时间待定。', 1, 6],
]

/** Who waits for an answer, and what they write. */
const applicants: [string, string][] = [
  ['邵清扬', '有三年市政标书编制经验'], ['孟初阳', '应聘造价员，林总已面试'], ['段知渔', '从分公司调来，协助商务标'], ['尹向晚', '实习生，负责资料整理'],
  ['龚子墨', '项目部资料员，需要上传竣工资料'], ['侯景明', '新任项目经理，查看投标承诺'], ['武思齐', '外聘技术顾问'], ['康乐山', '财务部新同事'], ['施雨眠', '协助园林项目投标'],
]

/** What goes on in the main company: people who want to join, partners, notices and the log. */
export function sampleTeamLife(samples: Samples, partner: number, others: { certified: number, waiting: number, refused: number }) {
  const { store, nextId } = samples
  const { entId } = mainCompany(samples)
  const userId = (who: SampleAccount) => sampleUser(samples, who).userId
  const members = mainMembers(samples)

  // `more` is spread last, so a request starts as waiting with stepStatus 1, and a caller can
  // replace that or even createTime. The name is copied from the user's record, so the user has to
  // be stored first.
  const ask = (applicant: number, days: number, applyRemark: string, more: object = {}) => store.joinRequests.put({
    applyId: nextId(), entId, userId: applicant, realName: store.users.get(applicant)!.nickName,
    stepStatus: 1, createTime: daysAgo(samples, days), applyRemark, ...more,
  })
  applicants.forEach(([name, applyRemark], index) => {
    // Numbers run from 13800000810 to 13800000818; counting from 10 keeps the suffix at two digits
    // and the number at eleven. This userId is the new user's id and hides the lookup function of
    // the same name within the callback.
    const { userId } = createUser(samples, `138000008${10 + index}`, { nickName: name, headImg: index % 2 ? samples.file('avatar3') : undefined })
    // The applicants at 0, 3 and 6 were invited, by the members at 1, 4 and 7, so the company
    // needs at least eight members who have a user.
    ask(userId, 4 + index, applyRemark, { inviterUserId: index % 3 ? undefined : members[index + 1].userId })
  })
  ask(userId('applicant'), 1, '希望加入投标部，参与市政类项目')
  ask(userId('wechat'), 2, '林总邀请，负责技术标排版', { inviterUserId: userId('administrator') })
  ask(userId('withoutPassword'), 3, '项目部临时人员，协助现场踏勘')
  ask(userId('rejected'), 20, '材料供应商，想查看招标计划', { stepStatus: 3, auditUserId: userId('administrator'), auditTime: daysAgo(samples, 19) })
  // The last twelve members get the accepted request that goes with their membership. Their own
  // createTime replaces the date that ask works out from 0 days, so request, decision and joining
  // fall on the same moment.
  for (const member of members.slice(-12)) {
    const time = member.createTime
    ask(member.userId, 0, `新入职，岗位是${member.position}`, { stepStatus: 2, createTime: time, auditTime: time, inviterUserId: userId('supervisor'), auditUserId: userId('administrator') })
  }

  store.orgLinks.put({ entJoinId: nextId(), fromEntId: entId, toEntId: partner, fromShares: '投标部', toShares: '经营部、顾南风' })
  // Both companies need a member with roleCode '0'. The one on the asking side becomes the
  // applicant; the other is noted as the decider unless authStatus is 0, which leaves auditUserId
  // undefined.
  const associate = (fromEntId: number, toEntId: number, applyType: 1 | 2, authStatus: 0 | 1 | 2, days: number) => {
    const applicant = store.members.find(member => member.entId === fromEntId && member.roleCode === '0')!
    const decider = store.members.find(member => member.entId === toEntId && member.roleCode === '0')!
    store.orgRequests.put({
      applyId: nextId(), fromEntId, toEntId, applyType, authStatus, createTime: daysAgo(samples, days),
      applyUserId: applicant.userId!, auditUserId: authStatus ? decider.userId : undefined,
    })
  }
  associate(entId, partner, 1, 1, 78)
  associate(others.certified, entId, 1, 0, 2)
  associate(entId, others.waiting, 1, 0, 4)
  associate(entId, others.refused, 1, 2, 15)
  associate(partner, entId, 2, 0, 1)
  associate(entId, partner, 2, 0, 3)
  associate(entId, partner, 2, 2, 40)

  const department = (name: string) => store.departments.find(each => each.entId === entId && each.deptName === name)!.deptId
  // A circle may mix department ids and user ids, as the second one does. Notices take the circles
  // in turn: the notice at 4 gets circle 4 % 3 = 1.
  const circles = [[department(mainCompanyName)], [department('经营中心'), userId('creator')], [department('总经理办公室'), department('造价部')]]
  notices.forEach(([noticeTitle, text, noticeStatus, days], index) => {
    const recipients = circles[index % circles.length]
    // Drafts and notices yet to be sent have states 1 and 2 and reach nobody so far. A withdrawn
    // one, state 4, keeps the receivers it had.
    const receivers = noticeStatus > 2 ? receiversOf(samples, entId, recipients) : []
    // A notice in state 2 gets a sendTime three days ahead at nine o'clock, states 3 and 4 get the
    // day they were created, and a draft gets none.
    store.notices.put({
      entNoticeId: nextId(), entId, userId: userId('creator'), noticeTitle, noticeContent: `<p>${text}</p>`,
      recipients, receivers, noticeStatus, createTime: daysAgo(samples, days),
      sendTime: noticeStatus === 2 ? dayjs(samples.clock.now()).add(3, 'day').format('YYYY-MM-DD 09:00:00') : noticeStatus > 2 ? daysAgo(samples, days) : undefined,
      // The newest notice is still unread.
      readers: index ? receivers : [],
    })
  })

  // The list is newest first, so it is reversed to log the oldest entry first. With 25 entries the
  // first call passes floor(25 / 3) + 1 = 9 days, the last one floor(1 / 3) + 1 = 1. Each actor
  // must be a member of the main company.
  operations.toReversed().forEach(([who, optName], index) =>
    onDay(samples, Math.floor((operations.length - index) / 3) + 1, 9 + (index % 3) * 3, () =>
      logOperation(samples, memberIn(samples, entId, userId(who))!, optName)))
}
