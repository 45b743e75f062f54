import type { Day } from '../envelope'
import type { FileRef, Picture, StoredFile, Upload } from '../files'

/** What stands on a business licence. */
export interface LicenceText {
  creditCode: string
  /** In ten thousands of yuan. */
  registCapitalAmt: string
  companyAddr: string
  registDate: Day
  establishDate: Day
  busiScope: string
  busiTermStart: Day
  busiTermEnd: Day
}

export interface UploadServices {
  '/lh-comp/uws/ent/upload/img/single': { request: Upload, reply: StoredFile }
  '/lh-comp/uws/persctr/feedback/feed_back_img_upload': { request: Upload, reply: StoredFile }
  /** The address under which a stored file can be viewed. */
  '/lh-comp/uws/ossctr/file_auth/do_file_obj_preview': { request: { fileObj: FileRef }, reply: string }
  /** The address from which a stored file is downloaded. */
  '/lh-comp/uws/ent/generation/url': { request: { file: FileRef }, reply: string }
  '/lh-comp/uws/ocr_tool/do_corp_license_file_ocr': { request: FileRef, reply: LicenceText }
  '/lh-comp/admws/cmsctr/wxmini/code/do/wxmini/sumcode': { request: { urlPath: string }, reply: { fileObjDto: Picture } }
}
