import { createServer } from 'vite'
import { startService } from './service.js'

/* Shows the kit's components one by one in a browser, and each change at once. */
await import('./build.js')
// The build has set "production", a mode in which an open page doesn't follow changes.
process.env.NODE_ENV = 'development'
await startService()
const page = '/kit/gallery/index.html'
const server = await (await createServer({ configFile: 'vite.config.ts', server: { open: page } })).listen()
console.log(`[gallery] ${new URL(page, server.resolvedUrls?.local[0])}`)
