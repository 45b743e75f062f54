import type { Dayjs } from 'dayjs'
import type { WinStatus } from '@/contract/projects/project'
import type { RequestOf, ServicePath } from '@/contract/services'
import type { Viewer } from '../../accounts/tokens'
import { workOn } from '../../projects/flow/machine'
import { mainMembers } from '../people'
import type { Samples } from '../samples'
import { stepsOf, type TeamName } from './groups'
import type { Begun } from './sources'

const flow = '/lh-bidctr/uws/proj_bid_flow'

/** Lets members of the main company act by name. */
export function memberActs(samples: Samples) {
  const people = new Map(mainMembers(samples).map(member => [member.realName, member.userId]))
  const as = (who: string): Viewer => ({ userId: people.get(who)!, sessionId: 0 })
  const act = <Path extends ServicePath>(who: string, path: Path, request: RequestOf<Path>) => samples.act(path, request, as(who))
  return { as, act }
}

/** A project on its way through its team's flow, an action every few days. */
export function courseOf(samples: Samples, now: Dayjs, { instId, begun, opening }: Begun, team: TeamName) {
  const { clock, files, file } = samples
  const { act } = memberActs(samples)
  const attachments = (name: string) => [files.show(file('pdf', name))]
  const executors = new Map(stepsOf(team).map(([code, who]) => [code, who || '吴清和']))
  const who = (code: number) => executors.get(code)!

  const last = opening.isBefore(now) ? opening.subtract(6, 'hour') : now.subtract(40, 'minute')
  const pace = last.diff(begun) / 12
  let time = begun
  const later = () => clock.set((time = time.add(pace, 'millisecond')).valueOf())

  const complete: Record<number, () => Promise<unknown>> = {
    10: () => act(who(10), `${flow}/inst_mgr/analysis/add`, {
      instId, analysisDesc: '项目位于公司重点区域，资金来源落实，建议投标。', analysisFileList: attachments('项目分析报告'),
    }),
    20: () => act(who(20), `${flow}/inst_mgr/cost/calc/save`, {
      instId, bidEntryFee: 500, bidFormFee: 300, bidBondFee: 2600.5, otherFee: 1200, costDesc: '保函费按年费率测算。',
      attachFileList: attachments('成本测算表'),
    }),
    30: () => act(who(30), `${flow}/inst_mgr/cost/audit/do_audit`, { instId, auditType: 1, auditDesc: '测算准确。' }),
    40: () => act(who(40), `${flow}/inst_mgr/decision/decision_audit`, { instId, stepDecisionAuditDesc: '同意投标。' }),
    50: () => act(who(50), `${flow}/inst_mgr/doc_build/doc_build_finish`, { instId }),
    60: () => act(who(60), `${flow}/inst_mgr/doc_audit/do_doc_audit`, { instId, auditType: 1, auditDesc: '标书完整，可以递交。' }),
    70: async () => {
      await act(who(70), `${flow}/inst_mgr/doc_submit/signature`, { instId })
      await act(who(70), `${flow}/inst_mgr/doc_submit/submit_bid_doc`, { instId, submitTime: clock.text(), resultDesc: '已上传至交易平台。' })
    },
  }

  const sendBack: Record<number, () => Promise<unknown>> = {
    30: () => act(who(30), `${flow}/inst_mgr/cost/audit/do_audit`, { instId, auditType: 2, auditDesc: '请补充保函费的测算依据。' }),
    40: () => act(who(40), `${flow}/inst_mgr/decision/back`, { instId, stepDecisionAuditDesc: '人工费偏低，请重新测算。' }),
    60: () => act(who(60), `${flow}/inst_mgr/doc_audit/do_doc_audit`, { instId, auditType: 2, auditDesc: '授权委托书缺少签字页。' }),
  }

  return {
    reach: async (step: number) => {
      for (const code of executors.keys()) {
        if (code >= step) return
        later()
        await complete[code]()
      }
    },
    begin: async () => {
      later()
      samples.transaction(() => workOn(samples, samples.store.projects.get(instId)!))
    },
    sendBack: async (step: number) => {
      later()
      await sendBack[step]()
    },
    sign: () => act(who(70), `${flow}/inst_mgr/doc_submit/signature`, { instId }),
    record: async (stepBidWinEnum: WinStatus) => {
      clock.set(Math.min(opening.add(50, 'hour').valueOf(), now.subtract(1, 'hour').valueOf()))
      await act(who(80), `${flow}/inst_mgr/open_bid/open_bid_save`, {
        instId, kvalue: '0.96', stepBidWinEnum, resultDesc: '',
        competitorList: [{ entName: '福建榕工建设有限公司', competitorCost: 8_560_000, creditScore: '92.5' }],
      })
    },
  }
}
