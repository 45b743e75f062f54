import { build, runnerImport } from 'vite'

/* Prints how fast the local service starts and answers. Fails only where an answer is wrong. */
const configFile = 'vite.node.config.ts'
await build({ configFile, logLevel: 'warn' })
const { module } = await runnerImport('./service/bench/bench.ts', { configFile })
await module.bench()
