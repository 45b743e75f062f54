import type { StoredFile } from '@/contract/files'
import type { Competitor, CostFees } from '@/contract/projects/steps'
import type { Samples } from '../samples'
import type { Begun } from './sources'

/** The budget in 万元 that is assumed where the tender unit keeps its own to itself. */
const UNKNOWN = 900

/** The report on a project, as its analyst attaches it. */
export function analysisReport({ store, files, pdf }: Samples, { instId }: Begun, opinion: string): StoredFile[] {
  const { projName, projCode, ownerName, secBudget, bidOpenTime } = store.projects.get(instId)!
  return [files.show(pdf('项目分析报告', '项目分析报告', [
    `项目名称：${projName}`, `招标编号：${projCode}`, `招标单位：${ownerName}`, `控制价：${secBudget ? `${secBudget}万元` : '待公布'}`, `开标时间：${bidOpenTime}`,
    `分析意见：${opinion}`, '资质要求、类似业绩和项目经理条件已逐条核对，详见招标文件第二章。',
  ]))]
}

/** What the bid itself costs, by the project's budget, with the table that shows it. */
export function estimate({ store, files, pdf }: Samples, { instId }: Begun, note: string): Partial<CostFees> & { attachFileList: StoredFile[] } {
  const { projName, secBudget } = store.projects.get(instId)!
  const budget = secBudget ?? UNKNOWN
  const fees = { bidEntryFee: 300 + budget % 3 * 100, bidFormFee: 200 + budget % 4 * 150, bidBondFee: budget * 2, otherFee: 600 + Math.round(budget / 20) * 10 }
  const labels = ['投标报名费', '标书费', '保函费', '其他费用']
  const table = pdf('成本测算表', '投标成本测算表', [projName, ...Object.values(fees).map((fee, index) => `${labels[index]}：${fee}元`), note])
  return { ...fees, attachFileList: [files.show(table)] }
}

/** Three others who bid, each somewhat below the budget; the winner of a published award comes first. */
export function competitors({ store }: Samples, { instId }: Begun, number: number): Competitor[] {
  const { projSecId, secBudget } = store.projects.get(instId)!
  const section = store.sections.get(projSecId)
  const winner = store.marketEnterprises.get(section?.winnerEntId)
  const others = store.marketEnterprises.all().slice(0, 12).filter(company => company !== winner)
  return [0, 1, 2].map((place) => {
    const won = !place && winner
    return {
      entName: (won || others[(number + place * 3) % others.length]).companyName,
      competitorCost: Math.round((won ? section!.bidAwardAmt! : (secBudget ?? UNKNOWN) * (0.9 + (number * 7 + place * 23) % 80 / 1_000)) * 10_000),
      creditScore: (96.4 - (number * 13 + place * 29) % 90 / 10).toFixed(1),
    }
  })
}

/** Adds the file to those of the last two steps, where an upload counts at once. */
export function attach({ store, transaction }: Samples, { instId }: Begun, step: 70 | 80, fileId: number): void {
  const { attachments } = store.projects.get(instId)!
  transaction(() => store.projects.patch(instId, { attachments: { ...attachments, [step]: [...attachments[step] ?? [], fileId] } }))
}

/** What the trading platform returns for a bid. */
export function receipt({ store, clock, pdf }: Samples, { instId }: Begun): number {
  const { projName, projCode } = store.projects.get(instId)!
  return pdf('投标文件递交回执', '投标文件递交回执', [
    `项目名称：${projName}`, `招标编号：${projCode}`, `接收时间：${clock.text()}`, '加密投标文件已接收。开标前请勿更换数字证书，并按时在线解密。',
  ])
}

/** The bids as they were read out. */
export function openingRecord({ store, pdf }: Samples, { instId }: Begun, bids: Competitor[]): number {
  const { projName, bidOpenTime } = store.projects.get(instId)!
  return pdf('开标记录表', '开标记录表', [
    `项目名称：${projName}`, `开标时间：${bidOpenTime}`, ...bids.map(({ entName, competitorCost }, place) => `${place + 1}. ${entName}，投标报价${competitorCost}元`),
  ])
}
