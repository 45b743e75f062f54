/*
 * Tests how the desktop client deals with the web: downloads, framed sites, the user's token, the
 * log and the data files. A local server plays a foreign site, and the page reaches the host
 * through `window.host`. The tests share one desktop and depend on their order: the restart test
 * expects the finished `large` download and the session signed in by the test before it. The tests
 * that lead the window away and crash the page come last, since they take away what the others
 * work with.
 */
import { createHash } from 'node:crypto'
import { once } from 'node:events'
import { existsSync, mkdtempSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs'
import { createServer, type Server } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Frame, Page } from 'playwright-core'
import { afterAll, expect, it, vi } from 'vitest'
import type { DownloadRecord } from '@/contract/host'
import { forFile } from './support/client'
import { openDesktop, until } from './support/desktop'
import { go, signIn } from './support/sign-in'

const MEGABYTE = 1024 * 1024
const SIZE = 200 * MEGABYTE
/**
 * A megabyte is no multiple of three bytes, so the pattern `bid` starts afresh at each block. A
 * resumed part joined a few bytes off therefore changes the hash of the whole file.
 */
const block = Buffer.alloc(MEGABYTE, 'bid')

const gateway = 'http://127.0.0.1:8170'
/**
 * The client is expected to catch this address and report it to the interface as the outcome of a
 * WeChat sign-in.
 */
const callback = `${gateway}/test_web/usrctr/wxweb_login/wxweb_login_fedback.html?code=1&state=2`

/** A framed page that tries ten times to lead the whole window to the callback address, and then reports that it was refused. */
const scanned = `<script>
  let tries = 0
  const timer = setInterval(() => {
    if (++tries <= 10) return top.location.href = '${callback}'
    clearInterval(timer)
    parent.postMessage('refused', '*')
  }, 100)
</script>`

/** What a framed page can ask for with a click. */
const links = `
  <a target="_top" href="/frame">the window</a>
  <a target="_blank" href="/tab">a tab</a>
  <button onclick="for (const name of ['/1', '/2', '/3']) window.open(name)">many tabs</button>`

/** A framed page that saves two files unasked, and one at a click, by a further frame as many sites do. */
const files = `
  <script>
    const save = (name, href) => Object.assign(document.createElement('a'), { download: name, href }).click()
    save('unasked.txt', 'data:text/plain,unasked')
    save('', '/unasked')
  </script>
  <button onclick="document.body.append(Object.assign(document.createElement('iframe'), { src: '/asked' }))">save</button>`

/**
 * `openWithSite` fills these before the first test, since the port and the folder exist only from
 * then on.
 */
let foreign: Server
let site: string
let programs: string
/** Whether the site breaks off its file `/broken`. */
let broken = true

/** A site that knows nothing of the client: no permissions for other origins, large files, odd names. */
async function openWithSite() {
  // The paths listed first get special answers. Any other path falls through to a file of 200 MB
  // named after it, so `/large` is offered as `large.bin`.
  foreign = createServer((request, response) => {
    // A browser asks with OPTIONS before it sends unusual headers to another origin. The refusal
    // makes such a request fail unless the client lifts that limit.
    if (request.method === 'OPTIONS') return response.writeHead(405).end()
    if (request.url === '/scanned') return response.setHeader('Content-Type', 'text/html').end(scanned)
    if (request.url === '/frame') return response.setHeader('Content-Type', 'text/html').end('<h1>foreign</h1>')
    if (request.url === '/links') return response.setHeader('Content-Type', 'text/html').end(links)
    if (request.url === '/files') return response.setHeader('Content-Type', 'text/html').end(files)
    if (request.url === '/asked') return response.setHeader('Content-Disposition', 'attachment; filename="asked.txt"').end('asked')
    // Destroying the connection without an answer interrupts the download. Once `broken` is false,
    // the same path serves the large file.
    if (request.url === '/broken' && broken) return response.destroy()
    // The request's own headers come back as the answer, which shows a test whether a token was
    // sent along.
    if (request.url === '/data') return response.end(JSON.stringify(request.headers))
    if (request.url === '/odd') return response.setHeader('Content-Disposition', 'attachment; filename="../../../odd.txt"').end('odd')
    // A range of `bytes=5242880-` makes the file start there, with status 206 and a length of
    // 204472320. Without a range, `from` stays 0 and the answer is a plain 200.
    const [, from = '0'] = /bytes=(\d+)-/.exec(request.headers.range ?? '') ?? []
    let at = Number(from)
    // The constant ETag says that the file hasn't changed, and `Accept-Ranges` that it can be
    // continued from an offset. A download manager needs both to join two parts with confidence.
    response.writeHead(at ? 206 : 200, {
      'Content-Disposition': `attachment; filename="${request.url!.slice(1)}.bin"`,
      'Content-Length': SIZE - at,
      'Accept-Ranges': 'bytes',
      'ETag': '"1"',
      ...(at ? { 'Content-Range': `bytes ${at}-${SIZE - 1}/${SIZE}` } : {}),
    })
    // Up to 8 MB go out per tick, so the whole file needs 25 ticks: about a second at 40 ms, which
    // leaves time to pause. `/slow` needs about ten seconds, long enough for a restart to cut it
    // off.
    const timer = setInterval(() => {
      for (let written = 0; written < 8 && at < SIZE; written++) {
        // After a resume within a block, the first piece is only the rest of that block. From
        // 1048577 on it has 1048575 bytes, and the pieces after it are whole again.
        const piece = block.subarray(at % MEGABYTE)
        response.write(piece)
        at += piece.length
      }
      if (at >= SIZE) {
        clearInterval(timer)
        response.end()
      }
    }, request.url === '/slow' ? 400 : 40)
    // A client that pauses or leaves closes the connection. Without this, the timer would go on
    // writing to it until the file's end.
    response.on('close', () => clearInterval(timer))
  }).listen(0, '127.0.0.1')
  // Port 0 lets the system choose a free port, which is known only once the server listens.
  await until(() => foreign.listening)
  site = `http://127.0.0.1:${(foreign.address() as { port: number }).port}`
  // Takes the place of the system's browser, and notes the addresses that it is to open.
  programs = mkdtempSync(join(tmpdir(), 'vuru-programs-'))
  writeFileSync(join(programs, 'xdg-open'), `#!/bin/sh\necho "$1" >> '${programs}/opened'\n`, { mode: 0o755 })
  // The folder goes to the front of PATH before the desktop starts, so that this `xdg-open` is
  // found ahead of the system's.
  vi.stubEnv('PATH', `${programs}:${process.env.PATH}`)
  return openDesktop()
}
afterAll(() => {
  vi.unstubAllEnvs()
  rmSync(programs, { recursive: true })
  foreign.close()
})
const desktop = await forFile(openWithSite())

/**
 * An empty answer means that no visible window bears the client's title.
 */
const visible = async () => await desktop.x('xdotool search --onlyvisible --name 鹿禾vuru') !== ''
const records = () => desktop.page.evaluate(() => window.host!.invoke('controller.download.getDownloadLibraryList', { word: '' }))
/**
 * Part of the name is enough, as tests ask for `large` and the file is `large.bin`. The first
 * match counts, and there is none until the download is listed.
 */
const record = async (name: string): Promise<DownloadRecord | undefined> => (await records()).find(each => each.fileName.includes(name))
/** Asks for the user's profile without a token: the host adds the one that it holds. */
const profile = (from: Page | Frame = desktop.page) => from.evaluate(async gateway =>
  (await fetch(`${gateway}/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get`, { method: 'POST', headers: { 'only-office': 'onlyOffice' } })).json(), gateway)
const download = (url: string) => desktop.page.evaluate(url => window.host!.invoke('controller.download.createTask', { url }), url)

it('signs in by a WeChat frame that nobody has clicked, but only on the sign-in page', async () => {
  // Waits for whichever comes first: the host's report of a callback address, or the frame's
  // message that its tries came to nothing. A promise settles only once, so a later signal changes
  // nothing.
  const scan = () => desktop.page.evaluate(async (url) => {
    const frame = document.body.appendChild(Object.assign(document.createElement('iframe'), { src: url }))
    // Timers run slowly in a frame that is out of sight.
    frame.style.cssText = 'position: fixed; inset: 0'
    const outcome = await new Promise<string>((resolve) => {
      window.host!.on('controller.login.weixinLogin', (_event, { url }) => resolve(url))
      addEventListener('message', ({ data }) => resolve(data))
    })
    frame.remove()
    return outcome
  }, `${site}/scanned`)
  await desktop.page.getByRole('button', { name: '登录', exact: true }).waitFor()
  await go(desktop.page, '/register')
  expect(await scan()).toBe('refused')
  await go(desktop.page, '/login')
  expect(await scan()).toBe(callback)
  expect(await visible()).toBe(true)
})

it('pauses a large download, goes on with it and keeps every byte', async () => {
  await download(`${site}/large`)
  // Pausing has to wait for status 1, with which the download runs. Status 2 goes with a ratio of
  // 100 below.
  await until(async () => (await record('large'))?.status === 1)
  const { taskId } = (await record('large'))!
  const toggle = () => desktop.page.evaluate(id => window.host!.invoke('controller.download.pauseTask', { id }), taskId)
  // One call both pauses and resumes, so the state is awaited between the two; otherwise the
  // second could arrive before the first has taken effect.
  await toggle()
  await until(async () => (await record('large'))?.isPaused === true)
  await toggle()
  await until(async () => (await record('large'))?.status === 2, 30_000)

  const { path, downloadRatio, bytesReceived } = (await record('large'))!
  expect({ downloadRatio, bytesReceived }).toEqual({ downloadRatio: 100, bytesReceived: SIZE })
  // Feeding the same block 200 times gives the digest of the whole file without a second buffer of
  // 200 MB.
  const whole = createHash('sha256')
  for (let at = 0; at < SIZE; at += MEGABYTE) whole.update(block)
  expect(createHash('sha256').update(readFileSync(path)).digest('hex')).toBe(whole.digest('hex'))
  // A finished task can't be toggled: the call has to fail instead of starting the download anew.
  await expect(toggle()).rejects.toThrow('no unfinished download')
})

it('keeps the part of a download that was interrupted, and goes on with it', async () => {
  await download(`${site}/broken`)
  // The site has cut the connection, and the task must then count as paused, so that the same call
  // as after a user's pause can continue it.
  await until(async () => (await record('broken'))?.isPaused === true)
  const { taskId } = (await record('broken'))!
  broken = false
  await desktop.page.evaluate(id => window.host!.invoke('controller.download.pauseTask', { id }), taskId)
  // Only the resumed state is awaited, so the file may still be loading when the next test starts.
  await until(async () => (await record('broken'))?.isPaused === false)
  await expect(download('broken.pdf')).rejects.toThrow('no address')
})

it('saves a file only in the download folder, whatever name the server gives it', async () => {
  await download(`${site}/odd`)
  await until(async () => (await record('odd'))?.status === 2)
  // The name sent was `../../../odd.txt`. Whatever becomes of its front part, the file has to turn
  // up in this folder.
  expect(readdirSync(join(desktop.home, 'Downloads')).join()).toContain('odd.txt')
})

/**
 * Adds a frame and returns it once it has its address. Frames stay until a test removes them or
 * the page is left, and the first one with that address is returned, even if an earlier test added
 * it.
 */
async function framed(address: string): Promise<Frame> {
  await desktop.page.evaluate(src => document.body.append(Object.assign(document.createElement('iframe'), { src })), address)
  const find = () => desktop.page.frames().find(frame => frame.url() === address)
  await until(() => Boolean(find()))
  return find()!
}

/** Lays the frame over the whole window. Where it was put, it lies at the window's edge, and a click may miss what is in it. */
const bringToFront = () => desktop.page.evaluate(() => {
  document.querySelector<HTMLElement>('iframe:last-of-type')!.style.cssText = 'position: fixed; inset: 0; z-index: 9999; background: white'
})

it('lets the interface read any site, but sends the user\'s token only to the gateway, and not for framed sites', async () => {
  // The extra header forces a preflight, which the site answers with 405. That the read works all
  // the same shows that the client lifts the browser's limit for its interface.
  const read = (url: string) => desktop.page.evaluate(async url => (await fetch(url, { headers: { 'only-office': 'onlyOffice' } })).json(), url)
  // The token is given to the host and not put into any request, so what a server receives shows
  // where the host adds it.
  await desktop.page.evaluate(() => window.host!.invoke('controller.os.setJsonOsData', { key: 'webToken', value: 'secret' }))
  expect(await read(`${site}/data`)).not.toHaveProperty('access-token')
  // The gateway answers 23006 to a wrong token, and 23007 to none.
  expect(await profile()).toMatchObject({ code: 23006 })
  // A frame from the gateway's own origin gets the token as the interface does; the same request
  // from the foreign site's frame goes out without one.
  expect(await profile(await framed(`${gateway}/stand-in/`))).toMatchObject({ code: 23006 })
  expect(await profile(await framed(`${site}/frame`))).toMatchObject({ code: 23007 })
})

it('a framed site can neither call the host nor read other sites', async () => {
  const frame = await framed(`${site}/frame`)
  // Globals with a leading underscore are looked for as well, so that a helper object which
  // reaches the frame beside `host` is noticed.
  expect(await frame.evaluate(() => [typeof window.host, Object.keys(window).filter(name => name.startsWith('_'))])).toEqual(['undefined', []])
  const other = `${site.replace('127.0.0.1', 'localhost')}/data`
  const read = (url: string) => fetch(url).then(() => 'read', () => 'refused')
  expect(await frame.evaluate(read, other)).toBe('refused')
  expect(await desktop.page.evaluate(read, other)).toBe('read')
})

it('logs the interface\'s errors without tokens or other data, and none of framed sites', async () => {
  // Collects the interface's entries from the log files named `ee-` and a digit. An entry with `
  // ERROR [interface] thrown` becomes `ERROR thrown`, so times don't disturb the comparison.
  const faults = () => {
    const folder = join(desktop.home, '.config', 'luhe-vuru', 'logs')
    const log = readdirSync(folder).filter(name => /^ee-\d/.test(name)).map(name => readFileSync(join(folder, name), 'utf8')).join('')
    return [...log.matchAll(/ (WARN|ERROR) \[interface\] (.*)/g)].map(([, level, words]) => `${level} ${words}`)
  }
  // Earlier tests may have logged faults too, so only those after this number are compared.
  const before = faults().length
  await (await framed(`${site}/frame`)).evaluate(() => console.error('of a framed site'))
  await desktop.page.evaluate(async () => {
    const failure = Object.assign(new Error('Request failed'), { config: { token: 'secret' } })
    // An error thrown in a timer and a rejected promise are reported later than a console call.
    // The gaps of 50 ms keep the entries in the order that is expected below.
    const next = () => new Promise(resolve => setTimeout(resolve, 50))
    setTimeout(() => { throw new TypeError('thrown') })
    await next()
    void Promise.reject(failure)
    await next()
    console.log('no fault')
    // Three equal errors must leave a single entry, and the objects in them must not be written
    // out, since both hold a token.
    for (let time = 0; time < 3; time++) console.error('[editor]', failure, { token: 'secret' })
    // Each query is cut from its question mark to the next space, which also takes the closing
    // quote after the phone number. The page's address ends at `#/desktop`.
    console.warn('No way from "/login?phone=13800000000" to', location.href.replace(/#.*/, '#/desktop?token=secret'), 'yet')
    console.warn('No answer from login?token=secret')
    // Of these 4000 characters the log keeps the first 2000, which is `long` 500 times.
    console.warn('long'.repeat(1000))
  })
  // The long warning is sent last, so once it is in the log the others are there too.
  await until(() => faults().at(-1)!.includes('longlong'))
  const page = desktop.page.url().replace(/#.*/, '')
  expect(faults().slice(before)).toEqual([
    'ERROR Uncaught TypeError: thrown',
    'ERROR Uncaught (in promise) Error: Request failed',
    'ERROR [editor] Error: Request failed [object Object]',
    `WARN No way from "/login to ${page}#/desktop yet`,
    'WARN No answer from login',
    `WARN ${'long'.repeat(500)}`,
  ])
})

it('lets the interface read the clipboard without asking its user', async () => {
  expect(await desktop.page.evaluate(async () => (await navigator.permissions.query({ name: 'clipboard-read' as PermissionName })).state)).toBe('granted')
})

it('opens a framed site\'s links in the system\'s browser, at most one a second, and never in the client\'s window', async () => {
  const frame = await framed(`${site}/links`)
  await bringToFront()
  const opened = () => existsSync(join(programs, 'opened')) ? readFileSync(join(programs, 'opened'), 'utf8').trim().split('\n') : []
  // This click must leave no entry in `opened`: the list is expected to begin with `/tab`, which
  // is pressed next.
  await frame.getByText('the window').click()
  let pressed = 0
  await desktop.alone(async () => {
    // Real keys count as the user's own action. Tab moves on from the link clicked before, and
    // Return follows the next one.
    await desktop.x('xdotool key Tab Return')
    await until(() => opened().includes(`${site}/tab`))
    // The pause lets the second after the first page run out, so that the button's first window
    // isn't refused because of it.
    await new Promise(resolve => setTimeout(resolve, 1000))
    pressed = Date.now()
    await desktop.x('xdotool key Tab Return')
    await until(() => opened().length > 1)
  })
  await desktop.page.evaluate(() => document.querySelector('iframe:last-of-type')!.remove())
  // At most one page is opened a second, and a busy machine may have needed several seconds.
  const seconds = Math.floor((Date.now() - pressed) / 1000)
  expect(opened().slice(0, 2)).toEqual([`${site}/tab`, `${site}/1`])
  // Two seconds after the key press, for example, at most four addresses may have been noted.
  expect(opened().length).toBeLessThanOrEqual(2 + seconds)
  // `window.host` exists only in the interface, so it also proves that the first link didn't
  // replace the page.
  expect(await desktop.page.evaluate(() => typeof window.host)).toBe('object')
})

it('saves files from a framed site only after the user has clicked there', async () => {
  // On the sign-in page, every frame counts as clicked by the user, so another page has to hold this one.
  await signIn(desktop.page)
  const frame = await framed(`${site}/files`)
  await bringToFront()
  // The frame tries its two saves as soon as it loads. A second without a click gives them time to
  // appear if they were let through.
  await new Promise(resolve => setTimeout(resolve, 1000))
  await frame.getByText('save').click()
  await until(async () => (await record('asked.txt'))?.status === 2)
  await desktop.page.evaluate(() => document.querySelector('iframe:last-of-type')!.remove())
  // `unasked` contains `asked`, so the filter would also find the files that the frame tried to
  // save by itself.
  expect(readdirSync(join(desktop.home, 'Downloads')).filter(name => name.includes('asked'))).toEqual(['asked.txt'])
})

it('a restart loses nothing but an unfinished download and a damaged data file', async () => {
  const search = { key: '7_SEARCH_HISTORY_bid', value: { word: '滨江', id: 1 } }
  await desktop.page.evaluate(search => window.host!.invoke('controller.userData.addSearchKeywords', search), search)
  await download(`${site}/slow`)
  await until(async () => (await record('slow'))?.status === 1)
  const data = join(desktop.home, '.config', 'luhe-vuru', 'data')
  // Without its last three characters the file is no longer valid JSON, much like one whose
  // writing was broken off.
  writeFileSync(join(data, 'userData.json'), readFileSync(join(data, 'userData.json'), 'utf8').slice(0, -3))
  await desktop.restart()
  await until(visible)

  // The download that was running comes back with status -1 and no progress, while the finished
  // one keeps its state.
  expect(await record('slow')).toMatchObject({ status: -1, downloadRatio: 0, speed: 0 })
  expect(await record('large')).toMatchObject({ status: 2, downloadRatio: 100 })
  const words = await desktop.page.evaluate(({ key }) => window.host!.invoke('controller.userData.findSearchKeywordList', { key }), search)
  // The search word was stored just before the file was damaged, so the list starts empty again.
  // The damaged file is kept under a name with `.broken`.
  expect(words.data).toEqual([])
  expect(readdirSync(data).join()).toContain('userData.json.broken')
  // There is no key store here, so the host knows the token only from the interface.
  await until(async () => (await profile()).code === 0)
})

it('a site that has taken over the whole window can\'t call the host either', async () => {
  await desktop.page.evaluate((url) => { location.href = url }, `${site}/frame`)
  await desktop.page.waitForSelector('h1')
  expect(await desktop.page.evaluate(() => typeof window.host)).toBe('undefined')
  // Starting the client again has to bring back the interface and its `host`, and gives the next
  // test a working page.
  await desktop.startAgain()
  await desktop.page.waitForFunction(() => window.host)
})

it('ends the host when its page crashes', async () => {
  // The wait is set up before the crash, or an exit that came sooner would be missed and the test
  // would hang.
  const end = once(desktop.host, 'exit')
  const session = await desktop.page.context().newCDPSession(desktop.page)
  // A crashed page can't answer the command, so its failure is ignored and only the host's exit
  // counts.
  session.send('Page.crash').catch(() => undefined)
  await end
})
