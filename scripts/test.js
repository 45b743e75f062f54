import { spawnSync } from 'node:child_process'
import { prepare } from './system.js'

/*
 * The whole proof: rules, types, then every test in one run, which says at its end how many there were.
 */
prepare()
const steps = [
  ['eslint', '.'],
  ['vue-tsc', '--noEmit'],
  ['tsc', '-p', 'tsconfig.node.json'],
  ['vitest', 'run', ...process.argv.slice(2)],
]
for (const [program, ...options] of steps) {
  const { status } = spawnSync(`node_modules/.bin/${program}`, options, { stdio: 'inherit', shell: process.platform === 'win32' })
  if (status !== 0) process.exit(status ?? 1)
}
