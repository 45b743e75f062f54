import { preview } from 'vite'
import { openClient } from './client.js'
import { startService } from './service.js'

await import('./build.js')
await startService()
// With the settings of the installed client, which has no menu: in Electron's own, Ctrl+R loads the page anew, and what was typed is lost.
if (await openClient(['--env=prod', ...process.argv.slice(2)])) process.exit(0)

// Where no window can be opened, the interface still runs in any browser, without the desktop process.
const server = await preview({ configFile: 'vite.config.ts', logLevel: 'warn' })
console.log(`[start] No window can be opened here. Open ${server.resolvedUrls?.local[0]} in a browser.`)
