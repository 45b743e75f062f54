import type { Id } from '@/contract/envelope'
import { getResourceFileUrl } from '@/ui/core/api/info-hub/library'
import { dataOf } from '@/ui/core/request/request'
import { nameWithSuffix } from '@/ui/core/utils/files'
import { handleDownload } from '@/ui/core/utils/handleDownload'

/** Downloads a file of the resource library. */
export async function downloadResource(resId: Id): Promise<void> {
  // The request layer tells the user of a failure.
  const file = await getResourceFileUrl(resId).then(dataOf).catch(() => undefined)
  if (file?.url) handleDownload(file.url, nameWithSuffix(file.resName, file.fileSuffixType))
}
