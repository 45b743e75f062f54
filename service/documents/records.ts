import type { FillData } from '@/contract/documents/fill-data'
import type { DateTime } from '@/contract/envelope'
import { Table, type RecordFile } from '../engine/database'

export interface DocumentTemplate {
  tpltId: number
  docTpltSnsId: number
  /** 1 general, 3 own. */
  bidDocTypeId: 1 | 3
  /** 1 the uploader's, 2 the company's. */
  ownerType: 1 | 2
  userId?: number
  entId?: number
  tpltName: string
  tpltDesc: string
  /** One part of the bid document each, in order. */
  files: number[]
  /** The whole template as PDF. */
  preview?: number
  createBy: string
  createTime: DateTime
}

/** What a project's bid document is made of, beside its parts. */
export interface BidDocument {
  instId: number
  /** Absent when there was no template to begin with. */
  tpltId?: number
  tpltName: string
  fill?: FillData
  /** The joining that is under way: another one, or an interruption, takes its place. */
  joining?: number
}

export interface SplitDocument {
  id: number
  instId: number
  order: number
  docBsiName: string
  docStatus: 1 | 2
  docFileId: number
  /** The text that was imported last: to its readers another document, which begins at its first page. */
  importedFileId?: number
  /** The template's file, from which a fill starts anew. */
  templateFileId: number
  updateTime: DateTime
}

/** Every file that a part has had. */
export interface DocumentVersion {
  fileId: number
  splitId: number
  userId: number
  realName: string
  /** The opened editor that saved it. */
  session?: string
  /** When that editor had written on: its file goes soon after. */
  replaced?: number
  createTime: DateTime
}

/** An opened editor. Its key is the only permission that its own requests carry. */
export interface EditorSession {
  key: string
  userId: number
  /** Of the user's signing in. */
  sessionId: number
  /** The company that the user worked for. */
  entId?: number
  /** What it has loaded or saved last. */
  fileId: number
  splitId?: number
  writing: boolean
}

export function documentTables(file: RecordFile) {
  return {
    documentTemplates: new Table<DocumentTemplate>(file, 'documentTemplate', 'tpltId'),
    bidDocuments: new Table<BidDocument>(file, 'bidDocument', 'instId'),
    splitDocuments: new Table<SplitDocument>(file, 'splitDocument', 'id'),
    documentVersions: new Table<DocumentVersion>(file, 'documentVersion', 'fileId'),
    editorSessions: new Table<EditorSession>(file, 'editorSession', 'key'),
  }
}
