import type { HostBridge } from '@/contract/host'

declare global {
  interface Window {
    host?: HostBridge
    /** Entry of the customer-service chat widget, once its script has loaded. */
    qimoChatClick?: () => void
    /** WeChat's sign-in widget, once its script has loaded: draws itself into the element with that id. */
    WxLogin?: new (options: Record<'id' | 'appid' | 'scope' | 'redirect_uri' | 'state' | 'style' | 'href', string> & { self_redirect: boolean }) => unknown
  }
}
