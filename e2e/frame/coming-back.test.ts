/*
 * Checks what the client does when its user has been idle and comes back: open pages take in what
 * changed at the service, while typed text, ticks, scroll positions and open media stay as they
 * were. The tests share one page and one service, so each meets what the former ones left behind.
 * A test changes the service's records directly, lets time pass with `sleep` or `leave`, and then
 * looks at the page or at `asked`, the paths requested since the pause began. The last test leaves
 * the client locked, so it has to stay last.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { actorOn } from '@/service/projects/flow/actor'
import { tell } from '@/service/projects/flow/journal'
import { mainCompany, sampleUser } from '@/service/samples/people'
import { holdNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { write } from '../support/documents'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

/** The test sets the page's clock ahead, but not the service's, so the sign-in has to last longer. */
const client = await forFile(openClient({ as: 'creator', clock: true, settings: { accessTokenLife: 48 * 3_600_000 } }))
const { page, server: { service } } = client
await takeTime(page)

/**
 * Holds the paths that `page` asks for, not those of a second client opened beside it. Since
 * `sleep` empties it, a check covers only what came after the latest pause.
 */
const asked: string[] = []
page.on('request', request => asked.push(new URL(request.url()).pathname))
const COMPANIES = '**/bind/detail'

/** Starts the client anew at noon: if the test set the clock ahead past midnight, the lists would load by themselves. */
async function takeTime(on: Page) {
  // Hour 36 rolls over to noon of the next day, so the page's clock never jumps back. That is at
  // most about 36 hours ahead of the real time. The twelve hours left until midnight have room for
  // 72 pauses of ten minutes and just fit into the 48 hours of the sign-in.
  await on.clock.setSystemTime(new Date().setHours(36, 0, 0, 0))
  await on.reload()
  await on.getByRole('tab', { name: '首页' }).waitFor()
}

/** The user moves nothing for ten minutes. The client may notice the last movement a second late, so that is waited for first. */
async function sleep(on: Page = page) {
  await on.clock.runFor(1000)
  // Setting the time fires no timers, unlike `runFor`: the client finds ten minutes gone at once.
  // The present time is read in the page, because the clock of the test process is far behind it.
  await on.clock.setSystemTime(await on.evaluate(() => Date.now() + 600_000))
  // Emptied in place, since the listener above goes on adding to this same array.
  asked.length = 0
}

/** The user stays away until the client has brought itself up to date. */
async function leave(on: Page = page) {
  // The wait begins before the pause, or an early answer could be missed.
  const learnt = on.waitForResponse(COMPANIES)
  await sleep(on)
  // Now the timers do run, so the client asks by itself, without any movement of the mouse.
  await on.clock.runFor(10_000)
  // A response counts as received with its headers. Waiting for its end makes sure that the client
  // can read the whole body.
  await (await learnt).finished()
}

/** Hands the user a bid like one that they have already. It comes on top of the others. */
function handOver(projName: string, who: 'creator' | 'alone' = 'creator') {
  const [task] = tasksOf(service, who, 50)
  // The steps are copied too, so that the new start time doesn't reach the task that served as the
  // model.
  const steps = task.steps.map(step => ({ ...step, startTime: service.clock.text() }))
  service.transaction(() => service.store.projects.put({ ...task, projName, instId: service.nextId(), steps }))
}

it('updates the open page while its user is away from the computer, and keeps what was typed there', async () => {
  const word = page.getByRole('textbox').first()
  const names = page.locator('.vmo-table .name')
  // Only the beginning of the label is matched, because the rest changes with the number of tasks,
  // and that change is what the test waits for.
  const waiting = page.getByRole('tab', { name: /^未完成/ })
  await go(page, '/workbench/my-task')
  await names.first().waitFor()
  // The text is typed but no search is started, so an update that reset the form would wipe it
  // out.
  await word.fill('还没查询')
  const before = await waiting.textContent()
  handOver('刚移交的工程')
  await leave()
  await expect.poll(() => waiting.textContent()).not.toBe(before)
  expect(await word.inputValue()).toBe('还没查询')

  const tasks = page.locator('.my-task .growing-list')
  const shown = tasks.getByRole('heading')
  // Gives the distance from the top of the window in whole pixels, so that fractions from the
  // layout don't fail the comparison.
  const placeOf = (name: string) => tasks.getByRole('heading', { name }).first().evaluate(task => Math.round(task.getBoundingClientRect().top))
  await go(page, '/workbench/home')
  await expect.poll(() => shown.count()).toBe(10)
  // The list starts with ten tasks and loads more when its end is reached. The update therefore
  // has to cope with a list that has already grown.
  await tasks.evaluate(list => list.scrollTo(0, list.scrollHeight))
  await expect.poll(() => shown.count()).toBeGreaterThan(10)
  const name = await shown.nth(7).getAttribute('title') ?? ''
  // The list is left scrolled part of the way, with tasks above the window. A new one on top would
  // push the eighth task down unless the client corrected the scroll position.
  await tasks.evaluate(list => list.scrollTo(0, 500))
  const place = await placeOf(name)
  handOver('又移交的工程')
  await leave()
  // It is enough that the task is in the list, since it lies above the part in view.
  await tasks.getByText('又移交的工程').waitFor({ state: 'attached' })
  expect(await placeOf(name)).toBe(place)

  const templates = page.locator('.template-wall li')
  await go(page, '/resource/enterprise/index')
  await templates.first().waitFor()
  await page.getByPlaceholder('请输入内容').fill('还没搜索')
  const updated = page.waitForResponse('**/tplt_query')
  await leave()
  await (await updated).finished()
  // The search text was never sent, so the update must not leave the list empty because of it.
  expect(await templates.count()).toBeGreaterThan(0)

  const [project] = tasksOf(service, 'creator', 20)
  const comment = page.getByPlaceholder('请输入留言')
  await go(page, `/workbench/page/analyze-bidding-projects-page?instId=${project.instId}&type=edit&pageCode=20`)
  await comment.fill('还没发送')
  // Another member of the company leaves the message, while the user's own comment is still unsent
  // in the field on the same page.
  service.transaction(() => tell(service, actorOn(service, project, sampleUser(service, 'administrator').userId)!, project, 20, '发表了留言', '请尽快分析'))
  await leave()
  await page.getByText('请尽快分析').waitFor()
  expect(await comment.inputValue()).toBe('还没发送')
})

// Covers two ways in which a press can meet a changing list. In the first the list moves between
// press and release, so that no task may open. In the second the press itself ends the pause, and
// the list has to wait until the button is up again.
it('opens only the task that was clicked, though new tasks move the list at that moment', async () => {
  const TASKS = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/task/list'
  const rows = page.locator('.vmo-table tbody tr')
  const aimAtFirst = () => rows.first().getByRole('button').last().hover()
  handOver('按下的工程')
  await go(page, '/workbench/my-task')
  await rows.getByText('按下的工程').waitFor()

  // The list changes while the mouse button is held down.
  handOver('压住时移交的工程')
  // Holds back the list's answer until `release`, so that the test decides at which moment the
  // rows move.
  const release = await holdNext(client, TASKS)
  const asking = page.waitForRequest(`**${TASKS}`)
  await sleep()
  // This movement brings the user back and makes the client ask for the list. Only when the
  // request is out does the test aim and press.
  await page.mouse.move(100, 5)
  await asking
  await aimAtFirst()
  await page.mouse.down()
  await release()
  await rows.getByText('压住时移交的工程').waitFor()
  await page.mouse.up()
  // Gives a page opened by mistake the time to show up, or the check of the address would pass too
  // early.
  await page.waitForTimeout(1000)
  expect(page.url()).toContain('/workbench/my-task')

  // The user returns with the press itself. The client has just asked for changes, and won't do so by itself for the next seconds.
  await leave()
  // At this moment the first row is the task handed over during the press. The next one exists
  // only at the service until the list is loaded again.
  await aimAtFirst()
  handOver('移交在先的工程')
  await sleep()
  const learnt = page.waitForResponse(COMPANIES)
  await page.mouse.down()
  await (await learnt).finished()
  await page.waitForTimeout(300)
  // The client has asked for the companies, but must not load the tasks while the button is down:
  // the new task would slip under the pointer.
  expect(asked).not.toContain(TASKS)
  await page.mouse.up()
  await page.getByRole('heading', { name: '压住时移交的工程' }).waitFor()
})

it('shows changes to the company\'s people and groups when the user is back at the computer, and keeps the ticks', async () => {
  const { entId } = mainCompany(service)
  const { store } = service
  const member = store.members.find(each => each.entId === entId && each.userId === sampleUser(service, 'creator').userId)!
  const group = store.bidGroups.find(each => each.entId === entId)!
  // Renames all requests of the company, so the test needn't know which of them either approval
  // list shows.
  const renameApplicants = (realName: string) => store.joinRequests.filter(each => each.entId === entId).forEach(({ applyId }) => store.joinRequests.patch(applyId, { realName }))
  const rename = (realName: string) => store.members.patch(member.entUserId, { realName })
  const lists: [address: string, change: (name: string) => unknown][] = [
    ['/team/member-joining-approval/waitingApproval', renameApplicants],
    ['/team/member-joining-approval/joiningTeam', renameApplicants],
    ['/team/org/employee', rename],
    ['/team/roles-permissions/achieve', rename],
    ['/workbench/bidGroup', groupName => store.bidGroups.patch(group.groupId, { groupName })],
  ]
  // The position in the list makes each name different, from 改名0 to 改名4, so a name left over from
  // a former page can't end the wait.
  for (const [place, [address, change]] of lists.entries()) {
    await go(page, address)
    const rows = page.locator('.el-table__body tr').filter({ visible: true })
    await rows.first().waitFor()
    const tick = rows.last().locator('.el-checkbox')
    // Lists without boxes to tick skip this step and the check below.
    if (await tick.count()) await tick.click()
    service.transaction(() => change(`改名${place}`))
    await leave()
    await rows.getByText(`改名${place}`).first().waitFor()
    if (await tick.count()) expect(await rows.locator('input:checked').count()).toBe(1)
  }
})

// The reviewer has step 30 open while another member submits step 20 again. The update is loaded
// during the absence, but the message has to wait for the first movement of the mouse.
it('tells a reviewer who comes back to the computer that the estimate under review has changed', async () => {
  const [project] = tasksOf(service, 'creator', 30)
  await go(page, `/workbench/page/enter-calculation-audi-page?instId=${project.instId}&type=watch&pageCode=30`)
  await page.getByRole('button', { name: '同意审核' }).waitFor()
  service.transaction(() => tell(service, actorOn(service, project, sampleUser(service, 'administrator').userId)!, project, 20, '提交了成本测算'))
  const updated = page.waitForResponse('**/cost/calc/detail')
  await leave()
  await (await updated).finished()
  // A message that came now would be gone before the user is back.
  for (let second = 0; second < 5; second++) await page.clock.runFor(1000)
  await page.mouse.move(Math.random() * 100, 5)
  await page.getByText('内容已更新，请重新审核').waitFor()
})

it('saves an open memo as soon as the user leaves the window, and shows what the user has written on another device', async () => {
  // Looks the memo up at each call, so that `stored` shows what has been saved in the meantime.
  const memo = () => service.store.memos.find(({ memoTitle }) => memoTitle.startsWith('本周要办'))!
  const stored = () => memo().memoContentList.map(({ content }) => content)
  const shown = () => page.locator('.tasks textarea').evaluateAll(fields => fields.map(field => (field as HTMLTextAreaElement).value))
  const line = page.getByPlaceholder('添加备忘录')
  await go(page, '/desktop')
  await page.locator('.application', { hasText: '备忘录' }).click()
  await line.fill('联系监理')
  await line.press('Enter')
  const saved = page.waitForResponse('**/memo/save')
  // The page never really loses the focus in the test, so the event is sent to its window by hand.
  await page.evaluate(() => dispatchEvent(new FocusEvent('blur')))
  await (await saved).finished()
  expect(stored()).toContain('联系监理')

  const { memoId, memoContentList } = memo()
  // Stands for the other device: a line is put in front at the service, while the page still shows
  // the former list.
  service.transaction(() => service.store.memos.patch(memoId, { memoContentList: [{ id: 99, content: '在家里写的', competeStatus: 2 }, ...memoContentList] }))
  // The last line is changed here before the client has learnt of the new one, so both changes
  // have to end up in the same memo.
  await page.locator('.tasks textarea').last().press('End')
  await page.keyboard.type('，在办公室改的')
  await line.fill('还没写')
  // Puts the caret between 没 and 写. If field and caret survive the update, the 完 typed later lands
  // there and gives 还没完写.
  await line.press('ArrowLeft')
  await leave()
  await expect.poll(shown).toContain('在家里写的')
  await expect.poll(stored).toEqual(await shown())
  expect(stored().at(-1)).toContain('在办公室改的')
  await page.keyboard.type('完')
  expect(await line.inputValue()).toBe('还没完写')
  await page.keyboard.press('Escape')
})

it('reloads no open document, film or article when its user is back at the computer', async () => {
  const [written] = tasksOf(service, 'creator', 50)
  const [reviewed] = tasksOf(service, 'creator', 60)
  const productOf = (prodType: number) => service.store.products.find(product => product.rootId === 1000 && product.prodType === prodType)!.prodId
  const text = service.store.products.find(({ rootId, prodType }) => rootId !== 1000 && prodType === 0)!.prodId
  const pages: [address: string, part: string, prepare?: () => Promise<unknown>][] = [
    [`/workbench/page/edit-bidding-documents-page?instId=${written.instId}&type=edit&pageCode=50`, '#EditBiddingDocumentsPage', async () => {
      await page.getByRole('button', { name: '编辑', exact: true }).click()
      await write(page, '写到一半')
    }],
    [`/workbench/page/enter-bid-review-page?instId=${reviewed.instId}&type=watch&pageCode=60`, '#EnterBidReviewPage'],
    [`/resource/architecture-courses/video?prodId=${productOf(2)}`, 'video'],
    [`/resource/resource-details/index?prodId=${text}`, 'h1'],
    [`/headlines/detail?id=${service.store.headlines.find(({ takenDown }) => !takenDown)!.infoId}`, 'h1'],
  ]
  for (const [address, part, prepare] of pages) {
    await go(page, address)
    // Only the bidding document needs this: it is opened for editing and left half written, so a
    // reload would cost the user text.
    await prepare?.()
    const before = await page.locator(part).elementHandle()
    await leave()
    await page.waitForTimeout(300)
    // The companies may be asked for, since `bind/detail` doesn't match the pattern. The contents
    // of documents, products and articles may not.
    expect(asked.filter(path => /onlyoffice|prod.*detail|news_info_detail/.test(path))).toEqual([])
    // Compares the element itself, not its looks: a page built anew would hold a different element
    // under the same selector.
    expect(await before!.evaluate((part, selector) => part === document.querySelector(selector), part)).toBe(true)
  }
})

it('keeps trying to update a page until there is a network again, in both editions', async () => {
  for (const [who, address, list] of [['creator', '/workbench/my-task', '.vmo-table'], ['alone', '/person-workbench/home', '.my-task']] as const) {
    const own = who === 'creator' ? page : await openBeside(client, who, true)
    // The first page was set to noon at the start. A page opened beside it has a clock of its own.
    if (own !== page) await takeTime(own)
    await go(own, address)
    await own.locator(list).getByRole('button').first().waitFor()
    handOver('断网时移交的工程', who)
    await own.context().setOffline(true)
    const failed = own.waitForEvent('requestfailed', request => request.url().endsWith('/bind/detail'))
    await sleep(own)
    await own.clock.runFor(10_000)
    await failed
    await own.waitForTimeout(300)
    // The failed attempt was the client's own, so no error may be shown for it.
    expect(await own.locator('.el-message').count()).toBe(0)
    await own.context().setOffline(false)
    // Nobody moves the mouse here: the next attempt has to come from the client's timer alone.
    await own.clock.runFor(10_000)
    await own.locator(list).getByText('断网时移交的工程').waitFor()
  }
})

it('loads nothing while the client is locked', async () => {
  await page.getByTitle('锁定').click()
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await page.waitForURL(/#\/lock$/)
  await sleep()
  // A whole minute of timers and then a movement, either of which would start an update in an
  // unlocked client.
  await page.clock.runFor(60_000)
  await page.mouse.move(100, 5)
  await page.waitForTimeout(300)
  expect(asked).toEqual([])
})
