import type { Id } from '@/contract/envelope'
import { getBidServiceDownloadUrl } from '@/ui/core/api/info-hub/exports'
import { dataOf } from '@/ui/core/request/request'
import { baseURL } from '@/ui/core/settings'
import { nameWithSuffix } from '@/ui/core/utils/files'
import { handleDownload } from '@/ui/core/utils/handleDownload'

const ADDRESS = `${baseURL}/lh-comp/pws/mdrs/paid/down/file?`

/** What an export file is asked for by. */
interface ExportFileKeys {
  paidResId: Id
  snsId?: string
  /** What it is saved as where the service doesn't say. */
  resName?: string
  fileSuffixType?: string
}

/** Takes the file along. Each download needs a token of its own. */
export async function downloadExportFile({ paidResId, snsId, resName, fileSuffixType }: ExportFileKeys): Promise<void> {
  // The request layer tells of a failure.
  const answer = await getBidServiceDownloadUrl(paidResId).then(dataOf).catch(() => undefined)
  if (!answer?.token) return
  handleDownload(ADDRESS + new URLSearchParams({ paidResId: String(paidResId), token: answer.token, ...snsId && { snsId } }), nameWithSuffix(resName, fileSuffixType))
}

/** The export file that a former download was for: the token in its address has ended by now. */
export function exportFileAt(address = ''): ExportFileKeys | undefined {
  if (!address.startsWith(ADDRESS)) return undefined
  const { paidResId, snsId } = Object.fromEntries(new URL(address).searchParams)
  return { paidResId, snsId }
}
