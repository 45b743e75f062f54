/*
 * Runs the project services end to end against one test service: requests go in through
 * `service.call` under a member's token, and the results are compared with what the store holds.
 * The service is started once and shared, so changes made by one test are still there for the
 * next. Expected values are therefore mostly read from the store at run time. Keep the order in
 * mind when adding a test that edits groups, stops projects or moves the clock.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { BidGroupForm } from '@/contract/projects/groups'
import type { AllProjectsFilter } from '@/contract/projects/lists'
import type { ProjectRow, StepCode } from '@/contract/projects/project'
import { mainMembers } from '../samples/people'
import { startTestService, type TestService } from '../testing'
import { onlooker } from './flow/rights'
import { doersOf } from './flow/steps'
import { handOverWork, workOf } from './membership'

let service: TestService
let creator: string
beforeAll(async () => {
  service = await startTestService()
  creator = await service.signIn('13800000001')
})
afterAll(() => service.stop())

/**
 * Looks a sample member up by name. A name that is not in the samples gives undefined despite the
 * `!`, and shows up as a failure at the first property read.
 */
const member = (name: string) => mainMembers(service.service).find(each => each.realName === name)!
/**
 * The page size of 500 is meant to bring the whole result in one page, because the tests compare
 * the rows with the totals. `request` is spread last and could override it.
 */
const projects = (request: AllProjectsFilter) =>
  service.call('/lh-bidctr/uws/proj/bidflow/project_inf/all', { pageSize: 500, ...request }, creator)
/**
 * Signs in as the named member and returns the first row of the task list. List type 1 holds open
 * tasks, 2 finished ones. An empty list gives undefined.
 */
const topTask = async (name: string, listType = 1) =>
  (await service.call('/lh-bidctr/uws/proj_bid_flow/inst_mgr/task/list', { listType }, await service.signIn(member(name).bindPhone))).data.list[0]

it('tells each page whether its viewer may act, and what the viewer may take back', async () => {
  const { instId } = service.service.store.projects.find(({ state, step, group }) =>
    state === 'running' && step === 70 && group?.groupName === '市政项目投标组')!
  // Returns the pair of whether the viewer can act on the given page and which step the viewer can
  // take back, null for none.
  const seen = async (name: string, pageCode: number) => {
    const { data } = await service.call('/lh-bidctr/uws/proj/bidflow/inst/detail', { instId, pageCode }, await service.signIn(member(name).bindPhone))
    return [data.canHandle, data.canBackStepStatus]
  }
  // The project stands at step 70. Whether the submitter can act depends on the page asked for, 70
  // or 60, while the reviewer is offered step 60 to take back on both pages.
  expect(await seen('唐映雪', 70), 'submits').toEqual([true, null])
  expect(await seen('唐映雪', 60)).toEqual([false, null])
  expect(await seen('董思源', 60), 'reviewed').toEqual([true, 60])
  expect(await seen('董思源', 70)).toEqual([false, 60])
})

it('shows a reviewer\'s opinion until the step is taken up again', async () => {
  // The expected text is read from the returned step itself, so the test does not depend on which
  // sample project is found first.
  const { instId, steps } = service.service.store.projects.find(({ state, steps }) => state === 'running' && steps.some(step => step.returned))!
  expect(await service.call('/lh-bidctr/uws/proj/bidflow/inst/detail', { instId, pageCode: 0 }, creator))
    .toMatchObject({ data: { tipType: 2, tipText: steps.find(step => step.returned)!.returned } })
})

// Each row pairs a filter with a predicate that picks the same projects from the unfiltered list.
// The project code mixes full-width characters with a lower-case x and must still find codes that
// begin with LX20. Node 20 must bring in projects at 30 as well, and an empty upper time limit
// must not restrict anything.
it.each<[AllProjectsFilter, (row: ProjectRow) => boolean]>([
  [{ projName: '工程' }, row => row.projName.includes('工程')],
  [{ projCode: 'ｌx２０' }, row => row.projCode.startsWith('LX20')],
  [{ cityCode: '350100' }, row => row.cityName === '福州市'],
  [{ currentNodeCode: 20 }, row => row.currentNodeCode === 20 || row.currentNodeCode === 30],
  [{ bidOpenTimeGte: '2000-01-01 00:00:00', bidOpenTimeLte: '' }, () => true],
])('finds projects by %j, in the order asked for', async (search, fits) => {
  const all = (await projects({})).data.list
  const { list, total, tabsTotal } = (await projects({ ...search, sortField: 'secBudget', sortOrder: 'desc' })).data
  // Compared as sets, since the order is checked separately below.
  expect(new Set(list.map(row => row.instId))).toEqual(new Set(all.filter(fits).map(row => row.instId)))
  expect([total, tabsTotal[0].total]).toEqual([list.length, list.length])
  // Rows without a budget are dropped here, so the check says nothing about where they are placed.
  const budgets = list.flatMap(row => row.secBudget ?? [])
  expect(budgets).toEqual(budgets.toSorted((a, b) => b - a))
})

it.each<[who: string, path: 'inst_start/analysis/audit/list' | 'inst_mgr/analysis/list']>([
  ['周以宁', 'inst_start/analysis/audit/list'],
  ['林若澄', 'inst_start/analysis/audit/list'],
  ['吴清和', 'inst_start/analysis/audit/list'],
  ['陈知行', 'inst_mgr/analysis/list'],
  ['郑书瑶', 'inst_mgr/analysis/list'],
  ['黄景行', 'inst_mgr/analysis/list'],
])('finds and counts for %s every project that is being analysed, those that wait for a verdict first', async (who, path) => {
  // The members in the table take different paths to their list, but the same three numbers must
  // agree for all of them: rows, tab total and the figure on the home page.
  const token = await service.signIn(member(who).bindPhone)
  const { list, tabsTotal } = (await service.call(`/lh-bidctr/uws/proj_bid_flow/${path}`, { listType: 1, pageSize: 500 }, token)).data
  const { projAnalysis } = (await service.call('/lh-bidctr/uws/proj_bid_flow/statistic/home_part_count', {}, token)).data
  expect([list.length, projAnalysis]).toEqual([tabsTotal[0].total, tabsTotal[0].total])
  const running = service.service.store.projects.filter(({ entId, state, step }) => entId === member(who).entId && state === 'running' && step === 10)
  // Needed for the next check: with no running project `slice(-0)` would return the whole list,
  // not an empty one.
  expect(running.length).toBeGreaterThan(0)
  // The running projects must fill the end of the list, so whatever waits for a verdict stands
  // before them. With 5 rows and 2 running projects, the last 2 rows are compared.
  expect(new Set(list.slice(-running.length).map(row => row.instId))).toEqual(new Set(running.map(({ instId }) => instId)))
})

it('refuses a bid group without an executor for every step but the audits, and deletes none with running projects', async () => {
  const { entId, userId } = member('周以宁')
  const key = `${entId}_${userId}`
  const executor = [{ userId, userKey: key, realName: '', avatar: {} }]
  const form: BidGroupForm = {
    groupName: '试用组', groupSummary: '', leaderUserKey: key, groupUserKeyList: [], flowTpltSnsId: 103,
    flowNodeClaimUsersMap: { decision_audit_service: executor, doc_build_service: executor, submit_bid_doc_service: executor, analysis_service: executor },
  }
  // Reads `form` at the moment of the call, so the second call sends the executor that is added to
  // the map in between.
  const create = () => service.call('/lh-bidctr/uws/ent/user_group/create', form, creator)
  // The map also leaves out the audits, yet the refusal names the missing executor for opening the
  // bid. Once that one is added, the same form is accepted.
  expect(await create()).toMatchObject({ code: 1001, message: '请为「开标」选择执行人' })
  form.flowNodeClaimUsersMap.open_bid_service = executor
  expect(await create()).toMatchObject({ code: 0 })

  const remove = async (name: string) => {
    const { groupId } = service.service.store.bidGroups.find(group => group.groupName === name)!
    return (await service.call('/lh-bidctr/uws/ent/user_group/remove', { groupId }, creator)).data
  }
  // The new group has no projects yet and can go. The other one still has running projects, so the
  // answer is false and the group stays for the tests that follow.
  expect([await remove('试用组'), await remove('市政项目投标组')]).toEqual([true, false])
})

it('hands the steps of running projects to the new executors when their bid group is edited', async () => {
  const { store } = service.service
  const group = store.bidGroups.find(({ groupName }) => groupName === '市政项目投标组')!
  const { data: shown } = await service.call('/lh-bidctr/uws/ent/user_group/detail', { groupId: group.groupId }, creator)
  // Sends the complete form, as the service expects all of it with every edit. Unless told
  // otherwise it uses the name and members that the group had at the start, so a later call also
  // undoes an earlier renaming. New executors are passed in `more` as well, to make them members
  // of the group.
  const edit = async (map: BidGroupForm['flowNodeClaimUsersMap'], more: number[] = [], groupName = group.groupName) => service.call('/lh-bidctr/uws/ent/user_group/edit', {
    groupId: group.groupId, groupName, groupSummary: '', flowTpltSnsId: group.tpltSnsId,
    leaderUserKey: `${group.entId}_${group.leaderUserId}`, groupUserKeyList: [...group.memberIds, ...more].map(userId => `${group.entId}_${userId}`),
    flowNodeClaimUsersMap: map,
  }, creator)
  // Somebody from outside the group, so that a handover to this user can be told from the
  // executors who were there before.
  const { userId } = mainMembers(service.service).find(each => each.userId && !group.memberIds.includes(each.userId))!
  const own = () => store.projects.filter(project => project.group?.groupId === group.groupId)
  // One row of state, executors and finisher for each project of the group. Having the state in
  // the row lets one comparison cover running projects and those that must not change.
  const steps = (code: number) => own().flatMap(project => project.steps.filter(step => step.code === code).map(step => [project.state, step.executors, step.finishedBy]))

  // The expectations further down are computed from this snapshot, which has to keep the executors
  // from before the edits.
  const before = own()
  expect(await edit(shown.flowNodeClaimUsersMap)).toMatchObject({ code: 0 })
  expect(own(), 'nobody new').toEqual(before)
  // Projects carry their own copy of the group name, and the renaming must reach all of them,
  // whatever their state.
  await edit(shown.flowNodeClaimUsersMap, [], '城建组')
  expect(new Set(own().map(project => project.group?.groupName))).toEqual(new Set(['城建组']))
  // Taken after the renaming and before the handover of step 50, to show that the handover leaves
  // step 60 alone.
  const others = steps(60)
  await edit({ ...shown.flowNodeClaimUsersMap, doc_build_service: [{ userId, userKey: '', realName: '', avatar: {} }] }, [userId!])
  // Running projects get the newcomer as sole executor of step 50, even where that step is already
  // done; its finisher stays on record. Projects in another state keep their executors.
  expect(steps(50)).toEqual(before.flatMap(({ state, steps }) => steps.filter(step => step.code === 50)
    .map(step => [state, state === 'running' ? [userId] : step.executors, step.finishedBy])))
  expect(steps(60)).toEqual(others)
  expect((await topTask('周以宁')).userGroupName, 'a task that was given away has come last').toBe(group.groupName)
  // The newcomer must also join the members of the running projects, not just become an executor
  // of one step.
  expect(own().filter(({ state }) => state === 'running').every(({ members }) => members.includes(userId!))).toBe(true)

  // An empty list is accepted for an audit and leaves step 30 of the running projects without an
  // executor.
  await edit({ ...shown.flowNodeClaimUsersMap, cost_calc_audit_service: [] })
  expect(steps(30)).toEqual(before.flatMap(({ state, steps }) => steps.filter(step => step.code === 30)
    .map(step => [state, state === 'running' ? [] : step.executors, step.finishedBy])))
  await edit(shown.flowNodeClaimUsersMap)
  // Sending the first map again must restore step 30 exactly, with finishers untouched by the
  // edits in between.
  expect(steps(30)).toEqual(before.flatMap(({ steps, state }) => steps.filter(step => step.code === 30).map(step => [state, step.executors, step.finishedBy])))

  const done = own().find(({ state, steps }) => state === 'running' && steps.some(step => step.code === 50 && step.finishedBy))!
  const { data } = await service.call('/lh-bidctr/uws/proj/bidflow/inst/list', { instId: done.instId }, creator)
  const { finishedBy } = done.steps.find(step => step.code === 50)!
  // For a finished step the list shows who did it, not who is its executor now.
  expect(data.find(step => step.currentNodeCode === 50)!.stepOptUser.map(person => person.userId)).toEqual([finishedBy])
  // With the member list emptied, whoever finished step 50 must still count as an onlooker.
  expect(onlooker({ ...done, members: [] }, { entId: group.entId, userId: finishedBy!, realName: '' })).toBe(true)

  // Gives step 70 to the newcomer first. The earlier submitter then withdraws the bid from step 80
  // and must be able to act on step 70 again, although the group now names somebody else for it.
  await edit({ ...shown.flowNodeClaimUsersMap, submit_bid_doc_service: [{ userId, userKey: '', realName: '', avatar: {} }] }, [userId!])
  const { instId } = own().find(({ state, step }) => state === 'running' && step === 80)!
  const submitter = await service.signIn(member('唐映雪').bindPhone)
  await service.call('/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/with_draw', { instId }, submitter)
  expect(await service.call('/lh-bidctr/uws/proj/bidflow/inst/detail', { instId, pageCode: 70 }, submitter), 'who takes a step back goes on with it')
    .toMatchObject({ data: { canHandle: true } })
})

it.each<[string, StepCode, 'decision/decision_audit' | 'doc_audit/do_doc_audit' | `doc_submit/${'with_draw' | 'submit_bid_doc'}`, tab: number]>([
  ['has come', 40, 'decision/decision_audit', 1],
  ['was sent back', 60, 'doc_audit/do_doc_audit', 1],
  ['was taken back', 80, 'doc_submit/with_draw', 1],
  ['was finished', 70, 'doc_submit/submit_bid_doc', 2],
])('begins the task list with the task that %s last, however old its project is', async (_, at, act, listType) => {
  const { clock, store } = service.service
  // Moves the clock on by a minute, so that this action is later than those of the earlier rows.
  // Equal times would leave the order undecided.
  clock.set(clock.now() + 60_000)
  const { userId } = member('周以宁')
  // The member has to be an executor of every step, so that the task is theirs whichever step the
  // action leads to.
  const { instId } = store.projects.find(({ state, step, steps }) =>
    state === 'running' && step === at && steps.every(({ executors }) => executors.includes(userId!)))!
  await service.call(`/lh-bidctr/uws/proj_bid_flow/inst_mgr/${act}`, { instId, auditType: 2 }, creator)
  expect((await topTask('周以宁', listType)).instId).toBe(instId)
})

it('begins the list of finished tasks with the project that was stopped last, though it was agreed to long before', async () => {
  const { store, transaction } = service.service
  // Only the first step is kept, with its finish time set back to 2020. By that time alone the
  // project would stand far down, so its place at the top has to come from the termination.
  const { instId, steps: [analysis] } = store.projects.find(({ state }) => state === 'approved')!
  transaction(() => store.projects.patch(instId, { steps: [{ ...analysis, finishTime: '2020-01-02 09:00:00' }] }))
  await service.call('/lh-bidctr/uws/proj/bidflow/project_inf/terminate', { instId }, creator)
  const { realName } = mainMembers(service.service).find(({ userId }) => analysis.executors.includes(userId))!
  expect((await topTask(realName, 2)).instId).toBe(instId)
})

it('lists drafts of projects for managers only, who alone can go on with them', async () => {
  const drafts = async (token: string) => (await service.call('/lh-bidctr/uws/proj/bidflow/project_inf/do_proj_query', {}, token)).data.total
  // Makes sure that there are drafts at all; otherwise the 0 for the other member would prove
  // nothing.
  expect(await drafts(creator)).toBeGreaterThan(0)
  expect(await drafts(await service.signIn(member('陈知行').bindPhone))).toBe(0)
})

it('offers a flow template until the company switches it off, and tells who did', async () => {
  const templates = '/lh-bidctr/uws/proj_bid_flow/tplt_cfg'
  const offered = async () => (await service.call(`${templates}/list`, { openStatus: 1 }, creator)).data.list.map(template => template.tpltId)
  // The first template is switched off with status 2, and the rest must be offered in unchanged
  // order.
  const [first, ...others] = await offered()
  await service.call(`${templates}/mdf_tplt_open_staus`, { tpltId: first, openStatus: 2 }, creator)
  expect(await offered()).toEqual(others)
  // The operation log has its newest line first, so the first row is the one written by the
  // switch.
  expect((await service.call('/lh-bidctr/uws/proj_bid_flow/log/list', {}, creator)).data.list[0])
    .toMatchObject({ optUserName: '周以宁', optDesc: '关闭了投标流程「标准投标流程」' })
})

it('hands a leaving member\'s projects and groups to the successors', async () => {
  const { store, transaction } = service.service
  const [leaving, successor] = [member('许望舒'), member('卢承泽')]
  // The member must hold both kinds of work beforehand, or the two false values after the handover
  // would mean nothing.
  expect(workOf(service.service, leaving)).toEqual({ hasInst: true, hasGroup: true })
  // Projects and groups can go to different people; here one successor takes both.
  transaction(() => handOverWork(service.service, leaving, { projects: successor.userId, groups: successor.userId }))
  expect(workOf(service.service, leaving)).toEqual({ hasInst: false, hasGroup: false })
  expect((await topTask('卢承泽')).userGroupName).toBe('市政项目投标组')
  expect(store.bidGroups.filter(group => group.executors.some(each => each.userId === successor.userId))).not.toHaveLength(0)

  // Looks for a finished project, where the handover has left the leaving member on record as the
  // finisher of a step.
  const { project, step } = store.projects.all().flatMap(project => project.steps.map(step => ({ project, step })))
    .find(({ project, step }) => project.state === 'finished' && step.finishedBy === leaving.userId)!
  expect(doersOf(service.service, project, step)).toEqual([leaving.userId])
  transaction(() => store.members.remove(leaving.entUserId))
  // While the member is still in the company, the step names them as its doer. After the removal
  // it names the successor, though the project itself was not edited in between.
  expect(doersOf(service.service, project, step), 'no nick name').toEqual([successor.userId])
})
