import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { actorOn } from '@/service/projects/flow/actor'
import { tell } from '@/service/projects/flow/journal'
import { sampleUser } from '@/service/samples/people'
import { holdNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { write } from '../support/documents'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

/** The page's clock leaps without the service's. */
const client = await forFile(openClient({ as: 'creator', settings: { accessTokenLife: 48 * 3_600_000 } }))
const { page, server: { service } } = client
// From noon on: at midnight the lists load by themselves.
await page.clock.install({ time: new Date().setHours(36, 0, 0, 0) })

const asked: string[] = []
page.on('request', request => asked.push(new URL(request.url()).pathname))
const COMPANIES = '**/bind/detail'

/** Ten minutes without a movement. The last one may be noticed up to a second late. */
async function sleep(on: Page = page) {
  await on.clock.runFor(1000)
  await on.clock.setSystemTime(await on.evaluate(() => Date.now() + 600_000))
  asked.length = 0
}

async function rest(on: Page = page) {
  await on.mouse.move(400, 5)
  await sleep(on)
}
const move = (on: Page = page) => on.mouse.move(Math.random() * 100, 5)

/** A bid like one that is there already comes on top of the others. */
function handOver(projName: string, who: 'creator' | 'alone' = 'creator') {
  const [task] = tasksOf(service, who, 50)
  service.transaction(() => service.store.projects.put({ ...task, projName, instId: service.nextId(), createTime: service.clock.text() }))
}

it('shows what has come since the last movement, and leaves what was done there', async () => {
  const word = page.getByRole('textbox').first()
  const names = page.locator('.vmo-table .name')
  const waiting = page.getByRole('tab', { name: /^未完成/ })
  await go(page, '/workbench/my-task')
  await names.first().waitFor()
  await word.fill('还没查询')
  const before = await waiting.textContent()
  handOver('刚移交的工程')
  await rest()
  await move()
  await expect.poll(() => waiting.textContent()).not.toBe(before)
  expect(await word.inputValue()).toBe('还没查询')

  const tasks = page.locator('.my-task .growing-list')
  const shown = tasks.getByRole('heading')
  const placeOf = (name: string) => tasks.getByRole('heading', { name }).first().evaluate(task => Math.round(task.getBoundingClientRect().top))
  await go(page, '/workbench/home')
  await expect.poll(() => shown.count()).toBe(10)
  await tasks.evaluate(list => list.scrollTo(0, list.scrollHeight))
  await expect.poll(() => shown.count()).toBeGreaterThan(10)
  const name = await shown.nth(7).getAttribute('title') ?? ''
  await tasks.evaluate(list => list.scrollTo(0, 500))
  const place = await placeOf(name)
  handOver('又移交的工程')
  await rest()
  await move()
  await tasks.getByText('又移交的工程').waitFor({ state: 'attached' })
  expect(await placeOf(name)).toBe(place)

  const templates = page.locator('.template-wall li')
  await go(page, '/resource/enterprise/index')
  await templates.first().waitFor()
  await page.getByPlaceholder('请输入内容').fill('还没搜索')
  await rest()
  const updated = page.waitForResponse('**/tplt_query')
  await move()
  await (await updated).finished()
  expect(await templates.count()).toBeGreaterThan(0)

  const [project] = tasksOf(service, 'creator', 20)
  const comment = page.getByPlaceholder('请输入留言')
  await go(page, `/workbench/page/analyze-bidding-projects-page?instId=${project.instId}&type=edit&pageCode=20`)
  await comment.fill('还没发送')
  service.transaction(() => tell(service, actorOn(service, project, sampleUser(service, 'administrator').userId)!, project, 20, '发表了留言', '请尽快分析'))
  await rest()
  await move()
  await page.getByText('请尽快分析').waitFor()
  expect(await comment.inputValue()).toBe('还没发送')
})

it('opens the task that was pressed and no other, whatever has come on top of it', async () => {
  const TASKS = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/task/list'
  const rows = page.locator('.vmo-table tbody tr')
  const aimAtFirst = () => rows.first().getByRole('button').last().hover()
  handOver('按下的工程')
  await go(page, '/workbench/my-task')
  await rows.getByText('按下的工程').waitFor()

  // The answer comes under the press.
  handOver('压住时移交的工程')
  const release = await holdNext(client, TASKS)
  await rest()
  const asking = page.waitForRequest(`**${TASKS}`)
  await move()
  await asking
  await aimAtFirst()
  await page.mouse.down()
  await release()
  await rows.getByText('压住时移交的工程').waitFor()
  await page.mouse.up()
  await page.waitForTimeout(1000)
  expect(page.url()).toContain('/workbench/my-task')

  // The first movement is the press itself.
  await aimAtFirst()
  handOver('移交在先的工程')
  await sleep()
  const learnt = page.waitForResponse(COMPANIES)
  await page.mouse.down()
  await (await learnt).finished()
  await page.waitForTimeout(300)
  expect(asked).not.toContain(TASKS)
  await page.mouse.up()
  await page.getByRole('heading', { name: '压住时移交的工程' }).waitFor()
})

it('opens no document anew that is written or reviewed, and lets a film play on', async () => {
  const [written] = tasksOf(service, 'creator', 50)
  const [reviewed] = tasksOf(service, 'creator', 60)
  const { prodId } = service.store.products.find(({ rootId, prodType }) => rootId === 1000 && prodType === 2)!
  const pages: [address: string, part: string, prepare?: () => Promise<unknown>][] = [
    [`/workbench/page/edit-bidding-documents-page?instId=${written.instId}&type=edit&pageCode=50`, '#EditBiddingDocumentsPage', async () => {
      await page.getByRole('button', { name: '编辑', exact: true }).click()
      await write(page, '写到一半')
    }],
    [`/workbench/page/enter-bid-review-page?instId=${reviewed.instId}&type=watch&pageCode=60`, '#EnterBidReviewPage'],
    [`/resource/architecture-courses/video?prodId=${prodId}`, 'video'],
  ]
  for (const [address, part, prepare] of pages) {
    await go(page, address)
    await prepare?.()
    const before = await page.locator(part).elementHandle()
    await rest()
    const learnt = page.waitForResponse(COMPANIES)
    await move()
    await (await learnt).finished()
    await page.waitForTimeout(300)
    expect(asked.filter(path => /onlyoffice|resource\/detail/.test(path))).toEqual([])
    expect(await before!.evaluate((part, selector) => part === document.querySelector(selector), part)).toBe(true)
  }
})

it('asks only once there is a network, in the personal edition, too', async () => {
  for (const [who, address, list] of [['creator', '/workbench/my-task', '.vmo-table'], ['alone', '/person-workbench/home', '.my-task']] as const) {
    const own = who === 'creator' ? page : await openBeside(client, who)
    if (own !== page) await own.clock.install()
    await go(own, address)
    await own.locator(list).getByRole('button').first().waitFor()
    await rest(own)
    handOver('断网时移交的工程', who)
    await own.context().setOffline(true)
    const failed = own.waitForEvent('requestfailed')
    await move(own)
    expect((await failed).url()).toContain('/bind/detail')
    await own.waitForTimeout(300)
    expect(await own.locator('.el-message').count()).toBe(0)
    await own.context().setOffline(false)
    await own.clock.runFor(1000)
    await move(own)
    await own.locator(list).getByText('断网时移交的工程').waitFor()
  }
})
