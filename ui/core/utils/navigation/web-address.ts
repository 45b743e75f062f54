/** An address typed by people, ready to be shown: without a scheme it gets one, and what is then no address is undefined. */
export function webAddress(text: string | null | undefined): string | undefined {
  const given = text?.trim() ?? ''
  const address = /^https?:\/\//i.test(given) ? given : `https://${given}`
  return URL.canParse(address) ? address : undefined
}
