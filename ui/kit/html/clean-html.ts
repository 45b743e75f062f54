import DOMPurify from 'dompurify'

const cleaner = DOMPurify(window)

cleaner.addHook('afterSanitizeAttributes', (element) => {
  // People write "www.…" without a protocol. Any other address without one is relative, and stays as it is.
  const address = element.getAttribute('href')?.trim()
  if (/^www\./i.test(address ?? '')) element.setAttribute('href', `http://${address}`)
  // A plain link would put the foreign page in the client's place.
  if (!('target' in element)) return
  element.setAttribute('target', '_blank')
  element.setAttribute('rel', 'noopener')
})

/** Markup without scripts, forms and page-wide styles; its links open outside the client. */
export function cleanHtml(html: string): string {
  return cleaner.sanitize(html, { FORBID_TAGS: ['form', 'style'] })
}
