/*
 * Saves the choices that go into a bid, then gives the project finished files, either built from
 * its split documents or copied from an earlier bid by the same bidder. The bidder is the company,
 * or the data folder where the project has no company. Requests go through act, while store
 * changes made directly are grouped in transactions. Slow work such as filling and joining is
 * awaited outside these. The choices are saved before any file is filled or copied.
 */
import type { FillData, PersonnelEntry } from '@/contract/documents/fill-data'
import type { Id } from '@/contract/envelope'
import type { Viewer } from '../../accounts/tokens'
import type { AchievementData, Owned } from '../../bid-data/records'
import { fillDocuments } from '../../documents/fill/fill-documents'
import { finishDocuments, joinDocuments, wholeName } from '../../documents/finish'
import type { SplitDocument } from '../../documents/records'
import { changeFile, splitsOf } from '../../documents/splits'
import type { Stored, Table } from '../../engine/database'
import { actorOn, type Actor } from '../../projects/flow/actor'
import { stepOf } from '../../projects/flow/steps'
import type { Project } from '../../projects/records'
import type { Samples } from '../samples'

const edit = '/proj_bid_flow/inst_mgr/doc_build'

/** Chooses the people, papers and figures for the project's bid. */
export async function chooseData({ act, store, clock }: Samples, viewer: Viewer, instId: Id): Promise<void> {
  // The project must already have a company or a data folder, since the next step reads the folder
  // without a check.
  const project = store.projects.get(instId)!
  // A project without a company goes to the personal path. The const assertion keeps the exact
  // path type, which would otherwise widen to string.
  const paths = `/lh-bidctr/uws${project.entId ? '' : '/pe'}${edit}` as const
  // A missing budget counts as 900, so the choices can still be worked out.
  await act(`${paths}/doc_data_save`, { instId, ...fillData({ store, clock }, project.entId ?? project.folder!.folderId, project.secBudget ?? 900) }, viewer)
}

/** What stands in bids that were finished long ago, whatever their project. */
const anyProject = { projName: '本招标项目', projCode: '详见招标文件', ownerName: '招标人' }

/**
 * Finishes the project's bid. Making one takes its time: only a bidder's first one is made, and later ones are its copies. One that will be sent back
 * is edited again, and names its own project.
 */
export async function finishBid(samples: Samples, viewer: Viewer, instId: Id, comesBack = false): Promise<void> {
  const { store, transaction } = samples
  await chooseData(samples, viewer, instId)
  const project = store.projects.get(instId)!
  const actor = actorOn(samples, project, viewer.userId)!
  // No names are replaced here, so the text keeps the project's own name, code and owner.
  if (comesBack) return makeBid(samples, actor, project, {})
  // Looks for a bid to copy: it has a file under step 50, that step is not marked as returned, and
  // both company and folder match. For company projects the folders are both absent and so compare
  // as equal.
  const first = store.projects.find(other => other.attachments[50]?.[0] !== undefined && stepOf(other, 50)?.returned === undefined
    && other.entId === project.entId && other.folder?.folderId === project.folder?.folderId)
  // The neutral names go into this first bid because its text is reused unchanged for other
  // projects.
  if (!first) return makeBid(samples, actor, project, anyProject)
  const parts = splitsOf(samples, first.instId)
  transaction(() => {
    const copy = (fileId: number, name?: string) => samples.files.copy(fileId, { entId: project.entId, userId: project.userId }, name).fileId
    // Parts are paired by position, so the earlier project needs at least as many splits, in the
    // same order.
    splitsOf(samples, project.instId).forEach((split, index) => finishPart(samples, actor, split, copy(parts[index].docFileId)))
    // The copied whole takes its file name from this project, even though its text uses the
    // neutral names.
    finishDocuments(samples, actor, project, copy(first.attachments[50]![0], wholeName(project)))
  })
}

async function makeBid(samples: Samples, actor: Actor, project: Stored<Project>, names: Partial<Project>) {
  const { files, transaction } = samples
  const owner = { entId: project.entId, userId: project.userId }
  // The replacement names go into a merged copy for filling, so the stored project and the later
  // file names keep the real ones.
  const { filled } = await fillDocuments(samples, { ...project, ...names }, splitsOf(samples, project.instId))
  transaction(() => {
    for (const { split, content } of filled) finishPart(samples, actor, split, files.add(content, `${split.docBsiName}.docx`, owner).fileId)
  })
  // Joining gets just the project's id, so the filled parts must be in the store before it starts.
  const whole = await joinDocuments(samples, project.instId)
  transaction(() => finishDocuments(samples, actor, project, files.add(whole, wholeName(project), owner).fileId))
}

/**
 * Both callers run this inside a transaction, so the new file and the status change together.
 */
function finishPart(samples: Samples, actor: Actor, split: Stored<SplitDocument>, fileId: number) {
  changeFile(samples, actor, split, fileId)
  samples.store.splitDocuments.patch(split.id, { docStatus: 1 })
}

/** Takes the template for buildings or for roads and the like, by the project's name, in place of the general one. */
export async function chooseTemplate({ act, store }: Samples, viewer: Viewer, instId: Id): Promise<void> {
  // One of these words anywhere in the name is enough. 福州市林浦社区道路修缮工程 has none, so it gets the
  // template that starts with 市政公用.
  const housing = /学|院|楼|厂房|中心/.test(store.projects.get(instId)!.projName)
  const { tpltId } = store.documentTemplates.find(({ tpltName }) => tpltName.startsWith(housing ? '房屋建筑' : '市政公用'))!
  await act(`/lh-bidctr/uws${edit}/doc_tplt_change`, { instId, docTpltId: tpltId }, viewer)
}

/** The people, papers and figures for a bid. They depend on the project's budget, so that bids differ. */
function fillData({ store, clock }: Pick<Samples, 'store' | 'clock'>, bidder: number, budget: number): FillData {
  const own = <Data extends object>(table: Table<Owned<Data>>) => table.filter(row => row.entId === bidder)
  // The budget picks where a run of neighbouring rows starts. With 8 rows, a count of 3 and a
  // budget of 862, the start is 862 % 5 = 2, giving rows 2 to 4. The floor of 1 makes the start 0
  // when there are no spare rows, so short lists are taken whole.
  const some = (rows: { id: number }[], count: number) => rows.map(({ id }) => id).slice(budget % Math.max(1, rows.length - count), Infinity).slice(0, count)
  const staff = own(store.persons).filter(({ data }) => data.userStatus === 1)
  const certificates = own(store.personCertificates)
  const achievements = own(store.achievements)
  // People come in the order of the staff list, not of the duties given, each with at most two
  // certificates and two achievements.
  const people = (...duties: string[]): PersonnelEntry[] => staff.filter(({ data }) => duties.includes(data.duty)).map(({ id }) => ({
    puId: id, socialInsurance: true, contracts: true,
    certId: certificates.filter(({ data }) => data.puId === id).map(certificate => certificate.id).slice(0, 2),
    personPerformanceList: achievements.filter(({ data }) => data.projManagerPuId === id).map(achievement => achievement.id).slice(0, 2),
  }))
  // A budget of 860 leaves 2 when divided by 3, so the principal is staff[3], the bond type is '1'
  // and the guarantee is 172,000; 900 gives staff[1], '2' and 180,000. The index reaches 3, so a
  // bidder needs four active people. The guarantee stops growing at a budget of 4,000.
  // Achievements without papers are left out before the choice is made.
  return {
    principalPuId: staff[1 + budget % 3].id, docTime: clock.text(), isBidder: false,
    bidBondType: budget % 3 ? '1' : '2', guaranteeAmount: Math.min(800_000, budget * 200), bidBondFile: {},
    projHeadUser: people('4').slice(0, 1), technologyHeadUser: people('2'), constructionProjHeadUser: [], designProjHeadUser: [],
    projUser: people('5', '6', '7', '9'), supervisionEngineer: [], investigationProjHead: [],
    entPerformanceList: some(achievements.filter(({ data }) => papersOf(data).length), 3)
      .map(perfId => ({ perfId, attachmentList: papersOf(store.achievements.get(perfId)!.data).slice(0, 2) })),
    qualifCertList: some(own(store.qualificationCertificates), 2), honorCertList: some(own(store.honourCertificates), 2),
    creditCertList: some(own(store.creditCertificates), 1), otherCertList: some(own(store.otherCertificates), 3),
    financeList: own(store.finance).slice(-3).map(({ id }) => id),
  }
}

/**
 * Gives the names of the image groups that hold at least one file; an empty group yields an empty
 * array, which flatMap drops.
 */
function papersOf({ images }: AchievementData): string[] {
  return Object.entries(images).flatMap(([name, files]) => files.length ? name : [])
}
