/*
 * Describes persons and their certificates to the shelf and turns their stored rows into the
 * contract's shape. The person and certificate handlers both use these definitions, so a
 * certificate looks the same in a search and on its own.
 */
import type { Person, PersonCertificate } from '@/contract/bid-data/personnel'
import type { Stored } from '../engine/database'
import { dictionaryName } from '../platform/reference/dictionaries'
import type { Service } from '../service'
import { specialtyName } from '../tenders/qualifications'
import { each } from './forms'
import type { Owned, PersonCertificateData, PersonData } from './records'
import type { Family } from './shelf'

export const people: Family<PersonData> = { table: store => store.persons, noun: '项目人员', name: ({ fullName }) => fullName }

export const personCertificates: Family<PersonCertificateData> = {
  table: store => store.personCertificates, noun: '人员证书', name: ({ ctfName }) => ctfName,
}

/**
 * An unset sex is looked up as 0, which has no entry, and so is shown as an empty name.
 */
const sexNames: Record<number, string> = { 1: '男', 2: '女' }

export function showPerson({ files }: Service, { id, data }: Stored<Owned<PersonData>>): Person {
  // The image keys follow the spread to replace the stored ids. An identity card image that cannot
  // be found becomes an empty object, not undefined.
  return {
    ...data,
    puId: id,
    sexName: sexNames[data.sex ?? 0] ?? '',
    dutyName: dictionaryName(1, data.duty),
    ...each(data, ['idcardHeadImg', 'idcardEmblemImg'], fileId => files.show(fileId) ?? {}),
    ...each(data, ['socialSecImgList', 'labContractImgList'], fileIds => files.showAll(fileIds)),
  }
}

export function showPersonCertificate({ files }: Service, { id, data }: Stored<Owned<PersonCertificateData>>): PersonCertificate {
  // `specialties` is held back because the answer carries the codes as `dtos`, together with their
  // names.
  const { specialties, ...shown } = data
  return {
    ...shown,
    id,
    dtos: specialties.map(infCode => ({ infCode, infName: specialtyName(infCode) })),
    ctfImgList: files.showAll(data.ctfImgList),
  }
}

/** The name behind a reference to a person of the same company or folder. */
export function personName({ store }: Service, entId: number, id: unknown): string {
  // A person of another owner counts as missing: if person 5 belongs to folder 2, asking for 5 in
  // folder 1 gives an empty name and does not reveal the real one.
  const person = store.persons.get(id)
  return person?.entId === entId ? person.data.fullName : ''
}
