import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtempSync, rmSync, statSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { createInterface } from 'node:readline'
import { fileURLToPath, pathToFileURL } from 'node:url'
import { chromium as browsers } from 'playwright-core'
import { chromium } from './system.js'

/*
 * How long a user waits from the click on "登录" for the desktop and from a click on a tab for its page, and how
 * much script and style that takes. It only prints.
 */
await import('./build.js')
const folder = mkdtempSync(join(tmpdir(), 'vuru-bench-'))
const service = spawn(process.execPath, ['dist/service/main.js'], {
  env: { ...process.env, SERVICE_DATA: folder, SERVICE_PORT: '0' }, stdio: ['ignore', 'pipe', 'inherit'],
})
process.on('exit', () => service.kill())
const address = await new Promise(found => createInterface(service.stdout).on('line', (line) => {
  const [, host] = /ready on http:\/\/(\S+),/.exec(line) ?? []
  if (host) found(host)
}))
const browser = await browsers.launch({
  executablePath: chromium(),
  args: ['--allow-file-access-from-files', `--host-resolver-rules=MAP 127.0.0.1:8170 ${address}, MAP 127.0.0.1 127.0.0.1, MAP * ^NOTFOUND`],
})

/** Runs in the page: the time from the next click until `selector` is there and nothing lies over it. */
function timeToSee(selector) {
  window.seen = new Promise(resolve => addEventListener('click', () => {
    const start = performance.now()
    requestAnimationFrame(function look() {
      const element = document.querySelector(selector)
      const { x = 0, y = 0, width = 0, height = 0 } = element?.getBoundingClientRect() ?? {}
      if (element?.contains(document.elementFromPoint(x + width / 2, y + height / 2))) resolve(performance.now() - start)
      else requestAnimationFrame(look)
    })
  }, { capture: true, once: true }))
}

async function clickAndSee(page, target, selector) {
  await page.evaluate(timeToSee, selector)
  await target.click()
  return page.evaluate('seen')
}

async function visit() {
  const context = await browser.newContext({ viewport: { width: 1600, height: 900 } })
  const page = await context.newPage()
  const files = new Set()
  page.on('request', request => /^file:.*\.(js|css)$/.test(request.url()) && files.add(request.url()))
  const kilobytes = () => Math.round([...files].reduce((sum, url) => sum + statSync(fileURLToPath(url)).size, 0) / 1024)

  await page.goto(pathToFileURL(resolve('public/dist/index.html')).href, { waitUntil: 'networkidle' })
  const signInSize = kilobytes()
  await page.getByPlaceholder('请输入手机号').fill('13800000002')
  await page.getByPlaceholder('请输入密码').fill(process.env.SAMPLE_PASSWORD ?? 'vuru2026')
  const desktop = await clickAndSee(page, page.getByRole('button', { name: '登录', exact: true }), '.application')
  await page.waitForLoadState('networkidle')
  const desktopSize = kilobytes()

  await page.evaluate('location.hash = "/app-store"')
  await page.locator('.app-centre').waitFor()
  const tab = await clickAndSee(page, page.getByRole('tab', { name: '首页' }), '.application')
  await context.close()
  return { desktop, tab, signInSize, desktopSize }
}

const visits = []
while (visits.length < 9) visits.push(await visit())
const summary = (name) => {
  const times = visits.map(each => each[name]).sort((one, other) => one - other)
  return `median ${Math.round(times[times.length >> 1])} ms, worst ${Math.round(times.at(-1))} ms`
}
console.log(`from "登录" to the desktop   ${summary('desktop')} (wanted: 500 ms)`)
console.log(`to another open tab        ${summary('tab')} (wanted: 50 ms)`)
console.log(`script and style           sign-in page ${visits[0].signInSize} kB, with the desktop ${visits[0].desktopSize} kB`)

await browser.close()
service.kill()
await once(service, 'exit')
rmSync(folder, { recursive: true, force: true })
