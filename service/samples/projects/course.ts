import type { Dayjs } from 'dayjs'
import type { StoredFile } from '@/contract/files'
import type { WinStatus } from '@/contract/projects/project'
import type { Competitor } from '@/contract/projects/steps'
import type { RequestOf, ServicePath } from '@/contract/services'
import type { Viewer } from '../../accounts/tokens'
import { workOn } from '../../projects/flow/machine'
import { mainMembers } from '../people'
import type { Samples } from '../samples'
import { inOfficeHours } from '../times'
import { chooseTemplate, writeDocuments } from './documents'
import { stepsOf, type TeamName } from './groups'
import { remark } from './remarks'
import type { Begun } from './sources'

const flow = '/lh-bidctr/uws/proj_bid_flow'

/** Lets members of the main company act by name. */
export function memberActs(samples: Samples) {
  const people = new Map(mainMembers(samples).map(member => [member.realName, member.userId]))
  const as = (who: string): Viewer => ({ userId: people.get(who)!, sessionId: 0 })
  const act = <Path extends ServicePath>(who: string, path: Path, request: RequestOf<Path>) => samples.act(path, request, as(who))
  return { as, act }
}

/** The report on a project, as its analyst attaches it. */
export function analysisReport({ store, files, pdf }: Samples, { instId }: Begun, opinion: string): StoredFile[] {
  const { projName, projCode, ownerName, secBudget, bidOpenTime } = store.projects.get(instId)!
  return [files.show(pdf('项目分析报告', '项目分析报告', [
    `项目名称：${projName}`, `招标编号：${projCode}`, `招标单位：${ownerName}`, `控制价：${secBudget ? `${secBudget}万元` : '待公布'}`, `开标时间：${bidOpenTime}`,
    `分析意见：${opinion}`, '资质要求、类似业绩和项目经理条件已逐条核对，详见招标文件第二章。',
  ]))]
}

/** A project on its way through its team's flow, an action every few days. `number` varies what is said. */
export function courseOf(samples: Samples, now: Dayjs, project: Begun, team: TeamName, number: number) {
  const { clock, files, pdf, store } = samples
  const { instId, begun, opening } = project
  const { act, as } = memberActs(samples)
  const { projName, secBudget } = store.projects.get(instId)!
  const budget = secBudget ?? 900
  const executors = new Map(stepsOf(team).map(([code, who]) => [code, who || '吴清和']))
  const who = (code: number) => executors.get(code)!

  const last = opening.isBefore(now) ? opening.subtract(1, 'day') : now.subtract(40, 'minute')
  const pace = last.diff(begun) / 12
  let time = begun
  const later = () => clock.set(inOfficeHours(time = time.add(pace, 'millisecond'), now).valueOf())

  const complete: Record<number, () => Promise<unknown>> = {
    10: () => {
      const analysisDesc = remark('analysis', number)
      return act(who(10), `${flow}/inst_mgr/analysis/add`, { instId, analysisDesc, analysisFileList: analysisReport(samples, project, analysisDesc) })
    },
    20: () => {
      const fees = { bidEntryFee: 300 + number % 3 * 100, bidFormFee: 200 + number % 4 * 150, bidBondFee: budget * 2, otherFee: 600 + Math.round(budget / 20) * 10 }
      const labels = ['投标报名费', '标书费', '保函费', '其他费用']
      const table = pdf('成本测算表', '投标成本测算表', [projName, ...Object.values(fees).map((fee, index) => `${labels[index]}：${fee}元`), remark('cost', number)])
      return act(who(20), `${flow}/inst_mgr/cost/calc/save`, { instId, ...fees, costDesc: remark('cost', number), attachFileList: [files.show(table)] })
    },
    30: () => act(who(30), `${flow}/inst_mgr/cost/audit/do_audit`, { instId, auditType: 1, auditDesc: remark('costPassed', number) }),
    40: () => act(who(40), `${flow}/inst_mgr/decision/decision_audit`, { instId, stepDecisionAuditDesc: remark('decision', number) }),
    50: async () => {
      if (number % 6 === 1) await chooseTemplate(samples, as(who(50)), instId)
      await writeDocuments(samples, as(who(50)), instId, true)
      await act(who(50), `${flow}/inst_mgr/doc_build/doc_build_finish`, { instId })
    },
    60: () => act(who(60), `${flow}/inst_mgr/doc_audit/do_doc_audit`, { instId, auditType: 1, auditDesc: remark('reviewPassed', number) }),
    70: async () => {
      await act(who(70), `${flow}/inst_mgr/doc_submit/signature`, { instId })
      await act(who(70), `${flow}/inst_mgr/doc_submit/submit_bid_doc`, { instId, submitTime: clock.text(), resultDesc: remark('submission', number) })
    },
  }

  const sendBack: Record<number, () => Promise<unknown>> = {
    30: () => act(who(30), `${flow}/inst_mgr/cost/audit/do_audit`, { instId, auditType: 2, auditDesc: remark('costReturned', number) }),
    40: () => act(who(40), `${flow}/inst_mgr/decision/back`, { instId, stepDecisionAuditDesc: remark('decisionReturned', number) }),
    60: () => act(who(60), `${flow}/inst_mgr/doc_audit/do_doc_audit`, { instId, auditType: 2, auditDesc: remark('reviewReturned', number) }),
  }

  return {
    reach: async (step: number) => {
      for (const code of executors.keys()) {
        if (code >= step) return
        later()
        await complete[code]()
      }
    },
    begin: async (step: number) => {
      later()
      if (step === 50) {
        await chooseTemplate(samples, as(who(50)), instId)
        await writeDocuments(samples, as(who(50)), instId, false)
      } else samples.transaction(() => workOn(samples, store.projects.get(instId)!))
    },
    sendBack: async (step: number) => {
      later()
      await sendBack[step]()
    },
    sign: () => act(who(70), `${flow}/inst_mgr/doc_submit/signature`, { instId }),
    stop: async () => {
      later()
      await act('林若澄', '/lh-bidctr/uws/proj/bidflow/project_inf/terminate', { instId, stepDecisionAuditDesc: remark('stopped', number) })
    },
    record: async (stepBidWinEnum: WinStatus) => {
      clock.set(inOfficeHours(opening.add(50, 'hour').isBefore(now) ? opening.add(50, 'hour') : now.subtract(1, 'hour'), now).valueOf())
      const resultDesc = remark((['won', 'won', 'lost', 'void', 'rejected'] as const)[stepBidWinEnum], number)
      await act(who(80), `${flow}/inst_mgr/open_bid/open_bid_save`, {
        instId, kvalue: (0.94 + number % 5 / 100).toFixed(2), stepBidWinEnum, resultDesc, competitorList: competitors(samples, instId, budget, number),
      })
    },
  }
}

/** Three others who bid, each somewhat below the budget; the winner of a published award comes first. */
function competitors({ store }: Samples, instId: unknown, budget: number, number: number): Competitor[] {
  const section = store.sections.get(store.projects.get(instId)?.projSecId)
  const winner = store.marketEnterprises.get(section?.winnerEntId)
  const others = store.marketEnterprises.all().slice(0, 12).filter(company => company !== winner)
  return [0, 1, 2].map((place) => {
    const won = !place && winner
    return {
      entName: (won || others[(number + place * 3) % others.length]).companyName,
      competitorCost: Math.round((won ? section!.bidAwardAmt! : budget * (0.9 + (number * 7 + place * 23) % 80 / 1_000)) * 10_000),
      creditScore: (96.4 - (number * 13 + place * 29) % 90 / 10).toFixed(1),
    }
  })
}
