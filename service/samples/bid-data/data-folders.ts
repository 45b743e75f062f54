/*
 * Gives two users three company folders each and fills two of the three with altered copies of the
 * main company's records. The folders are added and pinned through requests, while their contents
 * are written straight to the store in one transaction per user. The main company's data must be
 * complete before this runs, since it is the source of every copy. Within a folder the persons are
 * copied first, because certificates, company information and achievements refer to them and have
 * to be pointed at the new ids.
 */
import { mapValues } from 'lodash-es'
import { parse } from 'node:path'
import type { DataFolder, Owned } from '../../bid-data/records'
import type { Table } from '../../engine/database'
import { regionFullName, regionName } from '../../platform/reference/regions'
import { mainCompany, sampleViewer, type SampleAccount } from '../people'
import type { Samples } from '../samples'
import { clientOf } from './achievements'
import { identityNumber } from './persons'

/** Two users who each bid for three companies of the market: the first folder is pinned and full, the second half full, the third empty. */
const folders: [SampleAccount, [enterpriseAlias: string, remarks: string][]][] = [
  ['alone', [['福建汀澜建设集团有限公司', '常用，资料齐全'], ['厦门屿和市政工程有限公司', ''], ['江西青岚水利水电有限公司', '资料待补充']]],
  ['creator', [['浙江栖霞岭建工有限公司', '长期合作，资料每季度更新'], ['赣州章水园林有限公司', '证书与业绩随项目索取'], ['泉州刺桐里建筑工程有限公司', '等对方寄资料']]],
]

export async function sampleDataFolders(samples: Samples) {
  const base = '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr'
  for (const [who, named] of folders) {
    const viewer = sampleViewer(samples, who)
    // The folders are added in reverse, so that the one named first is the newest. Each request is
    // awaited, which fixes the order of the rows that the next line relies on.
    for (const [enterpriseAlias, remarks] of named.toReversed()) await samples.act(`${base}/add_enterprise_alias`, { enterpriseAlias, remarks }, viewer)
    // The rows come in the order of adding: the empty folder first, then the half full one, then
    // the full one. This holds only if the user had no folders before.
    const [, half, full] = samples.store.dataFolders.filter(({ userId }) => userId === viewer.userId)
    await samples.act(`${base}/top_enterprise_alias`, { entId: full.entId, sortNum: 999 }, viewer)
    samples.transaction(() => {
      fillFolder(samples, full, true)
      fillFolder(samples, half, false)
    })
  }
}

/**
 * One running number walks through both lists. With 20 surnames and 23 given names, which share no
 * factor, a full name repeats only after 460 numbers. Number 20, for example, gives surname 0 and
 * given name 20, which is 赵其琛.
 */
const surnames = [...'赵钱孙李冯褚卫蒋朱秦尤许吕施孔曹严华金魏']
const givenNames = [
  '子安', '清越', '知远', '明澈', '予怀', '承平', '若谷', '景行', '修远', '听雨', '望川', '乐山',
  '思齐', '嘉树', '云帆', '立言', '维桢', '泽宇', '以南', '书白', '其琛', '致和', '砚秋',
]

/**
 * Fills the folder with records like the main company's, under names of its own: whoever prepares bids for several
 * companies has to see whose records are on show.
 */
function fillFolder(samples: Samples, { entId, enterpriseAlias }: DataFolder, all: boolean) {
  const { store, nextId, files, certificate, paper } = samples
  const from = mainCompany(samples).entId
  // The alias must match the name of a market enterprise exactly, because address, credit code and
  // legal person are all taken from that entry.
  const company = store.marketEnterprises.find(({ companyName }) => companyName === enterpriseAlias)!
  const { regionCode, address, legalPerson } = company
  const city = regionName(regionCode)
  // The first number serves as the landline for fax and bank, the second as the mobile number of
  // the company's contact.
  const [phone, mobile] = company.tel.split(/[， ]/)

  // Leads from the id of a copied row to the id of its copy. Rows of every table are noted, but
  // only those of persons are looked up.
  const persons = new Map<unknown, number>()
  // The change is worked out before the new row is put, so it still sees the table without that
  // row. The copying of persons depends on this for its numbering.
  const copy = <Data extends object>(table: Table<Owned<Data>>, change: (data: Data) => Data = data => data) => {
    for (const row of table.filter(each => each.entId === from)) {
      const id = nextId()
      persons.set(row.id, id)
      table.put({ id, entId, data: change(row.data) })
    }
  }
  /** Papers with the names of the given ones, but of the folder's company. */
  const own = (fileIds: readonly number[] = []) => fileIds.map(fileId => paper(enterpriseAlias, parse(store.files.get(fileId)!.fileName).name))
  copy(store.persons, (data) => {
    // The size grows by one with each copied person, so names, mobile numbers and identity numbers
    // differ between folders too. It has to stay below 90, as both numbers leave room for just two
    // digits of size plus 10.
    const number = store.persons.size
    const fullName = data.hasLegal === 1 ? legalPerson : surnames[number % surnames.length] + givenNames[number % givenNames.length]
    // Characters 6 to 13 of an identity number are the birthday. The copy keeps birthday and sex
    // but gets a new running number and check digit.
    const idCard = identityNumber({ birthday: data.idCard.slice(6, 14), sex: data.sex }, number)
    const card = files.add(Buffer.from(cardFront(fullName, idCard)), '身份证人像面.svg')
    return {
      ...data, fullName, idCard, address, mobile: `138000004${number + 10}`, idcardHeadImg: card.fileId,
      socialSecImgList: own(data.socialSecImgList), labContractImgList: own(data.labContractImgList),
    }
  })
  // Needs the persons to have been copied already, both for the new id and for the new name that
  // is drawn on the certificate.
  copy(store.personCertificates, (data) => {
    const puId = persons.get(data.puId)!
    return { ...data, puId, ctfImgList: [certificate(store.persons.get(puId)!.data.fullName, data.ctfName, data.ctfCode)] }
  })
  const information = store.information.get(from)!.data
  // Company information is stored under the company's own id, so no new id is drawn. The legal
  // representative is redirected to the folder's copy of that person. For the bank's name the last
  // character of the city is cut off, so 福州市 would give 福州分行.
  store.information.put({
    id: entId, entId,
    data: {
      ...information, enterpriseName: enterpriseAlias, enterpriseCreditCode: company.creditCode, enterpriseRegisterCapital: company.capiAmt,
      enterpriseAddress: address, companyAddress: address, bankAddress: address, postalCode: company.zipCode, enterpriseContacts: legalPerson, mobile,
      faxNo: phone, bankMobile: phone, enterpriseWebsite: '', registrationAuthority: `${city}市场监督管理局`, bankFullname: `海丝银行股份有限公司${city.slice(0, -1)}分行`,
      bankAccountNo: `62000000${regionCode}${entId}`, puId: persons.get(information.puId),
      orgStructureImgList: own(information.orgStructureImgList), bankInfImgList: own(information.bankInfImgList),
      busiLicenseImgList: [certificate(enterpriseAlias, '营业执照', company.creditCode, true)],
      safetyLicenseImgList: [certificate(enterpriseAlias, '安全生产许可证')],
    },
  })
  // The half full folder ends here, with persons, their certificates and the company information.
  if (!all) return
  copy(store.qualificationCertificates, data => ({
    ...data,
    ctfImgList: [certificate(enterpriseAlias, data.ctfName, data.ctfCode, true)],
    ctfCopyImgList: [certificate(enterpriseAlias, `${data.ctfName}副本`, data.ctfCode, true)],
  }))
  for (const table of [store.honourCertificates, store.creditCertificates, store.otherCertificates])
    copy(table, data => ({ ...data, ctfImgList: [certificate(enterpriseAlias, data.ctfName, data.ctfCode)] }))
  // The client is derived from the name before the city is put in front, since clientOf adds the
  // city itself. An achievement without a technical lead stays without one, because looking up
  // undefined gives undefined.
  copy(store.achievements, data => ({
    ...data, projName: `${city}${data.projName}`, projAddr: regionFullName(regionCode), ...clientOf(city, data.projName),
    projManagerPuId: persons.get(data.projManagerPuId), projTechePuId: persons.get(data.projTechePuId), images: mapValues(data.images, own),
  }))
  copy(store.finance, data => ({ ...data, attachImgList: own(data.attachImgList) }))
}

function cardFront(fullName: string, idCard: string): string {
  // Name and number are drawn from the same values that go into the person's record, so picture
  // and data agree.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 860 540" width="860" height="540"><path d="M0 0h860v540H0Z" fill="#e4eef6"/><path d="M600 90h180v220H600Z" fill="#c3d2e4"/>`
    + `<g fill="#2b3445" font-family="sans-serif" font-size="34"><text x="60" y="130">姓名　${fullName}</text><text x="60" y="440">公民身份号码　${idCard}</text></g></svg>`
}
