/*
 * Adds, changes, shows and deletes the certificates of single persons, in both the company and the
 * personal edition. There is no query here: the search for persons returns their certificates
 * along with them. Each certificate refers to its person by `puId` and belongs to the same company
 * or folder as that person.
 */
import type { PersonCertificateActions, PersonCertificateServices } from '@/contract/bid-data/personnel'
import type { Handlers, SignedIn } from '../../engine/gateway'
import { day, list, number, record, required, text } from '../../engine/read'
import { below, company, personal, type ActionHandlers, type Edition } from '../editions'
import { each, files } from '../forms'
import { people, personCertificates, showPersonCertificate } from '../people'
import type { PersonCertificateData } from '../records'
import { Shelf } from '../shelf'

export const certificatesOfPersons: Handlers<keyof PersonCertificateServices> = {
  ...below('/lh-bidctr/uws/ent/project_user_certificate_mgr', actions(company)),
  ...below('/lh-bidctr/uws/pe/pe_project_user_certificate_mgr', actions(personal)),
}

function actions(edition: Edition): ActionHandlers<PersonCertificateActions> {
  // Two shelves of one edition: the first is needed only for adding, to find the person that the
  // new certificate is for.
  const [persons, certificates] = [new Shelf(people, edition), new Shelf(personCertificates, edition)]
  return {
    '/do_certificate_add': (call) => {
      // Both ids come from the stored person and not from the form. Passing `entId` on to `add`
      // keeps the certificate with the person's owner, on which deletion by owner relies.
      const { id: puId, entId } = persons.get(call, call.request.puId)
      certificates.add(call, { puId, ...read(call, call.request.projectUserCertificateInf) }, entId)
    },
    '/do_certificate_mdf': call => certificates.change(call, call.request.id, read(call, call.request.projectUserCertificateInf)),
    '/do_certificate_getdtl': call => showPersonCertificate(call, certificates.get(call, call.request.id)),
    '/do_certificate_del': call => void certificates.remove(call, call.request.idList),
  }
}

/**
 * The result has no `puId`, so a change cannot hand a certificate to another person through the
 * form.
 */
function read(call: SignedIn, sent: unknown): Omit<PersonCertificateData, 'puId'> {
  const form = record(sent)
  // The search for persons compares the start of `nodeValPath` and looks for whole codes in
  // `specialties`, so the form in which these two are stored matters there. Specialties without a
  // code are dropped.
  return {
    nodeValPath: required(form.nodeValPath, '证书类型'),
    specialties: list(form.dtos).map(specialty => text(record(specialty).infCode)).filter(Boolean),
    ctfName: required(form.ctfName, '证书名称', 200),
    ...each(form, ['ctfCode', 'issueAuthorName', 'eduSchoolName', 'eduDegree', 'eduMajorName'], value => text(value, 200)),
    ...each(form, ['eduGraduationDate', 'issueDate', 'effectiveDate'], day),
    effectiveDateType: number(form.effectiveDateType),
    ctfImgList: files(call)(form.ctfImgList),
  }
}
