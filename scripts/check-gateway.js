/*
 * Refuses to make an installer without a safe gateway. The installed client can't be given another one later, and sends
 * passwords there and gets its updates there, which nobody on the way may read or change.
 */
const gateway = process.env.VITE_GATEWAY
const { protocol, hostname } = URL.canParse(gateway) ? new URL(gateway) : {}
const isLocal = ['127.0.0.1', 'localhost'].includes(hostname)

if (!gateway) refuse('VITE_GATEWAY is not set. The client would look for its gateway on its user\'s own machine.')
if (protocol !== 'https:' && !(protocol === 'http:' && isLocal)) {
  refuse(`VITE_GATEWAY is "${gateway}", but has to be an https:// address, or passwords and updates travel unprotected.`)
}
// On Windows, "set VITE_GATEWAY=… && npm run package" leaves a blank at its end.
if (/\s|\/$/.test(gateway)) refuse(`VITE_GATEWAY is "${gateway}". Paths are appended to it, so it may neither hold a blank nor end with "/".`)
for (const server of (process.env.VITE_DOCUMENT_SERVERS ?? '').split(' ').filter(Boolean)) {
  if (!/^https?:\/\//i.test(server) || !URL.canParse(server)) refuse(`VITE_DOCUMENT_SERVERS names "${server}", which is no address like "https://…". The client wouldn't start.`)
}

function refuse(reason) {
  console.error(`[package] ${reason}`)
  process.exit(1)
}
