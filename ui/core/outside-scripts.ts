import { CHAT_ACCESS_ID, CHAT_SCRIPT_URL, WX_SCRIPT_URL } from './settings'

/** The WeChat sign-in code and the customer-service chat. Nothing waits for them, and without an address there is none. */
export function loadOutsideScripts(): void {
  if (WX_SCRIPT_URL) load(new URL(WX_SCRIPT_URL))
  if (!CHAT_SCRIPT_URL) return
  const chat = new URL(CHAT_SCRIPT_URL)
  for (const [key, value] of Object.entries({ accessId: CHAT_ACCESS_ID, autoShow: 'false', language: 'ZHCN' })) chat.searchParams.set(key, value)
  load(chat)
}

function load({ href }: URL) {
  const script = document.createElement('script')
  script.src = href
  script.async = true
  document.head.append(script)
}
