/*
 * Walks through the operation log as one scenario: a failed first load, a search by operator, a
 * visit to another tab and a reset. The steps build on each other, since the total found by the
 * search is compared after the visit.
 */
import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const { page } = await forFile(openClient({ as: 'creator' }))

it('lists what the company\'s members did, searches it by their names, and keeps the search while another tab is open', async () => {
  const rows = page.locator('.vmo-table tbody tr')
  const total = page.locator('.el-pagination__total')
  const names = page.getByPlaceholder('请输入操作人')

  // Aborts a single request, so the first load fails and the retry gets through. It has to be set
  // up before the page is opened.
  await page.route('**/do_log_query', route => route.abort(), { times: 1 })
  await go(page, '/team/operationLog')
  await page.getByRole('button', { name: '重试' }).click()
  await expect.poll(() => rows.count()).toBe(10)
  expect(await total.textContent()).toBe('共 25 条')

  await names.fill('吴清和')
  await names.press('Enter')
  await expect.poll(async () => new Set(await rows.locator('td:nth-child(2)').allTextContents())).toEqual(new Set(['吴清和']))
  const found = await total.textContent()

  await go(page, '/team/setting')
  await page.getByRole('heading', { name: '解散团队' }).waitFor()
  await page.getByRole('tab', { name: '操作日志' }).click()
  await expect.poll(() => names.inputValue()).toBe('吴清和')
  expect(await total.textContent()).toBe(found)
  await page.getByRole('button', { name: '重置' }).click()
  await expect.poll(() => total.textContent()).toBe('共 25 条')
})
