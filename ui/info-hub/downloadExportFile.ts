import type { ExportFile } from '@/contract/platform/exports'
import { getBidServiceDownloadUrl } from '@/ui/core/api/info-hub/exports'
import { dataOf } from '@/ui/core/request/request'
import { baseURL } from '@/ui/core/settings'
import { handleDownload } from '@/ui/core/utils/handleDownload'

/** Takes the file along. Each download needs a token of its own. */
export async function downloadExportFile({ paidResId, snsId }: Pick<ExportFile, 'paidResId'> & Partial<ExportFile>): Promise<void> {
  // The request layer tells of a failure.
  const answer = await getBidServiceDownloadUrl(paidResId).then(dataOf).catch(() => undefined)
  if (!answer?.token) return
  const query = new URLSearchParams({ paidResId: String(paidResId), token: answer.token, ...snsId && { snsId } })
  handleDownload(`${baseURL}/lh-comp/pws/mdrs/paid/down/file?${query}`)
}
