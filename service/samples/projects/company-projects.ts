/*
 * Creates the main company's projects and brings each to a chosen state by sending the requests
 * its members would send. Some are only collected or drafted, some have an analysis put forward,
 * some are removed, and those in `inFlow` go through a team's steps with `courseOf`. The steps
 * move one shared clock, so everything is awaited in turn; running projects in parallel would mix
 * up their times. The names used here must belong to members of the main company.
 */
import dayjs from 'dayjs'
import { range } from 'lodash-es'
import type { Samples } from '../samples'
import { inOfficeHours } from '../times'
import { courseOf, memberActs } from './course'
import { analysisReport } from './figures'
import type { TeamName } from './groups'
import { remark } from './remarks'
import { begin as beginProject, byHand, type Source } from './sources'
import { works } from './works'

const specialists = ['陈知行', '许望舒', '卢承泽', '袁乐知', '曹向阳']
/**
 * One name stands twice, so that manager gets two drafts in every four.
 */
const managers = ['周以宁', '林若澄', '周以宁', '吴清和']

const collected: Source[] = [
  10, 11, 12, 13, 14, 15, 16, 37, 40, byHand(['福州市东溪路人行道改造工程', 540], 26, true), byHand(['福州市登云社区活动室改造工程', 96], 19),
]
const putForward = [17, 18, 19, 20]
/**
 * The end is excluded, so these are the twelve sources 118 to 129.
 */
const deleted = range(118, 130)

type Turn = 'begun' | 'sent back' | 'signed' | 'stopped' | keyof typeof results

/**
 * `won` and `archived` record the same result; archiving is a further request after it. The keys
 * also feed `Turn`, so a result added here becomes an allowed turn.
 */
const results = { won: 1, archived: 1, lost: 2, void: 3, rejected: 4 } as const
/**
 * Taken by position where `inFlow` is built from lists. In the range from 45, index 3 is source
 * 48: it goes to `urgent` and, as 3 % 5 is 3, counts as rejected.
 */
const teams: TeamName[] = ['municipal', 'housing', 'own', 'urgent']

/**
 * `step` is where the project waits: the team's steps below it are completed, and the turn then
 * acts on it. `[25, 'municipal', 30, 'sent back']` completes 10 and 20 and is returned at 30.
 * Without a turn the project simply rests there.
 */
type Entry = [Source, TeamName, step: number, Turn?]

/** The step that each project has come to, and what happened there. */
const inFlow: Entry[] = [
  [21, 'municipal', 10], [22, 'housing', 10, 'begun'],
  [23, 'municipal', 20], [24, 'housing', 20, 'begun'], [25, 'municipal', 30, 'sent back'], [26, 'housing', 40, 'sent back'],
  [28, 'municipal', 30], [29, 'housing', 30],
  [30, 'municipal', 40], [31, 'urgent', 40],
  [32, 'municipal', 50], [33, 'housing', 50, 'begun'], [38, 'urgent', 60, 'sent back'], [41, 'municipal', 50],
  [35, 'municipal', 60], [34, 'urgent', 60],
  [36, 'municipal', 70], [39, 'housing', 70], [byHand(works.signed, 5), 'urgent', 70, 'signed'],
  [byHand(works.opensSoon, 0.7), 'municipal', 80], [byHand(works.submitted, 4), 'housing', 80],
  [42, 'urgent', 80], [43, 'municipal', 80],

  // The creator has something to do at every step.
  [100, 'own', 10], [101, 'own', 10, 'begun'], [102, 'own', 20], [103, 'own', 30, 'sent back'], [104, 'own', 30], [105, 'own', 40],
  [106, 'own', 50], [107, 'own', 50, 'begun'], [108, 'own', 60, 'sent back'], [109, 'own', 60], [110, 'own', 70], [111, 'own', 70, 'signed'], [112, 'own', 80],

  [44, 'housing', 80, 'won'],
  ...works.won.map((work, index): Entry => [byHand(work, [-6, -19, -64][index]), teams[index], 80, 'won']),
  ...range(45, 57).map((source, index): Entry => [source, teams[index % 4], 80, index % 5 === 3 ? 'rejected' : 'lost']),
  ...works.failed.map((work, index): Entry => [byHand(work, -30 - index * 44), teams[index], 80, 'void']),
  ...works.archived.map((work, index): Entry => [byHand(work, -38 - index * 19), teams[index % 4], 80, 'archived']),
  [57, 'municipal', 40, 'stopped'], [58, 'housing', 50, 'stopped'], [59, 'own', 20, 'stopped'], [60, 'municipal', 30, 'stopped'],
]

const flow = '/lh-bidctr/uws/proj_bid_flow'

export async function sampleCompanyProjects(samples: Samples, groups: Record<TeamName, number>) {
  const { clock } = samples
  const { act, as } = memberActs(samples)
  const now = dayjs(clock.now())
  const begin = (source: Source, who: string) => beginProject(samples, now, source, as(who))

  for (const [index, source] of collected.entries()) await begin(source, specialists[index % specialists.length])
  for (const [index, work] of works.drafts.entries()) await begin(byHand(work, 9 + index * 2), managers[index % managers.length])

  // Source 61 goes through the same analysis but is stopped afterwards. Source 20 is approved, and
  // 17 to 19 are left with the analysis saved and no answer.
  for (const [index, source] of [...putForward, 61].entries()) {
    const who = specialists[index % specialists.length]
    const project = await begin(source, who)
    const { instId } = project
    const analysisDesc = remark('analysis', index + 1)
    await act(who, `${flow}/inst_start/analysis/save`, { instId, analysisDesc, analysisFileList: analysisReport(samples, project, analysisDesc) })
    // The answer comes a day after the project was begun, so the clock must move before either
    // request is sent.
    clock.set(inOfficeHours(project.begun.add(1, 'day'), now).valueOf())
    if (source === 20) await act('吴清和', `${flow}/inst_start/analysis/audit`, { instId, auditDes: '同意投标，请尽快组建小组。' })
    if (source === 61) await act('吴清和', `${flow}/inst_start/analysis/stop`, { instId, auditDes: remark('stopped', index) })
  }

  for (const [index, source] of deleted.entries()) {
    const { instId, begun } = await begin(source, specialists[index % specialists.length])
    // Each later project is left a day longer before removal: the first for three days, the
    // twelfth for fourteen.
    clock.set(inOfficeHours(begun.add(3 + index, 'day'), now).valueOf())
    await act('吴清和', `${flow}/inst_start/collect/remove`, { instId: [instId] })
  }

  for (const [index, [source, team, step, turn]] of inFlow.entries()) {
    const project = await begin(source, specialists[index % specialists.length])
    const { instId } = project
    // This hands the project to the group of the team whose members `courseOf` lets act, so
    // `groups[team]` and `team` must belong together.
    await act('吴清和', `${flow}/inst_start/draft/create`, { instId, userGroupId: groups[team] })
    const course = courseOf(samples, now, project, team, index)
    // The flag tells the earlier steps that the bid will be returned; only step 50 makes use of
    // it.
    await course.reach(step, turn === 'sent back')
    if (turn === 'begun') await course.begin(step)
    else if (turn === 'sent back') await course.sendBack(step)
    else if (turn === 'signed') await course.sign()
    else if (turn === 'stopped') await course.stop()
    else if (turn) await course.record(results[turn])
    // Comes after `record`, which has already saved the project as won.
    if (turn === 'archived') await act('吴清和', '/lh-bidctr/uws/proj/bidflow/project_inf/archived', { instId })
  }
}
