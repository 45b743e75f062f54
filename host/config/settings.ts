/*
 * The settings that differ by installation. The defaults fit the local service; a build for another gateway sets the
 * variables named here.
 */

/** The service gateway, the same that the interface is built for. */
export const gateway = import.meta.env.VITE_GATEWAY ?? 'http://127.0.0.1:8170'

/** Sent as `applicationId` with requests for office documents; the interface sends the same one with its own. */
export const applicationId = import.meta.env.VITE_APP_ID ?? 'luhe-vuru'

/** Origins that may receive the user's token with requests for office documents. */
export const documentServers: string[] = [gateway, ...(import.meta.env.VITE_DOCUMENT_SERVERS ?? '').split(' ')]
  .filter(Boolean).map(address => new URL(address).origin)
