import { baseURL } from '../settings'
import { useDownload } from '../stores/download'

const FRAME = 'download-frame'

/**
 * Downloads inside this window. A link to another origin would only open the file, so the host downloads web
 * addresses. In a browser the hidden frame keeps an address that turns out to be a page from replacing the client.
 */
export function handleDownload(url: string, fileName = ''): void {
  if (window.host && /^https?:/i.test(url)) return void useDownload().createDownloadTask(url, fileName)
  if (!document.getElementsByName(FRAME).length) {
    const frame = document.createElement('iframe')
    frame.name = FRAME
    frame.hidden = true
    document.body.append(frame)
  }
  const link = document.createElement('a')
  link.href = asAttachment(url)
  link.download = fileName
  link.target = FRAME
  link.click()
}

/** Stored pictures and PDF files are shown in place unless the address says otherwise. */
function asAttachment(url: string): string {
  return url.startsWith(`${baseURL}/files/`) && !url.includes('isDownload=') ? `${url}&isDownload=1` : url
}
