/*
 * Takes certification papers from a draft through submission to the decision. Each save merges the
 * fields sent into one record, applying sets its step to 0, which locks it, and
 * decideCertification moves it to 1 or 2. For a user without a company the record is found by its
 * user and has no entId; applying makes the company and ties that same record to it. Only a pass
 * copies data from the papers to the company.
 */
import { escape } from 'lodash-es'
import { toDataURL } from 'qrcode'
import type {
  Certification, CertificationFile, CertificationFileList, CertificationForm, CertificationNumber, CertificationServices, CertificationText,
} from '@/contract/companies/certification'
import { refuse } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Handlers, Incoming, SignedIn } from '../engine/gateway'
import { id, number, text } from '../engine/read'
import { sendMessage } from '../platform/messages'
import { ownerOf, storeUpload } from '../platform/uploads'
import type { Service } from '../service'
import { certificationOf, changeCompany, createCompany, freeName } from './company'
import { memberIn } from './people'
import type { CertificationRecord } from './records'
import { settleCurrentCompany } from './team/membership'
import { administratorOf, memberOf } from './viewer'

/**
 * These four lists decide what a form can store: saveForm drops a field that is in none of them
 * without an error.
 */
const texts: CertificationText[] = [
  'entName', 'entPhone', 'entEmail', 'entCreditCode', 'entRegion', 'entAddress', 'entSetUpDate', 'busiTermEnd', 'entNature', 'entDesc',
  'legalName', 'legalCertifiNum', 'legalPhone', 'legalEmail',
  'accountType', 'accountName', 'accountNumber', 'accountBankName',
  'operatorName', 'operatorPhone', 'operatorIdcard',
  'authSubject', 'idCardSlot',
]
const numbers: CertificationNumber[] = ['busiTermType', 'documentType', 'isReplenishment']
const fileLists: CertificationFileList[] = ['busiLicImgJsnary', 'accountLicenceForOpenJsonary', 'otherMaterialJsonAry']
/**
 * Stored as lists of ids like the fields above, but show answers only the first file of each.
 */
const files: CertificationFile[] = ['legalIdcardFaceImgJsn', 'legalIdcardEmblemImgJsn']

export const certification: Handlers<keyof CertificationServices> = {
  '/lh-comp/uws/ent/auth/draft_detail': (call) => {
    const { store, viewer: { userId }, request } = call
    // A company named in the request must have the caller as a member. Otherwise the current
    // company counts, then one that the caller created and that isn't certified yet.
    const entId = id(request.entId) ? memberOf(call, request.entId).entId : store.users.get(userId)?.currentEntId ?? ownCompany(call)
    const stored = entId ? certificationOf(call, entId) : ownDraft(call)
    const role = entId ? memberIn(call, entId, userId)?.roleCode : undefined
    // A null step means that there is no record or that it was never submitted. Without a company,
    // having a draft is enough to be the main user.
    const state = { auditStepStatus: stored?.auditStepStatus ?? null, isMainUser: entId ? role === '0' : Boolean(stored) }
    // The papers hold identity numbers and a bank account, which are no plain member's business.
    if (role === '1000') return { ...state, entName: stored?.texts.entName, authFailReason: stored?.authFailReason }
    // Without a record the first spread adds nothing, and the answer is the state alone.
    return { ...stored && show(call, stored), ...state }
  },

  '/lh-comp/uws/ent/auth/save_draft': (call) => {
    saveForm(call, companyToCertify(call, call.request.entId))
  },

  // For a user without a company the application makes one.
  '/lh-comp/uws/ent/auth/ent/auth/apply': (call) => {
    const { store, request, viewer: { userId } } = call
    const existing = companyToCertify(call)
    // Refuses a taken name before anything is written. Passing the existing company keeps its own
    // present name from counting as taken.
    freeName(call, request.entName, existing)
    // The form calls the name entName while createCompany reads enterpriseName, so it is handed
    // over under that key.
    const entId = existing ?? createCompany(call, userId, { ...request, enterpriseName: request.entName }).entId
    // Has to come before the patch below, because saveForm refuses a record whose step is already
    // 0. It also gives a draft begun without a company its entId.
    const { certId } = saveForm(call, entId)
    // The record now belongs to whoever submitted it, and that user gets the message about the
    // decision. The reason of an earlier refusal is cleared.
    store.certifications.patch(certId, { userId, auditStepStatus: 0, authFailReason: undefined })
  },

  '/lh-comp/uws/ent/auth/ent_busis_licimg_upload': storeUpload,
  '/lh-comp/uws/ent/auth/ent_other_meteria_upload': storeUpload,

  '/lh-comp/pws/cmsctr/search/ent_vip_customer/service': () =>
    toDataURL('鹿禾企业顾问：400-800-1234', { margin: 1, width: 320 }),
}

/** The reviewer's decision. If the papers pass, the company takes over their data. */
export function decideCertification(service: Service, certId: unknown, refusal: string | undefined): void {
  const { store, clock } = service
  const asked = store.certifications.get(certId)
  // A step other than 0 ends here, so an application can't be decided twice.
  if (asked?.auditStepStatus !== 0 || !asked.entId) return refuse('没有待审核的认证申请')
  const { entId, userId } = asked
  const { entName = '', entPhone = '', entEmail = '', entDesc = '' } = asked.texts
  // Only undefined means a pass. An empty string is still a refusal and gives step 2.
  store.certifications.patch(asked.certId, { auditStepStatus: refusal === undefined ? 1 : 2, authFailReason: refusal })
  if (refusal !== undefined) {
    // The message body is HTML, so the name and the reason, both typed in by people, are escaped.
    sendMessage(service, userId, {
      srcType: 'sys', msgTitle: '企业认证未通过', msgCtt: `<p>${escape(entName)}的企业认证未通过：${escape(refusal)}</p>`,
    })
    return
  }
  // The name is checked again because another company may have taken it while the papers waited.
  // certifiedAt keeps the date of the first pass when papers pass again.
  changeCompany(service, entId, {
    enterpriseName: freeName(service, entName, entId), entPhone, entEmail, entDesc,
    certifiedAt: store.companies.get(entId)?.certifiedAt ?? clock.text(),
    needReplenishment: false,
  })
  // Members who have never signed in have no userId, and so no current company to settle.
  for (const member of store.members.filter(each => each.entId === entId)) if (member.userId) settleCurrentCompany(service, member.userId)
  sendMessage(service, userId, { srcType: 'sys', msgTitle: '企业认证已通过', msgCtt: `<p>${escape(entName)}已通过企业认证。</p>` })
}

/** The current company, else the caller's own one that has not passed the certification yet. */
function companyToCertify(call: SignedIn, entId?: unknown): number | undefined {
  const current = id(entId) || call.store.users.get(call.viewer.userId)?.currentEntId
  // A current company demands an administrator; ownCompany is tried only when there is none, and
  // may find nothing.
  return current ? administratorOf(call, current).entId : ownCompany(call)
}

function ownCompany({ store, viewer }: SignedIn): number | undefined {
  // With several uncertified companies, the last in the table's order is taken.
  return store.members.filter(member => member.userId === viewer.userId && member.roleCode === '0'
    && !store.companies.get(member.entId)?.certifiedAt).at(-1)?.entId
}

/** The application that a user without a company has begun. */
function ownDraft({ store, viewer }: SignedIn): Stored<CertificationRecord> | undefined {
  return store.certifications.find(each => each.userId === viewer.userId && !each.entId)
}

function saveForm(call: SignedIn & { request: Incoming<CertificationForm> }, entId: number | undefined): Stored<CertificationRecord> {
  const { store, request, nextId, viewer: { userId } } = call
  // The company's own record comes first. A draft is taken up only when the company has none, and
  // the put below then ties it to entId.
  const stored = (entId && certificationOf(call, entId)) || ownDraft(call)
  // Only papers under review are locked; passed and refused ones can still be edited.
  if (stored?.auditStepStatus === 0) return refuse('审核中，暂不能修改')
  const form = stored ?? { certId: nextId(), userId, texts: {}, numbers: {}, files: {} }
  // Picks the fields that were sent. An absent field keeps its stored value, while an empty string
  // counts as sent and replaces it.
  const given = <Field extends keyof CertificationForm>(fields: Field[]) => fields.filter(field => request[field] !== undefined)
  // texts, numbers and files are each merged by hand: spreading form alone would let a save with
  // one text wipe out the others.
  return store.certifications.put({
    ...form,
    entId,
    texts: { ...form.texts, ...Object.fromEntries(given(texts).map(field => [field, text(request[field], 1000)])) },
    numbers: { ...form.numbers, ...Object.fromEntries(given(numbers).map(field => [field, number(request[field])])) },
    files: {
      ...form.files,
      ...Object.fromEntries(given([...fileLists, ...files]).map(field => [field, call.files.references(request[field], ownerOf(call))])),
    },
  })
}

function show(service: Service, stored: Stored<CertificationRecord>): Partial<Certification> {
  const shown = (field: CertificationFileList | CertificationFile) => service.files.showAll(stored.files[field])
  return {
    ...stored.texts,
    ...stored.numbers,
    ...Object.fromEntries(fileLists.map(field => [field, shown(field)])),
    ...Object.fromEntries(files.map(field => [field, shown(field)[0]])),
    authFailReason: stored.authFailReason,
  }
}
