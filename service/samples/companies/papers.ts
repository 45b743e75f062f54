/*
 * Builds a certification request for a company out of fixed sample texts and files, and can have
 * it decided straight away. handInPapers stores the request with auditStepStatus 0 and returns its
 * certId, which certify passes on to decideCertification. The company and the user must be in the
 * store before either function runs.
 */
import type { CertificationText } from '@/contract/companies/certification'
import { decideCertification } from '../../companies/certification'
import type { Samples } from '../samples'
import { onDay } from '../times'

type Texts = Partial<Record<CertificationText, string>>

/** A full set of papers, handed in for review. */
export function handInPapers({ store, nextId, file, idCard }: Samples, entId: number, userId: number, texts: Texts): number {
  // The `!` checks nothing at run time: an entId or userId without a record makes the
  // destructuring throw.
  const { enterpriseName } = store.companies.get(entId)!
  const { nickName, bindPhone } = store.users.get(userId)!
  // The caller's texts are spread last, so they win over the defaults: { entNature: '2' } replaces
  // that one value and leaves the others.
  return store.certifications.put({
    certId: nextId(), entId, userId, auditStepStatus: 0,
    texts: {
      entName: enterpriseName, entPhone: bindPhone, entEmail: 'contact@vuru.example', entDesc: '',
      entCreditCode: '91350100MA2XK7Q424', entRegion: '350100', entAddress: '福州市鼓楼区溪源路88号',
      entSetUpDate: '2011-03-18', busiTermEnd: '2041-03-17', entNature: '1',
      legalName: nickName, legalCertifiNum: '350102197604181018', legalPhone: bindPhone, legalEmail: 'legal@vuru.example',
      accountType: '1', accountName: enterpriseName, accountNumber: '6200000035010000126', accountBankName: '海丝银行股份有限公司福州溪源支行',
      operatorName: nickName, operatorPhone: bindPhone, operatorIdcard: '350102197604181018',
      authSubject: '1', idCardSlot: '1',
      ...texts,
    },
    numbers: { busiTermType: 1, documentType: 1, isReplenishment: 0 },
    files: {
      busiLicImgJsnary: [file('licence', '营业执照')],
      accountLicenceForOpenJsonary: [file('bankPermit', '开户许可证')],
      legalIdcardFaceImgJsn: [idCard(0)],
      legalIdcardEmblemImgJsn: [file('idCardBack', '身份证国徽面')],
    },
  }).certId
}

/** Hands in a full set of papers, which passes the review so many days ago. */
export function certify(samples: Samples, entId: number, userId: number, texts: Texts, days: number): void {
  const certId = handInPapers(samples, entId, userId, texts)
  // The papers are stored before onDay is called; just the decision runs inside its callback.
  onDay(samples, days, 15, () => decideCertification(samples, certId, undefined))
}
