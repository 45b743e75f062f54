const markup: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', '\'': '&#39;' }

/** For names and texts from users that are put into markup. */
export const escapeMarkup = (text: string) => text.replace(/[&<>"']/g, sign => markup[sign])

/** The content as markup with every occurrence of the word in orange; only that colouring is markup. */
export function highlightTitle({ content, word }: { content?: string | null, word?: string | null }): string {
  if (!content) return ''
  if (!word) return escapeMarkup(content)
  return content.split(word).map(escapeMarkup).join(`<span style="color: var(--orange)">${escapeMarkup(word)}</span>`)
}

export function phoneNumberMasker(phone: string | null | undefined): string {
  return phone ? `${phone.slice(0, 3)}****${phone.slice(-4)}` : ''
}

export function stringToArray(text: string): string[] {
  return text.split(',')
}

export function isThereAnyDataAvailable<Value>(value: Value): NonNullable<Value> | '-' {
  return value || '-'
}

/** 0, 1 or 2, the same for the same text: which colour a letter badge takes. */
export function stringToAscii(text: string): number {
  let sum = 0
  for (let at = 0; at < text.length; at++) sum += text.charCodeAt(at)
  return sum % 3
}

/** Looser than `validateMobile`: any eleven digits that begin with 1. */
export function isValidPhoneNumber(phone: string | null | undefined): boolean {
  return /^1\d{10}$/.test(phone ?? '')
}
