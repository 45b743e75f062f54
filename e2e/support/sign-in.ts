import type { Page } from 'playwright-core'
import { defaults } from '@/service/engine/settings'
import { sampleAccounts, type SampleAccount } from '@/service/samples/people'

/** Signs in as one of the sample accounts, in the edition that it used last, and opens a page. */
export async function signIn(page: Page, who: SampleAccount = 'creator', address = '/desktop'): Promise<void> {
  await page.getByPlaceholder('请输入手机号').fill(sampleAccounts[who].mobile)
  await page.getByPlaceholder('请输入密码').fill(defaults.samplePassword)
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.waitForURL(/#\/(desktop|switch-version)/)
  await go(page, address)
}

/** Goes to a page and waits until it has loaded, since that would undo an earlier click. */
export async function go(page: Page, address: string): Promise<void> {
  await page.evaluate(address => location.hash = address, address)
  await page.waitForURL(url => url.hash === `#${address}`)
  await page.waitForFunction(() => 'owner' in (history.state ?? {}))
}
