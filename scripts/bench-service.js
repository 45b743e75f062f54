import { build, runnerImport } from 'vite'

/* How fast the local service starts and answers. Prints, and fails only when an answer is wrong. */
const configFile = 'vite.node.config.ts'
await build({ configFile, logLevel: 'warn' })
const { module } = await runnerImport('./service/bench/bench.ts', { configFile })
await module.bench()
