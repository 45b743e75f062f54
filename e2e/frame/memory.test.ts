import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const POLLS = 240
const ROUNDS = 4

const { page, context } = await forFile(openClient({ as: 'creator', clock: true }))
await page.reload()
await page.getByRole('tab', { name: '首页', exact: true }).waitFor()
const browser = await context.newCDPSession(page)
await browser.send('Performance.enable')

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

let polls = 0
page.on('response', response => polls += Number(response.url().includes('user_msg_srctype_statistics_query')))

/** Sets the clock ahead until so many polls were answered: each one begins its wait only after the answer to the last. */
async function poll(times: number) {
  for (const wanted = polls + times; polls < wanted;) await page.clock.runFor(10_000)
}

async function held() {
  await page.waitForTimeout(200)
  await browser.send('HeapProfiler.collectGarbage')
  const { metrics } = await browser.send('Performance.getMetrics')
  const value = (name: string) => metrics.find(metric => metric.name === name)!.value
  return { heap: value('JSHeapUsedSize') / 1024 ** 2, nodes: value('Nodes'), listeners: value('JSEventListeners') }
}

it('takes no more memory after two hours of polling, with twenty pages opened and closed again and again', async () => {
  // The first rounds don't count: code that loads on first use, and what the browser compiles, takes memory once.
  for (let round = 0; round < ROUNDS / 2; round++) await openAndClose()
  const before = await held()
  for (let round = 0; round < ROUNDS; round++) {
    await openAndClose()
    await poll(POLLS / ROUNDS)
  }
  // A busy machine frees the memory of the last pages a little later.
  let after = await held()
  for (let look = 0; look < 20 && after.nodes > before.nodes; look++) after = await held()
  expect(after.nodes).toBeLessThanOrEqual(before.nodes)
  expect(after.listeners).toBeLessThanOrEqual(before.listeners)
  // The browser still compiles a little, and the test's clock keeps a log. A page that isn't freed would add more than this, in each round.
  expect(after.heap - before.heap).toBeLessThan(4)
}, 300_000)
