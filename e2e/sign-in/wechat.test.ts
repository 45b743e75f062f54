import { expect, it } from 'vitest'
import { forFile } from '../support/client'
import { openDesktop, until } from '../support/desktop'

const desktop = await forFile(openDesktop())

it('binds a WeChat that nobody knows to a number, and knows it from then on', async () => {
  const { page, server: { address, service: { store } } } = desktop
  const shown = () => store.wechatCodes.filter(each => !each.openId).at(-1)?.code

  async function scan() {
    await page.getByText('微信/APP扫码登录').click()
    await until(() => Boolean(shown()))
    const body = JSON.stringify({ code: shown(), openId: 'wx-new-1' })
    await fetch(`${address}/stand-in/wechat/scan`, { method: 'POST', headers: { 'Content-Type': 'application/json' }, body })
  }

  await scan()
  await page.getByRole('heading', { name: '绑定新账号' }).waitFor()
  await page.getByPlaceholder('请输入手机号').fill('13911114444')
  await page.getByRole('button', { name: '关联已有账号' }).click()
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
