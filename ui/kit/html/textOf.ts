import { cleanHtml } from './clean-html'

/** Markup as plain lines, for where only text can stand. */
export function textOf(html: string): string {
  const lined = cleanHtml(html).replace(/<br>|<\/(?:p|div|li|t[dhr]|h\d)>/g, '$&\n')
  const text = new DOMParser().parseFromString(lined, 'text/html').body.textContent ?? ''
  return text.replace(/\s*\n\s*/g, '\n').trim()
}
