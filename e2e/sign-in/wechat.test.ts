/*
 * Signs in to the desktop client by WeChat and then checks the size of its window. The first test
 * scans twice with the same `openId`: the first scan leads to binding a phone number, the second
 * straight into the client. The second test needs the sign-in that this leaves behind, as it
 * restarts the client and expects the large window at once.
 */
import { expect, it } from 'vitest'
import { forFile } from '../support/client'
import { openDesktop, until } from '../support/desktop'

const desktop = await forFile(openDesktop())

it('signs in by WeChat, after binding an unknown WeChat account to a phone number once', async () => {
  const { page, server: { address, service: { store } } } = desktop
  // A code without an `openId` hasn't been scanned yet, and the newest of these is taken as the
  // one on the screen.
  const shown = () => store.wechatCodes.filter(each => !each.openId).at(-1)?.code

  async function scan() {
    // The client first checks that the page with the code can be reached, or else shows a notice in front of it.
    const asked = page.waitForResponse(response => response.url().includes('/stand-in/wechat?') && response.request().resourceType() === 'fetch')
    await page.getByText('微信/APP扫码登录').click()
    await asked
    // A trial click does the checks of a real one without clicking, so it waits until nothing
    // covers the picture.
    await page.frameLocator('#login iframe').locator('img').click({ trial: true })
    await until(() => Boolean(shown()))
    const body = JSON.stringify({ code: shown(), openId: 'wx-new-1' })
    await fetch(`${address}/stand-in/wechat/scan`, { method: 'POST', headers: { 'Content-Type': 'application/json' }, body })
  }

  await scan()
  await page.getByRole('heading', { name: '绑定新账号' }).waitFor()
  await page.getByPlaceholder('请输入手机号').fill('13911114444')
  await page.getByRole('button', { name: '关联已有账号' }).click()
  // The number typed for a new account must be kept when the user switches to binding an existing
  // one.
  expect(await page.getByPlaceholder('请输入手机号').inputValue()).toBe('13911114444')
  await page.getByRole('button', { name: '获取验证码' }).click()
  await page.getByText('验证码已发送').waitFor()
  await page.getByPlaceholder('请输入验证码').fill(store.codes.filter(() => true).at(-1)!.code)
  await page.getByRole('button', { name: '完成关联' }).click()
  await page.getByTitle('个人设置').click()
  await page.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('button', { name: '确定' }).click()

  await scan()
  await page.getByTitle('个人设置').waitFor()
})

it('opens the large window at once for a user who is still signed in, and keeps its size when another window opens', async () => {
  await desktop.restart()
  // Read from `desktop` only after the restart, so that they belong to the client now running.
  const { page, browser } = desktop
  const width = () => page.evaluate(() => innerWidth)
  await until(async () => await width() === 1920)

  // The window already fills the width of 1920, so this call makes it smaller.
  await page.evaluate(() => window.host!.invoke('controller.forms.maximizeWindow'))
  await until(async () => await width() < 1920)
  const content = page.url().replace(/#.*/, '#/agreement?code=privacy')
  await page.evaluate(content => window.host!.invoke('controller.forms.openNewWindow', { content, windowName: 'beside' }), content)
  const beside = () => browser.contexts().flatMap(context => context.pages()).find(each => each.url().includes('/agreement'))
  await until(() => Boolean(beside()))
  await beside()!.getByRole('heading', { name: '隐私' }).first().waitFor()
  expect(await width()).toBeLessThan(1920)
})
