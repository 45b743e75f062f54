import { mapValues, sortBy } from 'lodash-es'
import type { FillData, PersonnelEntry } from '@/contract/documents/fill-data'
import { bidderRecords } from '../../bid-data/bidder'
import { personName } from '../../bid-data/people'
import type { AchievementData } from '../../bid-data/records'
import type { Stored } from '../../engine/database'
import { dictionaryName } from '../../platform/reference/dictionaries'
import type { Project } from '../../projects/records'
import type { Service } from '../../service'

/** A record as templates see it: in one line, fact by fact, and with its scans. */
export interface Offered {
  text: string
  facts: Record<string, string>
  files: number[]
}

/** The names of all facts that records can have. Templates may use them also where a list is empty. */
const RECORD_FACTS = [
  'role', 'fullName', 'certificates', 'achievements',
  'ctfName', 'ctfCode', 'ctfAuthOrg', 'ctfEffectiveDate',
  'projName', 'buildCompanyName', 'projContractAmtWan', 'period', 'projManagerFullname',
  'yearNum', 'revenueAmt', 'netAssetsAmt', 'assetsTotalAmt', 'netProfitAmt',
] as const

/** All that a template can name of a record: its facts, its line of text and its scans. */
export const RECORD_NAMES: readonly string[] = [...RECORD_FACTS, 'text', 'scans']

type Facts = Partial<Record<typeof RECORD_FACTS[number], string>>

/** All that templates can name. */
export interface Offer {
  facts: Record<string, string>
  lists: Record<string, Offered[]>
}

/** Lists that always have one record: what stands between their placeholders belongs to the form around it. */
export const SINGLE_RECORD = /^(?:bidBond|legalPersonIdCard|principalIdCard)(?:WithScans)?$/

/** To be filled in by hand. */
export const BLANK = '________'

const STAFF = '项目人员'

const roles = [
  ['projHeadUser', '项目负责人'], ['technologyHeadUser', '技术负责人'], ['constructionProjHeadUser', '施工项目负责人'],
  ['designProjHeadUser', '设计项目负责人'], ['projUser', STAFF], ['supervisionEngineer', '总监理工程师'], ['investigationProjHead', '勘察项目负责人'],
] as const

/** The papers of a former project, in the order in which its form asks for them. */
const papers: (keyof AchievementData['images'])[] = [
  'projWinBidAnnImgList', 'projConstructPermitImgList', 'projContractEntrustImgList', 'projAcceptAchieveImgList', 'projCertificateHonorImgList',
  'projDesignContractImgList', 'engSurveyContractImgList', 'engSurveyPreviewImgList', 'workPlanImgList', 'projEndCertifImgList',
]

/** The bidder is the company itself, or in the personal edition the chosen data folder. */
export function offerOf(service: Service, project: Stored<Project>, fill: FillData): Offer {
  const bidder = project.entId ?? project.folder?.folderId ?? 0
  const records = bidderRecords(service, bidder)
  const { information, legalPerson } = records

  const personnel = (post: string, entries: PersonnelEntry[]) => entries.flatMap(entry => records.persons([entry.puId]).map(({ data }) => {
    const certificates = records.personCertificates(entry.certId)
    const achievements = records.achievements(entry.personPerformanceList).map(each => each.data.projName)
    const names = certificates.map(each => each.data.ctfName)
    const role = post === STAFF ? dutyOf(data.duty) : post
    return offered({ role, fullName: data.fullName, certificates: names.join('\n'), achievements: achievements.join('\n') },
      [`${role}：${data.fullName}`, ...names, ...achievements.map(name => `业绩 ${name}`)],
      [...certificates.flatMap(each => each.data.ctfImgList ?? []), ...entry.socialInsurance ? data.socialSecImgList : [], ...entry.contracts ? data.labContractImgList : []])
  }))

  const certificates = [
    ...records.qualificationCertificates(fill.qualifCertList), ...records.honourCertificates(fill.honorCertList),
    ...records.creditCertificates(fill.creditCertList), ...records.otherCertificates(fill.otherCertList),
  ].map(({ data: { ctfName, ctfCode, ctfAuthOrg, ctfEffectiveType, ctfEffectiveDate, ctfImgList, ctfCopyImgList, ctfProveImgList } }) => offered(
    { ctfName, ctfCode, ctfAuthOrg, ctfEffectiveDate: ctfEffectiveType === 1 ? '长期' : ctfEffectiveDate },
    [ctfName, ctfCode && `证书编号 ${ctfCode}`], [...ctfImgList, ...ctfCopyImgList, ...ctfProveImgList]))

  const achievements = fill.entPerformanceList.flatMap(({ perfId, attachmentList }) => records.achievements([perfId]).map(({ data }) => {
    const { projName, buildCompanyName, projContractAmtWan, projStartDate, projEndDate, projManagerPuId } = data
    return offered(
      // Each kind of project has a form of its own, which doesn't ask for all of these facts.
      orBlank({
        projName, buildCompanyName, projContractAmtWan: figure(projContractAmtWan), period: [projStartDate, projEndDate].filter(Boolean).join(' 至 '),
        projManagerFullname: personName(service, bidder, projManagerPuId),
      } satisfies Facts),
      [projName, buildCompanyName, projContractAmtWan && amount('合同金额', projContractAmtWan, '万元')],
      papers.filter(name => attachmentList.includes(name)).flatMap(name => data.images[name] ?? []))
  }))

  const finance = sortBy(records.finance(fill.financeList), 'data.yearNum').map(({ data: { yearNum, revenueAmt, netAssetsAmt, assetsTotalAmt, netProfitAmt, attachImgList } }) => offered(
    { yearNum, revenueAmt: figure(revenueAmt), netAssetsAmt: figure(netAssetsAmt), assetsTotalAmt: figure(assetsTotalAmt), netProfitAmt: figure(netProfitAmt) },
    [`${yearNum}年度`, amount('营业收入', revenueAmt), amount('净资产', netAssetsAmt), amount('净利润', netProfitAmt)], attachImgList))

  const idCard = (id: unknown) => {
    const { idcardHeadImg, idcardEmblemImg } = records.persons([Number(id)])[0]?.data ?? {}
    return [offered({}, [], [idcardHeadImg, idcardEmblemImg].flatMap(fileId => fileId ?? []))]
  }
  const bondName = fill.bidBondType === '2' ? '投标保证金' : '投标保函'
  const facts = {
    enterpriseName: information.enterpriseName,
    enterpriseAddress: information.enterpriseAddress || information.companyAddress,
    mobile: information.mobile,
    legalPerson: legalPerson?.data.fullName,
    principal: personName(service, bidder, fill.principalPuId),
    docTime: fill.docTime.slice(0, 10),
    projName: project.projName,
    projCode: project.projCode,
    ownerName: project.ownerName,
    bondName,
    guaranteeAmount: figure(fill.guaranteeAmount),
  }
  return {
    facts: orBlank(facts),
    lists: {
      personnel: roles.flatMap(([field, role]) => personnel(role, fill[field])),
      achievements,
      certificates,
      finance,
      bidBond: [offered({}, [bondName, amount('担保金额', fill.guaranteeAmount)], fill.bidBondFile.fileId ? [Number(fill.bidBondFile.fileId)] : [])],
      licences: [
        offered({ ctfName: '营业执照' }, ['营业执照'], information.busiLicenseImgList),
        offered({ ctfName: '安全生产许可证' }, ['安全生产许可证'], information.safetyLicenseImgList),
      ].filter(({ files }) => files.length),
      legalPersonIdCard: idCard(legalPerson?.id),
      principalIdCard: idCard(fill.principalPuId),
    },
  }
}

/** The files that show a side of an identity card, whatever shape they have. */
export function cardsIn({ lists: { legalPersonIdCard = [], principalIdCard = [] } }: Offer): ReadonlySet<number> {
  return new Set([...legalPersonIdCard, ...principalIdCard].flatMap(({ files }) => files))
}

function offered(facts: Facts, text: (string | 0 | undefined)[], files: readonly number[] = []): Offered {
  return { text: plain(text.filter(Boolean).join('，')), facts: mapValues(facts, plain), files: [...files] }
}

function orBlank<Name extends string>(facts: Record<Name, string | undefined>): Record<Name, string> {
  return mapValues(facts, fact => plain(fact) || BLANK)
}

/** Without the invisible signs that text from a PDF brings along: a document can't be read with them. */
function plain(fact = ''): string {
  return fact.replace(/(?![\n\t])[\p{Cc}\p{Cs}\uFFFE\uFFFF]/gu, '')
}

/** The role of one of the staff, by their duty in the company. Who heads projects, but not this one, isn't named as a second head. A 总监理工程师 is named: the client has no field of its own for that role. */
function dutyOf(duty: string): string {
  const name = dictionaryName(1, duty)
  return roles.some(([field, role]) => role === name && field !== 'supervisionEngineer') ? STAFF : name || STAFF
}

/** Exact to the last 分, also in 万元. */
function figure(value: number | undefined): string {
  return value === undefined ? '' : value.toLocaleString('zh-CN', { maximumFractionDigits: 6 }).replace(/\.\d$/, '$&0')
}

function amount(label: string, value: number | undefined, unit = '元'): string {
  return value === undefined ? '' : `${label} ${figure(value)}${unit}`
}
