import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import { prepare } from './system.js'

/*
 * Checks everything: rules and types while the interface is built for the tests in a browser, then every test in one
 * run, which says at its end how many there were.
 */
prepare()
const tool = name => join('node_modules/.bin', name)
const checks = [
  [tool('eslint'), '.'],
  [tool('vue-tsc'), '--noEmit'],
  [tool('tsc'), '-p', 'tsconfig.node.json'],
  [process.execPath, 'scripts/build.js', '--gallery'],
]
/** Only Linux can run the tests in a browser, and where these can't start, vitest runs no others either. On Windows the service's tests can't clear up: their database holds its files. */
const chosen = {
  linux: [],
  win32: ['--project', 'unit', '--exclude', 'service/**'],
}[process.platform] ?? ['--project', 'unit']
const faults = (await Promise.all(checks.map(run))).some(status => status !== 0)
process.exit(faults ? 1 : await run([tool('vitest'), 'run', ...chosen, ...process.argv.slice(2)]))

async function run([program, ...options]) {
  const child = spawn(program, options, { stdio: 'inherit', shell: process.platform === 'win32' && program !== process.execPath })
  const [status] = await once(child, 'exit')
  return status
}
