import type { Achievement, AchievementImages } from '@/contract/bid-data/achievements'
import type { EnterpriseCertificate } from '@/contract/bid-data/certificates'
import type { EnterpriseInformation } from '@/contract/bid-data/enterprise'
import type { FinanceRecord } from '@/contract/bid-data/finance'
import type { Person, PersonCertificate } from '@/contract/bid-data/personnel'
import type { StoredFile } from '@/contract/files'
import { Table, type RecordFile } from '../engine/database'

/** A personal user's set of records of one company that the user bids for. */
export interface DataFolder {
  entId: number
  userId: number
  enterpriseAlias: string
  remarks: string
  /** 999 pinned, else 100. */
  sortNum: number
}

/** A record of the company or data folder whose id is `entId`: companies and folders never share an id. */
export interface Owned<Data> {
  id: number
  entId: number
  data: Data
}

/** A record's own fields as they are stored: files by their ids. */
type Kept<Row> = { [Field in keyof Row]: Row[Field] extends StoredFile[] | undefined ? readonly number[] : Row[Field] }

export type InformationData = Kept<EnterpriseInformation>

export interface PersonData extends Kept<Omit<Person, 'puId' | 'sexName' | 'dutyName' | 'idcardHeadImg' | 'idcardEmblemImg'>> {
  idcardHeadImg?: number
  idcardEmblemImg?: number
}

export interface PersonCertificateData extends Kept<Omit<PersonCertificate, 'id' | 'puId' | 'dtos'>> {
  puId: number
  specialties: string[]
}

export interface CertificateData extends Kept<Omit<EnterpriseCertificate, 'id' | 'companyQualifTypeList' | 'ctfLevelName'>> {
  levels: string[]
}

type Shown = 'id' | 'performTypeName' | 'projStatusName' | 'projManagerFullname' | 'projTechFullname' | 'projBuildAmt'

export interface AchievementData extends Omit<Achievement, Shown | keyof AchievementImages> {
  images: Partial<Record<keyof AchievementImages, readonly number[]>>
}

export type FinanceData = Kept<Omit<FinanceRecord, 'id'>>

export function bidDataTables(file: RecordFile) {
  const owned = <Data>(kind: string) => new Table<Owned<Data>>(file, kind, 'id')
  return {
    dataFolders: new Table<DataFolder>(file, 'dataFolder', 'entId'),
    /** One for each company or folder, under its id. */
    information: owned<InformationData>('information'),
    persons: owned<PersonData>('person'),
    personCertificates: owned<PersonCertificateData>('personCertificate'),
    qualificationCertificates: owned<CertificateData>('qualificationCertificate'),
    honourCertificates: owned<CertificateData>('honourCertificate'),
    creditCertificates: owned<CertificateData>('creditCertificate'),
    otherCertificates: owned<CertificateData>('otherCertificate'),
    achievements: owned<AchievementData>('achievement'),
    finance: owned<FinanceData>('finance'),
  }
}
