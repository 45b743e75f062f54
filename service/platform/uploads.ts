/*
 * Keeps uploaded files, gives out their addresses, reads business licences and draws QR codes. A
 * file is kept under the owner that ownerOf names, and previews, downloads and licence reading
 * look it up with that owner again, so they depend on the edition in use.
 */
import { toDataURL } from 'qrcode'
import type { Upload } from '@/contract/files'
import type { UploadServices } from '@/contract/platform/uploads'
import { self } from '../accounts/users'
import { found } from '../engine/answers'
import type { FileOwner } from '../engine/files/files'
import type { Handlers, Incoming, SignedIn } from '../engine/gateway'
import { text } from '../engine/read'
import { readLicence } from '../samples/licences'

/** Work in the enterprise edition belongs to the company, all other to the person. */
export function ownerOf(call: SignedIn): FileOwner {
  // Read anew at each call, so the owner follows the user's present edition and company.
  const { userId, useVersionType, currentEntId } = self(call)
  return { userId, entId: useVersionType === 2 ? currentEntId : undefined }
}

/** Answers every upload of the client, whatever its path. */
export function storeUpload(call: SignedIn & { request: Incoming<Upload> }) {
  const { request, files } = call
  // An empty code or bsiId becomes undefined, so that a missing purpose is not kept as an empty
  // text.
  const purpose = { code: text(request.code, 100) || undefined, bsiId: text(request.bsiId, 100) || undefined }
  return files.show(files.keep(request.file, ownerOf(call), purpose).fileId)
}

export const uploads: Handlers<keyof UploadServices> = {
  '/lh-comp/uws/ent/upload/img/single': storeUpload,
  '/lh-comp/uws/persctr/feedback/feed_back_img_upload': storeUpload,

  '/lh-comp/uws/ossctr/file_auth/do_file_obj_preview': call => addressOf(call, call.request.fileObj),
  '/lh-comp/uws/ent/generation/url': call => `${addressOf(call, call.request.file)}&isDownload=1`,

  '/lh-comp/uws/ocr_tool/do_corp_license_file_ocr': (call) => {
    // The lookup takes the whole request and the caller's owner, and the call ends here if no file
    // is found.
    const file = found(call.files.find(call.request, ownerOf(call)))
    // Only the hash of the content is passed on, so the result depends on the exact bytes: the
    // same picture saved anew has another hash.
    return found(readLicence(file.sha256), '未识别到营业执照信息，请手动填写')
  },

  '/lh-comp/admws/cmsctr/wxmini/code/do/wxmini/sumcode': async ({ request }) =>
    ({ fileObjDto: { url: await toDataURL(text(request.urlPath, 500) || ' ', { margin: 1, width: 320 }) } }),
}

/**
 * Gives an address only for a file found under the caller's owner. The address needs to have a
 * query already, since the handler for downloads appends "&isDownload=1" to it.
 */
function addressOf(call: SignedIn, sent: unknown): string {
  const file = found(call.files.find(sent, ownerOf(call)), '文件不存在或已失效')
  return call.files.show(file.fileId).url
}
