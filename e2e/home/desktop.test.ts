/*
 * Checks the desktop: its tiles, the change between the two editions, wallpapers, memos and what
 * its dialogs do after a failed request. The tests share one client and run in order, first as
 * `creator`; the last one signs out and goes on as another user. Many steps are done in the page
 * and then compared with the service's store, which the tests can read and change directly. Tests
 * that change the edition end in the enterprise edition, where the next ones start.
 */
import { expect, it } from 'vitest'
import { sampleUser } from '@/service/samples/people'
import { forFile, openClient } from '../support/client'
import { go, signIn } from '../support/sign-in'

const client = await forFile(openClient({ as: 'creator' }))
const { page } = client

/**
 * Looked up anew at each call, so that it shows the edition as it is after a switch.
 */
const creator = () => sampleUser(client.server.service, 'creator')
const tile = (name: string) => page.locator('.application', { hasText: name })
const tabs = () => page.getByRole('tab').allInnerTexts()

it('switches between the enterprise and the personal edition, and closes the former one\'s pages', async () => {
  await tile('资源库').first().click()
  await expect.poll(tabs).toEqual(['首页', '资源库'])
  // 资源库 stays open in its tab, so that the switch has a page to close.
  await page.getByRole('tab', { name: '首页' }).click()

  // The personal edition is stored as 1 and lacks the tile 投标小组, so the first round waits until it
  // is gone. The enterprise edition is stored as 2, and the second round waits until the tile is
  // back.
  for (const [action, edition, own] of [['切换至个人版', 1, '投标小组'], ['切换至企业版', 2, '']] as const) {
    await page.getByRole('button', { name: action }).click()
    await page.getByRole('button', { name: '确定' }).click()
    if (own) await tile(own).waitFor({ state: 'detached' })
    else await tile('投标小组').waitFor()
    expect([creator().useVersionType, await tabs()]).toEqual([edition, ['首页']])
  }
})

it('后退 leads to no page of the former edition after the user has changed it in the settings', async () => {
  // The order matters: the first round starts in the enterprise edition and ends in the personal
  // one, where the second begins. Each visits a page of the edition it leaves, to which 后退 might
  // lead.
  for (const [address, change] of [['/workbench/my-task', '切换个人版'], ['/person-workbench/home', '切换企业版']]) {
    await go(page, address)
    await page.locator('.me').getByRole('button').click()
    await page.getByRole('button', { name: change }).click()
    await page.getByRole('button', { name: '确定' }).click()
    await page.waitForURL('**/*#/desktop')
    await page.getByRole('button', { name: '后退' }).click()
    // Going back should do nothing, so there is nothing to wait for but the time a wrong step
    // would take.
    await page.waitForTimeout(300)
    expect([new URL(page.url()).hash, await tabs()]).toEqual(['#/desktop', ['首页']])
  }
})

it('the desktop stays open when its tab is clicked while another page is still loading', async () => {
  // All of this runs inside the page, because a click sent from the test could arrive after the
  // other page has loaded. The collection `tabs` is live: its length grows as soon as the new tab
  // is drawn, and the desktop's tab is clicked at once.
  await tile('收标机器人').evaluate(async (tile: HTMLElement) => {
    const tabs = document.querySelector('.tags-view')!.getElementsByClassName('el-tabs__item')
    tile.click()
    while (tabs.length < 2) await new Promise(resolve => setTimeout(resolve))
    tabs.item(0)!.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  })
  // By now the other page has had time to load, and must not have taken the desktop's place.
  await page.waitForTimeout(500)
  expect(new URL(page.url()).hash).toBe('#/desktop')
  await page.getByRole('tab', { name: '收标机器人' }).locator('.is-icon-close').click()
})

it('the desktop\'s tiles stay in their place after a visit to a page with a carousel', async () => {
  const top = async () => (await tile('备忘录').boundingBox())?.y
  const before = await top()
  await go(page, '/workbench/home')
  // Leaving before the carousel is drawn would prove nothing about its effect on the desktop.
  await page.locator('.lh-carousel').first().waitFor()
  await go(page, '/desktop')
  expect(await top()).toBe(before)
})

it('shows a chosen wallpaper at once, and also after a restart', async () => {
  const wallpaper = () => page.locator('.wallpaper').getAttribute('src')
  const before = await wallpaper()
  await page.getByRole('button', { name: '皮肤' }).click()
  await page.getByRole('button', { name: '壁纸' }).nth(2).click()
  await page.getByText('设置成功').waitFor()
  const chosen = await wallpaper()
  expect(chosen).not.toBe(before)

  const skins = page.locator('.skins')
  const scrollToEnd = async () => {
    // Each scroll to the end may load more, so it is repeated until the notice that ends the list
    // appears.
    while (await skins.getByText('我是有底线的').count() === 0) await skins.evaluate(wall => wall.scrollTo(0, wall.scrollHeight))
  }
  await scrollToEnd()
  // One wallpaper in five is shown large.
  expect([await skins.locator('li').count(), await skins.locator('.double').count()]).toEqual([32, 6])

  await page.getByRole('tab', { name: '我的收藏' }).click()
  const starred = page.locator('.collected')
  await starred.first().waitFor()
  await scrollToEnd()
  expect(await starred.count()).toBe(17)
  await starred.first().dblclick()
  // The double click may take away just one favourite, even if the next one moves under the mouse:
  // 17 become 16, not 15.
  await expect.poll(() => starred.count()).toBe(16)
  await page.reload()
  await expect.poll(wallpaper).toBe(chosen)
})

it('saves each memo when the user goes on to another or closes it', async () => {
  // Read from the store, so that it shows what was saved, while `tasks` below shows what is on the
  // screen.
  const mine = () => client.server.service.store.memos.filter(memo => memo.userId === creator().userId)
  const first = () => mine().find(memo => memo.memoTitle === '本周要办')!.memoContentList.map(item => [item.content, item.competeStatus])
  const tasks = () => page.locator('.tasks textarea').evaluateAll(fields => fields.map(field => (field as HTMLTextAreaElement).value))

  await tile('备忘录').click()
  await page.getByPlaceholder('添加备忘录').fill('联系监理')
  await page.keyboard.press('Enter')
  // The new task stands at the top, so the second button belongs to 确认保证金到账. Once completed, that
  // task moves below the open ones.
  await page.getByTitle('标为已完成').nth(1).click()
  expect(await tasks()).toEqual(['联系监理', '约设计院对图', '准备周四例会材料', '确认保证金到账', '提交资质延续申请'])
  // The store still begins with the old first task: nothing is saved while the memo stays open.
  expect(first()[0][0]).toBe('确认保证金到账')

  await page.getByRole('button', { name: '开标前检查' }).click()
  await expect.poll(first).toContainEqual(['确认保证金到账', 1])
  // The former memo stays open until it is saved.
  await expect.poll(() => page.getByLabel('标题').inputValue()).toBe('开标前检查')
  await page.getByLabel('标题').fill('开标前')
  await page.getByPlaceholder('添加备忘录').fill('备好印章')
  // Pressing the mouse takes the focus from the field, which adds 备好印章 at the top and shifts the
  // list while the button is held for 100 ms. The new task must not be the one that gets
  // completed, so it has to stay on top.
  await page.getByTitle('标为已完成').first().click({ delay: 100 })
  await expect.poll(tasks).toEqual(['备好印章', '授权委托书签字盖章', '备用电脑', '加密锁电量与证书有效期', '打印投标函'])
  await page.getByPlaceholder('添加备忘录').fill('带上原件')
  // Neither Enter nor a click has added this task. Closing the memos has to save it all the same.
  await page.keyboard.press('Escape')
  await expect.poll(() => mine().find(memo => memo.memoTitle === '开标前')?.memoContentList[0].content).toBe('带上原件')

  // Another memo is changed at another computer.
  const { transaction, store } = client.server.service
  transaction(() => store.memos.patch(mine().find(memo => memo.memoTitle === '本周要办')!.memoId, { memoTitle: '下月要办' }))
  const count = mine().length
  await tile('备忘录').click()
  // The new title shows only if the memos are loaded again at each opening.
  await page.getByRole('button', { name: '下月要办' }).waitFor()
  await page.getByRole('button', { name: '创建' }).click()
  await expect.poll(() => page.getByLabel('标题').evaluate(title => title === document.activeElement)).toBe(true)
  await page.keyboard.type('下周要办')
  await page.getByRole('button', { name: '下周要办' }).hover()
  await page.locator('li', { hasText: '下周要办' }).getByTitle('删除').click()
  await page.getByRole('button', { name: '下周要办' }).waitFor({ state: 'detached' })
  // The memo that was created has been deleted again, so the count is the one from before.
  expect(mine()).toHaveLength(count)
  await page.keyboard.press('Escape')
})

it.each([
  ['**/skin/list', () => page.getByRole('button', { name: '皮肤' }), '.skins li img'],
  ['**/memo/list', () => tile('备忘录'), '.memo'],
  ['**/do_cms_association_list', () => tile('鹿禾社群'), '.community'],
])('loads again at the next opening what has failed to load: %s', async (path, opener, content) => {
  // After a reload nothing loaded by earlier tests is left in the page, so the dialog has to ask
  // and meets the failure.
  await page.reload()
  await page.route(path, route => route.abort())
  await opener().click()
  await page.locator('.el-dialog').getByText('网络开小差').waitFor()
  await page.keyboard.press('Escape')
  // The failed dialog has to be gone first, or its content could be taken for that of the next
  // opening.
  await expect.poll(() => page.locator('.el-dialog:visible').count()).toBe(0)
  await page.unroute(path)
  await opener().click()
  await page.locator(content).first().waitFor()
  await page.keyboard.press('Escape')
})

it('tells a user whose company\'s certification has to be supplemented, and leads there', async () => {
  const guide = page.getByRole('heading', { name: '补充认证信息' })
  await page.getByTitle('个人设置').click()
  await page.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  const { service } = client.server
  // The edition is set before signing in, so that the user arrives in the enterprise edition,
  // where the guide opens by itself.
  service.transaction(() => service.store.users.patch(sampleUser(service, 'supplement').userId, { useVersionType: 2 }))
  await signIn(page, 'supplement')
  await guide.waitFor()
  await page.keyboard.press('Escape')
  await page.getByTitle('关闭').last().click()
  await guide.waitFor({ state: 'detached' })
  await go(page, '/download')
  // The guide was closed before, and this address has to open it again. The visit to the downloads
  // makes it a real change of page.
  await go(page, '/desktop?type=des')
  await guide.waitFor()
})
