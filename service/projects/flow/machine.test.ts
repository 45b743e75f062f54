/*
 * Checks the rules of the project flow as a full table: every listed action is tried by every
 * actor on every sample project. `places` supplies the projects, `actors` the people, and
 * `allowed` the combinations that must pass. Because the whole result is compared, a permission
 * too many fails just like a missing one. No service is needed, since `ruleFor` gets plain
 * objects.
 */
import { expect, it } from 'vitest'
import type { StepCode } from '@/contract/projects/project'
import type { Project, ProjectState, Step } from '../records'
import type { Actor } from './actor'
import { ruleFor, type Action } from './machine'

/**
 * Head, executor and specialist share the role 1001, so where the table treats them differently,
 * the reason lies in the project: its group names the head, its steps the executor. The bystander
 * has no role.
 */
const actors = {
  manager: { userId: 1, realName: '', entId: 9, role: '1000' },
  head: { userId: 2, realName: '', entId: 9, role: '1001' },
  executor: { userId: 3, realName: '', entId: 9, role: '1001' },
  finisher: { userId: 4, realName: '', entId: 9, role: '1002' },
  specialist: { userId: 5, realName: '', entId: 9, role: '1001' },
  bystander: { userId: 6, realName: '', entId: 9 },
} satisfies Record<string, Actor>

type Who = keyof typeof actors

const codes: StepCode[] = [10, 20, 30, 40, 50, 60, 70, 80]

/** Every step but the audits has its executor; those that are done were done by the finisher. */
function project(state: ProjectState, step: StepCode, more: Partial<Project> = {}): Project {
  // At step 40, steps 10, 20 and 30 are done by user 4, while 40 and later are open. A project at
  // step 0 has none done.
  const steps = codes.map((code): Step => ({
    code, status: code < step ? 20 : 0, finishedBy: code < step ? actors.finisher.userId : undefined, executors: code === 30 || code === 60 ? [] : [actors.executor.userId],
  }))
  // `more` comes last, so it can replace any of the defaults.
  return {
    entId: 9, instId: 1, projSecId: 2, projSource: 2, projName: '', projCode: '', ownerName: '', ownerLinkName: '', ownerLinkPhone: '', bidApplyTimeEnd: '',
    bidOpenTime: '', secBudget: null, cityCode: '', bidNoticeSrcUrl: '', attachments: {}, members: [], sortNum: 100, creatorId: 5, createTime: '',
    group: { groupId: 1, groupName: '', headUserId: actors.head.userId }, state, step, steps, ...more,
  }
}

const opening = (stepBidWinStatus: 1 | 2) => ({ opening: { kvalue: '', stepBidWinStatus, resultDesc: '', competitorList: [] } })

/**
 * Proposed, approved and "at 10" share step 10 and differ in state alone, which shows that the
 * rules look at both.
 */
const places: Record<string, Project> = {
  'collected': project('collected', 0),
  'draft': project('collected', 0, { draft: true }),
  'proposed': project('proposed', 10),
  'approved': project('approved', 10),
  ...Object.fromEntries(codes.map(code => [`at ${code}`, project('running', code)])),
  'won': project('finished', 80, opening(1)),
  'lost': project('finished', 80, opening(2)),
  'archived': project('archived', 80, opening(1)),
  'terminated': project('terminated', 40),
  'deleted': project('deleted', 0),
}

const roles: Who[] = ['manager', 'head', 'executor', 'finisher', 'specialist']

/** Where each action can be taken, and by whom. Everything else is refused. */
const allowed: Record<Exclude<Action, 'chooseFolder'>, Record<string, Who[]>> = {
  remove: { collected: ['manager'], draft: [...roles, 'bystander'] },
  putForward: { collected: roles, draft: roles },
  agree: { proposed: ['manager'] },
  refuse: { proposed: ['manager'] },
  chooseGroup: { collected: ['manager'], draft: ['manager'], approved: ['manager'] },
  submitAnalysis: { 'at 10': ['executor'] },
  submitCost: { 'at 20': ['executor'] },
  recallCost: { 'at 30': ['finisher'] },
  passCost: { 'at 30': ['manager'] },
  returnCost: { 'at 30': ['manager'] },
  decide: { 'at 40': ['executor'] },
  returnDecision: { 'at 40': ['executor'] },
  finishDocument: { 'at 50': ['executor'] },
  passReview: { 'at 60': ['manager'] },
  returnReview: { 'at 60': ['manager'] },
  recallReview: { 'at 70': ['finisher'] },
  sign: { 'at 70': ['executor'] },
  submitBid: { 'at 70': ['executor'] },
  withdrawBid: { 'at 80': ['finisher'] },
  recordResult: { 'at 80': ['executor'] },
  archive: { won: ['manager'] },
  terminate: {
    'proposed': ['manager', 'head'], 'approved': ['manager', 'head'], 'at 40': ['manager', 'head', 'executor'],
    ...Object.fromEntries([10, 20, 30, 50, 60, 70, 80].map(code => [`at ${code}`, ['manager', 'head']])),
  },
}

it.each(Object.keys(allowed) as (keyof typeof allowed)[])('allows the action "%s" only at its steps of a project, and only to the people who may take it there', (action) => {
  const found: Record<string, string[]> = {}
  for (const [place, project] of Object.entries(places)) {
    // A refusal arrives as an exception and counts as false; a returned rule counts as true.
    const who = Object.entries(actors).filter(([, actor]) => {
      try {
        return ruleFor(actor, project, action)
      } catch {
        return false
      }
    })
    // Places where nobody may act are left out, as they are in the table. Names come in the order
    // of `actors`, so the lists in `allowed` must keep that order, too.
    if (who.length) found[place] = who.map(([name]) => name)
  }
  expect(found).toEqual(allowed[action])
})
