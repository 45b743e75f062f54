/*
 * Types two views of document templates, one for picking and one for managing the library, and the
 * calls that maintain the library. For a form, `upload_file_client` answers the permission to post
 * a file to the storage host, and `tpltFileList` then refers to the files.
 */
import type { DateTime, Id, Nothing, Paged, Paging } from '../envelope'
import type { FileRef, Picture, StoredFile, UploadPermission } from '../files'

/** A document template as the picker shows it. */
export interface PickerTemplate {
  id: Id
  tpltId: Id
  tpltName: string
  tpltDesc: string
  /** 1 general, 3 own. */
  bidDocTypeId: 1 | 3
  tpltCoverJson?: Picture
  /**
   * May be absent, null or a list, so check it before iterating.
   */
  tpltFileJsnary?: StoredFile[] | null
  tpltPreviewPdfJson?: StoredFile
  createBy: string
  createTime: DateTime
}

/** A document template as the company's library shows it. */
export interface LibraryTemplate {
  entResId: Id
  tpltId: Id
  tpltName: string
  /** 1 the uploader's, 2 the company's. */
  ownerType: 1 | 2
  tpltCoverFile: Picture
  fileSuffixType: string
  /**
   * Only the number of files is in the row; the files themselves come from `tplt_detail`.
   */
  fileNum: number
  createBy: string
  createTime: DateTime
}

export interface TemplateForm {
  ownerType: number
  /**
   * Adding and editing share this form, so the compiler does not notice an edit that lacks the id.
   */
  tpltId?: Id | null
  tpltName: string
  /** In the order of the bid document's parts. */
  tpltFileList: FileRef[]
}

export interface TemplateServices {
  '/lh-bidctr/uws/bid_doc/cfg/list': {
    request: Paging & { bidDocTypeId?: number, ownerType?: number | string, bidDocTpltName?: string }
    reply: Paged<PickerTemplate>
  }
  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_query': {
    request: Paging & { ownerType?: number, searchText?: string, resType?: number }
    reply: Paged<LibraryTemplate>
  }
  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_add': { request: TemplateForm, reply: Nothing }
  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_edit': { request: TemplateForm, reply: Nothing }
  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_detail': { request: { tpltId: Id }, reply: { tpltFileList?: StoredFile[] | null } }
  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/tplt_delete': { request: { tpltId: Id }, reply: Nothing }
  '/lh-bidctr/uws/ent/bid_doc_tplt_mgr/upload_file_client': { request: { fileName: string, fileSize: number }, reply: UploadPermission }
}
