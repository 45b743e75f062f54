/** The phone numbers in a text that people wrote, with names and separators of any kind between them. */
export function phonesIn(text: string | null | undefined): string[] {
  return text?.match(/\d{3,4}-\d{7,8}|\d{11}/g) ?? []
}
