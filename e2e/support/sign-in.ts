import type { Page } from 'playwright-core'
import { defaults } from '@/service/engine/settings'
import { sampleAccounts, type SampleAccount } from '@/service/samples/people'

/** Past the sign-in page, as one of the sample accounts. */
export async function signIn(page: Page, who: SampleAccount = 'creator'): Promise<void> {
  await page.getByPlaceholder('请输入手机号').fill(sampleAccounts[who].mobile)
  await page.getByPlaceholder('请输入密码').fill(defaults.samplePassword)
  await page.getByRole('button', { name: '登录' }).click()
  await page.waitForURL(/#\/(desktop|switch-version)/)
}
