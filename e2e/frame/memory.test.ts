import type { CDPSession, Page } from 'playwright-core'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { openClient, type Client } from '../support/client'
import { go, signIn } from '../support/sign-in'

const POLLS = 240
const ROUNDS = 12

let client: Client
let page: Page
let browser: CDPSession
beforeAll(async () => {
  client = await openClient()
  page = client.page
  await signIn(page)
  await page.clock.install()
  await page.reload()
  await page.getByRole('tab', { name: '首页', exact: true }).waitFor()
  browser = await client.context.newCDPSession(page)
  await browser.send('Performance.enable')
})
afterAll(() => client.close())

const pages = [
  '/download', '/app-store', '/instantMessaging', '/agreement', '/pdf?url=a', '/web-view?url=b', '/footprint', '/collection', '/headlines/index',
  '/national-bid/index', '/workbench/home', '/workbench/bidding-project/collected', '/workbench/bidding-project/analysis', '/workbench/my-task',
  '/workbench/recycle-bin', '/workbench/page/preview-files', '/team/org/employee', '/team/org/dept', '/team/setting',
]

async function openAndClose() {
  for (const address of pages) {
    await go(page, address)
    await page.locator(`[id="tab-${address.split('?')[0]}"][aria-selected=true]`).waitFor()
  }
  await page.getByRole('button', { name: '首页' }).first().click()
  await page.getByRole('tab', { name: '首页', exact: true }).click({ button: 'right' })
  await page.getByRole('menuitem', { name: '关闭其他' }).click()
  await expect.poll(() => page.getByRole('tab').count()).toBe(1)
}

async function poll() {
  const answer = page.waitForResponse(/user_msg_srctype_statistics_query/)
  await page.clock.runFor(30_000)
  await answer
}

async function held() {
  await page.waitForTimeout(200)
  await browser.send('HeapProfiler.collectGarbage')
  const { metrics } = await browser.send('Performance.getMetrics')
  const value = (name: string) => metrics.find(metric => metric.name === name)!.value
  return { heap: value('JSHeapUsedSize') / 1024 ** 2, nodes: value('Nodes'), listeners: value('JSEventListeners') }
}

it('holds no more after two hours of polling, with twenty pages opened and closed again and again', async () => {
  for (let round = 0; round < 3; round++) await openAndClose()
  const before = await held()
  for (let round = 0; round < ROUNDS; round++) {
    await openAndClose()
    for (let count = 0; count < POLLS / ROUNDS; count++) await poll()
  }
  const after = await held()
  expect(after.nodes).toBeLessThanOrEqual(before.nodes)
  expect(after.listeners).toBeLessThanOrEqual(before.listeners)
  // The engine goes on compiling for a while, and the test's own clock keeps a log: less than a page's worth in all.
  expect(after.heap - before.heap).toBeLessThan(2)
})
