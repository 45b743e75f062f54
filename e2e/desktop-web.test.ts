import { createHash } from 'node:crypto'
import { readFileSync, readdirSync } from 'node:fs'
import { createServer, type Server } from 'node:http'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { DownloadRecord } from '@/contract/host'
import { openDesktop, until, type Desktop } from './support/desktop'

const MEGABYTE = 1024 * 1024
const SIZE = 200 * MEGABYTE
const block = Buffer.alloc(MEGABYTE, 'bid')

let desktop: Desktop
let foreign: Server
let site: string

/** A site that knows nothing of the client: no permissions for other origins, large files, odd names. */
beforeAll(async () => {
  foreign = createServer((request, response) => {
    if (request.url === '/frame') return response.setHeader('Content-Type', 'text/html').end('<h1>foreign</h1>')
    if (request.url === '/data') return response.end(JSON.stringify(request.headers))
    if (request.url === '/odd') return response.setHeader('Content-Disposition', 'attachment; filename="../../../odd.txt"').end('odd')
    const [, from = '0'] = /bytes=(\d+)-/.exec(request.headers.range ?? '') ?? []
    let at = Number(from)
    response.writeHead(at ? 206 : 200, {
      'Content-Disposition': 'attachment; filename="tender.bin"',
      'Content-Length': SIZE - at,
      'Accept-Ranges': 'bytes',
      'ETag': '"1"',
      ...(at ? { 'Content-Range': `bytes ${at}-${SIZE - 1}/${SIZE}` } : {}),
    })
    const timer = setInterval(() => {
      for (let written = 0; written < 8 && at < SIZE; written++) {
        const piece = block.subarray(at % MEGABYTE)
        response.write(piece)
        at += piece.length
      }
      if (at >= SIZE) {
        clearInterval(timer)
        response.end()
      }
    }, 40)
    response.on('close', () => clearInterval(timer))
  }).listen(0, '127.0.0.1')
  await until(() => foreign.listening)
  site = `http://127.0.0.1:${(foreign.address() as { port: number }).port}`
  desktop = await openDesktop()
})
afterAll(async () => {
  await desktop?.close()
  foreign.close()
})

const records = () => desktop.page.evaluate(() => window.host!.invoke('controller.download.getDownloadLibraryList', { word: '' }))
const record = async (name: string): Promise<DownloadRecord | undefined> => (await records()).find(each => each.fileName.includes(name))
const download = (url: string) => desktop.page.evaluate(url => window.host!.invoke('controller.download.createTask', { url }), url)

it('pauses a large download, goes on with it and keeps every byte', async () => {
  await download(`${site}/large`)
  await until(async () => (await record('tender'))?.status === 1)
  const { taskId } = (await record('tender'))!
  const toggle = () => desktop.page.evaluate(id => window.host!.invoke('controller.download.pauseTask', { id }), taskId)
  await toggle()
  await until(async () => (await record('tender'))?.isPaused === true)
  await toggle()
  await until(async () => (await record('tender'))?.status === 2, 30_000)

  const { path, downloadRatio, bytesReceived } = (await record('tender'))!
  expect({ downloadRatio, bytesReceived }).toEqual({ downloadRatio: 100, bytesReceived: SIZE })
  const whole = createHash('sha256')
  for (let at = 0; at < SIZE; at += MEGABYTE) whole.update(block)
  expect(createHash('sha256').update(readFileSync(path)).digest('hex')).toBe(whole.digest('hex'))
  await expect(toggle()).rejects.toThrow('no unfinished download')
})

it('keeps a file in the download folder, whatever the server names it', async () => {
  await download(`${site}/odd`)
  await until(async () => (await record('odd'))?.status === 2)
  expect(readdirSync(join(desktop.home, 'Downloads')).join()).toContain('odd.txt')
})

it('lets the interface read any site, and marks office requests only for the gateway', async () => {
  const read = (url: string) => desktop.page.evaluate(async url => (await fetch(url, { headers: { 'only-office': 'onlyOffice' } })).json(), url)
  await desktop.page.evaluate(() => window.host!.invoke('controller.os.setJsonOsData', { key: 'webToken', value: 'secret' }))
  expect(await read(`${site}/data`)).not.toHaveProperty('access-token')
  const profile = 'http://127.0.0.1:8170/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get'
  const answer = await desktop.page.evaluate(async url => (await fetch(url, { method: 'POST', headers: { 'only-office': 'onlyOffice' } })).json(), profile)
  expect(answer).toMatchObject({ code: 23006 })
})

it('gives a framed site neither the bridge nor other sites', async () => {
  await desktop.page.evaluate((url) => {
    const frame = document.createElement('iframe')
    frame.src = url
    document.body.append(frame)
  }, `${site}/frame`)
  await until(() => desktop.page.frames().some(frame => frame.url().startsWith(site)))
  const frame = desktop.page.frames().find(each => each.url().startsWith(site))!
  await frame.waitForSelector('h1')
  expect(await frame.evaluate(() => [typeof window.host, Object.keys(window).filter(name => name.startsWith('_'))])).toEqual(['undefined', []])
  const other = `${site.replace('127.0.0.1', 'localhost')}/data`
  const read = (url: string) => fetch(url).then(() => 'read', () => 'refused')
  expect(await frame.evaluate(read, other)).toBe('refused')
  expect(await desktop.page.evaluate(read, other)).toBe('read')
})

it('gives a site that took the window nothing either', async () => {
  await desktop.page.evaluate((url) => { location.href = url }, `${site}/frame`)
  await desktop.page.waitForSelector('h1')
  expect(await desktop.page.evaluate(() => typeof window.host)).toBe('undefined')
})
