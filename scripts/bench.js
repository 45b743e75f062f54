import { runnerImport } from 'vite'
import { chromium, prepare } from './system.js'

/* Measures one part of the client, `node scripts/bench.js ui team`. It only prints. */
const [name, ...options] = process.argv.slice(2)
prepare()
process.env.CHROMIUM = chromium()
process.argv.push('--gallery')
await import('./build.js')
const { module } = await runnerImport(`./e2e/bench/${name}.ts`, { resolve: { alias: { '@': process.cwd() } } })
await module.bench(...options)
