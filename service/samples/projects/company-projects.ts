import dayjs from 'dayjs'
import type { Samples } from '../load'
import { courseOf, memberActs, type Begun } from './course'
import type { TeamName } from './groups'

/** A tender section by its number, or a project entered by hand that opens in so many days. */
type Source = number | { name: string, opensIn: number, page?: boolean }

const byHand = (name: string, opensIn: number, page = false) => ({ name, opensIn, page })

const collected: [Source, collector: string][] = [
  [10, '陈知行'], [11, '许望舒'], [12, '陈知行'], [13, '卢承泽'], [14, '许望舒'], [15, '袁乐知'], [16, '曹向阳'], [37, '陈知行'], [40, '许望舒'],
  [byHand('福州市东溪路人行道改造工程', 26, true), '陈知行'], [byHand('福州市新港社区服务中心修缮工程', 19), '卢承泽'],
  [byHand('厦门市望海片区停车楼工程', 33), '吴清和'],
]

type Turn = 'begun' | 'sent back' | 'signed' | 'stopped' | 'won' | 'lost' | 'void' | 'rejected' | 'archived'

/** The step that each project has come to, and what happened there. */
const inFlow: [Source, TeamName, step: number, Turn?][] = [
  [21, 'municipal', 10], [22, 'housing', 10, 'begun'],
  [23, 'municipal', 20], [24, 'housing', 20, 'begun'], [25, 'municipal', 30, 'sent back'], [26, 'housing', 40, 'sent back'],
  [28, 'municipal', 30], [29, 'housing', 30],
  [30, 'municipal', 40], [31, 'urgent', 40],
  [32, 'municipal', 50], [33, 'housing', 50, 'begun'], [38, 'urgent', 60, 'sent back'], [41, 'municipal', 50],
  [35, 'municipal', 60], [34, 'urgent', 60],
  [36, 'municipal', 70], [39, 'housing', 70], [byHand('泉州市古城消防管网改造工程', 5), 'urgent', 70, 'signed'],
  [byHand('福州市三江口小学扩建工程', 0.7), 'municipal', 80], [byHand('漳州市芗江绿道二期工程', 4), 'housing', 80],
  [42, 'urgent', 80], [43, 'municipal', 80],

  [byHand('福州市闽江学院实训楼工程', -6), 'municipal', 80, 'won'], [44, 'housing', 80, 'won'],
  [byHand('宁德市滨海大道照明工程', -64), 'urgent', 80, 'won'],
  [47, 'municipal', 80, 'lost'], [49, 'housing', 80, 'void'], [51, 'urgent', 80, 'rejected'],
  [byHand('莆田市妇幼保健院迁建工程', -98), 'housing', 80, 'archived'], [byHand('福州市白马河驳岸修复工程', -160), 'municipal', 80, 'archived'],
  [byHand('三明市工业园标准厂房工程', -215), 'urgent', 80, 'archived'],
  [53, 'municipal', 40, 'stopped'], [55, 'housing', 50, 'stopped'],
]

const flow = '/lh-bidctr/uws/proj_bid_flow'
const results = { won: 1, archived: 1, lost: 2, void: 3, rejected: 4 } as const

export async function sampleCompanyProjects(samples: Samples, groups: Record<TeamName, number>) {
  const { clock, store, files, file } = samples
  const act = memberActs(samples)
  const now = dayjs(clock.now())
  const daysAgo = (days: number) => clock.set(now.subtract(days, 'day').valueOf())

  /** Taken from a notice soon after it was published, or entered by hand some weeks before the opening. */
  async function begin(source: Source, who: string): Promise<Begun> {
    if (typeof source === 'number') {
      const { projSecId, notices: [tender], bidOpenTime } = store.sections.all()[source]
      const begun = dayjs(tender.noticeTime).add(5, 'hour')
      clock.set(begun.valueOf())
      return { ...await act(who, `${flow}/inst_start/collect`, { projSecId }), begun, opening: dayjs(bidOpenTime) }
    }
    const { name, opensIn, page } = source
    const opening = opensIn % 1 ? now.add(opensIn * 24, 'hour') : now.add(opensIn, 'day').hour(9).minute(30).second(0)
    const begun = dayjs(Math.min(opening.subtract(28, 'day').valueOf(), now.subtract(3, 'day').valueOf()))
    clock.set(begun.valueOf())
    const instId = await act(who, `${flow}/inst_start/generation/id`, {})
    await act(who, `${flow}/inst_start/create`, {
      instId, projName: name, projCode: `LX${begun.format('YYYYMMDD')}${String(instId).slice(-3)}`,
      bidOpenTime: opening.format('YYYY-MM-DD HH:mm:ss'), bidApplyTimeEnd: opening.subtract(5, 'day').format('YYYY-MM-DD 17:00:00'),
      secBudget: 380 + name.length * 95, cityCode: '350100', ownerName: '福州云汀城建发展有限公司', ownerLinkName: '陈工',
      ownerLinkPhone: '0591-80002019', bidNoticeSrcUrl: page ? 'https://www.example.com/notice' : '', bidFlowFile: {},
    })
    return { instId, begun, opening }
  }

  for (const [source, who] of collected) await begin(source, who)

  for (const source of [17, 18, 19, 20, 54]) {
    const { instId } = await begin(source, '陈知行')
    await act('陈知行', `${flow}/inst_start/analysis/save`, {
      instId, analysisDesc: '资质与业绩均满足招标要求，控制价合理，建议投标。', analysisFileList: [files.show(file('pdf', '招标文件分析'))],
    })
    if (source === 20) await act('吴清和', `${flow}/inst_start/analysis/audit`, { instId, auditDes: '同意投标，请尽快组建小组。' })
    if (source !== 54) continue
    daysAgo(60)
    await act('吴清和', `${flow}/inst_start/analysis/stop`, { instId, auditDes: '工期与在建项目冲突。' })
  }

  for (const source of [56, 57, 58]) {
    const { instId } = await begin(source, '许望舒')
    daysAgo(source - 50)
    await act('吴清和', `${flow}/inst_start/collect/remove`, { instId: [instId] })
  }

  for (const [source, team, step, turn] of inFlow) {
    const project = await begin(source, '陈知行')
    const { instId } = project
    await act('吴清和', `${flow}/inst_start/draft/create`, { instId, userGroupId: groups[team] })
    const course = courseOf(samples, now, project, team)
    await course.reach(step)
    if (turn === 'begun') await course.begin()
    else if (turn === 'sent back') await course.sendBack(step)
    else if (turn === 'signed') await course.sign()
    else if (turn === 'stopped') {
      daysAgo(75)
      await act('林若澄', '/lh-bidctr/uws/proj/bidflow/project_inf/terminate', { instId, stepDecisionAuditDesc: '预期利润过低，放弃投标。' })
    } else if (turn) await course.record(results[turn])
    if (turn === 'archived') await act('吴清和', '/lh-bidctr/uws/proj/bidflow/project_inf/archived', { instId })
  }
}
