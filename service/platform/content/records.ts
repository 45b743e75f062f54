/*
 * Shapes of the content records in the store: mostly the contract's types with the keys that
 * records are found by, and with pictures as numbers for `files.picture`.
 */
import type { Agreement, Community, HelpQuestion, HelpType, HotWord, HotWordType } from '@/contract/platform/content'

export interface HelpTypeRecord extends Omit<HelpType, 'typeImg'> {
  typeId: number
  typeImg?: number
}

export interface QuestionRecord extends HelpQuestion {
  questionId: number
}

export interface AgreementRecord extends Agreement {
  agreementCode: string
}

export interface HotWordRecord extends HotWord {
  wordId: number
  wordType: HotWordType
}

export interface CommunityRecord extends Pick<Community, 'associationName'> {
  communityId: number
  associationImage: number
  associationQrcode: number
  isMain: 0 | 1
}

/**
 * `forced` makes the update status 1 instead of 2.
 */
export interface VersionRecord {
  vsCode: string
  vsDesc: string
  forced: boolean
}
