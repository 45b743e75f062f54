/** Openers encode what they pass on. What was not encoded, and can't be decoded, is taken as it is. */
export function decodeOnce(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
