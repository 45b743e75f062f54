import { runnerImport } from 'vite'
import { chromium, prepare } from './system.js'

/* How soon the desktop client shows its page, and what its host costs. It only prints. */
prepare()
process.env.CHROMIUM = chromium()
await import('./build.js')
const { module } = await runnerImport('./e2e/bench/host.ts', { resolve: { alias: { '@': process.cwd() } } })
await module.bench()
