/*
 * Drives one new project from its creation to the archive through the service's own paths, signed
 * in as four sample accounts. A table of steps gives the action, the place where the project must
 * then stand, the person it waits for and the news it makes. After each step placesOf reads all
 * tabs and compares them with the home tiles, and whoseTask reads the task lists. The service and
 * the tokens are shared and set up before the test; the steps build on one another, so their order
 * matters.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { Id } from '@/contract/envelope'
import type { ProjectListServices } from '@/contract/projects/lists'
import type { RequestOf, ServicePath } from '@/contract/services'
import { mainCompany, sampleAccounts, sampleUser, type SampleAccount } from '../samples/people'
import { startTestService, type TestService } from '../testing'

const flow = '/lh-bidctr/uws/proj_bid_flow'
const whole = '/lh-bidctr/uws/proj/bidflow'

/** Every list of the enterprise workbench with its tabs. */
const lists = {
  collected: [`${flow}/inst_start/bid/list`, [1, 2, 3]],
  verdict: [`${flow}/inst_start/analysis/audit/list`, [1, 2, 3]],
  analysis: [`${flow}/inst_mgr/analysis/list`, [1, 2, 3]],
  cost: [`${flow}/inst_mgr/cost/calc/do_query`, [1, 2, 3, 4]],
  decision: [`${flow}/inst_mgr/decision/list`, [1, 2]],
  documents: [`${flow}/inst_mgr/doc_build/list`, [1, 2, 3, 4]],
  review: [`${flow}/inst_mgr/doc_audit/list`, [1, 2, 3]],
  submission: [`${flow}/inst_mgr/doc_submit/list`, [1, 2, 3]],
  opening: [`${flow}/inst_mgr/open_bid/list`, [1, 2, 3, 4]],
  all: [`${whole}/project_inf/all`, [1, 2, 3]],
  bin: [`${flow}/inst_mgr/recycle/list`, [0, 1, 2]],
} as const satisfies Record<string, readonly [keyof ProjectListServices, readonly number[]]>

/**
 * Maps a list to the tabs that hold the project. A list without it has no key at all, which is
 * what placesOf returns and toEqual compares.
 */
type Places = Partial<Record<keyof typeof lists, number[]>>

let service: TestService
/**
 * Starts empty despite its type: beforeAll fills in the four accounts used here, and ask reads
 * them on each call.
 */
const tokens = {} as Record<SampleAccount, string>
beforeAll(async () => {
  service = await startTestService({ settings: { joiningTime: 0 } })
  for (const who of ['creator', 'specialist', 'estimator', 'supervisor'] as const) tokens[who] = await service.signIn(sampleAccounts[who].mobile)
})
afterAll(() => service.stop())

/**
 * Taken from the service's clock, not the machine's, so that the test and the service agree on the
 * year.
 */
const thisYear = () => Number(service.service.clock.today().slice(0, 4))

/**
 * Code 0 is required of each answer, so a refused request fails at once, with its path and
 * message, and callers get plain data.
 */
async function ask<Path extends ServicePath>(who: SampleAccount, path: Path, request: RequestOf<Path>) {
  const { code, message, data } = await service.call(path, request, tokens[who])
  expect(code, `${path}: ${message}`).toBe(0)
  return data
}

it('carries a project through all steps, and all lists, tiles, tasks and news agree on where it is', async () => {
  const userId = (who: SampleAccount) => sampleUser(service.service, who).userId
  // The key of a person in a group is the company's id and the user's id joined by an underscore.
  const key = (who: SampleAccount) => `${mainCompany(service.service).entId}_${userId(who)}`
  // One executor per step keeps the expected task owner unambiguous: whoseTask must then find a
  // single account.
  const executor = (who: SampleAccount) => [{ userId: userId(who), userKey: key(who), realName: '', avatar: {} }]
  // This sharing of the work decides the third column of the steps below: the estimator has the
  // estimate, the supervisor the decision and the review, and the specialist the documents, the
  // submission and the opening. The supervisor also leads the group, and the audit of the estimate
  // is expected to wait there.
  await ask('creator', '/lh-bidctr/uws/ent/user_group/create', {
    groupName: '溪源项目组', groupSummary: '', leaderUserKey: key('supervisor'),
    groupUserKeyList: [key('specialist'), key('estimator'), key('supervisor')], flowTpltSnsId: 101,
    flowNodeClaimUsersMap: {
      analysis_service: executor('specialist'), cost_calc_service: executor('estimator'), decision_audit_service: executor('supervisor'),
      doc_build_service: executor('specialist'), doc_audit_service: executor('supervisor'), submit_bid_doc_service: executor('specialist'),
      open_bid_service: executor('specialist'),
    },
  })
  // The id is looked up by the group's name and is needed when the creator assigns the group.
  const { list: [{ groupId }] } = await ask('creator', '/lh-bidctr/uws/ent/user_group/list', { searchWord: '溪源' })
  // Tab 3 of this list holds won projects, so the sample data must contain at least one before the
  // new project is won.
  const { list: [formerlyWon] } = await ask('creator', lists.all[0], { listType: 3 })
  const { transaction, store } = service.service
  // Moves that win to the last second of the previous year. The tiles are compared with this
  // year's projects, so a tile that counted all years would now be one too high and fail.
  transaction(() => store.projects.patch(formerlyWon.instId, { createTime: `${thisYear() - 1}-12-31 23:59:59` }))
  // The id is drawn first and sent along with the creation, so all later steps can name the
  // project.
  const instId = await ask('specialist', `${flow}/inst_start/generation/id`, {})
  // The opening lies ten days ahead, so at step 80 the project must stand in tab 1 of the opening
  // list and not in tab 2, where the opening has passed.
  const start = {
    instId, projName: '溪源片区道路工程', projCode: 'XY-01', bidOpenTime: service.service.clock.text(10 * 86_400_000),
    bidApplyTimeEnd: '', secBudget: 1200, cityCode: '350100', ownerName: '溪源城投', bidFlowFile: {},
  }
  const opinion = { instId, auditDesc: '请核对清单' }

  // Holds what is particular to each place; lists common to the running flow are added from the
  // constant below. In "returned", step 50 is open again, so the project is in tabs 1 and 4 of the
  // documents and in tab 2 of the review, while the estimate and the decision stay done.
  const at: Record<string, Places> = {
    collected: { collected: [1] },
    proposed: { collected: [2], verdict: [1], all: [1] },
    20: { cost: [1] },
    30: { cost: [2, 3] },
    40: { cost: [2, 4], decision: [1] },
    50: { cost: [2, 4], decision: [2], documents: [1] },
    returned: { cost: [2, 4], decision: [2], documents: [1, 4], review: [2] },
    60: { cost: [2, 4], decision: [2], documents: [2, 3], review: [1] },
    70: { cost: [2, 4], decision: [2], documents: [2], review: [3], submission: [1] },
    signed: { cost: [2, 4], decision: [2], documents: [2], review: [3], submission: [2] },
    80: { cost: [2, 4], decision: [2], documents: [2], review: [3], submission: [3], opening: [1] },
    won: { cost: [2, 4], decision: [2], documents: [2], review: [3], submission: [3], opening: [3], all: [1, 3] },
    archived: { all: [1, 3], bin: [2] },
  }
  // Lists where a project stays from the moment a group has it until it is archived.
  const running: Places = { collected: [3], verdict: [2], analysis: [2], all: [1] }

  // An undefined waitsFor means that none of the three group members may have the project among
  // their open tasks.
  type Step = [act: () => Promise<unknown>, place: keyof typeof at, waitsFor: SampleAccount | undefined, news: string]
  // Returns a function and sends nothing yet. Calling ask directly in the table would fire all
  // requests at once, before the earlier steps had prepared the project.
  const by = <Path extends ServicePath>(who: SampleAccount, path: Path, request: RequestOf<Path>) => () => ask(who, path, request)
  // Recalls and returns are walked as well as the straight way: the estimate goes from 30 back to
  // 20 and is sent again, the documents come back from review to 50, and the submission is
  // withdrawn from 80 to the signed state of 70.
  const steps: Step[] = [
    [by('specialist', `${flow}/inst_start/create`, start), 'collected', undefined, '创建了投标项目'],
    [by('specialist', `${flow}/inst_start/analysis/save`, { instId, analysisDesc: '\n　　可投\n', analysisFileList: [] }), 'proposed', undefined, '提交了投标分析'],
    [by('creator', `${flow}/inst_start/analysis/audit`, { instId, auditDes: '同意' }), 'proposed', undefined, '同意投标'],
    [by('creator', `${flow}/inst_start/draft/create`, { instId, userGroupId: groupId }), '20', 'estimator', '指派了投标小组'],
    [by('estimator', `${flow}/inst_mgr/cost/calc/save`, { instId, bidEntryFee: 0.1, otherFee: 0.2, attachFileList: [] }), '30', 'supervisor', '提交了成本测算'],
    [by('estimator', `${flow}/inst_mgr/cost/audit/calc_audit_recall`, { instId }), '20', 'estimator', '撤回了成本测算'],
    [by('estimator', `${flow}/inst_mgr/cost/calc/save`, { instId, attachFileList: [] }), '30', 'supervisor', '提交了成本测算'],
    [by('supervisor', `${flow}/inst_mgr/cost/audit/do_audit`, { ...opinion, auditType: 1 }), '40', 'supervisor', '通过了成本测算审核'],
    [by('supervisor', `${flow}/inst_mgr/decision/decision_audit`, { instId }), '50', 'specialist', '通过了投标决策'],
    [by('specialist', `${flow}/inst_mgr/doc_build/doc_build_finish`, { instId }), '60', 'supervisor', '完成了标书编辑'],
    [by('supervisor', `${flow}/inst_mgr/doc_audit/do_doc_audit`, { instId, auditType: 2, auditDesc: '' }), 'returned', 'specialist', '退回了标书'],
    [by('specialist', `${flow}/inst_mgr/doc_build/doc_build_finish`, { instId }), '60', 'supervisor', '完成了标书编辑'],
    [by('supervisor', `${flow}/inst_mgr/doc_audit/do_doc_audit`, { ...opinion, auditType: 1 }), '70', 'specialist', '通过了标书审核'],
    [by('specialist', `${flow}/inst_mgr/doc_submit/signature`, { instId }), 'signed', 'specialist', '确认标书已完成签章'],
    [by('specialist', `${flow}/inst_mgr/doc_submit/submit_bid_doc`, { instId, submitTime: '', resultDesc: '' }), '80', 'specialist', '递交了标书'],
    [by('specialist', `${flow}/inst_mgr/doc_submit/with_draw`, { instId }), 'signed', 'specialist', '撤回了标书递交'],
    [by('specialist', `${flow}/inst_mgr/doc_submit/submit_bid_doc`, { instId, submitTime: '', resultDesc: '' }), '80', 'specialist', '递交了标书'],
    [by('specialist', `${flow}/inst_mgr/open_bid/open_bid_save`, { instId, stepBidWinEnum: 1, competitorList: [{}] }), 'won', undefined, '记录了开标结果'],
    [by('creator', `${whole}/project_inf/archived`, { instId }), 'archived', undefined, '归档了项目'],
  ]
  for (const [act, place, waitsFor, news] of steps) {
    await act()
    const inFlow = !['collected', 'proposed', 'archived'].includes(place)
    // The particular places are spread last so that they win: in "won" the list of all projects
    // becomes 1 and 3, replacing the plain 1 of the running flow.
    expect(await placesOf(instId), news).toEqual({ ...(inFlow && running), ...at[place] })
    expect(await whoseTask(instId), news).toEqual(waitsFor ? [waitsFor] : [])
    const dynamics = await ask('supervisor', `${whole}/dynamic/list`, { instId })
    // News comes newest first, so the entry at the top must be the one this step has just written.
    expect(dynamics.list[0].opContent).toBe(news)
  }

  // The project is archived by now, so this also shows that messages are still accepted then.
  await ask('creator', `${whole}/dynamic/comment`, { instId, content: ' \n  恭喜\n  大家 ' })
  const { list: [{ opParams }] } = await ask('creator', `${whole}/dynamic/list`, { instId })
  // Blank lines around a text are dropped, but the spaces before its first words survive, both the
  // wide ones of the analysis and the plain ones of the message. Trimming the whole text would
  // lose them.
  expect([store.projects.get(instId)?.analysis?.analysisDesc, opParams.commentContent], 'with their indents').toEqual(['　　可投', '  恭喜\n  大家'])
}, 60_000)

/** The tabs that show the project. Each tab's count must be the number of its rows, and each tile the count that it leads to. */
async function placesOf(instId: Id): Promise<Places> {
  const places: Places = {}
  // Keeps the count of each tab by list and tab number, for the comparison with the tiles at the
  // end.
  const totals = {} as Record<keyof typeof lists, Record<number, number>>
  for (const name of Object.keys(lists) as (keyof typeof lists)[]) {
    const [path, tabs] = lists[name]
    // The page size is far above the number of sample projects. With a smaller page, the rows
    // would fall short of the total and the check below would fail for no good reason.
    const answers = await Promise.all(tabs.map(listType => ask('creator', path, { listType, pageSize: 1000 })))
    totals[name] = Object.fromEntries(tabs.map((tab, index) => [tab, answers[index].total]))
    for (const { list, total, tabsTotal } of answers) {
      // An answer carries the counts of all tabs, whichever is open, so each answer must repeat
      // the same row of totals. Object.values gives them by rising tab number, the order in which
      // the tabs are listed.
      expect([total, tabsTotal.map(tab => tab.total)], name).toEqual([list.length, Object.values(totals[name])])
    }
    // Answers stand in the order of the tabs, so the index of a tab finds its answer.
    const found = tabs.filter((_tab, index) => answers[index].list.some(row => row.instId === instId))
    if (found.length) places[name] = found
  }
  // Asks again with a start date because the three totals on the home page cover this year alone,
  // unlike the tab counts gathered above.
  const { tabsTotal } = await ask('creator', lists.all[0], { projCreateTimeGte: `${thisYear()}-01-01 00:00:00` })
  const [all, lost, won] = tabsTotal.map(tab => tab.total)
  // Some tiles lead to two tabs and must show their sum: the cost tile adds the estimates to be
  // made (1) and those to be audited (3). toMatchObject allows for the other fields of the answer,
  // such as the task count.
  expect(await ask('creator', `${flow}/statistic/home_part_count`, {})).toMatchObject({
    projCollected: totals.collected[1], projAnalysis: totals.verdict[1], projCostcalc: totals.cost[1] + totals.cost[3],
    projDeciion: totals.decision[1], projDocBuild: totals.documents[1], projDocAudit: totals.review[1],
    projDocSubmit: totals.submission[1] + totals.submission[2], projOpenBid: totals.opening[1] + totals.opening[2],
    allProjTotal: all, allProjLose: lost, allProjWin: won,
  })
  return places
}

/**
 * The creator is left out: no step in the table expects a task there.
 */
async function whoseTask(instId: Id): Promise<SampleAccount[]> {
  const owners: SampleAccount[] = []
  for (const who of ['specialist', 'estimator', 'supervisor'] as const) {
    const { list, total } = await ask(who, `${flow}/inst_mgr/task/list`, { listType: 1, pageSize: 1000 })
    // Checked for each person on each step, so the counter on the home page can't drift from the
    // task list.
    expect((await ask(who, `${flow}/statistic/home_part_count`, {})).myTaskUncompleted).toBe(total)
    if (list.some(row => row.instId === instId)) owners.push(who)
  }
  return owners
}
