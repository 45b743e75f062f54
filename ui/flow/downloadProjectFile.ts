import type { Id, ResponseEnvelope } from '@/contract/envelope'
import { generationDownLoadUrl } from '@/ui/core/api/bid-flow/project'
import { generationDownLoadUrl as personalDownLoadUrl } from '@/ui/core/api/personal/project'
import { VERSION_ENT } from '@/ui/core/constants/editions'
import { dataOf } from '@/ui/core/request/request'
import { useUserStore } from '@/ui/core/stores/user'
import { handleDownload } from '@/ui/core/utils/handleDownload'

/** Downloads a file once its address has come. The request layer tells the user of a failure. */
export async function downloadFrom(asked: Promise<ResponseEnvelope<string>>, fileName?: string): Promise<void> {
  const address = await asked.then(dataOf).catch(() => undefined)
  if (address) handleDownload(address, fileName)
}

/** Downloads a file that belongs to a bid project of the edition in use. */
export function downloadProjectFile({ fileId }: { fileId: Id }, fileName?: string): Promise<void> {
  const addressOf = useUserStore().belongVersion === VERSION_ENT ? generationDownLoadUrl : personalDownLoadUrl
  return downloadFrom(addressOf({ fileId }), fileName)
}
