import { build, createServer } from 'vite'
import { openClient } from './client.js'
import { restartService, startService } from './service.js'

await import('./build.js')
// The development server serves the interface alone. The host, the service and its document editor are built here: at once, and again after each change.
const [programs] = await Promise.all(['vite.node.config.ts', 'vite.editor.config.ts']
  .map(configFile => build({ configFile, logLevel: 'warn', build: { watch: {} } })))
await new Promise(resolve => programs.on('event', ({ code }) => code === 'END' && resolve()))
programs.on('event', ({ code }) => code === 'BUNDLE_END' && restartService())
// The build has set "production", a mode in which an open page doesn't follow changes.
process.env.NODE_ENV = 'development'
await startService()
const server = await (await createServer({ configFile: 'vite.config.ts' })).listen()
const [address] = server.resolvedUrls?.local ?? []
console.log(`[dev] the interface is served on ${address}`)
if (await openClient(['--env=local', '--hot-reload=1'], { DEV_SERVER: address })) process.exit(0)
