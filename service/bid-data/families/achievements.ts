/*
 * Serves the queries and changes of achievement records for companies and for personal data
 * folders. Both editions get the same actions over the same table, and differ in the path and in
 * the edition that settles whose records are meant and who may change them. What a form sends
 * passes through `read` before it is stored, and what is stored passes through `showAchievement`
 * before it is sent, which adds names and turns file ids into files.
 */
import type { Achievement, AchievementActions, AchievementFilters, AchievementImages, AchievementServices } from '@/contract/bid-data/achievements'
import type { Stored } from '../../engine/database'
import type { Handlers, Incoming, SignedIn } from '../../engine/gateway'
import { contains, equals } from '../../engine/lists'
import { day, number, record, required, text } from '../../engine/read'
import { dictionaryName } from '../../platform/reference/dictionaries'
import type { Service } from '../../service'
import { below, company, personal, type ActionHandlers, type Edition } from '../editions'
import { each, files, reference } from '../forms'
import { personName } from '../people'
import type { AchievementData, Owned } from '../records'
import { Shelf, type Family } from '../shelf'

const DESIGN = 105

const family: Family<AchievementData> = { table: store => store.achievements, noun: '企业业绩', name: ({ projName }) => projName }

export const achievements: Handlers<keyof AchievementServices> = {
  ...below('/lh-bidctr/uws/bs_inf/ent_performance_inf_mgr', actions(company)),
  ...below('/lh-bidctr/uws/pe/pe_performance_inf_mgr', actions(personal)),
}

function actions(edition: Edition): ActionHandlers<AchievementActions> {
  // One shelf serves all actions of an edition, so they share its rules on ownership.
  const records = new Shelf(family, edition)
  return {
    '/do_performance_query': call => records.page(call, achievementFilter(call.request), showAchievement),
    '/do_performance_add': call => records.add(call, read(call, call.request.entPerformanceInf)),
    '/do_performance_mdf': call => records.change(call, call.request.id, read(call, call.request.entPerformanceInf)),
    '/do_performance_getdtl': call => showAchievement(call, records.get(call, call.request.id)),
    '/do_performance_del': call => void records.remove(call, call.request.idList),
  }
}

/**
 * The conditions must all hold together. Only `puId` has a choice: it finds a person as manager or
 * as technical lead, while the two fields before it look at one role each.
 */
function achievementFilter(request: Incoming<AchievementFilters>) {
  return (data: AchievementData) =>
    equals(data.buildBidType, request.buildBidType) && equals(data.projStatus, request.projStatus)
    && contains(data.projCode, request.projCode) && contains(data.projName, request.projName)
    && contains(data.buildCompanyName, request.buildCompanyName)
    && equals(data.projManagerPuId, request.projManagerPuId) && equals(data.projTechePuId, request.projTechePuId)
    && (equals(data.projManagerPuId, request.puId) || equals(data.projTechePuId, request.puId))
}

/**
 * Used for reading and for showing, so a list added here works both ways. `satisfies` rejects
 * names that the contract doesn't know, and `as const` keeps the exact names for the types.
 */
const imageLists = [
  'engSurveyContractImgList', 'engSurveyPreviewImgList', 'projAcceptAchieveImgList', 'projCertificateHonorImgList',
  'projConstructPermitImgList', 'projContractEntrustImgList', 'projDesignContractImgList', 'projEndCertifImgList',
  'projWinBidAnnImgList', 'workPlanImgList',
] as const satisfies (keyof AchievementImages)[]

/**
 * Builds the whole record anew from the fields named here. Others that a form sends, such as the
 * names added for display, are dropped. A change goes through here too, so it needs the project's
 * name just as a new record does. Without a type, 102 is stored.
 */
function read(call: SignedIn, sent: unknown): AchievementData {
  const form = record(sent)
  return {
    buildBidType: number(form.buildBidType) ?? 102,
    projName: required(form.projName, '招标项目名称', 500),
    ...each(form, [
      'projCode', 'projAddr', 'performType', 'buildCompanyName', 'buildCompanyLineName', 'buildCompanyPhone', 'projFinishCode',
      'projQuality', 'engCharacterIndex', 'projBuildScale', 'engSurveyProjLevel', 'projRemark',
    ], value => text(value, 2_000)),
    ...each(form, ['projStartDate', 'projEndDate', 'workPlanWinDate'], day),
    ...each(form, [
      'projStatus', 'projInvestAmtWan', 'projHitBidAmtWan', 'projContractAmtWan', 'projSettleAmtWan', 'projBuildAmtWan', 'projActSquare',
    ], number),
    ...each(form, ['projManagerPuId', 'projTechePuId'], reference),
    images: each(form, imageLists, files(call)),
  }
}

/**
 * A record without a status is looked up as 0, which has no entry, and so shows an empty name.
 */
const statusNames: Record<number, string> = { 1: '施工中', 2: '未验收', 3: '已验收' }

function showAchievement(service: Service, { id, entId, data }: Stored<Owned<AchievementData>>): Achievement {
  // The images are taken out first, because they are stored as file ids under one field but sent
  // as separate lists of files. An empty list is sent as undefined.
  const { images, ...shown } = data
  const manager = personName(service, entId, data.projManagerPuId)
  return {
    ...shown,
    id,
    performTypeName: dictionaryName(11, data.performType),
    projStatusName: statusNames[data.projStatus ?? 0] ?? '',
    projBuildAmt: data.projBuildAmtWan,
    projManagerFullname: manager,
    // Design projects have no technical lead; a table shows their manager in this place.
    projTechFullname: data.buildBidType === DESIGN ? manager : personName(service, entId, data.projTechePuId),
    ...each(images, imageLists, fileIds => fileIds?.length ? service.files.showAll(fileIds) : undefined),
  }
}
