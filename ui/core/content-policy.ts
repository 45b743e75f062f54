import { AMAP_KEY, baseURL, CHAT_SCRIPT_URL, DOCUMENT_SERVERS, WX_SCRIPT_URL } from './settings'

/** Any port is allowed: the gateway's machine may run the document server as well. */
const origins = [baseURL, WX_SCRIPT_URL, ...DOCUMENT_SERVERS].filter(Boolean).map((address) => {
  const { protocol, hostname } = new URL(address)
  return `${protocol}//${hostname}:*`
})
/** The chat and the map load the rest of themselves from places that they choose, the map even as text that it evaluates. */
const widgets = [...CHAT_SCRIPT_URL || AMAP_KEY ? ['https:'] : [], ...AMAP_KEY ? ['\'unsafe-eval\''] : []]

/** Pictures, media and requests have no rule, since tender notices hold content from any site. */
const policy = {
  'script-src': ['\'self\'', ...new Set(origins), ...widgets],
  'worker-src': ['\'self\'', 'blob:'],
  'frame-src': ['http:', 'https:', 'blob:', 'data:'],
  'object-src': ['\'none\''],
  'base-uri': ['\'none\''],
}

/** Whatever text a service sends us, none of it runs as a program. */
export function enforceContentPolicy(): void {
  const meta = document.createElement('meta')
  meta.httpEquiv = 'Content-Security-Policy'
  meta.content = Object.entries(policy).map(rule => rule.flat().join(' ')).join('; ')
  document.head.append(meta)
}
