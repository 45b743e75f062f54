/*
 * Runs the Java add-on against a real child process, with a shell script in place of the Java
 * runtime. It first checks that nothing starts while the add-on is switched off, then switches it
 * on with a port that is already taken. The script records its arguments and stays alive, so the
 * test can compare the command line, find the process and end it.
 */
import { once } from 'node:events'
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { createServer, type AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, it, vi } from 'vitest'
import { config } from '../../framework/config'
import { JavaServerAddon } from './index'

/**
 * Hoisted, because the mock of electron is set up before the imports, while the path is filled in
 * only later; the mock's functions read it at each call.
 */
const home = vi.hoisted(() => ({ path: '' }))
vi.mock('electron', () => ({
  app: { getAppPath: () => home.path, getPath: () => home.path, commandLine: { getSwitchValue: () => '' }, on: () => undefined },
}))
vi.mock('../../framework/logger', () => ({ log: { info: () => undefined, error: () => undefined } }))
// The blanks in the name show that a quoted log path stays one argument when the options are
// parted.
home.path = mkdtempSync(join(tmpdir(), 'vuru java '))
afterAll(() => {
  vi.unstubAllGlobals()
  rmSync(home.path, { recursive: true })
})

it('starts the bundled Java program on a free port once that is switched on, finds it running and ends it', async () => {
  const resources = join(home.path, 'build', 'extraResources')
  const bin = join(resources, 'jre1.8.0_201', 'Contents', 'Home', 'bin')
  const told = join(home.path, 'told')
  mkdirSync(bin, { recursive: true })
  writeFileSync(join(resources, 'java-app.jar'), '')
  // `exec` keeps the process id, and the command line of `tail` names both `java` and the jar,
  // which is what the add-on looks for in the list of processes.
  writeFileSync(join(bin, 'java'), `#!/bin/sh\nprintf '%s\\n' "$@" > '${told}'\nexec tail -f "$0" '${resources}/java-app.jar'\n`, { mode: 0o755 })
  // The copy inherits everything from the real process but the platform, so the macOS runtime path
  // and `ps` are used.
  vi.stubGlobal('process', Object.create(process, { platform: { value: 'darwin' } }))
  const taken = createServer().listen(0, '127.0.0.1')
  await once(taken, 'listening')
  const { port } = taken.address() as AddressInfo

  const addon = new JavaServerAddon()
  await addon.createServer()
  expect([addon.check(), process.env.EE_JAVA_PORT]).toEqual([false, undefined])

  config.set('addons.javaServer.enable', true)
  config.set('addons.javaServer.port', port)
  await addon.createServer()
  const chosen = config.get('addons.javaServer.port')
  expect([chosen === port, process.env.EE_JAVA_PORT]).toEqual([false, String(chosen)])
  const command = () => existsSync(told) ? readFileSync(told, 'utf8').split('\n') : []
  // The file can exist before all arguments are written, hence the wait for several lines.
  await expect.poll(() => command().length > 5 && addon.check()).toBe(true)
  expect(command()).toEqual(expect.arrayContaining([
    '-Xmx512M', `-Dserver.port=${chosen}`, `-Dlogging.file.path=${join(home.path, 'logs')}`, join(resources, 'java-app.jar'),
  ]))
  addon.kill()
  await expect.poll(() => addon.check()).toBe(false)
  taken.close()
})
