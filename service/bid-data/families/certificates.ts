/*
 * Answers the query, add, change, detail and delete requests for four kinds of certificate, each
 * kept in a table of its own. The same handlers are built eight times, once for each pairing of a
 * kind with the company or the personal edition. What a client sends is turned into the stored
 * shape before the shelf gets it, and a stored record is turned back into the contract's shape on
 * the way out. In between, levels are bare codes and images are file ids.
 */
import type {
  CertificateActions, CertificateFilters, CertificateKey, CertificateServices, EnterpriseCertificate,
} from '@/contract/bid-data/certificates'
import type { Stored } from '../../engine/database'
import type { Handlers, Incoming, SignedIn } from '../../engine/gateway'
import { contains, equals, within } from '../../engine/lists'
import { day, list, number, record, required, text } from '../../engine/read'
import { dictionaryName } from '../../platform/reference/dictionaries'
import type { Service } from '../../service'
import { isLevelBelow, levelName } from '../../tenders/qualifications'
import { below, company, personal, type ActionHandlers, type Edition } from '../editions'
import { each, files } from '../forms'
import type { CertificateData, Owned } from '../records'
import { Shelf, type Family } from '../shelf'

const name = ({ ctfName }: CertificateData) => ctfName

const qualifications: Family<CertificateData> = { table: store => store.qualificationCertificates, noun: '资质证书', name }
const honours: Family<CertificateData> = { table: store => store.honourCertificates, noun: '荣誉证书', name }
const credits: Family<CertificateData> = { table: store => store.creditCertificates, noun: '诚信证书', name }
const others: Family<CertificateData> = { table: store => store.otherCertificates, noun: '其他证书', name }

/**
 * The third argument of `actions` is the request field that carries the form. The personal routes
 * use the same field names as the company routes, so a pair differs only in path and edition.
 */
export const certificates: Handlers<keyof CertificateServices> = {
  ...below('/lh-bidctr/uws/ent/ent_certificate_qualif_mgr', actions(company, qualifications, 'entCertificateQualifInf')),
  ...below('/lh-bidctr/uws/ent/ent_certificate_honor_mgr', actions(company, honours, 'entCertificateHonorInf')),
  ...below('/lh-bidctr/uws/ent/ent_certificate_credit_mgr', actions(company, credits, 'entCertificateCreditInf')),
  ...below('/lh-bidctr/uws/ent/ent_certificate_other_mgr', actions(company, others, 'entCertificateOtherInf')),
  ...below('/lh-bidctr/uws/pe/pe_certificate_qualif_mgr', actions(personal, qualifications, 'entCertificateQualifInf')),
  ...below('/lh-bidctr/uws/pe/pe_certificate_honor_mgr', actions(personal, honours, 'entCertificateHonorInf')),
  ...below('/lh-bidctr/uws/pe/pe_certificate_credit_mgr', actions(personal, credits, 'entCertificateCreditInf')),
  ...below('/lh-bidctr/uws/pe/pe_certificate_other_mgr', actions(personal, others, 'entCertificateOtherInf')),
}

function actions(edition: Edition, family: Family<CertificateData>, key: CertificateKey): ActionHandlers<CertificateActions<CertificateKey>> {
  // Built once for each route group when the module loads and then shared by its requests, so
  // whatever belongs to one request has to travel in `call`.
  const records = new Shelf(family, edition)
  return {
    '/do_certificate_query': call => records.page(call, certificateFilter(call.request), showCertificate),
    '/do_certificate_add': call => records.add(call, read(call, call.request[key])),
    '/do_certificate_mdf': call => records.change(call, call.request.id, read(call, call.request[key])),
    '/do_certificate_getdtl': call => showCertificate(call, records.get(call, call.request.id)),
    '/do_certificate_del': call => void records.remove(call, call.request.idList),
  }
}

function certificateFilter(request: Incoming<CertificateFilters>) {
  const path = text(request.nodeValPath)
  // All conditions must hold together. Once a path is given, a certificate without levels drops
  // out, because `some` on an empty list is false.
  return (data: CertificateData) =>
    contains(data.ctfCode, request.ctfCode) && contains(data.ctfName, request.ctfName)
    && equals(data.ctfStatus, request.ctfStatus) && equals(data.ctfLevel, request.ctfLevel)
    && within(data.ctfEffectiveDate, request.ctfEffectiveDayGte, request.ctfEffectiveDayLte)
    && (!path || data.levels.some(level => isLevelBelow(level, path)))
    // The list of honours looks for a word in a certificate's name and level.
    && contains(data.ctfName + dictionaryName(7, data.ctfLevel), request.infCodes)
}

function read(call: SignedIn, sent: unknown): CertificateData {
  const form = record(sent)
  // Entries without a code are dropped: codes 'A', '' and 'B' are stored as 'A' and 'B'. The
  // effective type becomes 0 for whatever does not read as 1, so a sent 2 is stored as 0.
  return {
    ctfName: required(form.ctfName, '证书名称', 200),
    ...each(form, ['ctfCode', 'ctfLevel', 'ctfAuthOrg'], value => text(value, 200)),
    ctfStatus: number(form.ctfStatus),
    levels: list(form.companyQualifTypeList).map(level => text(record(level).infCode)).filter(Boolean),
    ctfEffectiveType: number(form.ctfEffectiveType) === 1 ? 1 : 0,
    ...each(form, ['ctfAuthDate', 'ctfEffectiveDate'], day),
    ...each(form, ['ctfImgList', 'ctfCopyImgList', 'ctfProveImgList'], files(call)),
  }
}

function showCertificate(service: Service, { id, data }: Stored<Owned<CertificateData>>): EnterpriseCertificate {
  // The bare codes are taken out here, because the answer carries them as `companyQualifTypeList`,
  // each with its name.
  const { levels, ...shown } = data
  // The image lists must come after `shown`, which still holds them as file ids; the later keys
  // replace the ids with the files to show.
  return {
    ...shown,
    id,
    companyQualifTypeList: levels.map(infCode => ({ infCode, ctfLevelName: levelName(infCode) })),
    ctfLevelName: dictionaryName(7, data.ctfLevel),
    ...each(data, ['ctfImgList', 'ctfCopyImgList', 'ctfProveImgList'], fileIds => service.files.showAll(fileIds)),
  }
}
