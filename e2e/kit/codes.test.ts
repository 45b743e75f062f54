import { expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'

const client = await forFile(openGallery('codes', { settings: { codesBeforeCaptcha: 0 } }))

it('sends a code by text message only after a captcha, and goes on counting down to the next one after a reload', async () => {
  const { page, server: { service: { store } } } = client
  const send = page.getByRole('button', { name: /获取短信验证码|^\d+$/ })
  const dialog = page.getByRole('dialog')
  const answer = async (text: string) => {
    await dialog.locator('input:focus').waitFor()
    await page.keyboard.type(text)
    await page.keyboard.press('Enter')
  }

  await page.getByPlaceholder('请输入手机号').fill('1234')
  expect(await send.isDisabled()).toBe(true)
  await page.getByPlaceholder('请输入手机号').fill('13800000002')
  await send.click()

  await dialog.getByRole('button', { name: '确定' }).click()
  await dialog.getByText('输入不能为空').waitFor()
  await answer('wrong')
  await dialog.getByText('输入有误').waitFor()
  expect(await dialog.getByPlaceholder('请输入验证码').inputValue()).toBe('')

  const shown = dialog.locator('img')
  const before = await shown.getAttribute('src')
  await dialog.getByText('看不清，换一张').click()
  await expect.poll(() => shown.getAttribute('src')).not.toBe(before)
  // With blanks between the letters, as the picture shows them.
  await answer([...store.captchas.filter(() => true).at(-1)!.text].join(' '))
  await page.getByText('发送成功').waitFor()
  await dialog.waitFor({ state: 'hidden' })
  await page.keyboard.type('123456')
  expect(await page.getByPlaceholder('请输入验证码').first().inputValue()).toBe('123456')
  expect(await page.locator('output').textContent()).toContain(store.codes.filter(() => true).at(-1)?.sign)

  await page.reload()
  expect(Number(await send.textContent())).toBeGreaterThan(50)
  expect(await send.isDisabled()).toBe(true)
})
