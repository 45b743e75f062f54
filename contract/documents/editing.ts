import type { DateTime, Id, Nothing } from '../envelope'
import type { FileRef } from '../files'
import type { BothEditions } from '../projects/editions'
import type { EditorConfiguration } from './editor'
import type { FillData } from './fill-data'

/** One part of a project's bid document. */
export interface SplitDocument {
  id: Id
  docBsiName: string
  /** 1 done, 2 not done. */
  docStatus: 1 | 2
  docFileId: Id
  updateTime: DateTime
}

export interface ProjectDocuments {
  docSplitList?: SplitDocument[] | null
  docTpltName: string
  docTpltId: Id
  docTpltSnsId: Id
  bidDocTypeId: 1 | 3
}

interface OfProject {
  instId: Id
}

export interface SharedDocumentServices {
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/step_dtl': { request: OfProject, reply: ProjectDocuments }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_onlyoffice_edit': {
    /** `splitId` 1 stands for the whole bid. */
    request: OfProject & { splitId: Id, fileAction?: string, clientType?: string }
    reply: EditorConfiguration
  }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_file_change': {
    request: { instId?: Id, splitId: Id, newFile: FileRef }
    reply: Nothing
  }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_status_change': {
    request: { instId?: Id, splitId: Id, docStatus: number }
    reply: Nothing
  }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_delete': { request: OfProject & { splitIds: Id[] }, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_tplt_change': { request: OfProject & { docTpltId: Id }, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_data_get': { request: OfProject, reply: FillData }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_data_save': { request: OfProject & FillData, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/do_all_split_doc_fill_by_tplt': {
    request: OfProject
    /** `unfilled` names documents whose template can't be read, `unreadable` enclosures that the documents only mention by name. A service may answer without these lists. */
    reply: { unfilled?: string[], unreadable?: string[] } | null
  }
  /** Answers when all documents are joined. If that is interrupted by the path below, it answers the same, but nothing has changed. */
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_build_finish': { request: OfProject, reply: Nothing }
  '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_build_finish_interrupt_apply': { request: OfProject, reply: Nothing }
}

export interface EditingServices extends BothEditions<SharedDocumentServices> {}
