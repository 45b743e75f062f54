/** An address typed by people, ready to be shown: without a scheme it gets one, and what is then no address is undefined. */
export function webAddress(text: string): string | undefined {
  const address = /^https?:\/\//i.test(text) ? text : `https://${text}`
  return URL.canParse(address) ? address : undefined
}
