import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const { page } = await forFile(openClient({ as: 'creator' }))

const pages = [
  '/workbench/home', '/workbench/bidding-project/collected', '/workbench/bidding-project/analysis', '/workbench/bidding-project/cost-estimation',
  '/workbench/bidding-project/bid-decisions', '/workbench/bidding-project/edit-bid-documents', '/workbench/bidding-project/bid-review',
  '/workbench/bidding-project/submit-bids', '/workbench/bidding-project/bid-open', '/workbench/my-task', '/workbench/recycle-bin', '/workbench/bidGroup',
  '/workbench/archivedProjects', '/team/org/employee', '/team/org/dept', '/team/roles-permissions/achieve', '/team/roles-permissions/workbenchRole',
  '/team/setting', '/team/operationLog', '/footprint', '/collection', '/headlines/index', '/resource/home/index', '/national-bid/index',
]
const tabs = () => page.locator('.tags-view').getByRole('tab')
const tab = (name: string) => tabs().filter({ hasText: name })
const downloads = () => page.getByRole('button', { name: '下载', exact: true }).click()
const search = () => page.getByPlaceholder('搜索下载内容')

it('keeps twenty of 25 pages open, the desktop and what was used last among them', async () => {
  await tab('首页').waitFor()
  await downloads()
  await search().fill('招标文件')
  for (const address of pages) {
    await go(page, address)
    if (address !== '/team/org/dept') continue
    await downloads()
    await search().waitFor()
  }
  await expect.poll(() => tabs().count()).toBe(20)
  expect(await tabs().first().textContent()).toBe('首页')
  expect(await tab('工作台首页').count()).toBe(0)

  await downloads()
  expect(await search().inputValue()).toBe('招标文件')
})

it('starts the page anew on refresh, and leaves one tab beside the desktop when the others are closed', async () => {
  await page.getByRole('button', { name: '刷新' }).click()
  expect(await search().inputValue()).toBe('')
  await search().fill('图纸')

  await tab('下载内容').click({ button: 'right' })
  await page.keyboard.press('Escape')
  await tab('下载内容').and(page.locator(':focus')).click({ button: 'right' })
  await page.getByRole('menuitem', { name: '关闭其他' }).click()
  expect(await tabs().allTextContents()).toEqual(['首页', '下载内容'])
  expect(await search().inputValue()).toBe('图纸')

  await tab('下载内容').locator('.is-icon-close').click()
  await page.waitForURL(/#\/desktop$/)
  expect(await tabs().allTextContents()).toEqual(['首页'])
  await downloads()
  expect(await search().inputValue()).toBe('')
})

it('shows the menu of the module and the edition, and folds it', async () => {
  await go(page, '/workbench/bidding-project/analysis')
  const side = page.locator('aside')
  expect(await side.getByRole('menuitem', { name: '项目分析' }).getAttribute('class')).toContain('is-active')
  await side.getByRole('menuitem', { name: '快捷入口' }).press('Enter')
  await side.getByRole('menuitem', { name: '企业资料' }).click()
  await page.waitForURL(/#\/workbench\/enterprise-info$/)
  await side.getByRole('button', { name: '收起导航' }).click()
  expect(await side.getByText('鹿溪建工集团有限公司').count()).toBe(0)
  await go(page, '/team/org/dept')
  await side.getByText('鹿溪建工集团有限公司').waitFor()
  expect(await side.getByRole('button', { name: '收起导航' }).count()).toBe(0)
  await go(page, '/workbench/page/preview-files')
  await side.waitFor({ state: 'detached' })
})

it('leaves the window buttons free while a question is open', async () => {
  await page.addInitScript('window.asked = []; window.host = { invoke: async channel => void asked.push(channel), on() {}, removeAllListeners() {} }')
  await page.reload()
  await page.getByRole('button', { name: '锁定' }).click()
  await page.getByText('是否确定锁定客户端').waitFor()
  await page.getByRole('button', { name: '最小化' }).click()
  expect(await page.evaluate('asked')).toContain('controller.forms.minimizeWindow')
})
