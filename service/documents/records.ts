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
  /** A file for each part of the bid, in order. */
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
  /** The number of the joining that is under way. A later joining replaces it, and an interruption removes it. */
  joining?: number
}

export interface SplitDocument {
  id: number
  instId: number
  order: number
  docBsiName: string
  docStatus: 1 | 2
  docFileId: number
  /** The file that was imported last. To its readers it is another document, which opens at its first page, not where the former one was left. */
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
  /** The opened editor that saved the file. */
  session?: string
  /** When the same editor saved a later file: this one is deleted soon after. */
  replaced?: number
  createTime: DateTime
}

/** An opened editor. Its key is the only permission that its own requests carry. */
export interface EditorSession {
  key: string
  userId: number
  /** The user's sign-in. */
  sessionId: number
  /** The company that the user worked for when opening the editor. */
  entId?: number
  /** The file that the editor has loaded or saved last. */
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
