/*
 * Searches and maintains the people of a company or a personal folder, in both editions. A search
 * joins each person with their certificates, since these can decide whether the person fits. A
 * person's basic data, social security images and labour contract are changed by separate actions,
 * each of which passes on only its own fields. Deleting a person also clears what other tables
 * hold about them.
 */
import { groupBy } from 'lodash-es'
import type { PersonActions, PersonSearch, PersonServices } from '@/contract/bid-data/personnel'
import { refuse } from '../../engine/answers'
import type { Stored } from '../../engine/database'
import type { Handlers, Incoming, SignedIn } from '../../engine/gateway'
import { contains, equals, page } from '../../engine/lists'
import { day, flag, ids, number, record, required, text } from '../../engine/read'
import { below, company, personal, type ActionHandlers, type Edition } from '../editions'
import { each, files } from '../forms'
import { people, showPerson, showPersonCertificate } from '../people'
import type { Owned, PersonCertificateData, PersonData } from '../records'
import { Shelf } from '../shelf'

/** A new person has no papers yet: these are added in dialogs of their own. */
const noPapers = { socialSecImgList: [], labContractTimeStart: '', labContractTimeEnd: '', labContractImgList: [] }

export const personnel: Handlers<keyof PersonServices> = {
  ...below('/lh-bidctr/uws/ent/user/mgr', actions(company)),
  ...below('/lh-bidctr/uws/pe/pe_project_user_mgr', actions(personal)),
}

function actions(edition: Edition): ActionHandlers<PersonActions> {
  const persons = new Shelf(people, edition)
  return {
    '/do_user_query': (call) => {
      const { request, store } = call
      // Grouped once, so that the table is not searched again for each person. The groups cover
      // the certificates of all owners, but only those of people from `persons.all(call)` are
      // looked up below.
      const certificates = groupBy(store.personCertificates.all(), ({ data }) => data.puId)
      const fits = personFilter(request)
      const found = persons.all(call).filter(person => fits(person, certificates[person.id] ?? []))
      // The certificate list holds all of a person's certificates, not only those that matched.
      // The last argument lifts the page size: with chosen ids or `hasLegal` set it is Infinity,
      // else 10.
      return page(found, request, person => ({
        projectUserInf: showPerson(call, person),
        projectUserCertificateList: (certificates[person.id] ?? []).map(certificate => showPersonCertificate(call, certificate)),
        projectUserCtfTypeCntList: [],
      }), ids(request.puIdList).length || flag(request.hasLegal) ? Infinity : 10)
    },
    '/do_user_getdtl': call => ({ projectUserInf: showPerson(call, persons.get(call, call.request.puId)) }),
    '/do_user_add': call => persons.add(call, { ...noPapers, ...read(call, call.request.projectUserInf) }),
    '/do_user_mdf': call => persons.change(call, call.request.puId, read(call, call.request.projectUserInf)),
    '/do_user_social_mdf': call => persons.change(call, call.request.puId, { socialSecImgList: files(call)(call.request.socialSecImgList) }),
    '/do_user_contract_mdf': call => persons.change(call, call.request.puId, {
      labContractTimeStart: day(call.request.labContractTimeStart),
      labContractTimeEnd: day(call.request.labContractTimeEnd),
      labContractImgList: files(call)(call.request.labContractImgList),
    }),
    '/do_user_del': (call) => {
      // `remove` returns the removed rows, and only their ids are cleaned up, not whatever ids the
      // request listed.
      for (const { id } of persons.remove(call, call.request.puIdList)) forget(call, id)
    },
  }
}

function personFilter(request: Incoming<PersonSearch>) {
  // Ids are compared as text, hence the `String(id)` below. An empty list means no restriction.
  const [chosen, duties] = [ids(request.puIdList), ids(request.dutyList)]
  const [path, specialty] = [text(request.nodeValPath), text(request.specialtyCode)]
  // Path and specialty must be met by the same certificate: a person with one certificate under
  // the path and another with the specialty does not fit.
  return ({ id, data }: Stored<Owned<PersonData>>, certificates: Stored<Owned<PersonCertificateData>>[]) =>
    (!chosen.length || chosen.includes(String(id)))
    && (!duties.length || duties.includes(data.duty))
    && (!flag(request.hasLegal) || data.hasLegal === 1)
    && contains(data.fullName, request.fullName) && contains(data.idCard, request.idcard) && contains(data.mobile, request.mobile)
    // Who has no state is shown as "停用".
    && equals(data.userStatus ?? 3, request.userStatus) && equals(data.duty, request.duty) && equals(data.refCtfType, request.refCtfType)
    && ((!path && !specialty) || certificates.some(certificate =>
      certificate.data.nodeValPath.startsWith(path) && (!specialty || certificate.data.specialties.includes(specialty))))
}

const kinds = ['regist', 'job', 'third'] as const

/**
 * The papers are left out of the result, so an edit of the basic data does not pass empty values
 * for them; only a new person gets those, from `noPapers`.
 */
function read(call: SignedIn, sent: unknown): Omit<PersonData, keyof typeof noPapers> {
  const form = record(sent)
  const store = files(call)
  // A kind outside the list is refused instead of stored. `hasLegal` is 1 or 2, never 0, and the
  // search tests for 1. Each side of the identity card keeps one image: the first reference
  // counts, and an empty list gives undefined.
  return {
    refCtfType: kinds.find(kind => kind === form.refCtfType) ?? refuse('请选择归属'),
    fullName: required(form.fullName, '姓名', 50),
    ...each(form, ['sex', 'userStatus'], number),
    hasLegal: number(form.hasLegal) === 1 ? 1 : 2,
    ...each(form, ['idCard', 'mobile', 'address', 'duty'], value => text(value, 200)),
    idcardHeadImg: store(form.idcardHeadImg)[0],
    idcardEmblemImg: store(form.idcardEmblemImg)[0],
  }
}

/** Removes all that refers to a deleted person. */
function forget({ store }: SignedIn, puId: number) {
  // Certificates have no use without their person and go entirely. Information and achievements
  // stay and lose only the reference.
  store.personCertificates.removeWhere(({ data }) => data.puId === puId)
  for (const { id, data } of store.information.filter(({ data }) => data.puId === puId)) store.information.patch(id, { data: { ...data, puId: undefined } })
  for (const { id, data } of store.achievements.filter(({ data }) => data.projManagerPuId === puId || data.projTechePuId === puId)) {
    // Each role is checked by itself. When person 7 is deleted, manager 7 and technician 9 become
    // undefined and 9, while 7 in both roles clears both.
    const without = (person: typeof data.projManagerPuId) => person === puId ? undefined : person
    store.achievements.patch(id, {
      data: { ...data, projManagerPuId: without(data.projManagerPuId), projTechePuId: without(data.projTechePuId) },
    })
  }
}
