import { createServer } from 'vite'
import { chromium, prepare } from './system.js'

/* Measures one part of the client, `node scripts/bench.js ui team`. It only prints. */
const [name, ...options] = process.argv.slice(2)
prepare()
process.env.CHROMIUM = chromium()
process.argv.push('--gallery')
await import('./build.js')
// The service loads parts of itself only when they are needed, so this reader of its sources has to stay until the end.
const sources = await createServer({
  configFile: false, appType: 'custom', server: { middlewareMode: true, ws: false, watch: null }, optimizeDeps: { noDiscovery: true },
  resolve: { alias: { '@': process.cwd() } },
})
const { bench } = await sources.ssrLoadModule(`./e2e/bench/${name}.ts`)
await bench(...options)
await sources.close()
