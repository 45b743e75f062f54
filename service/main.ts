import { resolve } from 'node:path'
import { startServer } from './server'

const folder = resolve(process.env.SERVICE_DATA ?? '.data/service')
const port = Number(process.env.SERVICE_PORT ?? 8170)

const { address, close } = await startServer({ folder, port })
console.log(`[service] ready on ${address}, data in ${folder}`)

for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => close().then(() => process.exit(0)))
