/*
 * Builds what a client sees of a project in a list. A company row is put together from the stored
 * facts, the step in question and the rights of the viewing actor; the personal row starts from
 * that same row and adds the data folder and sort number. Qualification matching runs once per row
 * and feeds both the detailed list and the percentage. Names, regions and files are looked up on
 * each call, so a row reflects the store as it stands at that moment.
 */
import type { Person, PersonalProjectRow, ProjectFacts, ProjectRow, QualificationNeed, StepStatus, WinStatus } from '@/contract/projects/project'
import { headImage } from '../../accounts/users'
import { heldLevels } from '../../bid-data/bidder'
import { nameIn } from '../../companies/people'
import type { Stored } from '../../engine/database'
import { regionName } from '../../platform/reference/regions'
import type { Service } from '../../service'
import { sourceUrl } from '../../tenders/notices/source-page'
import { suffices } from '../../tenders/qualifications'
import type { Actor } from '../flow/actor'
import { handler, onlooker } from '../flow/rights'
import { currentStep, doersOf, stepKind, stepOf } from '../flow/steps'
import type { Owner, Project, Step } from '../records'
import { openingStatus, timesOf } from './contents'

/** A project in a list; in a list of tasks with the step that the task is about. */
export interface Entry extends Stored<Project> {
  /**
   * Without it the row falls back to the project's current step.
   */
  task?: Step
  stepStatus?: StepStatus
}

/**
 * The empty name at 0 also serves projects that have no opening result yet, as the lookup below
 * defaults to 0.
 */
const winStatusNames: Record<WinStatus, string> = { 0: '', 1: '已中标', 2: '未中标', 3: '流标', 4: '废标' }

/**
 * Name, status and doers come from the chosen step, but `currentNodeIndex` and `currentNodeCode`
 * from the project itself, so in a list of tasks the two may point at different steps.
 */
export function projectRow(service: Service, actor: Actor, entry: Entry): ProjectRow {
  const { clock, store } = service
  const { task, opening } = entry
  // There may be no step at all; the status is then 0.
  const step = task ?? currentStep(entry)
  const kind = stepKind(step?.code)
  const person = (userId: number) => personOf(service, entry, userId)
  const needs = qualificationNeeds(service, entry)
  return {
    ...projectFacts(service, entry),
    currentNodeIndex: entry.step,
    stepName: kind.name,
    stepStatus: step?.status ?? 0,
    stepOptUser: doersOf(service, entry, step).map(person),
    currentNodeCode: entry.step,
    createUser: [person(entry.creatorId)],
    createByRealName: person(entry.creatorId).realName,
    headUser: entry.group ? [person(entry.group.headUserId)] : [],
    userGroupName: entry.group?.groupName ?? '',
    tradeCenterName: store.centres.get(entry.tradeCenterCode)?.centerName ?? '',
    bidOpenStatus: openingStatus(entry, timesOf(clock)),
    qualifVo: needs,
    percentage: entry.projSource === 2 ? 0 : matched(needs),
    canHandle: handler(entry, actor),
    canLookDetail: onlooker(entry, actor),
    stepOpenBidFinishTime: entry.finishTime,
    stepBidWinStatus: opening?.stepBidWinStatus ?? undefined,
    stepBidWinStatusName: winStatusNames[opening?.stepBidWinStatus ?? 0],
    // Wherever the client finds a 0 here, it asks its user whether the documents are signed.
    ...entry.state === 'running' && entry.step === 70 && step?.code === 70 && { stepOpenBidSignatureStatus: step.signed ? 1 : 0 },
  }
}

/**
 * The status of step 50 is read whatever step the row is about, and is 0 while the project has no
 * such step.
 */
export function personalRow(service: Service, actor: Actor, entry: Entry): PersonalProjectRow {
  return {
    ...projectRow(service, actor, entry),
    // Of a deleted folder only the name is left.
    entId: service.store.dataFolders.get(entry.folder?.folderId)?.entId,
    enterpriseAlias: entry.folder?.enterpriseAlias ?? '',
    remarks: entry.folder?.remarks ?? '',
    stepDocBuildStatus: stepOf(entry, 50)?.status ?? 0,
    sortNum: entry.sortNum,
  }
}

/**
 * A personal project has no `entId`, so its names are looked up under company 0.
 */
export function personOf(service: Service, { entId = 0 }: Stored<Owner>, userId: number): Person {
  return { userId, realName: nameIn(service, entId, userId), avatar: headImage(service, userId) }
}

/** Where the notice was published: the centre's page, or what was entered by hand. */
export function noticeSource(service: Service, { projSecId, bidNoticeSrcUrl }: Stored<Project>): string {
  // A project made by hand has a `projSecId` that is no section's, so no notice turns up and the
  // typed address is used. Of several notices the first counts.
  const [tender] = service.store.sections.get(projSecId)?.notices ?? []
  return tender ? sourceUrl(service, tender) : bidNoticeSrcUrl
}

function projectFacts(service: Service, project: Stored<Project>): ProjectFacts {
  return {
    instId: project.instId,
    projSecId: project.projSecId,
    projSource: project.projSource,
    projSourceName: project.projSource === 2 ? '手动创建' : '招标项目库',
    projName: project.projName,
    projCode: project.projCode,
    ownerName: project.ownerName,
    ownerLinkName: project.ownerLinkName,
    ownerLinkPhone: project.ownerLinkPhone,
    bidApplyTimeEnd: project.bidApplyTimeEnd,
    bidOpenTime: project.bidOpenTime,
    secBudget: project.secBudget,
    cityCode: project.cityCode,
    cityName: regionName(project.cityCode),
    bidNoticeSrcUrl: noticeSource(service, project),
    bidFlowFile: service.files.show(project.bidFlowFile),
    createTime: project.createTime,
    deleteTime: project.deleteTime,
    instEndTime: project.instEndTime,
  }
}

/** What the tender asks of the bidder's company; absent when it asks for nothing. */
function qualificationNeeds(service: Service, project: Stored<Project>): QualificationNeed[] | undefined {
  // An unknown section is treated like one without requirements, and `matched` turns that into
  // 100.
  const requirements = service.store.sections.get(project.projSecId)?.requirements ?? []
  if (!requirements.length) return undefined
  const held = heldLevels(service, project)
  // A level matches as soon as one held level suffices, which may be a higher one: a held 1102
  // answers a required 1103.
  return requirements.map(({ qualifTypeName, levels }) => ({
    qualifTypeName,
    list: levels.map(({ infCode, name }) => ({ name, match: held.some(level => suffices(level, infCode)) })),
  }))
}

/**
 * Counts levels, not qualification types: 2 of 3 levels met give 66.67, rounded to 67. With
 * nothing to meet the score is 100, which also avoids dividing by zero.
 */
function matched(needs: QualificationNeed[] = []): number {
  const items = needs.flatMap(need => need.list)
  return items.length ? Math.round(items.filter(item => item.match).length / items.length * 100) : 100
}
