import type { HostBridge } from '@/contract/host'

declare global {
  interface Window {
    host?: HostBridge
    /** Opens the customer-service chat, once its script has loaded. */
    qimoChatClick?: () => void
    /** WeChat's sign-in widget, once its script has loaded. It draws itself into the element with the given `id`. */
    WxLogin?: new (options: Record<'id' | 'appid' | 'scope' | 'redirect_uri' | 'state' | 'style' | 'href', string> & { self_redirect: boolean }) => unknown
  }
}
