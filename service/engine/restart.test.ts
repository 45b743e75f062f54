/*
 * Starts the service on a data folder, interrupts it or damages what it stored, and checks what a
 * start on that folder then finds. The folder is the state that the tests work on: it is made anew
 * before each and removed after. Killing needs a process apart from the test's own, so one test
 * runs the service as a child, while the others start it in place. A server is closed or killed
 * before the next one opens its folder.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdir, mkdtemp, readdir, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { copySamples } from '../samples/copies'
import { startServer } from '../server'

let folder: string
beforeEach(async () => { folder = await mkdtemp(join(tmpdir(), 'vuru-restart-')) })
afterEach(() => rm(folder, { recursive: true, force: true }))

it('loses nothing that it has confirmed as saved when it is killed while it writes more', async () => {
  await copySamples(process.env.SAMPLES!, folder)
  const { address, kill } = await startProcess(folder)
  const post = async (path: string, data: object, token = '') => {
    const response = await fetch(address + path, {
      method: 'POST', headers: { 'Content-Type': 'application/json', 'Access-Token': token }, body: JSON.stringify({ data }),
    })
    return await response.json() as { code: number, data: { token: string } }
  }
  const { data: { token } } = await post('/lh-usrctr/pws/usrctr/pwd_loginflow/do_login', { loginCode: '13800000002', loginPwd: 'vuru2026' })

  const answered: string[] = []
  // The loops have no end of their own: each writer stops when its request fails after the kill,
  // and `allSettled` takes in those rejections.
  const writers = Array.from({ length: 20 }, async (_, writer) => {
    for (let turn = 0; ; turn += 1) {
      const memoTitle = `${writer}-${turn}`
      const { code } = await post('/lh-comp/uws/ent/memo/save', { memoTitle }, token)
      if (code === 0) answered.push(memoTitle)
      // Nothing is awaited between the push and this check, so the count can't jump past 500
      // unseen. The other writers still have requests under way at that moment, which is what the
      // kill must interrupt.
      if (answered.length === 500) await kill()
    }
  })
  await Promise.allSettled(writers)

  const { service, close } = await startServer({ folder, port: 0 })
  const kept = new Set(service.store.memos.all().map(memo => memo.memoTitle))
  await close()
  expect(answered.length).toBeGreaterThanOrEqual(500)
  // Checked in one direction only: a memo such as "3-17" may be saved although the kill cut off
  // its answer, but an answered one must be there.
  expect(answered.filter(title => !kept.has(title))).toEqual([])
}, 60_000)

it('loads the samples anew when their first loading was cut off', async () => {
  await copySamples(process.env.SAMPLES!, folder)
  const first = await startServer({ folder, port: 0 })
  const users = first.service.store.users.size
  // Without the entry `all` the next start has to load again, and the equal number of users shows
  // that none is doubled or lost.
  first.service.transaction(() => first.service.store.samples.remove('all'))
  await first.close()

  const second = await startServer({ folder, port: 0 })
  expect(second.service.store.users.size).toBe(users)
  await second.close()
}, 60_000)

it('sets an unreadable data file aside, together with the stored files, and starts', async () => {
  await writeFile(join(folder, 'records.db'), 'not a database '.repeat(1000))
  await mkdir(join(folder, 'files'))
  await writeFile(join(folder, 'files/10001'), 'an upload')
  const log = vi.spyOn(console, 'error').mockReturnValue()
  const { service, close } = await startServer({ folder, port: 0, samples: false })
  expect(service.store.users.size).toBe(0)
  await close()
  log.mockRestore()
  const aside = (await readdir(folder)).filter(name => name.includes('.broken-'))
  expect(aside).toEqual([expect.stringMatching(/^files/), expect.stringMatching(/^records/)])
  // `aside[0]` is the old `files` folder, as the line above has just checked. The upload went with
  // it, and a fresh folder took its place.
  expect([await readdir(join(folder, aside[0])), await readdir(join(folder, 'files'))]).toEqual([['10001'], ['incoming']])
})

it('leaves a sound data file in its place when it can\'t be written, and says why it doesn\'t start', async () => {
  await copySamples(process.env.SAMPLES!, folder)
  // With a folder in place of the journal, nothing can be written, as on a full disk.
  await mkdir(join(folder, 'records.db-wal'))
  await expect(startServer({ folder, port: 0 })).rejects.toThrow('unable to open')
  // A file set aside would show up here too, since its name also starts with `records`.
  expect((await readdir(folder)).filter(name => name.startsWith('records'))).toEqual(['records.db', 'records.db-wal'])
})

/** The service in a process of its own, straight from its sources. It ends with the test's process at the latest. */
async function startProcess(folder: string) {
  // The child exits when its stdin ends, which happens when the test's process dies and the pipe
  // closes.
  const run = `process.stdin.resume().on('end', process.exit); import('vite').then(({ runnerImport }) => runnerImport('./service/main.ts', { configFile: './vite.node.config.ts' }))`
  const child = spawn(process.execPath, ['--input-type=module', '-e', run], {
    env: { ...process.env, SERVICE_DATA: folder, SERVICE_PORT: '0' }, stdio: ['pipe', 'pipe', 'inherit'],
  })
  for await (const line of createInterface(child.stdout)) {
    const address = /ready on (\S+),/.exec(line)?.[1]
    if (address) {
      return {
        address,
        kill: async () => {
          child.kill('SIGKILL')
          // An `exit` event that has already fired would never come again, so it is awaited only
          // while neither an exit code nor a signal is known.
          if (child.exitCode === null && child.signalCode === null) await once(child, 'exit')
        },
      }
    }
  }
  throw new Error('The service did not start')
}
