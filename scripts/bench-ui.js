import { runnerImport } from 'vite'
import { chromium } from './system.js'

/*
 * How soon the interface can be used: after signing in, and screen by screen. It only prints. A part of an address
 * measures those screens alone: `npm run bench:ui team`.
 */
process.env.CHROMIUM = chromium()
await import('./build.js')
const load = async path => (await runnerImport(path, { resolve: { alias: { '@': process.cwd() } } })).module
const [part] = process.argv.slice(2)
if (!part) await (await load('./e2e/bench/sign-in.ts')).benchSignIn()
await (await load('./e2e/bench/screens.ts')).benchScreens(part)
