/*
 * Takes one picked file through its treatments and the request, and gives back the service's
 * record under the name that was sent. The properties decide on each step; where they name no base
 * address or application id, the installed `defaults` step in, read anew at each call.
 */
import { APP_ID, baseURL } from '@/ui/core/settings'
import { timeMadeName } from '../../uploads/check-file'
import { sendFile } from '../../uploads/send-file'
import { defaults } from '../install'
import type { ReplyRecord } from './entry'
import { createWaterMark, useBackCompress, useFrontCompress, type CompressSettings, type WaterMarkSettings } from './pictures'
import type { VmoUploadProps } from './props'

export type TransferProps = VmoUploadProps & CompressSettings & WaterMarkSettings

/** Sends a picked file. Before that, a picture is made smaller and gets a watermark, if the properties ask for it. */
export async function transfer(file: File, props: TransferProps, onProgress: (percent: number) => void): Promise<ReplyRecord> {
  const { baseUrl, uploadUrl, auth, compress, compressType, waterMark, fixFileName, appid, token, otherHeaders } = props
  const path = uploadUrl || (auth ? '/file/uploadFile' : '/lh-comp/uws/persctr/feedback/feed_back_img_upload')
  // Shrinking comes before the watermark: the text's size and offsets are pixels of the final
  // picture, and would shrink along with it otherwise.
  let sent = compress && compressType === 'front' ? await useFrontCompress(file, props) : file
  if (waterMark) sent = await createWaterMark(sent, props)
  // The suffix and type may part ways here: the name comes from the picked file, the type from the
  // treated one.
  const name = fixFileName ? timeMadeName(file.name) : file.name
  const data = await sendFile(baseURL + (baseUrl || defaults.baseUrl) + path, {
    file: new File([sent], name, { type: sent.type }),
    ...compress && compressType === 'back' ? useBackCompress(file, props) : {},
  }, { token, headers: { applicationId: appid || defaults.appid || APP_ID, ...otherHeaders }, onProgress })
  return { ...data, name }
}
