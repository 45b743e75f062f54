import type { HostBridge } from '@/contract/host'

declare global {
  interface Window {
    host?: HostBridge
    /** Entry of the customer-service chat widget, once its script has loaded. */
    qimoChatClick?: () => void
  }
}
