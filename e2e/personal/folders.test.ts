/*
 * Tests the page of company data folders: naming, pinning, deleting, renaming, and moving between
 * folders with unsaved edits. One signed-in client is shared and isn't reloaded, so what a test
 * leaves in the store and in the open tabs is there for the next one. The tests act through the
 * page, and change the service's store directly where something has to happen without the page
 * knowing. Single answers are replaced beforehand to play a refusal or an empty list.
 */
import { expect, it } from 'vitest'
import { answerNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

const FOLDERS = '/person-workbench/person/ent-info-list'
const REQUESTS = '/lh-bidctr/uws/pe/pe_enterprise_inf_mgr'

const client = await forFile(openClient({ as: 'alone', path: FOLDERS }))
const { page, server: { service } } = client

const button = (name: string) => page.getByRole('button', { name, exact: true })
const cards = page.locator('.ent-card')
const card = (name: string) => cards.filter({ hasText: name })
/**
 * Takes the first match, since an older message with the same text may still be on the screen.
 */
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
const title = () => page.locator('.tags-view').getByRole('tab', { selected: true }).textContent()
const companyName = () => page.getByRole('textbox', { name: '企业名称' }).inputValue()

it('names, pins and deletes data folders, and reports no success where the service has refused', async () => {
  await button('新建').click()
  const name = page.getByRole('textbox', { name: '企业资料名称' })
  await name.fill('厦门屿和市政工程有限公司')
  await button('提交').click()
  await page.getByText('企业资料名称重复').waitFor()
  await name.fill('杭州听松钢结构有限公司')
  // Replaces one answer only, so the second press of the same button reaches the service. That it
  // succeeds without typing again shows that the refused form stayed open with its name.
  await answerNext(client, `${REQUESTS}/add_enterprise_alias`, { code: 2001, message: '稍后再试' })
  await button('提交').click()
  await toast('稍后再试')
  await button('提交').click()
  await toast('新增成功')
  await card('杭州听松').getByTitle('置顶').click()
  await card('杭州听松').getByTitle('取消置顶').waitFor()
  // This is the second half of a double click at the spot of the first. Pinning moves cards, so it
  // may hit another one; the count of 2 shows that it neither pinned nor unpinned anything.
  await page.mouse.down({ clickCount: 2 })
  await page.mouse.up({ clickCount: 2 })
  await page.waitForTimeout(200)
  expect(await page.getByTitle('取消置顶').count()).toBe(2)
  expect(await cards.first().textContent()).toContain('杭州听松')

  await card('杭州听松').getByTitle('删除').click()
  const sentence = page.getByPlaceholder('请输入红色部分文字内容')
  // The space at the end is deliberate: the sentence must match exactly before the button is
  // enabled.
  await sentence.fill('我已知晓当前操作会删除企业资料文件夹并无法撤回 ')
  expect(await button('确定').isDisabled()).toBe(true)
  await sentence.fill('我已知晓当前操作会删除企业资料文件夹并无法撤回')
  await button('确定').click()
  await toast('删除成功')
  await expect.poll(() => card('杭州听松').count()).toBe(0)

  // The user has deleted this folder at another computer.
  service.transaction(() => service.store.dataFolders.removeWhere(({ enterpriseAlias }) => enterpriseAlias.startsWith('江西')))
  await card('江西').getByTitle('删除').click()
  await sentence.fill('我已知晓当前操作会删除企业资料文件夹并无法撤回')
  await button('确定').click()
  // The card goes even though the service no longer has the folder, so the user isn't left with an
  // entry that can't be deleted.
  await expect.poll(() => card('江西').count()).toBe(0)

  // Pinning loads the list again, and this time the answer has no data. The page must show an
  // empty list and still let the user add a folder.
  await answerNext(client, `${REQUESTS}/list_enterprise_alias`, { data: null })
  await card('厦门').getByTitle('置顶').click()
  await page.getByText('暂无数据').waitFor()
  expect(await button('新建').isEnabled()).toBe(true)
})

it('shows a data folder\'s corrected name at once in the lists of projects', async () => {
  const listed = page.locator('.el-table__body').getByText('厦门屿和市政工程（集团）有限公司').first()
  await go(page, '/person-workbench/allBidProjects')
  // The list has to be loaded with the old name first; otherwise the visit after the renaming
  // would be its first load and prove nothing.
  await page.locator('.el-table__body').getByText('厦门屿和市政工程有限公司').first().waitFor()
  await go(page, FOLDERS)
  await card('厦门').getByRole('button', { name: '编辑' }).click()
  await page.getByRole('textbox', { name: '企业资料名称' }).fill('厦门屿和市政工程（集团）有限公司')
  await button('提交').click()
  await toast('编辑成功')
  await go(page, '/person-workbench/allBidProjects')
  await listed.waitFor()
})

it('shows the data folder that was opened last, and asks before unsaved edits in another one are lost', async () => {
  const [project] = tasksOf(service, 'alone', 50).filter(({ folder }) => folder?.enterpriseAlias.startsWith('福建'))
  const detail = `/person-workbench/projectDetail?instId=${project.instId}&type=0&pageCode=50`
  const openFolder = async () => {
    await go(page, detail)
    await page.locator('button.folder').click()
    await page.waitForURL(`**/*#${FOLDERS}?entId=*`)
  }
  await openFolder()
  await expect.poll(companyName).toContain('福建')
  await expect.poll(title).toBe(project.folder!.enterpriseAlias)
  await page.getByRole('tab', { name: '财务信息' }).click()
  const { entId } = service.store.dataFolders.find(({ enterpriseAlias }) => enterpriseAlias.startsWith('厦门'))!
  // Listens before the page changes, and compares the entId, so that a request for the folder
  // opened before doesn't count. The finance tab was left open, so the next folder has to ask for
  // its own figures.
  const asked = page.waitForRequest(request => request.url().endsWith('/do_finance_query') && request.postDataJSON().data.entId === entId)
  await go(page, `${FOLDERS}?entId=${entId}`)
  await asked
  await expect.poll(title).toContain('厦门')
  await button('返回企业资料').click()
  await expect.poll(title).toBe('投标企业资料列表')
  await card('厦门').click({ position: { x: 160, y: 100 } })
  await expect.poll(companyName).toContain('厦门')
  await expect.poll(title).toContain('厦门')
  await go(page, '/desktop')
  // The address is given without an entId, and the page itself has to add that of the folder
  // opened last.
  await page.evaluate(address => location.hash = address, FOLDERS)
  await page.waitForURL(`**/*#${FOLDERS}?entId=*`)
  expect(await companyName()).toContain('厦门')

  await button('编辑').click()
  await page.getByRole('textbox', { name: '公司地址' }).fill('湖里区')
  // Going to the project's page raises no question yet; it comes when the button there would open
  // another folder in place of the edited one.
  await go(page, detail)
  await page.locator('button.folder').click()
  await page.getByText('当前有正在编辑的内容，是否离开当前页面').waitFor()
  await button('确认关闭').click()
  await expect.poll(companyName).toContain('福建')
})
