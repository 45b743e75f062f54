/** The first characters of markup's plain text, without spaces; "<" and ">" stay escaped. */
export function plainText(html: string, length: number): string {
  // Parsed into a separate document, the markup loads and runs nothing.
  const text = new DOMParser().parseFromString(html, 'text/html').body.textContent ?? ''
  return text
    .replace(/<!--[\s\S]*-->/, '')
    .replace(/</g, '&lt;')
    .replace(/>/g, '&gt;')
    .replace(/\s+|&nbsp;|&amp;nbsp;/g, '')
    .slice(0, length)
}

/** The markup without the empty paragraph that a mere click makes in an empty field or behind a last table. */
export function contentOf(html: string): string {
  return /<(img|table|hr|video|audio)\b/i.test(html) || /\S/.test(html.replace(/<[^>]*>|&nbsp;/g, '')) ? html.replace(/(?<=<\/table>)\s*<p><br><\/p>$/, '') : ''
}
