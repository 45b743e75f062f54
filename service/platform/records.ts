import type { Activity } from '@/contract/platform/messages'
import { Table, type RecordFile } from '../engine/database'
import type { FileRecord } from '../engine/files/files'
import type { SampleMark } from '../samples/load'
import type { AgreementRecord, CommunityRecord, HelpTypeRecord, HotWordRecord, QuestionRecord, VersionRecord } from './content/records'
import type { HeadlineRecord } from './headlines'
import type { MarketCredit, MarketPerson, MarketQualification } from './market/records'
import type { Mark } from './marks'
import type { MemoRecord } from './memos'
import type { MessageRecord, SwitchRecord } from './messages'
import type { FeedbackRecord } from './profile'
import type { DownloadRecord, ExportRecord } from './resources/exports'
import type { CategoryRecord, ProductRecord, PurchaseRecord, ResourceRecord } from './resources/records'
import type { WallpaperRecord } from './wallpapers'

export interface ActivityRecord extends Activity {
  actId: number
}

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
