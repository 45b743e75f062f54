/** The first characters of markup's plain text, without spaces; "<" and ">" stay escaped. */
export function plainText(html: string, length: number): string {
  // A parsed document of its own loads and runs nothing.
  const text = new DOMParser().parseFromString(html, 'text/html').body.textContent ?? ''
  return text
    .replace(/<!--[\s\S]*-->/, '')
    .replace(/</g, '&lt;')
    .replace(/>/g, '&gt;')
    .replace(/\s+|&nbsp;|&amp;nbsp;/g, '')
    .slice(0, length)
}

/** Whether markup shows anything: a click into an empty field already makes it a paragraph. */
export function hasContent(html: string): boolean {
  return /<(img|table|hr|video|audio)\b/i.test(html) || /\S/.test(html.replace(/<[^>]*>|&nbsp;/g, ''))
}
