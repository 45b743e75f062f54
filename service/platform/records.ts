/*
 * Declares the rows that the platform's modules store and builds the tables that hold them.
 * platformTables ties each row type to a table name and a key field, and its tables share the one
 * RecordFile that is passed in. Rows point to each other by plain ids such as userId or fileId, so
 * code that follows an id has to cope with a row that is no longer there.
 */
import type { DateTime, Id } from '@/contract/envelope'
import type { HeadlineType } from '@/contract/platform/headlines'
import type { Memo } from '@/contract/platform/memos'
import type { Activity, MessageKind, MessageSwitches } from '@/contract/platform/messages'
import { Table, type RecordFile } from '../engine/database'
import type { FileRecord } from '../engine/files/files'
import type { AgreementRecord, CommunityRecord, HelpTypeRecord, HotWordRecord, QuestionRecord, VersionRecord } from './content/records'
import type { MarketCredit, MarketPerson, MarketQualification } from './market/records'
import type { CategoryRecord, DownloadRecord, ExportRecord, ProductRecord, PurchaseRecord, ResourceRecord } from './resources/records'

/**
 * The contract's activity with the key that its table needs.
 */
export interface ActivityRecord extends Activity {
  actId: number
}

/** Says that the samples are whole: a first start may have been cut off halfway. */
export interface SampleMark {
  name: string
  time: DateTime
}

/** What users star, visit and follow, in all modules. */
export type MarkedThing = 'headline' | 'product' | 'wallpaper' | 'section' | 'enterprise' | 'centre'

/**
 * One user's star, visit or follow of one item. The time is not part of the key, so a repeated
 * visit does not make a second row.
 */
export interface Mark {
  /** Made of the four fields below, so that each combination is there only once. */
  markId: string
  userId: number
  kind: 'star' | 'footprint' | 'follow'
  thing: MarkedThing
  /**
   * Text for all things, so that one table can hold marks on items whose own keys are numbers,
   * such as a product's prodId.
   */
  itemId: string
  time: DateTime
}

/**
 * A message belongs to one user, so its read flag can stand in the row itself.
 */
export interface MessageRecord {
  rcdId: number
  userId: number
  srcType: MessageKind
  msgTitle: string
  msgCtt: string
  msgBsiId?: Id
  time: DateTime
  read: boolean
}

/**
 * Keyed by userId, so a user has one row at most, with all switches in it.
 */
export interface SwitchRecord {
  userId: number
  switches: MessageSwitches
}

/**
 * The contract's memo with its key and its owner. The other fields come from the contract, so a
 * change there also changes what is stored.
 */
export interface MemoRecord extends Memo {
  memoId: number
  userId: number
}

export interface FeedbackRecord {
  feedbackId: number
  userId: number
  questionType: number
  questionDesc: string
  /**
   * The file ids that files.references gave when the feedback was saved, not what the client sent.
   */
  feedbackImage: number[]
  linkPhone: string
  time: DateTime
}

/**
 * The picture itself is a row of the files table, found by fileId.
 */
export interface WallpaperRecord {
  id: number
  fileId: number
  clientType: number
  status: number
}

export interface HeadlineRecord {
  infoId: number
  typeId: HeadlineType
  infoTitle: string
  infoSummary: string
  infoSource: string
  infoImage: number[]
  infoPublishTime: DateTime
  infoPopularity: number
  /** For news, the province that it is about. */
  regionCode?: string
  headContent: string
  reprinted: boolean
  /**
   * A flag and not a deletion, so the row and its infoId stay in the table.
   */
  takenDown: boolean
}

/**
 * The second argument of a table is its name within the file, the third the field that serves as
 * its key. Callers rely on that choice: exports.ts finds an export file by paidResId and a
 * download by the hash of its token, so another key field here would break those lookups.
 */
export function platformTables(file: RecordFile) {
  return {
    samples: new Table<SampleMark>(file, 'samples', 'name'),
    files: new Table<FileRecord>(file, 'file', 'fileId'),
    marks: new Table<Mark>(file, 'mark', 'markId'),
    messages: new Table<MessageRecord>(file, 'message', 'rcdId'),
    messageSwitches: new Table<SwitchRecord>(file, 'messageSwitches', 'userId'),
    activities: new Table<ActivityRecord>(file, 'activity', 'actId'),
    memos: new Table<MemoRecord>(file, 'memo', 'memoId'),
    feedbacks: new Table<FeedbackRecord>(file, 'feedback', 'feedbackId'),
    wallpapers: new Table<WallpaperRecord>(file, 'wallpaper', 'id'),
    helpTypes: new Table<HelpTypeRecord>(file, 'helpType', 'typeId'),
    helpQuestions: new Table<QuestionRecord>(file, 'helpQuestion', 'questionId'),
    agreements: new Table<AgreementRecord>(file, 'agreement', 'agreementCode'),
    hotWords: new Table<HotWordRecord>(file, 'hotWord', 'wordId'),
    communities: new Table<CommunityRecord>(file, 'community', 'communityId'),
    clientVersions: new Table<VersionRecord>(file, 'clientVersion', 'vsCode'),
    headlines: new Table<HeadlineRecord>(file, 'headline', 'infoId'),
    resourceTypes: new Table<CategoryRecord>(file, 'resourceType', 'typeId'),
    products: new Table<ProductRecord>(file, 'product', 'prodId'),
    resources: new Table<ResourceRecord>(file, 'resource', 'resId'),
    purchases: new Table<PurchaseRecord>(file, 'purchase', 'purchaseId'),
    exportFiles: new Table<ExportRecord>(file, 'exportFile', 'paidResId'),
    downloads: new Table<DownloadRecord>(file, 'download', 'tokenHash'),
    marketPersons: new Table<MarketPerson>(file, 'marketPerson', 'personId'),
    marketQualifications: new Table<MarketQualification>(file, 'marketQualification', 'qualificationId'),
    marketCredits: new Table<MarketCredit>(file, 'marketCredit', 'entId'),
  }
}
