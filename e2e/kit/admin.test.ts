/*
 * Tries out the parts for administration screens on gallery pages: a table with its edit dialog,
 * the menu, and tabs that keep their screens. The gallery prints what a form would send, so the
 * tests read the results as text on the page. All of them use one client, and the last one moves
 * it to another gallery page.
 */
import { expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'

const client = await forFile(openGallery('admin'))

it('makes a whole screen from a description: a list with pages, and a dialog to edit its rows', async () => {
  const { page } = client
  const row = (name: string) => page.getByRole('row', { name })
  await page.getByRole('button', { name: '刷新' }).click()
  await row('成员10').waitFor()
  expect(await page.getByRole('row').getByText('删除').count()).toBe(0)

  await page.getByRole('listitem', { name: '第 2 页' }).click()
  await row('成员12').getByText('编辑').click()
  const dialog = page.getByRole('dialog', { name: '编辑成员' })
  // An empty required field has to stop the first "确定" and show its message, which here reads like
  // the placeholder.
  await dialog.getByPlaceholder('请输入姓名').fill('')
  await dialog.getByRole('button', { name: '确定' }).click()
  await dialog.getByText('请输入姓名').waitFor()
  await dialog.getByPlaceholder('请输入姓名').fill('周以宁')
  await dialog.getByRole('button', { name: '确定' }).click()
  // The changed name goes out together with the phone number of the row, which the form has kept.
  await page.getByText('{"name":"周以宁","phone":"13800000002"}').waitFor()
  // Saving leaves the dialog open in this gallery, so it is closed by hand before the search form
  // behind it is used.
  await dialog.getByRole('button', { name: '取消' }).click()
  await dialog.waitFor({ state: 'hidden' })

  // The search form and the dialog have the same placeholder; `first` picks the one in the form.
  await page.getByPlaceholder('请输入姓名').first().fill('以')
  await page.getByRole('button', { name: '查询' }).click()
  // Page 2 was open, but a new query starts at page 1.
  await page.getByText('{"name":"以","pageNum":1,"pageSize":10,"pageNeedCount":true}').waitFor()
})

it('opens an outside link without marking it as the current page', async () => {
  const entry = client.page.getByRole('menuitem', { name: '外部网站' })
  await client.page.getByText('系统').click()
  // The menu's entries move until it is unfolded.
  await client.page.locator('.el-collapse-transition-enter-active').waitFor({ state: 'detached' })
  // The wait for the new page has to begin before the click, or the event could be missed.
  const [opened] = await Promise.all([client.context.waitForEvent('page'), entry.click()])
  await opened.close()
  expect(await entry.getAttribute('class')).not.toContain('is-active')
})

it('keeps a screen as it was left until its tab is closed', async () => {
  const { page } = client
  await page.goto(page.url().replace(/#.*/, '#admin-pages'))
  // A change after the "#" doesn't load the document anew, so the reload makes the gallery start
  // with the other page.
  await page.reload()
  const tab = (name: string) => page.getByRole('tab', { name })
  const count = page.getByRole('button', { name: /^数到/ })
  const go = (name: string) => page.getByText(`去${name}`).click()

  // Both tabs exist after this, with 乙 in front. Each screen has its own counter, by which the
  // test can tell a kept screen from a new one.
  for (const name of ['乙', '丙', '乙']) await go(name)
  await count.click()
  await go('丙')
  await expect.poll(() => count.textContent()).toBe('数到0')
  await tab('乙').click()
  await expect.poll(() => count.textContent()).toBe('数到1')

  await tab('乙').locator('.is-icon-close').click()
  // Closing 乙 brings another screen to the front, and going back to 乙 below finds its count of 1
  // gone.
  await expect.poll(() => count.textContent()).toBe('数到0')
  await go('乙')
  await expect.poll(() => count.textContent()).toBe('数到0')

  await count.click()
  await tab('乙').click({ button: 'right' })
  await page.getByRole('button', { name: '刷新' }).click()
  // Refreshing rebuilds the screen, so the count starts again although the tab was not closed.
  await expect.poll(() => count.textContent()).toBe('数到0')

  await tab('乙').click({ button: 'right' })
  await page.getByRole('button', { name: '关闭其他' }).click()
  // "关闭其他" spares 甲 along with the tab it was called on.
  expect(await page.getByRole('tab').allTextContents()).toEqual(['甲', '乙'])
})
