import type { DateTime, Day, Id, Nothing, Paged, Paging } from '../envelope'
import type { Picture } from '../files'
import type { Region } from './reference'

export type ExportFileType = 'excel' | 'txt' | 'zip' | 'word' | 'ppt'

/** Tender projects of one province and month in one file. */
export interface ExportFile {
  paidResId: Id
  resName: string
  coverImgJson: Picture
  /** Name of the province. */
  addrName: string
  downloadCount: number
  fileByteSize: number
  fileSuffixType: string
  /** Sent along when the file is downloaded. */
  snsId: string
  optTime: DateTime
  contributorName: string
  docPage: number
  previewImgJsonArr: Picture[]
  /** HTML. */
  prodPreviewText: string
  disclaimerFlag: boolean
  /** 0: no download is offered. */
  prodType: number
}

export interface ExportFileQuery extends Paging {
  /** [""] and [] mean all provinces. */
  addrCode?: string[]
  /** First day of a month. Empty or null: of any month. */
  resDate?: Day | null
  resFileType?: ExportFileType | ''
}

/** A file is downloaded from `/lh-comp/pws/mdrs/paid/down/file?paidResId=…&token=…`, with a token from `…/paid/get/token`. */
export interface ExportServices {
  '/lh-comp/pws/mdrs/paid/do_havedate_subnode_tree_list_get': {
    request: Nothing
    reply: Pick<Region, 'regionCode' | 'regionFullName'>[]
  }
  '/lh-comp/pws/mdrs/paid/file/list': { request: ExportFileQuery, reply: Paged<ExportFile> }
  '/lh-comp/uws/mdrs/paid/download/history': { request: ExportFileQuery, reply: Paged<ExportFile> }
  '/lh-comp/pws/mdrs/paid/file/detail': { request: { paidResId: Id }, reply: ExportFile }
  '/lh-comp/uws/mdrs/paid/get/token': { request: { paidResId: Id }, reply: { token: string } }
}
