import { createServer } from 'vite'
import { openClient } from './client.js'
import { startService } from './service.js'

await import('./build.js')
// The build has left its own mode behind, in which nothing reloads.
process.env.NODE_ENV = 'development'
await startService()
const server = await (await createServer({ configFile: 'vite.config.ts' })).listen()
const [address] = server.resolvedUrls?.local ?? []
console.log(`[dev] the interface is served on ${address}`)
if (await openClient(['--env=local', '--hot-reload=1'], { DEV_SERVER: address })) process.exit(0)
