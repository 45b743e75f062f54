/*
 * Computes the numbers on the home pages, the bid statistics and the choices of leaders and
 * groups. The handlers first settle who acts and, where projects count, load that actor's own
 * ones. The home figures apply the tab conditions from `companyLists` and `personalLists`, the
 * same kind of conditions that define the project lists, so a change there changes these numbers
 * too. Times are handled as text that begins with the date, which is why prefixes and plain
 * comparison are enough.
 */
import dayjs from 'dayjs'
import { clamp } from 'lodash-es'
import type { FigureServices } from '@/contract/projects/figures'
import { nameIn } from '../companies/people'
import type { Handlers } from '../engine/gateway'
import { number } from '../engine/read'
import { memberActor, personalActor } from './flow/actor'
import { isManager } from './flow/rights'
import { stepOf } from './flow/steps'
import { companyLists, personalLists, timesOf, type Tabs } from './lists/contents'
import { ownProjects, taskEntries } from './lists/lists'

export const figures: Handlers<keyof FigureServices> = {
  '/lh-bidctr/uws/proj_bid_flow/statistic/home_part_count': (call) => {
    const actor = memberActor(call)
    const projects = ownProjects(call, actor)
    const times = timesOf(call.clock)
    // A project that fits several of the given tabs is counted once. `projCostcalc`, for example,
    // counts what is in tab 1 or tab 3.
    const countIn = (counted: typeof projects) => (list: Tabs, ...tabs: number[]) =>
      counted.filter(project => tabs.some(tab => list[tab](project, times))).length
    const count = countIn(projects)
    const year = times.now.slice(0, 4)
    // The yearly figures go by the year in which a project was created, not by when it was won or
    // lost.
    const countThisYear = countIn(projects.filter(({ createTime }) => createTime.startsWith(year)))

    const [open, finished] = [1, 2].map(tab => taskEntries(projects, actor, tab).length)
    const [lost, won] = [countThisYear(companyLists.all, 2), countThisYear(companyLists.all, 3)]
    // An empty opening time is never greater than the current time and drops out. Sorting puts the
    // next opening first. Openings earlier today are gone as well, so today's count covers those
    // still to come.
    const openings = projects.filter(project => project.state === 'running' && project.bidOpenTime > times.now)
      .map(project => project.bidOpenTime).sort()
    const openingsOn = (day: dayjs.Dayjs) => openings.filter(time => time.startsWith(day.format('YYYY-MM-DD'))).length
    const today = dayjs(times.now)
    // The second of two percentages is taken as the rest to 100, so that rounding cannot spoil the
    // sum: 1 won and 2 lost give 33 and 67. With nothing to count, both are 0.
    return {
      projCollected: count(companyLists.collected, 1),
      projAnalysis: count(isManager(actor) ? companyLists.analysisForManagers : companyLists.analysis, 1),
      projCostcalc: count(companyLists.cost, 1, 3),
      projDeciion: count(companyLists.decision, 1),
      projDocBuild: count(companyLists.documents, 1),
      projDocAudit: count(companyLists.review, 1),
      projDocSubmit: count(companyLists.submission, 1, 2),
      projOpenBid: count(companyLists.opening, 1, 2),
      myTaskUncompleted: open,
      myTaskFinish: finished,
      allProjTotal: countThisYear(companyLists.all, 1),
      allProjLose: lost,
      allProjWin: won,
      allProjWinProcess: share(won, lost),
      allProjLoseProcess: won + lost ? 100 - share(won, lost) : 0,
      waitTransactFinishProcess: share(finished, open),
      waitTransactUncompletedProcess: finished + open ? 100 - share(finished, open) : 0,
      nextBidOpenTime: openings[0] ?? null,
      todayOpenCount: openingsOn(today),
      tomorrowOpenCount: openingsOn(today.add(1, 'day')),
    }
  },

  '/lh-bidctr/uws/pe/home_part_count': (call) => {
    const projects = ownProjects(call, personalActor(call))
    const times = timesOf(call.clock)
    const count = (list: Tabs) => projects.filter(project => list[1](project, times)).length
    return {
      totalNum: count(personalLists.all),
      collectNum: count(personalLists.collected),
      buildNum: count(personalLists.documents),
      openingSoonNum: count(personalLists.openingSoon),
    }
  },

  '/lh-bidctr/uws/proj_bid_flow/statistic/bid_statistic': (call) => {
    const projects = ownProjects(call, memberActor(call))
    // The empty text stands for a bid not submitted. It begins with no date, so it falls into no
    // span.
    const submissions = projects.map(project => stepOf(project, 70)?.finishTime ?? '')
    const wins = projects.map(project => project.opening?.stepBidWinStatus === 1 ? project.finishTime ?? '' : '')
    // The same prefix test serves days and months: a time in May 2024 begins with "2024-05" as
    // well as with its full date.
    return spans(dayjs(call.clock.now()), number(call.request.timeType)).map(dateValue => ({
      dateValue,
      bidTenderCount: submissions.filter(time => time.startsWith(dateValue)).length,
      bidAwardCount: wins.filter(time => time.startsWith(dateValue)).length,
    }))
  },

  '/lh-bidctr/uws/proj/bidflow/project_inf/leader/list': (call) => {
    const actor = memberActor(call)
    // Heads recorded in projects are included next to the current leaders of the groups, and the
    // set drops duplicates.
    const heads = new Set([
      ...ownProjects(call, actor).flatMap(project => project.group?.headUserId ?? []),
      ...call.store.bidGroups.filter(group => group.entId === actor.entId).map(group => group.leaderUserId),
    ])
    return [...heads].map(userId => ({ userId, realName: nameIn(call, actor.entId, userId) }))
  },

  '/lh-bidctr/uws/proj/bidflow/project_inf/group/list': (call) => {
    const { entId } = memberActor(call)
    return call.store.bidGroups.filter(group => group.entId === entId).map(({ groupId, groupName }) => ({ groupId, groupName }))
  },
}

/** In whole percent. Never rounded to 0 where there is something, nor to 100 where there is something else. */
function share(part: number, rest: number): number {
  if (!part || !rest) return part ? 100 : 0
  // 1 of 300 rounds to 0 and is raised to 1; 299 of 300 rounds to 100 and is lowered to 99.
  return clamp(Math.round(part / (part + rest) * 100), 1, 99)
}

/** The days of this month, or the months of this quarter (2) or year (3). */
function spans(now: dayjs.Dayjs, timeType = 1): string[] {
  if (timeType === 1) return Array.from({ length: now.daysInMonth() }, (_, day) => now.date(day + 1).format('YYYY-MM-DD'))
  // Months count from 0. May is 4, so the quarter begins at 3, which is April, and runs for 3
  // months. Types other than 1 and 2 give the year.
  const [first, length] = timeType === 2 ? [Math.floor(now.month() / 3) * 3, 3] : [0, 12]
  return Array.from({ length }, (_, month) => now.startOf('month').month(first + month).format('YYYY-MM'))
}
