import DOMPurify from 'dompurify'

const cleaner = DOMPurify(window)

// A plain link would put the foreign page in the client's place.
cleaner.addHook('afterSanitizeAttributes', (element) => {
  if (!('target' in element)) return
  element.setAttribute('target', '_blank')
  element.setAttribute('rel', 'noopener')
})

/** Markup without scripts, forms and page-wide styles; its links open outside the client. */
export function cleanHtml(html: string): string {
  return cleaner.sanitize(html, { FORBID_TAGS: ['form', 'style'] })
}
