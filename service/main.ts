import { resolve } from 'node:path'
import { sampleAccounts } from './samples/people'
import { startServer } from './server'

const folder = resolve(process.env.SERVICE_DATA ?? '.data/service')
const port = Number(process.env.SERVICE_PORT ?? 8170)

const { address, close, service } = await startServer({ folder, port })
console.log(`[service] ready on ${address}, data in ${folder}`)
console.log(`[service] codes, scans and reviews: ${address}/stand-in/`)
console.log(`[service] sample accounts, password ${service.settings.samplePassword}:`)
for (const { mobile, name, purpose } of Object.values(sampleAccounts)) console.log(`  ${mobile}  ${name}  ${purpose}`)

for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => close().then(() => process.exit(0)))
