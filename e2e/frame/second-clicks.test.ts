/*
 * Checks how the client takes clicks and key presses that follow each other quickly. An action
 * runs once, but selecting a word, turning pages and going back obey each click, and a held Enter
 * counts as one press. The tests share one page and change the service's data, so their order
 * matters: the second works on the memos that the last row of the first table has opened. Raw
 * mouse and key events are used where a press must be split or repeated.
 */
import type { Locator } from 'playwright-core'
import { expect, it } from 'vitest'
import { holdNext } from '../support/answers'
import { clickQuickly } from '../support/clicks'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'creator' }))
const { page, server: { service } } = client

const button = (name: string) => page.getByRole('button', { name, exact: true })
const picker = page.getByRole('dialog', { name: '选择人员' })
const memo = page.locator('.tasks textarea')

async function openPicker() {
  await button('编辑小组').first().click()
  await button('添加成员').click()
  // Three are chosen, so that after one is removed another becomes the first, and a further click
  // could remove it too.
  for (const name of ['林若澄', '吴清和', '许望舒']) await picker.getByRole('checkbox', { name }).setChecked(true, { force: true })
}

// The last function gives a number that one action changes by exactly one. The locators can be
// built before their page is open, since they look for the element only when used.
it.each<[string, string, () => Promise<void>, Locator, () => unknown]>([
  ['同意加入', '/team/member-joining-approval/waitingApproval', async () => {}, button('同意加入').first(), () => service.store.joinRequests.filter(({ stepStatus }) => stepStatus === 1).length],
  ['编辑', '/workbench/enterprise-info', async () => {}, button('编辑'), () => button('取消').count()],
  ['移除', '/workbench/bidGroup', openPicker, picker.getByTitle('移除').first(), () => picker.getByTitle('移除').count()],
  ['展开导航', '/workbench/home', () => button('收起导航').click(), page.getByTitle('展开导航'), () => button('收起导航').count()],
  ['删除', '/desktop', () => button('备忘录').click(), page.locator('.tasks').getByTitle('删除').first(), () => memo.count()],
])('acts only once when a button is clicked four times quickly: %s', async (_, address, open, target, figure) => {
  await go(page, address)
  await open()
  await target.waitFor()
  const before = Number(await figure())
  await clickQuickly(target, 4)
  // The difference counts in both directions: a request that is accepted lowers its number, while
  // 取消 goes from 0 to 1. A switch that obeyed all four clicks would end at 0.
  expect(Math.abs(Number(await figure()) - before)).toBe(1)
})

it('acts at every quick click where a user means it: to select a word, turn pages and go back', async () => {
  // Gives an empty text if there is only a caret and nothing is selected.
  const marked = () => memo.first().evaluate((field: HTMLTextAreaElement) => field.value.slice(field.selectionStart, field.selectionEnd))
  await clickQuickly(memo.first().locator('xpath=ancestor::li'))
  expect(await marked()).not.toBe('')
  await page.keyboard.press('Escape')
  await go(page, '/team/operationLog')
  await clickQuickly(page.locator('.btn-next'))
  // Two clicks lead from page 1 to 3. If the second were dropped, it would stay at 2.
  await expect.poll(() => page.locator('.el-pager .is-active').textContent()).toBe('3')
  await go(page, '/workbench/home')
  // The history ends with the desktop, the log and this page, so two steps back reach the desktop.
  await clickQuickly(button('后退'))
  await page.waitForURL(/desktop/)
})

// The last number is how many are left open after Escape: the menu stays, the list closes.
it.each([
  ['/workbench/home', '.el-sub-menu__title', '.el-sub-menu.is-opened', 1],
  ['/team/operationLog', '.el-pagination .el-select__wrapper', '.el-select-dropdown:visible', 0],
])('a menu or list that a double click opens stays open, with the focus in it: %s', async (address, opener, opened, afterEscape) => {
  await go(page, address)
  await clickQuickly(page.locator(opener).first())
  // Leaves time for the second click to close it again. The count is read once, so an earlier look
  // could miss that.
  await page.waitForTimeout(300)
  expect(await page.locator(opened).count()).toBe(1)
  await page.keyboard.press('Escape')
  await expect.poll(() => page.locator(opened).count()).toBe(afterEscape)
})

it('acts on a click in a carousel right after several quick clicks elsewhere', async () => {
  await go(page, '/team/member-joining-approval/waitingApproval')
  // The click in the carousel comes soon after these and must not be taken for one more of the
  // series.
  await clickQuickly(button('同意加入').first())
  await go(page, '/workbench/home')
  await page.locator('.swiper-slide').getByRole('button', { name: '收标机器人' }).click()
  await page.waitForURL(/collect-robot/)
})

it('acts on the second click of a double click if the first one met a disabled button or a loading list', async () => {
  // Sends one press with its number in the series. Thus a double click can be split, with the held
  // answer released between its halves.
  const press = async (clickCount: number) => {
    await page.mouse.down({ clickCount })
    await page.mouse.up({ clickCount })
  }
  await go(page, '/workbench/enterprise-info')
  // Ordered before the reload, so that the button stays disabled until the answer is let go.
  const come = await holdNext(client, '/lh-bidctr/uws/bs_inf/enterprise_inf_mgr/ent_info_get')
  await page.reload()
  await expect.poll(() => button('编辑').isDisabled()).toBe(true)
  await button('编辑').hover({ force: true })
  await press(1)
  await come()
  await expect.poll(() => button('编辑').isEnabled()).toBe(true)
  await press(2)
  await button('取消').waitFor()
  await button('取消').click()

  await go(page, '/workbench/allBiddingProjects')
  const open = button('查看项目').first()
  await open.waitFor()
  // Waits until the veil of the first loading has faded out.
  await page.locator('.el-loading-mask').waitFor({ state: 'detached' })
  const listed = await holdNext(client, '/lh-bidctr/uws/proj/bidflow/project_inf/all')
  await button('重置').click()
  await page.locator('.el-loading-mask').waitFor()
  // Forced, since the veil lies over the button and a normal hover would wait until it is gone.
  await open.hover({ force: true })
  await press(1)
  await listed()
  await page.locator('.el-loading-mask').waitFor({ state: 'detached' })
  // The first press hit the veil and did nothing, so this one has to open the project although it
  // is numbered as the second.
  await press(2)
  await page.waitForURL(/instId/)
})

it.each([['/workbench/allBiddingProjects', 'td a.name'], ['/national-bid/index', '.bid-card dd']])('lets a name be selected by a double click without opening its page: %s', async (address, name) => {
  await go(page, address)
  // The text is marked by dragging from 2 to 60 pixels within the name, which ends in a click on
  // the link as well.
  await page.locator(name).first().hover({ position: { x: 2, y: 8 } })
  await page.mouse.down()
  await page.locator(name).first().hover({ position: { x: 60, y: 8 } })
  await page.mouse.up()
  expect(await page.evaluate(() => String(getSelection()))).not.toBe('')
  // An opening that comes with a delay would show by now.
  await page.waitForTimeout(300)
  expect(page.url()).toContain(address)
  await page.locator(name).first().click()
  await page.waitForURL(url => !url.hash.startsWith(`#${address}`))
})

it.each([
  ['/workbench/home', '.foot a span'],
  ['/headlines/index', '.news-item img'],
  ['/national-bid/index', '.bid-card .tender'],
])('follows a link though the mouse moves a little during the click: %s', async (address, target) => {
  await go(page, address)
  await page.locator(target).first().hover()
  const { x, y, height } = (await page.locator(target).first().boundingBox())!
  // Presses 2 pixels above the lower edge and lets go 2 pixels below it: with the edge at 100,
  // from 98 to 102. The button is released outside the target, so the browser doesn't send the
  // click to the target itself.
  await page.mouse.move(x + 5, y + height - 2)
  await page.mouse.down()
  await page.mouse.move(x + 8, y + height + 2, { steps: 4 })
  await page.mouse.up()
  await page.waitForURL(url => !url.hash.startsWith(`#${address}`))
})

it('holding Enter opens a question but doesn\'t answer it; only a new press does', async () => {
  await go(page, '/workbench/bidGroup')
  const groups = page.locator('tbody tr')
  const remove = button('删除').first()
  await remove.waitFor()
  const before = await groups.count()
  await remove.focus()
  // Further downs without an up are marked as repeats, as when a key is held. The first one opens
  // the question.
  for (let times = 0; times < 4; times++) await page.keyboard.down('Enter')
  const question = page.locator('.work-confirm')
  await question.locator('button:focus').waitFor()
  // The key is still held while the focus is on a button of the question. Neither these repeats
  // nor the release may answer it.
  for (let times = 0; times < 4; times++) await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  await page.waitForTimeout(300)
  expect([await question.isVisible(), await groups.count()]).toEqual([true, before])
  await page.keyboard.press('Enter')
  await expect.poll(() => groups.count()).toBe(before - 1)
})

it('presses a button only once while Enter is held down', async () => {
  await go(page, '/workbench/allBiddingProjects')
  const next = button('下一页')
  await expect.poll(() => next.isEnabled()).toBe(true)
  await next.focus()
  // If the repeats counted, four of them would lead from page 1 to 5 instead of 2.
  for (let times = 0; times < 4; times++) await page.keyboard.down('Enter')
  await page.keyboard.up('Enter')
  expect(await page.getByRole('spinbutton').inputValue()).toBe('2')
})

it('opens a list of provinces and cities at the first click after it was closed by Escape', async () => {
  await go(page, '/workbench/index/create-bidding-project')
  const city = page.locator('.el-cascader')
  const province = page.getByRole('menuitem', { name: '浙江省' })
  await city.click()
  await province.click()
  await page.keyboard.press('Escape')
  // Without this wait the last line could be met by the list that is still closing.
  await province.waitFor({ state: 'hidden' })
  await city.click()
  await province.waitFor()
})
