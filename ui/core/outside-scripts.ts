import { CHAT_ACCESS_ID, CHAT_SCRIPT_URL, WX_SCRIPT_URL } from './settings'

/** Loads the scripts of the WeChat sign-in code and of the customer-service chat, if their addresses are set. Nothing waits for them. */
export function loadOutsideScripts(): void {
  if (WX_SCRIPT_URL) loadWechatScript().catch(() => undefined)
  if (!CHAT_SCRIPT_URL) return
  const chat = new URL(CHAT_SCRIPT_URL)
  for (const [key, value] of Object.entries({ accessId: CHAT_ACCESS_ID, autoShow: 'false', language: 'ZHCN' })) chat.searchParams.set(key, value)
  load(chat.href).catch(() => undefined)
}

let wechat: Promise<void> | undefined

/** For the screen that can't do without `WxLogin`. After a failure the next call tries again. */
export function loadWechatScript(): Promise<void> {
  return wechat ??= load(WX_SCRIPT_URL).catch((failure) => {
    wechat = undefined
    throw failure
  })
}

function load(address: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const script = document.createElement('script')
    script.onload = () => resolve()
    script.onerror = () => reject(new Error(`${address} did not load`))
    script.async = true
    script.src = address
    document.head.append(script)
  })
}
