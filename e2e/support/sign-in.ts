import type { Page } from 'playwright-core'
import { defaults } from '@/service/engine/settings'
import { sampleAccounts, type SampleAccount } from '@/service/samples/people'
import type { Client } from './client'

/** Signs in as one of the sample accounts, in the edition that it used last, and opens a page. */
export async function signIn(page: Page, who: SampleAccount = 'creator', address = '/desktop'): Promise<void> {
  await page.getByPlaceholder('请输入手机号').fill(sampleAccounts[who].mobile)
  await page.getByPlaceholder('请输入密码').fill(defaults.samplePassword)
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.waitForURL(/#\/(desktop|switch-version)/)
  await go(page, address)
}

export async function go(page: Page, address: string): Promise<void> {
  await page.evaluate(address => location.hash = address, address)
  await page.waitForURL(url => url.hash === `#${address}`)
}

/** Gives a page without a sign-in screen the account's token. */
export async function keepToken({ server, page }: Client, who: SampleAccount): Promise<void> {
  const data = { loginCode: sampleAccounts[who].mobile, loginPwd: server.service.settings.samplePassword }
  const reply = await fetch(`${server.address}/lh-usrctr/pws/usrctr/pwd_loginflow/do_login`, {
    method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify({ data }),
  })
  const { data: { token } } = await reply.json() as { data: { token: string } }
  await page.evaluate(data => localStorage.setItem('luhe-vuru_token', JSON.stringify({ data })), token)
}
