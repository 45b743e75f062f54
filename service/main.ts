/*
 * Starts the service with a data folder and port that the environment can override, prints what a
 * developer needs to sign in to it, and closes it on SIGINT or SIGTERM.
 */
import { resolve } from 'node:path'
import { samplesAreOld } from './samples/load'
import { sampleAccounts } from './samples/people'
import { startServer } from './server'

const folder = resolve(process.env.SERVICE_DATA ?? '.data/service')
const port = Number(process.env.SERVICE_PORT ?? 8170)

const { address, service, close } = await startServer({ folder, port }).catch((error: Error) => {
  console.error(`[service] can't start with the data in ${folder}, port ${port}: ${error.message}`)
  process.exit(1)
})
console.log(`[service] ready on ${address}, data in ${folder}`)
console.log(`[service] sample accounts, all with the password ${service.settings.samplePassword}:`)
for (const { mobile, purpose } of Object.values(sampleAccounts)) console.log(`  ${mobile}  ${purpose}`)
console.log(`[service] codes sent to phones and mailboxes: ${address}/stand-in/`)
if (samplesAreOld(service)) console.log('[service] The sample data is more than a day old: what it has for today is over. npm run reset renews it.')

// Each signal is handled once: a second Ctrl+C while `close` is still pending meets Node's default
// action and ends the process at once.
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => close().then(() => process.exit(0)))
