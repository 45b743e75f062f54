/*
 * Turns the choices made for a bid into the paragraphs that replace a template's placeholders.
 * `fillTexts` looks up the bidder's records and builds a list of lines for each placeholder name,
 * adding the names of attached files; `fillParagraph` then puts these lines into one paragraph of
 * the template. Names must agree between the two, since a placeholder is matched by its exact key.
 */
import type { FillData, PersonnelEntry } from '@/contract/documents/fill-data'
import { bidderRecords } from '../bid-data/bidder'
import { personName } from '../bid-data/people'
import type { Stored } from '../engine/database'
import type { Project } from '../projects/records'
import type { Service } from '../service'

/** What takes the place of each placeholder, one paragraph an entry. */
export type FillTexts = Record<string, string[]>

const BLANK = '________'

/**
 * The order here is the order of the personnel paragraphs. Each first entry must be a field of the
 * fill data that lists personnel.
 */
const roles = [
  ['projHeadUser', '项目负责人'], ['technologyHeadUser', '技术负责人'], ['constructionProjHeadUser', '施工项目负责人'],
  ['designProjHeadUser', '设计项目负责人'], ['projUser', '项目人员'], ['supervisionEngineer', '总监理工程师'], ['investigationProjHead', '勘察项目负责人'],
] as const

/** The bidder is the company itself, or in the personal edition the chosen data folder. */
export function fillTexts(service: Service, project: Stored<Project>, fill: FillData): FillTexts {
  const bidder = project.entId ?? project.folder?.folderId ?? 0
  const records = bidderRecords(service, bidder)

  // Numbers that are undefined or have no stored file are skipped. With files 1 (a.pdf) and 2 (not
  // stored), "X" becomes "X（附件：a.pdf）"; with no names left the text stays bare.
  const withFiles = (text: string, files: readonly (number | undefined)[]) => {
    const names = files.flatMap(fileId => service.files.get(fileId)?.fileName ?? [])
    return names.length ? `${text}（附件：${names.join('、')}）` : text
  }
  const personnel = (role: string, entries: PersonnelEntry[]) => entries.flatMap(entry =>
    records.persons([entry.puId]).map(({ data }) => {
      // Certificates and achievements come from this entry's own choice, so a person listed under
      // two roles can show different ones.
      const certificates = records.personCertificates(entry.certId)
      const achievements = records.achievements(entry.personPerformanceList)
      const facts = [...certificates.map(each => each.data.ctfName), ...achievements.map(each => `业绩 ${each.data.projName}`)]
      return withFiles([`${role}：${data.fullName}`, ...facts].join('，'), [
        ...certificates.flatMap(each => each.data.ctfImgList ?? []),
        ...entry.socialInsurance ? data.socialSecImgList : [],
        ...entry.contracts ? data.labContractImgList : [],
      ])
    }))

  const certificates = [
    ...records.qualificationCertificates(fill.qualifCertList), ...records.honourCertificates(fill.honorCertList),
    ...records.creditCertificates(fill.creditCertList), ...records.otherCertificates(fill.otherCertList),
  ].map(({ data }) => withFiles([data.ctfName, data.ctfCode && `证书编号 ${data.ctfCode}`].filter(Boolean).join('，'), data.ctfImgList))

  const achievements = fill.entPerformanceList.flatMap(({ perfId, attachmentList }) =>
    records.achievements([perfId]).map(({ data }) => {
      // Images are grouped by name, and only the groups chosen for this achievement are attached.
      const images = Object.entries(data.images).filter(([name]) => attachmentList.includes(name)).flatMap(([, files]) => files)
      return withFiles([data.projName, data.buildCompanyName, data.projContractAmtWan && `合同金额 ${data.projContractAmtWan}万元`].filter(Boolean).join('，'), images)
    }))

  const finance = records.finance(fill.financeList).map(({ data }) => withFiles(
    [`${data.yearNum}年度`, amount('营业收入', data.revenueAmt), amount('净资产', data.netAssetsAmt), amount('净利润', data.netProfitAmt)].filter(Boolean).join('，'),
    data.attachImgList))

  // Any value but '2' is worded as a letter of guarantee.
  const bond = fill.bidBondType === '2' ? '投标保证金' : '投标保函'
  // Single values are lists of one line, so they pass through the same blank check as the long
  // lists. `docTime` keeps its first ten characters: "2030-01-02 09:00" gives "2030-01-02".
  const texts: FillTexts = {
    enterpriseName: [records.information.enterpriseName ?? ''],
    legalPerson: [personName(service, bidder, records.information.puId)],
    principal: [personName(service, bidder, fill.principalPuId)],
    docTime: [fill.docTime.slice(0, 10)],
    projName: [project.projName],
    projCode: [project.projCode],
    ownerName: [project.ownerName],
    bidBond: [withFiles([bond, amount('担保金额', fill.guaranteeAmount)].filter(Boolean).join('，'), [Number(fill.bidBondFile.fileId)])],
    personnel: roles.flatMap(([field, role]) => personnel(role, fill[field])),
    achievements,
    certificates,
    finance,
  }
  // An empty list and a list of empty strings both become the blank line to write on. One filled
  // line is enough to keep a list as it is.
  return Object.fromEntries(Object.entries(texts).map(([name, lines]) => [name, lines.some(Boolean) ? lines : [BLANK]]))
}

/** A placeholder of several lines makes as many paragraphs; a name that nobody knows stays as it is. */
export function fillParagraph(paragraph: string, texts: FillTexts): string[] {
  // The own-key check keeps a name such as `constructor` from matching an inherited property.
  // Words around the placeholder stay with the first and last line: "A{{x}}B" with 1 and 2 gives
  // "A1" and "2B".
  const filled = paragraph.replace(/\{\{(\w+)\}\}/g, (whole, name: string) => Object.hasOwn(texts, name) ? texts[name].join('\n') : whole)
  // An unchanged paragraph is returned whole, even if it contains line breaks of its own.
  return filled === paragraph ? [paragraph] : filled.split('\n')
}

/**
 * Undefined gives an empty string, which the callers filter out before joining. Zero is a real
 * amount and stays, as in "净利润 0元".
 */
function amount(label: string, value: number | undefined): string {
  return value === undefined ? '' : `${label} ${value}元`
}
