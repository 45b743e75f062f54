import type { FileRef } from '@/contract/files'
import { getPreviewFile } from '../../api/files'
import { dataOf } from '../../request/request'
import { useRouter } from '../../router/router'
import { webAddress } from './web-address'

interface Shown {
  url: string
  title: string
}

/** Both viewers take their query encoded once more than the router does it. */
function open(path: string, { url, title }: Shown): void {
  void useRouter().push({ path, query: { title: encodeURIComponent(title), url: encodeURIComponent(url) } })
}

/** Shows an outside page inside the client; what is no web address leaves the viewer empty. */
export function openWebView({ url, title }: Shown): void {
  open('/web-view', { url: webAddress(url) ?? '', title })
}

export function previewPdf(document: Shown): void {
  open('/pdf', document)
}

/** A user who has gone to another page before the address came isn't taken to the preview. */
export async function previewPdfInside(file: FileRef, title: string): Promise<void> {
  const { currentRoute } = useRouter()
  const asked = currentRoute.value
  const url = dataOf(await getPreviewFile(file))
  if (currentRoute.value === asked) previewPdf({ url, title })
}
