/*
 * Describes the sample staff and computes their identity numbers. Small builders fill in what
 * certificates of one kind have in common, so each person lists only what differs. The company
 * data sample enters the people in this order, and a person's position becomes part of the mobile
 * and identity numbers, so moving somebody changes both. The data folders sample uses the same
 * computation for its copied persons.
 */
import type { Person, PersonCertificate } from '@/contract/bid-data/personnel'

interface SampleCertificate extends Partial<Omit<PersonCertificate, 'dtos'>> {
  nodeValPath: string
  ctfName: string
  /**
   * Plain codes, which are turned into the dtos of the contract when the certificate is entered.
   */
  specialties?: string[]
  /** For how many days the certificate is still good. */
  endsIn?: number
}

export interface SamplePerson extends Pick<Person, 'refCtfType' | 'fullName' | 'sex' | 'duty' | 'userStatus'> {
  /**
   * Eight digits, year, month and day without separators, because it is placed into the identity
   * number as it stands.
   */
  birthday: string
  /**
   * Left out for everybody but the legal representative; the entry then sends 2.
   */
  hasLegal?: number
  certificates: SampleCertificate[]
}

/**
 * The path is the last step below /428/, so 430 gives /428/430/. A small endsIn such as 18 makes a
 * certificate that is about to end, and a negative one such as -40 makes one that has ended.
 */
const profession = (path: string, ctfCode: string, specialties: string[], endsIn = 900): SampleCertificate =>
  ({ nodeValPath: `/428/${path}/`, ctfName: '注册执业证书', ctfCode, issueAuthorName: '住房和城乡建设主管部门', specialties, endsIn })

const safety = (path: string, letter: string, ctfCode: string, endsIn = 600): SampleCertificate =>
  ({ nodeValPath: `/610/${path}/`, ctfName: `安全生产考核合格证（${letter}证）`, ctfCode, issueAuthorName: '省住房和城乡建设厅', endsIn })

const post = (path: string, name: string, ctfCode: string): SampleCertificate =>
  ({ nodeValPath: `/599/${path}/`, ctfName: `${name}岗位证书`, ctfCode, issueAuthorName: '省建设人才中心', endsIn: 720 })

/**
 * Has no endsIn, so a degree is entered without any validity dates.
 */
const degree = (eduSchoolName: string, eduMajorName: string, eduDegree: string, eduGraduationDate: string): SampleCertificate =>
  ({ nodeValPath: '/597/', ctfName: '毕业证书', issueAuthorName: eduSchoolName, eduSchoolName, eduMajorName, eduDegree, eduGraduationDate })

/**
 * A title does not end, so the type of validity is set here directly instead of being derived from
 * endsIn.
 */
const title = (name: string): SampleCertificate =>
  ({ nodeValPath: '/598/', ctfName: `${name}职称证书`, issueAuthorName: '省人力资源和社会保障厅', effectiveDateType: 1 })

/** Place of registration, birthday, a running number, and the check digit. */
export function identityNumber({ birthday, sex }: Pick<SamplePerson, 'birthday' | 'sex'>, index: number): string {
  // Makes exactly 17 digits: six for the place, eight for the birthday, two for the running number
  // and one for the sex. The index must therefore lie between 0 and 89, since 90 would give a
  // third digit and shift the sex out of its place.
  const digits = `350102${birthday}${index + 10}${sex}`
  const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]
  // Each digit is multiplied by the weight of its place, and the remainder of the sum by 11 picks
  // the check character. For birthday 19760418, sex 1 and index 0 the sum is 246, the remainder 4
  // and the character 8. A remainder of 2 gives X, which is why the result is a string.
  return digits + '10X98765432'[weights.reduce((sum, weight, place) => sum + weight * Number(digits[place]), 0) % 11]
}

/** People for every duty that heads a project, and for every kind of staff. */
export const samplePersons: SamplePerson[] = [
  {
    refCtfType: 'third', fullName: '周以宁', sex: 1, duty: '1', birthday: '19760418', hasLegal: 1, userStatus: 1,
    certificates: [safety('611', 'A', '闽建安A（2023）0001207'), title('高级工程师')],
  },
  {
    refCtfType: 'regist', fullName: '顾长风', sex: 1, duty: '1', birthday: '19830912', userStatus: 1,
    certificates: [profession('429', '闽1352019202001288', ['4281', '4282']), safety('612', 'B', '闽建安B（2022）0013364'), degree('闽江工程学院', '土木工程', '3', '2006-06-30')],
  },
  {
    refCtfType: 'regist', fullName: '叶知秋', sex: 2, duty: '2', birthday: '19800226', userStatus: 1,
    certificates: [profession('429', '闽1352016201600725', ['4281']), title('高级工程师'), degree('东屿理工大学', '结构工程', '2', '2005-07-01')],
  },
  { refCtfType: 'regist', fullName: '江晚舟', sex: 1, duty: '3', birthday: '19850607', userStatus: 1, certificates: [profession('433', '20143501027', ['4289'])] },
  {
    refCtfType: 'regist', fullName: '秦若川', sex: 1, duty: '4', birthday: '19871103', userStatus: 1,
    certificates: [profession('430', '闽2352018201900431', ['4282', '4283'], 18), safety('612', 'B', '闽建安B（2023）0020918')],
  },
  { refCtfType: 'regist', fullName: '傅思远', sex: 1, duty: '16', birthday: '19790830', userStatus: 1, certificates: [profession('432', '35008126', ['4288', '4282'])] },
  { refCtfType: 'regist', fullName: '钟灵犀', sex: 2, duty: '8', birthday: '19900314', userStatus: 1, certificates: [profession('431', '建［造］11193500002846', ['4286'], -40)] },
  { refCtfType: 'job', fullName: '徐向东', sex: 1, duty: '5', birthday: '19920521', userStatus: 1, certificates: [post('600', '施工员', '3520101000428')] },
  { refCtfType: 'job', fullName: '温静姝', sex: 2, duty: '6', birthday: '19930718', userStatus: 1, certificates: [post('601', '质量员', '3520102000613')] },
  { refCtfType: 'third', fullName: '石磊', sex: 1, duty: '7', birthday: '19881209', userStatus: 1, certificates: [safety('613', 'C', '闽建安C（2023）0045571'), post('602', '安全员', '3520103000274')] },
  { refCtfType: 'job', fullName: '方小满', sex: 2, duty: '9', birthday: '19960520', userStatus: 1, certificates: [post('604', '资料员', '3520105000139')] },
  { refCtfType: 'regist', fullName: '贺兰亭', sex: 1, duty: '4', birthday: '19820102', userStatus: 2, certificates: [profession('430', '闽2352015201500866', ['4285'])] },
  { refCtfType: 'third', fullName: '陆时雨', sex: 2, duty: '7', birthday: '19910923', userStatus: 3, certificates: [safety('613', 'C', '闽建安C（2021）0031180', 90)] },
  { refCtfType: 'job', fullName: '柯一诺', sex: 2, duty: '9', birthday: '19991111', certificates: [] },
]
