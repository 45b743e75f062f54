/*
 * Serves the project lists of the company and of persons working alone, all through tabbed. A call
 * becomes an actor, the actor's own projects become entries with the status of their current step,
 * and the tables in contents sort these into tabs. tabbed then applies the search, counts all
 * tabs, and orders and pages the open one. Task lists differ in that an entry is a step, so one
 * project can give several rows.
 */
import { max, sortBy } from 'lodash-es'
import type { Paging, TabbedPage } from '@/contract/envelope'
import type { ProjectListServices } from '@/contract/projects/lists'
import type { RequestOf } from '@/contract/services'
import { nameIn } from '../../companies/people'
import type { Stored } from '../../engine/database'
import type { Handlers, Incoming, SignedIn } from '../../engine/gateway'
import { contains, equals, newestFirst, page, within } from '../../engine/lists'
import { list, number, text } from '../../engine/read'
import { isOwn, memberActor, personalActor, type Actor } from '../flow/actor'
import { manager } from '../flow/rights'
import { currentStep, doersOf } from '../flow/steps'
import type { Project } from '../records'
import { companyLists, personalLists, tasksIn, timesOf, type Tabs } from './contents'
import { personalRow, projectRow, type Entry } from './rows'

type ListRequest = Incoming<RequestOf<keyof ProjectListServices>>
type ListCall = SignedIn & { request: ListRequest }
/**
 * Paging, the tab and the step are handled elsewhere. What remains types the keys of tests below,
 * so a new search field in the contract won't compile until it has a test.
 */
type SearchField = Exclude<keyof ListRequest, keyof Paging | 'listType' | 'currentNodeCode'>

/** A condition of a list besides those of its tabs. */
type Also = (entry: Entry, actor: Actor) => boolean

const PAGE_SIZE = 10

export const lists: Handlers<keyof ProjectListServices> = {
  '/lh-bidctr/uws/proj_bid_flow/inst_start/bid/list': call => company(call, companyLists.collected),
  '/lh-bidctr/uws/proj_bid_flow/inst_start/analysis/audit/list': call => company(call, companyLists.analysisForManagers, undefined, unjudgedFirst),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/analysis/list': call => company(call, companyLists.analysis),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/cost/calc/do_query': call => company(call, companyLists.cost),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/list': call => company(call, companyLists.decision),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/list': call => company(call, companyLists.documents),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_audit/list': call => company(call, companyLists.review),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/list': call => company(call, companyLists.submission),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/list': call => company(call, companyLists.opening),
  '/lh-bidctr/uws/proj/bidflow/project_inf/all': call => company(call, companyLists.all, isAtStep(call.request.currentNodeCode)),
  '/lh-bidctr/uws/proj_bid_flow/statistic/decrypt_project': call => company(call, companyLists.openingSoon),
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/recycle/list': call => company(call, companyLists.putAway),
  '/lh-bidctr/uws/proj/bidflow/project_inf/do_proj_query': call => company(call, companyLists.drafts, manager),

  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/task/list': (call) => {
    const actor = memberActor(call)
    // Read once and shared by both tabs, since tabbed asks for the entries of each tab in turn.
    const projects = ownProjects(call, actor)
    return tabbed(call, [1, 2], tab => taskEntries(projects, actor, tab), entry => projectRow(call, actor, entry), newestTasks)
  },

  '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/bid/list': call => personal(call, personalLists.collected),
  '/lh-bidctr/uws/pe/proj_bid_flow/inst_mgr/doc_build/list': call => personal(call, personalLists.documents),
  '/lh-bidctr/uws/pe/inst/task/list': call => personal(call, personalLists.tasks, pinnedFirst),
  '/lh-bidctr/uws/pe/inst/proj/all': call => personal(call, personalLists.all),
  '/lh-bidctr/uws/pe/decrypt_project': call => personal(call, personalLists.openingSoon),
  '/lh-bidctr/uws/pe/inst/recycled/list': call => personal(call, personalLists.recycled),
  '/lh-bidctr/uws/pe/inst/archived/list': call => personal(call, personalLists.archived),
}

/** The projects of the company, or of the user, for whom the viewer acts. */
export function ownProjects({ store }: SignedIn, actor: Actor): Stored<Project>[] {
  // The lists and their counts start from here, so a project that isOwn turns down is neither
  // shown nor counted.
  return store.projects.filter(project => isOwn(actor, project))
}

export function taskEntries(projects: Stored<Project>[], actor: Actor, tab: number): Entry[] {
  // The status is that of the task and not of the project's current step, so a finished task keeps
  // its own status after the project has moved on.
  return projects.flatMap(project => tasksIn(project, actor, tab).map(task => ({ ...project, task, stepStatus: task.status })))
}

/**
 * also narrows the list before the tabs are formed, and order arranges the open tab. Personal
 * lists need no such condition, so personal has no parameter for it.
 */
function company(call: ListCall, tabs: Tabs, also?: Also, order = newest) {
  const actor = memberActor(call)
  return tabbed(call, numbersOf(tabs), entriesIn(call, actor, tabs, also), entry => projectRow(call, actor, entry), order)
}

function personal(call: ListCall, tabs: Tabs, order = newest) {
  const actor = personalActor(call)
  return tabbed(call, numbersOf(tabs), entriesIn(call, actor, tabs), entry => personalRow(call, actor, entry), order)
}

function numbersOf(tabs: Tabs): number[] {
  // Whole-number keys come out in rising order however the table is written, so the first tab, the
  // fallback in tabbed, is the one with the lowest number.
  return Object.keys(tabs).map(Number)
}

function entriesIn(call: ListCall, actor: Actor, tabs: Tabs, also: Also = () => true) {
  // One set of times serves all tabs of the answer. With a fresh clock for each, a project whose
  // opening passes meanwhile could be counted in two tabs or in none.
  const times = timesOf(call.clock)
  // The extra condition is applied here, ahead of the tabs, so that their counts obey it as well
  // as the rows.
  const entries = ownProjects(call, actor).map((project): Entry => ({ ...project, stepStatus: currentStep(project)?.status })).filter(entry => also(entry, actor))
  return (tab: number) => entries.filter(entry => tabs[tab](entry, times))
}

/** All tabs are counted with the same search, so that the open one's count is the number of its rows. */
function tabbed<Row>(
  call: ListCall, tabs: number[], entriesOf: (tab: number) => Entry[], show: (entry: Entry) => Row, order = newest,
): TabbedPage<Row> {
  const found = tabs.map(tab => entriesOf(tab).filter(entry => matches(call, entry)))
  // Without a listType the first tab opens, and so it does for an unknown one. With tabs 0, 1, 2,
  // a listType of 2 gives index 2, while 9 gives -1, which is raised to 0.
  const open = Math.max(0, tabs.indexOf(number(call.request.listType) ?? tabs[0]))
  // Only the open tab is ordered and paged; for the others the number of entries is enough.
  return {
    ...page(order(found[open]), call.request, show, PAGE_SIZE),
    tabsTotal: tabs.map((listType, index) => ({ listType, total: found[index].length })),
  }
}

function newest(entries: Entry[]): Entry[] {
  // The last event in a project's life decides: its deletion, or else its end, or else its
  // creation.
  return newestFirst(entries, entry => entry.deleteTime ?? entry.instEndTime ?? entry.createTime)
}

/** First what waits for a manager's verdict or for a group: no task and no other tile tells of it. */
function unjudgedFirst(entries: Entry[]): Entry[] {
  // False sorts before true, so proposed and approved projects lead. sortBy is stable, which keeps
  // the newest first within both groups.
  return sortBy(newest(entries), ({ state }) => state !== 'proposed' && state !== 'approved')
}

/** The newest task first, by when it was finished or stopped, or else has come, whatever its project's age. */
function newestTasks(entries: Entry[]): Entry[] {
  return newestFirst(entries, (entry) => {
    // Personal lists have entries without a task, so the current step is used for them. The empty
    // object covers projects that have no step.
    const { status, startTime, cameTime, finishTime } = entry.task ?? currentStep(entry) ?? {}
    // A stopped step (30) takes the end of its project as its time. An unfinished one takes the
    // later of its start and its arrival; max skips whichever is missing.
    return status === 30 ? entry.instEndTime : finishTime ?? max([startTime, cameTime])
  })
}

function pinnedFirst(entries: Entry[]): Entry[] {
  // Pinned projects have 999 and others 100, so the pinned ones come first. The sort is stable, so
  // the order of newestTasks holds among equals.
  return newestTasks(entries).sort((a, b) => b.sortNum - a.sortNum)
}

/** In searches, the audit (30) counts as part of the estimate (20): it can't be chosen by itself. */
function isAtStep(wanted: unknown): Also {
  // A project at step 30 is compared as if at 20: asking for 20 finds both steps, and asking for
  // 30 finds nothing.
  return ({ step }) => equals(step === 30 ? 20 : step, wanted)
}

/** The search fields of all lists: each list sends those that it shows. One that isn't given lets all projects through. */
const tests: Record<SearchField, (project: Entry, wanted: unknown, service: SignedIn) => boolean> = {
  projName: ({ projName }, wanted) => contains(projName, wanted),
  projCode: ({ projCode }, wanted) => contains(projCode, wanted),
  ownerName: ({ ownerName }, wanted) => contains(ownerName, wanted),
  cityCode: ({ cityCode }, wanted) => equals(cityCode, wanted),
  // Each end of a period is a field of its own, so a test sets one bound and leaves the other
  // open. Both together make the period, as all tests must pass.
  bidApplyTimeGte: ({ bidApplyTimeEnd }, from) => within(bidApplyTimeEnd, from, ''),
  bidApplyTimeLte: ({ bidApplyTimeEnd }, to) => within(bidApplyTimeEnd, '', to),
  bidOpenTimeGte: ({ bidOpenTime }, from) => within(bidOpenTime, from, ''),
  bidOpenTimeLte: ({ bidOpenTime }, to) => within(bidOpenTime, '', to),
  // Here the two ends come in one field, as a list with the start first and the end second.
  bidOpenTime: ({ bidOpenTime }, range) => within(bidOpenTime, list(range)[0], list(range)[1]),
  projCreateTimeGte: ({ createTime }, from) => within(createTime, from, ''),
  projCreateTimeLte: ({ createTime }, to) => within(createTime, '', to),
  // A terminated project has no deletion time, so its end stands in; otherwise this search would
  // miss the terminated ones in the recycle bin.
  deleteTimeGte: ({ deleteTime, instEndTime }, from) => within(deleteTime ?? instEndTime, from, ''),
  deleteTimeLte: ({ deleteTime, instEndTime }, to) => within(deleteTime ?? instEndTime, '', to),
  stepOpenBidFinishTimeGte: ({ finishTime }, from) => within(finishTime, from, ''),
  stepOpenBidFinishTimeLte: ({ finishTime }, to) => within(finishTime, '', to),
  opUserId: isDoneBy,
  optUserId: isDoneBy,
  headUserId: ({ group }, wanted) => equals(group?.headUserId, wanted),
  userGroupId: ({ group }, wanted) => equals(group?.groupId, wanted),
  enterpriseAlias: ({ folder }, wanted) => contains(folder?.enterpriseAlias, wanted),
  // Reads the status put on the entry earlier: that of the current step in project lists, that of
  // the task in task lists.
  stepDocBuildStatus: ({ stepStatus }, wanted) => equals(stepStatus, wanted),
  // Names aren't stored on the project and must be looked up, so the lookup is skipped when no
  // name is asked for. A project without a company uses 0 as the company id.
  createByRealName: ({ entId, creatorId }, wanted, service) => !text(wanted) || contains(nameIn(service, entId ?? 0, creatorId), wanted),
}

function isDoneBy(project: Entry, wanted: unknown, service: SignedIn): boolean {
  const executor = text(wanted)
  // User ids are compared as text, since the wanted one is read from the request as text. Without
  // one, all projects pass.
  return !executor || doersOf(service, project, currentStep(project)).some(userId => String(userId) === executor)
}

function matches({ request, ...service }: ListCall, project: Entry): boolean {
  // Goes through the known tests and not through the request, so unknown fields are ignored. A
  // project must pass all tests, which joins the search fields with "and".
  return (Object.keys(tests) as (keyof typeof tests)[]).every(field => tests[field](project, request[field], service))
}
