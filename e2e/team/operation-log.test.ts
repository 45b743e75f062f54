import { afterAll, beforeAll, expect, it } from 'vitest'
import { openClient, type Client } from '../support/client'
import { go, signIn } from '../support/sign-in'

let client: Client
beforeAll(async () => {
  client = await openClient()
  await signIn(client.page)
})
afterAll(() => client.close())

it('lists what the members did and finds it by name', async () => {
  const { page } = client
  const rows = page.locator('.vmo-table tbody tr')
  const total = page.locator('.el-pagination__total')
  const names = page.getByPlaceholder('请输入操作人')

  await page.route('**/do_log_query', route => route.abort(), { times: 1 })
  await go(page, '/team/operationLog')
  await page.getByRole('button', { name: '重试' }).click()
  await expect.poll(() => rows.count()).toBe(10)
  expect(await total.textContent()).toBe('共 25 条')

  await names.fill('吴清和')
  await names.press('Enter')
  await expect.poll(async () => new Set(await rows.locator('td:nth-child(2)').allTextContents())).toEqual(new Set(['吴清和']))
  await page.getByRole('button', { name: '重置' }).click()
  await expect.poll(() => total.textContent()).toBe('共 25 条')
})
