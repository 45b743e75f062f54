/*
 * Gives one user, the main company's creator, messages, memos, starred items, footprints and
 * purchases. Messages and memos come from the lists here, while the rest picks from wallpapers,
 * headlines and products already in the store, so those must be filled first. Stars and footprints
 * go through the shared mark functions, which receive the samples together with the creator as
 * viewer. Ages and choices depend on list positions, so reordering a list changes them.
 */
import type { MessageKind } from '@/contract/platform/messages'
import { footprints, stars } from '../../platform/marks'
import { sampleViewer } from '../people'
import type { Samples } from '../samples'
import { daysAgo } from '../times'

/** [kind, title, text] newest first */
const messages: [MessageKind, string, string][] = [
  ['sys', '企业资质即将到期', '贵企业的“建筑装修装饰工程专业承包壹级”证书将在30天后到期，请及时办理延续。'],
  ['sys', '新版本已发布', '新版本支持按企业资质匹配招标项目，重启软件后即可使用。'],
  ['sys', '登录提醒', '您的账号在新的设备上登录。如非本人操作，请尽快修改密码。'],
  ['sys', '标书整合完成', '“溪源片区市政道路提升工程”的投标文件已整合，可前往制标工作台下载。'],
  ['sys', '云端空间使用提醒', '企业云端空间已使用八成，建议清理不再需要的文件。'],
  ['sys', '成员加入通知', '蒋雨桐已加入企业，您可以为其分配部门和角色。'],
  ['sys', '收标机器人日报', '昨日共为您收集到18条符合条件的招标公告。'],
  ['sys', '人员证书到期提醒', '有2名人员的注册证书将在60天内到期。'],
  ['sys', '系统维护通知', '本周六凌晨1点至3点进行系统维护，期间在线编辑可能短暂中断。'],
  ['sys', '密码修改成功', '您的登录密码已修改，其他设备需要重新登录。'],
  ['sys', '欢迎使用鹿禾', '从“招标项目库”找到合适的项目，开始您的第一份标书吧。'],
  ['serv', '投标保函已开具', '您申请的投标保函已开具，可在服务记录中下载电子件。'],
  ['serv', '开标提醒', '您关注的项目将于明天上午9点开标，请提前准备加密锁。'],
  ['serv', '资料购买成功', '您购买的资料可在“购买记录”中随时下载。'],
  ['act', '年终投标实务公开课', '三位资深投标经理在线分享，报名即可获得课程资料。'],
  ['act', '邀请同事，共享企业资料', '活动期间每邀请一位同事加入企业，即可获得额外的云端空间。'],
  ['team', '请完善项目业绩', '投标部需要补充近三年的市政工程业绩，请各项目负责人本周内上传。'],
  ['team', '例会时间调整', '本周经营例会改为周四下午两点，地点不变。'],
  ['team', '标书质量检查结果', '本月抽查标书十二份，合格率百分之百，感谢大家的努力。'],
]

/** [title, open items, done items] */
const memos: [string, string[], string[]][] = [
  ['本周要办', ['确认保证金到账', '约设计院对图', '准备周四例会材料'], ['提交资质延续申请']],
  ['开标前检查', ['加密锁电量与证书有效期', '授权委托书签字盖章', '备用电脑'], ['打印投标函']],
  ['溪源片区道路工程', ['核对管网工程量', '询价沥青混合料'], ['现场踏勘', '下载答疑文件']],
  ['鹭洲中学扩建', ['落实项目经理人选'], ['购买招标文件']],
  ['资料归档', ['整理去年中标通知书', '扫描竣工验收报告'], []],
  ['人员证书', ['通知陈知行继续教育'], ['更新社保证明']],
  ['供应商', ['混凝土供应商季度评价'], ['签订防水材料框架协议']],
  ['财务事项', ['核对保函手续费'], ['提交三季度报表']],
  ['学习计划', ['看完《技术标得分技巧》'], ['报名公开课']],
  ['团队建设', ['安排新人导师'], []],
  ['年度目标', ['中标率提高到三成', '完善企业资料'], []],
  ['随手记', [], ['给打印机换硒鼓']],
]

/** What the main company's creator has gathered so far. */
export function samplePersonal(samples: Samples) {
  const { store, nextId } = samples
  const viewer = sampleViewer(samples, 'creator')
  // The mark functions take the acting user from `viewer`, so it is added to a copy and `samples`
  // stays as it was.
  const caller = { ...samples, viewer }
  const { userId } = viewer

  messages.forEach(([srcType, msgTitle, text], index) => {
    // Stored before its message, because the message refers to it by `actId`. Other kinds leave
    // `msgBsiId` undefined.
    const activity = srcType === 'act'
      ? store.activities.put({
          actId: nextId(), actTitle: msgTitle,
          actBody: `<p>${text}</p><p>活动时间：即日起至本月底。参与方式：点击桌面“在线客服”，回复“活动”即可报名。</p>`,
        })
      : undefined
    // A message is read only if its index is above 3 and the one before it has the same kind, so
    // `messages` must stay grouped by kind. Index 11 opens the `serv` group after a `sys` message
    // and is unread; index 12 is read.
    store.messages.put({
      rcdId: nextId(), userId, srcType, msgTitle, msgCtt: `<p>${text}</p>`, msgBsiId: activity?.actId,
      time: daysAgo(samples, index * 2 + 1, 8 + (index % 10)),
      // The newest of each kind are still unread.
      read: index > 3 && messages[index - 1][0] === srcType,
    })
  })

  memos.forEach(([memoTitle, open, done], index) => {
    const createTime = daysAgo(samples, index * 6 + 1, 10)
    // Open items come before done ones and the ids run through both. The first memo has three open
    // and one done, giving ids 1 to 4 with statuses 2, 2, 2 and 1.
    store.memos.put({
      memoId: nextId(), userId, memoTitle, createTime, updateTime: createTime,
      memoContentList: [...open, ...done].map((content, place) =>
        ({ id: place + 1, content, competeStatus: place < open.length ? 2 : 1, readonly: true })),
    })
  })

  for (const { id } of store.wallpapers.all().slice(0, 17)) stars.add(caller, 'wallpaper', id)
  // Goes backwards, so the headlines at the front of the list are marked last.
  for (const { infoId, typeId } of store.headlines.all().toReversed()) {
    // The position is counted within the headline's own type, so the limits below hold for each
    // type. Place 11 gets a footprint but no star.
    const place = store.headlines.filter(row => row.typeId === typeId).findIndex(row => row.infoId === infoId)
    if (place < 11) stars.add(caller, 'headline', infoId)
    if (place < 12) footprints.add(caller, 'headline', infoId)
  }
  // Only roots lack a `parentId`; for each of them, products are found by `rootId` whatever their
  // depth in the tree.
  for (const { typeId } of store.resourceTypes.filter(type => !type.parentId)) {
    const products = store.products.filter(product => product.rootId === typeId)
    // Buyers keep what was withdrawn since.
    const chosen = products.filter((product, index) => product.withdrawn || index % 9 !== 4).slice(0, 21)
    // `index` now counts the chosen products, not all of the root's. Index 3 was bought 2 + 3 × 7
    // = 23 days ago.
    chosen.forEach(({ prodId }, index) => {
      store.purchases.put({ purchaseId: nextId(), userId, prodId, orderCreateTime: daysAgo(samples, 2 + index * 7, 9 + index % 9) })
      if (index < 12) stars.add(caller, 'product', prodId)
      // The first six and then the odd indexes are kept, so a full list of 21 leaves 13
      // footprints.
      if (index % 2 || index < 6) footprints.add(caller, 'product', prodId)
    })
  }
}
