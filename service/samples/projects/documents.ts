import type { FillData, PersonnelEntry } from '@/contract/documents/fill-data'
import type { Id } from '@/contract/envelope'
import type { Viewer } from '../../accounts/tokens'
import type { Owned } from '../../bid-data/records'
import type { Table } from '../../engine/database'
import type { Samples } from '../samples'

const edit = '/proj_bid_flow/inst_mgr/doc_build'

/** Fills the project's documents from the bidder's records and marks them as done: all of them, or the first few. */
export async function writeDocuments(samples: Samples, viewer: Viewer, instId: Id, all: boolean): Promise<void> {
  const { act, store } = samples
  const project = store.projects.get(instId)!
  const paths = `/lh-bidctr/uws${project.entId ? '' : '/pe'}${edit}` as const
  await act(`${paths}/doc_data_save`, { instId, ...fillData(samples, project.entId ?? project.folder!.folderId, project.secBudget ?? 900) }, viewer)
  await act(`${paths}/do_all_split_doc_fill_by_tplt`, { instId }, viewer)
  const { docSplitList } = await act(`${paths}/step_dtl`, { instId }, viewer)
  for (const { id } of all ? docSplitList : docSplitList.slice(0, 3))
    await act(`${paths}/doc_split_status_change`, { instId, splitId: id, docStatus: 1 }, viewer)
}

/** In place of the general one, the template for such works. */
export async function chooseTemplate({ act, store }: Samples, viewer: Viewer, instId: Id): Promise<void> {
  const housing = /学|院|楼|厂房|中心/.test(store.projects.get(instId)!.projName)
  const { tpltId } = store.documentTemplates.find(({ tpltName }) => tpltName.startsWith(housing ? '房屋建筑' : '市政公用'))!
  await act(`/lh-bidctr/uws${edit}/doc_tplt_change`, { instId, docTpltId: tpltId }, viewer)
}

/** Who and what the bid offers; budgets differ, and so do the choices. */
function fillData({ store, clock }: Samples, bidder: number, budget: number): FillData {
  const own = <Data extends object>(table: Table<Owned<Data>>) => table.filter(row => row.entId === bidder)
  const some = (rows: { id: number }[], count: number) => rows.map(({ id }) => id).slice(budget % Math.max(1, rows.length - count), Infinity).slice(0, count)
  const staff = own(store.persons).filter(({ data }) => data.userStatus === 1)
  const certificates = own(store.personCertificates)
  const achievements = own(store.achievements)
  const people = (...duties: string[]): PersonnelEntry[] => staff.filter(({ data }) => duties.includes(data.duty)).map(({ id }) => ({
    puId: id, socialInsurance: true, contracts: true,
    certId: certificates.filter(({ data }) => data.puId === id).map(certificate => certificate.id).slice(0, 2),
    personPerformanceList: achievements.filter(({ data }) => data.projManagerPuId === id).map(achievement => achievement.id).slice(0, 2),
  }))
  return {
    principalPuId: staff[1 + budget % 3].id, docTime: clock.text(), isBidder: false,
    bidBondType: budget % 3 ? '1' : '2', guaranteeAmount: Math.min(800_000, budget * 200), bidBondFile: {},
    projHeadUser: people('4').slice(0, 1), technologyHeadUser: people('2'), constructionProjHeadUser: [], designProjHeadUser: [],
    projUser: people('5', '6', '7', '9'), supervisionEngineer: [], investigationProjHead: [],
    entPerformanceList: some(achievements, 3).map(perfId => ({ perfId, attachmentList: ['projWinBidAnnImgList', 'projContractEntrustImgList'] })),
    qualifCertList: some(own(store.qualificationCertificates), 2), honorCertList: some(own(store.honourCertificates), 2),
    creditCertList: some(own(store.creditCertificates), 1), otherCertList: some(own(store.otherCertificates), 3),
    financeList: own(store.finance).slice(-3).map(({ id }) => id),
  }
}
