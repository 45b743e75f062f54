import dayjs from 'dayjs'
import type { Samples } from '../samples'
import { courseOf, memberActs } from './course'
import type { TeamName } from './groups'
import { begin as beginProject, byHand, type Source } from './sources'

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
  const { clock, files, file } = samples
  const { act, as } = memberActs(samples)
  const now = dayjs(clock.now())
  const daysAgo = (days: number) => clock.set(now.subtract(days, 'day').valueOf())

  const begin = (source: Source, who: string) => beginProject(samples, now, source, as(who))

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
