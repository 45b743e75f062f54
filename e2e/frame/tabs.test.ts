/*
 * Checks the tab bar, the keyboard focus, the side menu and the window's buttons in a running
 * client. The tests share one page signed in as `creator` and run in order, because some build on
 * what the former ones leave: twenty tabs after the first, nineteen after the second, which ends
 * on the downloads page that the third one refreshes. The smaller window of the second test stays
 * as well. The three tests about typing and focus close the forms and documents they open, so that
 * no unsaved edits disturb those after them.
 */
import type { Locator } from 'playwright-core'
import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { sheetOf, write } from '../support/documents'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

const { page, server: { service } } = await forFile(openClient({ as: 'creator' }))

/**
 * With the desktop and the downloads, these 24 addresses come to more than twenty pages, so the
 * oldest have to go. `/workbench/home` is the first, and the test expects its tab to be closed.
 */
const pages = [
  '/workbench/home', '/workbench/bidding-project/collected', '/workbench/bidding-project/analysis', '/workbench/bidding-project/cost-estimation',
  '/workbench/bidding-project/bid-decisions', '/workbench/bidding-project/edit-bid-documents', '/workbench/bidding-project/bid-review',
  '/workbench/bidding-project/submit-bids', '/workbench/bidding-project/bid-open', '/workbench/my-task', '/workbench/recycle-bin', '/workbench/bidGroup',
  '/workbench/archivedProjects', '/team/org/employee', '/team/org/dept', '/team/roles-permissions/achieve', '/team/roles-permissions/workbenchRole',
  '/team/setting', '/team/operationLog', '/footprint', '/collection', '/headlines/index', '/resource/home/index', '/national-bid/index',
]
const tabs = () => page.locator('.tags-view').getByRole('tab')
/**
 * `hasText` also matches a part of a title: `tab('首页')` would find 工作台首页 too while that is open.
 */
const tab = (name: string) => tabs().filter({ hasText: name })
const downloads = () => page.getByRole('button', { name: '下载', exact: true }).click()
const search = () => page.getByPlaceholder('搜索下载内容')

it('keeps only twenty pages open, those used last and the desktop among them', async () => {
  await tab('首页').waitFor()
  await downloads()
  await search().fill('招标文件')
  for (const address of pages) {
    await go(page, address)
    // The downloads were opened before these addresses and would be among the first to go. This
    // second visit makes them recently used, as only nine addresses follow.
    if (address !== '/team/org/dept') continue
    await downloads()
    await search().waitFor()
  }
  await expect.poll(() => tabs().count()).toBe(20)
  expect(await tabs().first().textContent()).toBe('首页')
  expect(await tab('工作台首页').count()).toBe(0)

  // The text typed at the start is still there only if the page was kept, not opened anew.
  await downloads()
  expect(await search().inputValue()).toBe('招标文件')
})

it('keeps the whole tab of the open record in sight when its title or the window changes, and closes only one tab at a double click', async () => {
  // A long name makes the tab grow when the title arrives, which could push its end out of sight.
  const { projSecId, projName } = service.store.sections.find(section => section.projName.length > 8)!
  await go(page, `/national-bid/bid-detail?id=${projSecId}`)
  const cross = tab(projName).locator('.is-icon-close')
  const endOf = async (part: Locator) => part.evaluate(element => element.getBoundingClientRect().right)
  await cross.waitFor()
  // The cross marks the end of the tab. While its right edge lies left of that of the scrolling
  // area, the tab's end isn't cut off.
  const isInSight = async () => await endOf(cross) < await endOf(page.locator('.tags-view .el-tabs__nav-scroll'))
  await expect.poll(isInSight).toBe(true)
  await page.setViewportSize({ width: 1280, height: 720 })
  await expect.poll(isInSight).toBe(true)

  // After the first click the next tab may slide under the mouse. The second click must not close
  // that one too: 20 tabs become 19, not 18.
  await tab('团队设置').locator('.is-icon-close').dblclick()
  expect(await tabs().count()).toBe(19)
  await downloads()
})

it('empties a page at "刷新", and keeps it and the desktop at "关闭其他"', async () => {
  await page.getByRole('button', { name: '刷新' }).click()
  expect(await search().inputValue()).toBe('')
  await search().fill('图纸')

  await tab('下载内容').click({ button: 'right' })
  await page.keyboard.press('Escape')
  // The menu took the focus, and Escape has to give it back to the field.
  await search().and(page.locator(':focus')).waitFor()
  await tab('下载内容').click({ button: 'right' })
  await page.getByRole('menuitem', { name: '关闭其他' }).click()
  expect(await tabs().allTextContents()).toEqual(['首页', '下载内容'])
  expect(await search().inputValue()).toBe('图纸')

  await tab('下载内容').locator('.is-icon-close').click()
  await page.waitForURL(/#\/desktop$/)
  expect(await tabs().allTextContents()).toEqual(['首页'])
  // Closing the tab discarded the page, so it now opens without the former text.
  await downloads()
  expect(await search().inputValue()).toBe('')
})

it('lets a user who comes back by a click on a tab go on typing at the same place, in a form, a document or its search', async () => {
  const { keyboard } = page
  const hasKeys = (field: Locator) => field.and(page.locator(':focus')).waitFor()
  const name = page.getByRole('textbox', { name: '招标项目名称' })
  const form = tab('创建投标项目')
  const document = tab('在线编辑标书')
  const [project] = tasksOf(service, 'creator', 50)

  await go(page, '/workbench/index/create-bidding-project')
  await name.click()
  // The caret ends up between `a` and `d`, and in the document between `x` and `z`. Typing on then
  // shows whether it came back to its place and not merely to the field.
  await keyboard.type('ad')
  await keyboard.press('ArrowLeft')
  await go(page, `/workbench/page/edit-bidding-documents-page?instId=${project.instId}&type=edit&pageCode=50`)
  await page.getByRole('button', { name: '编辑', exact: true }).click()
  await write(page, 'xz')
  await keyboard.press('ArrowLeft')
  // A Chinese word isn't finished yet in the input method when the tab is clicked.
  await (await page.context().newCDPSession(page)).send('Input.imeSetComposition', { text: 'xi', selectionStart: 2, selectionEnd: 2 })

  // Leaving the document must keep the unfinished `xi` as text. It then reads `xxiz`, with the
  // caret before the `z`.
  await form.click()
  await hasKeys(name)
  await keyboard.type('b')
  // This tab is open already, and a click on it must not take the caret away: `ab|d` becomes
  // `abcx|d`.
  await form.click()
  await keyboard.type('cx')
  // If a tab got the focus by being dragged, Backspace would close its page.
  await document.hover()
  await page.mouse.down()
  await page.mouse.move(800, 400, { steps: 3 })
  await page.mouse.up()
  await keyboard.press('Backspace')
  // Backspace reached the field and removed the `x` of `abcxd`.
  expect(await name.inputValue()).toBe('abcd')
  await document.click()
  await hasKeys(sheetOf(page))
  await keyboard.type('y')
  await page.getByText('xxiyz').waitFor()
  // A field in a panel takes the caret out of the document.
  await page.locator('.tool-row').getByRole('button', { name: '反馈' }).click()
  await page.getByRole('dialog').getByPlaceholder('请输入内容').press('Escape')
  await hasKeys(sheetOf(page))
  await keyboard.type('w')
  await page.getByText('xxiywz').waitFor()
  await keyboard.press('Control+f')
  await keyboard.type('xy')

  // A user who cancels the closing of a tab can write on in its form.
  await form.click()
  await hasKeys(name)
  // Cancelling comes first because it keeps the form. Confirming closes it, and the document comes
  // up with the focus in its search, where the user typed last.
  for (const answer of ['取消', '确认关闭']) {
    await form.locator('.is-icon-close').click()
    await page.getByRole('button', { name: answer, exact: true }).click()
    await hasKeys(answer === '取消' ? name : page.getByRole('searchbox', { name: '搜索文档' }))
  }
  // Only the `y` of `xy` may go. Had the focus come back with the whole text selected, the field
  // would be empty.
  await keyboard.press('Backspace')
  expect(await page.getByRole('searchbox', { name: '搜索文档' }).inputValue()).toBe('x')
  await document.locator('.is-icon-close').click()
})

it('lets a user go on typing within a number after coming back by a tab or by 后退, or after closing a panel', async () => {
  const tool = (name: string) => page.locator('.tool-row').getByRole('button', { name }).click()
  const fee = page.getByRole('textbox', { name: '标书费' })
  const [project] = tasksOf(service, 'creator', 30)
  await go(page, `/workbench/page/enter-calculation-page?instId=${project.instId}&type=edit&pageCode=30`)

  // These are functions, so that each way of leaving starts only once the field has been filled.
  const turnings = [
    () => tab('首页').click().then(() => tab('进入成本测算').click()),
    () => tool('首页').then(() => tool('后退')),
    () => tool('反馈').then(() => page.getByRole('dialog').getByPlaceholder('请输入内容').press('Escape')),
  ]
  for (const turnAway of turnings) {
    await fee.fill('12')
    await turnAway()
    await fee.and(page.locator(':focus')).waitFor()
    await page.keyboard.type('34')
    // The caret has to return behind the `12`. At the start of the field the result would be
    // 3412.00.
    expect(await fee.inputValue()).toBe('1234.00')
  }
  await tab('进入成本测算').locator('.is-icon-close').click()
  await page.getByRole('button', { name: '确认关闭' }).click()
})

it('doesn\'t put the focus back into a date field, which would open, nor take it from a tab that was chosen by the keyboard', async () => {
  const { keyboard } = page
  await go(page, '/workbench/index/create-bidding-project')
  await page.locator('.date-control input:visible').first().click()
  const days = page.locator('.el-picker-panel:visible')
  await days.waitFor()
  // Neither a calendar nor a focused element may be left. `:focus` matches nothing when the focus
  // is on the page's body.
  const isLeft = () => expect.poll(async () => [await days.count(), await page.locator(':focus').count()]).toEqual([0, 0])
  // If this button kept the focus, the next blank that is typed would press it.
  await page.locator('.tool-row').getByRole('button', { name: '反馈' }).click()
  await page.getByRole('dialog').getByPlaceholder('请输入内容').press('Escape')
  await isLeft()
  await tab('首页').click()
  await tab('创建投标项目').click()
  // Waiting for the form first matters: on the desktop `isLeft` could succeed before the form had
  // a chance to take the focus.
  await page.getByRole('textbox', { name: '招标项目名称' }).waitFor()
  await isLeft()
  await tabs().and(page.locator('.is-active')).focus()
  await keyboard.press('ArrowRight')
  // The arrow key goes round from the form's tab to the desktop's, and the focus has to be on that
  // tab, not in the page.
  await tab('首页').and(page.locator(':focus')).waitFor()
  await tab('创建投标项目').locator('.is-icon-close').click()
})

it('shows the menu that belongs to the open module and edition, and folds it', async () => {
  await go(page, '/workbench/bidding-project/analysis')
  const side = page.locator('aside')
  expect(await side.getByRole('menuitem', { name: '项目分析' }).getAttribute('class')).toContain('is-active')
  await side.getByRole('menuitem', { name: '快捷入口' }).press('Enter')
  await side.getByRole('menuitem', { name: '企业资料' }).click()
  await page.waitForURL(/#\/workbench\/enterprise-info$/)
  await side.getByRole('button', { name: '收起导航' }).click()
  expect(await side.getByText('鹿溪建工集团有限公司').count()).toBe(0)
  await go(page, '/team/org/dept')
  // The menu was folded in the workbench. The team's menu shows the company all the same and has
  // no button to fold it.
  await side.getByText('鹿溪建工集团有限公司').waitFor()
  expect(await side.getByRole('button', { name: '收起导航' }).count()).toBe(0)
  await go(page, '/workbench/page/preview-files')
  await side.waitFor({ state: 'detached' })
})

it('lets the window be minimised while a question is open, and closes it only if the user gives up unsaved edits', async () => {
  await page.addInitScript('window.asked = []; window.host = { invoke: async channel => void asked.push(channel), on() {}, removeAllListeners() {} }')
  await go(page, '/workbench/index/create-bidding-project')
  await page.reload()
  await page.getByRole('textbox', { name: '招标项目名称' }).fill('滨江大道改造')
  await go(page, '/desktop')
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
  const question = page.getByText('当前有正在编辑的内容')
  // The function runs in the page and can't see variables of the test, so the channel is handed
  // over as an argument.
  const asked = (channel: string) => page.evaluate(channel => (window as unknown as { asked: string[] }).asked.includes(`controller.forms.${channel}`), channel)

  await press('关闭')
  await question.waitFor()
  // A second press while the question is open must not ask twice, hence the count of 1 below.
  await press('关闭')
  await press('最小化')
  expect([await question.count(), await asked('minimizeWindow')]).toEqual([1, true])
  await press('取消')
  await question.waitFor({ state: 'detached' })
  // The question is gone by now, so a cancelled closing would have been recorded if it had been
  // sent.
  expect(await asked('closeWindow')).toBe(false)
  await press('关闭')
  await press('确认关闭')
  await expect.poll(() => asked('closeWindow')).toBe(true)
})
