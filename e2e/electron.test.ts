import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { afterEach, beforeEach, expect, it } from 'vitest'

/** Makes the clock and the timers run faster, so that no start really waits for ten seconds or a minute. */
const clock = `data:text/javascript,${encodeURIComponent(`
  const { now } = Date, { setTimeout } = globalThis
  Date.now = () => 4 * now()
  globalThis.setTimeout = (act, time) => setTimeout(act, time / 20)
`)}`

const start = `
  import { openClient } from './scripts/client.js'
  process.exit(await openClient() ? 0 : 5)
`

/** Holds a false Electron, a false client for the system's Chromium, and the scripts that choose between them. */
let folder: string

function write(path: string, text: string, mode?: number) {
  mkdirSync(dirname(join(folder, path)), { recursive: true })
  writeFileSync(join(folder, path), text, { mode })
}

const electron = (script: string) => `#!/bin/sh\necho electron\n${script}\n`

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'vuru-start-'))
  for (const name of ['client', 'electron', 'electron-flags', 'fetch-electron', 'system']) cpSync(`scripts/${name}.js`, join(folder, 'scripts', `${name}.js`))
  write('package.json', '{ "type": "module" }')
  write('node_modules/electron/package.json', '{ "name": "electron", "version": "1.0.0" }')
  write('dist/shell/register.js', '')
  write('dist/host/main.js', 'console.log("stand-in")')
})
afterEach(() => rmSync(folder, { recursive: true }))

/** Starts the client. Tells what has opened, one after the other, and the code with which the start has ended. */
async function open(stopAt?: string) {
  const child = spawn(process.execPath, ['--import', clock, '--input-type=module', '-e', start], {
    cwd: folder, env: { ...process.env, DISPLAY: ':0' }, stdio: ['ignore', 'pipe', 'ignore'],
  })
  let output = ''
  child.stdout.on('data', (text: Buffer) => {
    output += text.toString()
    if (stopAt && output.includes(stopAt)) child.kill('SIGINT')
  })
  const [code] = await once(child, 'close')
  return [...output.split('\n').filter(line => /^(electron|stand-in)/.test(line)), code]
}

it.each([
  ['was quit by its user', 'exit 0', ['electron', 0]],
  ['ends at once by a signal', 'kill -TRAP $$', ['electron', 'stand-in', 0]],
  ['ends at once by a code', 'exit 127', ['electron', 'stand-in', 0]],
  ['ends late by a signal', 'sleep 3; kill -SEGV $$', ['electron', 1]],
  ['ends late by a code', 'sleep 3; exit 3', ['electron', 1]],
])('opens the stand-in for Electron only if Electron can\'t run here: Electron %s', async (_way, script, opened) => {
  write('node_modules/electron/path.txt', 'electron')
  write('node_modules/electron/dist/electron', electron(script), 0o755)
  expect(await open()).toEqual(opened)
})

it('stopping the start command ends Electron and opens nothing in its place', async () => {
  write('node_modules/electron/path.txt', 'electron')
  write('node_modules/electron/dist/electron', electron('exec sleep 60'), 0o755)
  expect(await open('electron')).toEqual(['electron', 0])
})

it('stopping the start command several times also ends an Electron that hangs', async () => {
  write('node_modules/electron/path.txt', 'electron')
  // This Electron can't be stopped, and at each line that it writes the test tries to stop the client again.
  write('node_modules/electron/dist/electron', electron('trap "" INT TERM; while sleep 0.5; do echo; done'), 0o755)
  expect(await open('electron')).toEqual(['electron', 0])
})

/** Feigns that fetching Electron takes so many seconds. A start waits for the first three. */
const fetching = (seconds: number) => write('node_modules/electron/install.js', `
  import { appendFileSync, existsSync, writeFileSync } from 'node:fs'
  const path = 'node_modules/electron/path.txt'
  if (existsSync(path)) process.exit()
  appendFileSync('fetched', 'once ')
  setTimeout(() => writeFileSync(path, 'electron'), ${seconds * 1000})
`)

it('opens the stand-in while fetching Electron takes long, opens Electron at a later start, and fetches it only once', async () => {
  write('node_modules/electron/package.json', '{ "name": "electron", "version": "1.0.0", "type": "module" }')
  write('node_modules/electron/dist/electron', electron('exit 0'), 0o755)
  write('dist/host/main.js', 'console.log("stand-in"); setTimeout(() => {}, 300)')
  fetching(8)
  expect(await Promise.all([open('stand-in'), open('stand-in')])).toEqual([['stand-in', 0], ['stand-in', 0]])
  expect(await open()).toEqual(['stand-in', 0])
  await expect.poll(open).toEqual(['electron', 0])
  expect(readFileSync(join(folder, 'fetched'), 'utf8')).toBe('once ')

  // If Electron is missing again after it was there, the next start waits for it.
  rmSync(join(folder, 'node_modules/electron/path.txt'))
  fetching(0)
  expect(await open()).toEqual(['electron', 0])
})
