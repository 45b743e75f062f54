import { build, createServer } from 'vite'
import { openClient } from './client.js'
import { restartService, startService } from './service.js'

await import('./build.js')
// The dev server knows the interface alone. The service and its editor are built anew by themselves, the first time at once.
const [programs] = await Promise.all(['vite.node.config.ts', 'vite.editor.config.ts']
  .map(configFile => build({ configFile, logLevel: 'warn', build: { watch: {} } })))
await new Promise(resolve => programs.on('event', ({ code }) => code === 'END' && resolve()))
programs.on('event', ({ code }) => code === 'BUNDLE_END' && restartService())
// The build has left its own mode behind, in which nothing reloads.
process.env.NODE_ENV = 'development'
await startService()
const server = await (await createServer({ configFile: 'vite.config.ts' })).listen()
const [address] = server.resolvedUrls?.local ?? []
console.log(`[dev] the interface is served on ${address}`)
if (await openClient(['--env=local', '--hot-reload=1'], { DEV_SERVER: address })) process.exit(0)
