/*
 * Plays a project through its team's bid flow, with the step's own executor sending each request.
 * `courseOf` spreads the actions between the project's beginning and its opening, or the present
 * if it has not opened yet. Callers use `reach` first to complete the steps before a given one,
 * then at most one of the other methods to leave the project begun, returned, signed, stopped or
 * with a result. These methods share `time`, which only moves forward, and the sample clock, which
 * is set from it.
 */
import type { Dayjs } from 'dayjs'
import type { WinStatus } from '@/contract/projects/project'
import type { RequestOf, ServicePath } from '@/contract/services'
import type { Viewer } from '../../accounts/tokens'
import { workOn } from '../../projects/flow/machine'
import { mainMembers } from '../people'
import type { Samples } from '../samples'
import { inOfficeHours } from '../times'
import { chooseData, chooseTemplate, finishBid } from './documents'
import { analysisReport, attach, competitors, estimate, openingRecord, receipt } from './figures'
import { stepsOf, type TeamName } from './groups'
import { remark } from './remarks'
import type { Begun } from './sources'

const flow = '/lh-bidctr/uws/proj_bid_flow'

/** Lets members of the main company act by name. */
export function memberActs(samples: Samples) {
  const people = new Map(mainMembers(samples).map(member => [member.realName, member.userId]))
  // The name must be that of a main member; an unknown one would give a viewer without a user id.
  const as = (who: string): Viewer => ({ userId: people.get(who)!, sessionId: 0 })
  // `Path` ties the request to its path, so a body that does not fit the service fails to compile.
  const act = <Path extends ServicePath>(who: string, path: Path, request: RequestOf<Path>) => samples.act(path, request, as(who))
  return { as, act }
}

/** A project on its way through its team's flow, an action every few days. `number` varies what is said. */
export function courseOf(samples: Samples, now: Dayjs, project: Begun, team: TeamName, number: number) {
  const { clock, store } = samples
  const { instId, begun, opening } = project
  const { act, as } = memberActs(samples)
  // A step without a named executor falls to 吴清和. The map keeps the order of `stepsOf`, and
  // `reach` relies on step codes rising in that order.
  const executors = new Map(stepsOf(team).map(([code, who]) => [code, who || '吴清和']))
  const who = (code: number) => executors.get(code)!

  // Work must end before the opening: a day before it if that has passed, otherwise 40 minutes
  // before now.
  const last = opening.isBefore(now) ? opening.subtract(1, 'day') : now.subtract(40, 'minute')
  // A twelfth of the span, in milliseconds. If 24 days lie between, actions are two days apart and
  // the third falls six days after the beginning.
  const pace = last.diff(begun) / 12
  let time = begun
  // Only the clock gets the office-hours time. `time` keeps the plain sum, so these adjustments do
  // not pile up from one action to the next.
  const later = () => clock.set(inOfficeHours(time = time.add(pace, 'millisecond'), now).valueOf())

  // The request or requests that finish each step. Step 80 has no entry, because `record` handles
  // it; `reach(80)` stops just before.
  const complete: Record<number, (comesBack: boolean) => Promise<unknown>> = {
    10: () => {
      const analysisDesc = remark('analysis', number)
      return act(who(10), `${flow}/inst_mgr/analysis/add`, { instId, analysisDesc, analysisFileList: analysisReport(samples, project, analysisDesc) })
    },
    20: () => {
      const costDesc = remark('cost', number)
      return act(who(20), `${flow}/inst_mgr/cost/calc/save`, { instId, costDesc, ...estimate(samples, project, costDesc) })
    },
    30: () => act(who(30), `${flow}/inst_mgr/cost/audit/do_audit`, { instId, auditType: 1, auditDesc: remark('costPassed', number) }),
    40: () => act(who(40), `${flow}/inst_mgr/decision/decision_audit`, { instId, stepDecisionAuditDesc: remark('decision', number) }),
    50: comesBack => finishBid(samples, as(who(50)), instId, comesBack),
    60: () => act(who(60), `${flow}/inst_mgr/doc_audit/do_doc_audit`, { instId, auditType: 1, auditDesc: remark('reviewPassed', number) }),
    70: async () => {
      await act(who(70), `${flow}/inst_mgr/doc_submit/signature`, { instId })
      // `submitTime` is the sample clock's time, so it agrees with the moment at which the request
      // is made.
      await act(who(70), `${flow}/inst_mgr/doc_submit/submit_bid_doc`, { instId, submitTime: clock.text(), resultDesc: remark('submission', number) })
      attach(samples, project, 70, receipt(samples, project))
    },
  }

  // Only these three steps can be returned. Calling `sendBack` for another would find no function.
  const sendBack: Record<number, () => Promise<unknown>> = {
    30: () => act(who(30), `${flow}/inst_mgr/cost/audit/do_audit`, { instId, auditType: 2, auditDesc: remark('costReturned', number) }),
    40: () => act(who(40), `${flow}/inst_mgr/decision/back`, { instId, stepDecisionAuditDesc: remark('decisionReturned', number) }),
    60: () => act(who(60), `${flow}/inst_mgr/doc_audit/do_doc_audit`, { instId, auditType: 2, auditDesc: remark('reviewReturned', number) }),
  }

  return {
    reach: async (step: number, comesBack = false) => {
      for (const code of executors.keys()) {
        if (code >= step) return
        later()
        await complete[code](comesBack)
      }
    },
    begin: async (step: number) => {
      later()
      // Step 50 is begun by choosing a template and data as its executor; the other steps are
      // opened directly in the flow within a transaction.
      if (step === 50) {
        await chooseTemplate(samples, as(who(50)), instId)
        await chooseData(samples, as(who(50)), instId)
      } else samples.transaction(() => workOn(samples, store.projects.get(instId)!))
    },
    sendBack: async (step: number) => {
      later()
      await sendBack[step]()
    },
    // Does the first half of step 70 and leaves the submission open. It does not move the clock,
    // so the signature has the time of the last action.
    sign: () => act(who(70), `${flow}/inst_mgr/doc_submit/signature`, { instId }),
    stop: async () => {
      later()
      await act('林若澄', '/lh-bidctr/uws/proj/bidflow/project_inf/terminate', { instId, stepDecisionAuditDesc: remark('stopped', number) })
    },
    record: async (stepBidWinEnum: WinStatus) => {
      // Results come 50 hours after the opening. If that is still ahead, an hour before now is
      // used instead.
      clock.set(inOfficeHours(opening.add(50, 'hour').isBefore(now) ? opening.add(50, 'hour') : now.subtract(1, 'hour'), now).valueOf())
      // Results start at 1, so the extra `won` at position 0 only shifts the list: 2 finds `lost`
      // and 4 finds `rejected`.
      const resultDesc = remark((['won', 'won', 'lost', 'void', 'rejected'] as const)[stepBidWinEnum], number)
      const competitorList = competitors(samples, project, number)
      attach(samples, project, 80, openingRecord(samples, project, competitorList))
      if (stepBidWinEnum === 1) attach(samples, project, 80, samples.file('awardLetter', '中标通知书'))
      // `kvalue` runs from 0.94 to 0.98: for number 7 it is 0.94 + 2 / 100, sent as the text 0.96.
      await act(who(80), `${flow}/inst_mgr/open_bid/open_bid_save`, {
        instId, kvalue: (0.94 + number % 5 / 100).toFixed(2), stepBidWinEnum, resultDesc, competitorList,
      })
    },
  }
}
