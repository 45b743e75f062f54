import type { Id } from '@/contract/envelope'
import { getBidServiceDownloadUrl } from '@/ui/core/api/info-hub/exports'
import { dataOf } from '@/ui/core/request/request'
import { baseURL } from '@/ui/core/settings'
import { nameWithSuffix } from '@/ui/core/utils/files'
import { handleDownload } from '@/ui/core/utils/handleDownload'

const ADDRESS = `${baseURL}/lh-comp/pws/mdrs/paid/down/file?`

/** What is needed to ask for an export file. */
interface ExportFileKeys {
  paidResId: Id
  snsId?: string
  /** The name under which the file is saved if the service doesn't send one. */
  resName?: string
  fileSuffixType?: string
}

/** Downloads an export file. Each download needs a new token. */
export async function downloadExportFile({ paidResId, snsId, resName, fileSuffixType }: ExportFileKeys): Promise<void> {
  // The request layer tells the user of a failure.
  const answer = await getBidServiceDownloadUrl(paidResId).then(dataOf).catch(() => undefined)
  if (!answer?.token) return
  handleDownload(ADDRESS + new URLSearchParams({ paidResId: String(paidResId), token: answer.token, ...snsId && { snsId } }), nameWithSuffix(resName, fileSuffixType))
}

/** Tells from the address of a former download which export file it was. The token in the address has expired by now. */
export function exportFileAt(address = ''): ExportFileKeys | undefined {
  if (!address.startsWith(ADDRESS)) return undefined
  const { paidResId, snsId } = Object.fromEntries(new URL(address).searchParams)
  return { paidResId, snsId }
}
