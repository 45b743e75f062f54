/*
 * Decides which projects belong in which tab, as tables of small tests that take a project and a
 * set of times. The tests are built from one another with is, both and either, and they read the
 * project's state, its current step and the status of its steps. Callers take the times once from
 * timesOf and run a tab's test on each project. Tasks are chosen by tasksIn instead, since they
 * are steps and not projects.
 */
import type { StepCode } from '@/contract/projects/project'
import type { Clock } from '../../engine/clock'
import type { Stored } from '../../engine/database'
import type { Actor } from '../flow/actor'
import { handler } from '../flow/rights'
import { stepOf } from '../flow/steps'
import type { Project, ProjectState, Step } from '../records'

/*
 * What every list holds, tab by tab. Tabs, tiles and counters are counted from these tables and from nothing else.
 */

export type Tabs = Record<number, Holds>

type Holds = (project: Stored<Project>, times: Times) => boolean

/**
 * The times are texts and are compared as texts, so they must share the year-first format of the
 * project's own times for the order to be right.
 */
interface Times {
  now: string
  tomorrow: string
  /** How far back the draft box and the recycle bin reach. */
  drafts: string
  recycled: string
}

const DAY = 24 * 3_600_000

/**
 * The offsets are in milliseconds: one day ahead for tomorrow, 30 days back for drafts and 180 for
 * the recycle bin.
 */
export function timesOf(clock: Clock): Times {
  return { now: clock.text(), tomorrow: clock.text(DAY), drafts: clock.text(-30 * DAY), recycled: clock.text(-180 * DAY) }
}

/** 0 the opening has passed, 1 it is less than a day away, 2 otherwise. */
export function openingStatus({ bidOpenTime }: Stored<Project>, { now, tomorrow }: Times): 0 | 1 | 2 {
  // A project without an opening time counts as far off. One that opens exactly a day from now
  // already counts as near.
  if (!bidOpenTime || bidOpenTime > tomorrow) return 2
  return bidOpenTime <= now ? 0 : 1
}

const is = (...states: ProjectState[]): Holds => project => states.includes(project.state)
const both = (...tests: Holds[]): Holds => (project, times) => tests.every(test => test(project, times))
const either = (...tests: Holds[]): Holds => (project, times) => tests.some(test => test(project, times))

const proposed = is('proposed', 'approved')
const inFlow = is('running', 'finished')
const begun = is('proposed', 'approved', 'running', 'finished', 'archived')
/**
 * Needs a running project, because a terminated one keeps its step: without the state it would
 * still show up as waiting there.
 */
const at = (code: StepCode) => both(is('running'), project => project.step === code)
/**
 * Looks at the step's own status, so a project stays in the done tab of earlier steps as it moves
 * on. It leaves once archived, as that state isn't in flow.
 */
const done = (code: StepCode) => both(inFlow, project => stepOf(project, code)?.status === 20)

const opensSoon: Holds = (project, times) => openingStatus(project, times) === 1
const opened: Holds = (project, times) => openingStatus(project, times) === 0
const won: Holds = project => project.opening?.stepBidWinStatus === 1
const lost: Holds = project => (project.opening?.stepBidWinStatus ?? 0) > 1
/**
 * Compares with undefined, so a return with an empty reason counts too. It holds only at step 50:
 * once the documents are sent to review again, the project leaves the tab.
 */
const returnedByReview = both(at(50), project => stepOf(project, 50)?.returned !== undefined)

const stoppedAtAnalysis = both(is('terminated'), project => project.step === 10)
const deleted = both(is('deleted'), ({ deleteTime = '' }, { recycled }) => deleteTime > recycled)
const terminated = both(is('terminated'), ({ instEndTime = '' }, { recycled }) => instEndTime > recycled)

/**
 * Keys are the tab numbers that requests send as listType. Tabs may overlap: a project at step 40
 * with both cost steps finished is in cost 2 and 4 at once.
 */
export const companyLists = {
  collected: { 1: is('collected'), 2: proposed, 3: inFlow },
  analysisForManagers: { 1: either(proposed, at(10)), 2: done(10), 3: stoppedAtAnalysis },
  analysis: { 1: at(10), 2: done(10), 3: stoppedAtAnalysis },
  cost: { 1: at(20), 2: done(20), 3: at(30), 4: done(30) },
  decision: { 1: at(40), 2: done(40) },
  documents: { 1: at(50), 2: done(50), 3: at(60), 4: returnedByReview },
  review: { 1: at(60), 2: returnedByReview, 3: done(60) },
  submission: { 1: both(at(70), project => !stepOf(project, 70)?.signed), 2: both(at(70), project => !!stepOf(project, 70)?.signed), 3: done(70) },
  opening: { 1: both(at(80), (...asked) => !opened(...asked)), 2: both(at(80), opened), 3: both(is('finished'), won), 4: both(is('finished'), lost) },
  all: { 1: begun, 2: both(begun, lost), 3: both(begun, won) },
  openingSoon: { 1: both(is('running'), opensSoon), 2: both(inFlow, opened) },
  putAway: { 0: deleted, 1: terminated, 2: is('archived') },
  drafts: { 0: both(is('collected'), ({ draft, createTime }, { drafts }) => !!draft && createTime > drafts) },
} satisfies Record<string, Tabs>

const written: Holds = project => stepOf(project, 50)?.status === 20
/**
 * Also holds for a running project that has no step 50 at all, so such a project isn't lost from
 * both tabs.
 */
const unwritten = both(is('running'), (...asked) => !written(...asked))

export const personalLists = {
  collected: { 1: is('collected') },
  documents: { 1: unwritten, 2: both(is('running'), written) },
  tasks: { 1: unwritten, 2: both(is('running', 'archived'), written) },
  all: { 1: is('running', 'archived') },
  openingSoon: { 1: both(is('running'), opensSoon), 2: both(is('running'), opened) },
  recycled: { 1: deleted, 2: terminated },
  archived: { 0: is('archived') },
} satisfies Record<string, Tabs>

/** A member's tasks in a project: 1 the step that waits for the member, 2 those that the member finished or was stopped at. */
export function tasksIn(project: Stored<Project>, actor: Actor, tab: number): Step[] {
  // Gives at most the current step, and nothing to a viewer whom handler turns down.
  if (tab === 1) return project.state === 'running' && handler(project, actor) ? project.steps.filter(step => step.code === project.step) : []
  // A finished step belongs to the one who finished it, but a stopped one (30) to all its
  // executors, as nobody finished it.
  return project.steps.filter(step =>
    (step.status === 20 && step.finishedBy === actor.userId) || (step.status === 30 && step.executors.includes(actor.userId)))
}
