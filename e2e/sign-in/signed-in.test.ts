/*
 * Leads one signed-in user through the choice of an edition, the disclaimer, the agreements and
 * both ways to unlock the client, on a page whose clock the tests move. The order matters: the
 * first test signs in, and both unlocking tests expect to return to the privacy agreement that the
 * third one left open. Failures are made by aborting routes, while codes and captchas are read
 * from the service's store.
 */
import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { go, signIn } from '../support/sign-in'

/**
 * With a limit of 1, the first code in the unlocking test is sent freely, and the request for a
 * second one brings up the captcha.
 */
const client = await forFile(openClient({ clock: true, settings: { codesBeforeCaptcha: 1 } }))
const { page } = client

const button = (name: string) => page.getByRole('button', { name, exact: true })
const toast = (text: string) => page.locator('.el-message', { hasText: text }).first().waitFor()
const reach = (address: string) => page.waitForURL(url => url.hash === `#${address}`)
const store = () => client.server.service.store

it('lets a user who has a company choose the edition to work in', async () => {
  await signIn(page, 'creator', '/switch-version')
  await page.getByText('138****0001账号已绑定了以下身份').waitFor()
  expect(await page.getByRole('radio', { name: '个人版' }).isChecked()).toBe(true)
  await page.getByText('鹿溪建工集团有限公司').click()

  // The choice must survive a failed save: Enter fails here, and the button then succeeds without
  // choosing again.
  await page.route('**/save/version/type', route => route.abort())
  await page.keyboard.press('Enter')
  await toast('网络开小差了~')
  await page.unroute('**/save/version/type')
  await button('进入').click()
  await reach('/desktop')
  await page.getByText('当前身份').waitFor()
  expect(await page.getByRole('tab').allTextContents()).toEqual(['首页'])
})

it('lets the user accept the disclaimer only after ten seconds, and then goes back to where it was opened', async () => {
  await go(page, '/workbench/home')
  await go(page, '/workbench/allBiddingProjects')
  await go(page, '/workbench/home')
  await page.route('**/agreement_detail', route => route.abort(), { times: 1 })
  await button('创建投标项目').click()
  // This name matches a part of the label, so it finds the button while a countdown stands before
  // the words. `button('我同意')` is exact and doesn't match until the countdown is gone.
  expect(await page.getByRole('button', { name: ')我同意' }).isDisabled()).toBe(true)
  await go(page, '/workbench/disclaimer?show=no')
  await expect.poll(() => button('我不同意').count()).toBe(0)
  await go(page, '/workbench/disclaimer')
  await page.clock.runFor(10_000)
  // The ten seconds are over, but the button stays disabled until the text has been loaded by the
  // retry.
  expect(await button('我同意').isDisabled(), 'without its text').toBe(true)
  await button('重新加载').click()
  await button('我同意').click()
  await reach('/workbench/home')
  expect(await page.evaluate('localStorage.getItem("PROTOCOL_STATUS")')).toContain('true')
})

it('shows each agreement that is opened in place of the one before', async () => {
  await page.route('**/agreement_detail', route => route.abort(), { times: 1 })
  await go(page, '/agreement?code=payment')
  await button('重新加载').click()
  // For three seconds after a failure, the user is told of no other one.
  await page.clock.runFor(3000)
  await page.getByRole('heading', { name: '鹿禾线上购买与服务条款' }).first().waitFor()
  for (const [code, title] of [['user_agreement', '用户协议'], ['privacy', '隐私']]) {
    await go(page, `/agreement?code=${code}`)
    await page.getByRole('heading', { name: title }).first().waitFor()
  }
})

async function lock() {
  await page.getByTitle('锁定').click()
  await button('确定').click()
  await reach('/lock')
}

it('unlocks the client by the password, and shows the page that was open before', async () => {
  await lock()
  await page.evaluate('location.hash = "/desktop"')
  await reach('/lock')
  await button('密码解锁').click()
  const password = page.getByPlaceholder('请输入密码')
  await password.fill('12345')
  await password.press('Enter')
  await toast('请输入正确格式的密码，6-18位！')
  await password.fill('wrong1')
  await password.press('Enter')
  await toast('密码错误')
  await password.fill(client.server.service.settings.samplePassword)
  await button('开始使用').click()
  await reach('/agreement?code=privacy')
})

it('unlocks the client by a code, and asks for a captcha when many codes were sent', async () => {
  await lock()
  await button('验证码解锁').click()
  await page.getByText('验证码已发送至138****0001，请输入验证码').waitFor()
  // The button shows the seconds left, such as `59s`. A click before they are over brings only a
  // notice.
  await page.getByRole('button', { name: /^\d+s$/ }).click()
  await toast('秒后再试')

  await page.clock.runFor(61_000)
  const code = page.getByRole('textbox', { name: '验证码', exact: true })
  await code.click()
  await page.keyboard.type('000000')
  await page.keyboard.press('Enter')
  await toast('验证码错误')
  // The field is emptied after a wrong code and keeps the focus, as the next digits are typed
  // without a click.
  await expect.poll(() => code.inputValue()).toBe('')
  // These two digits must not count towards the new code, which is typed in full below.
  await page.keyboard.type('12')
  await button('重新发送').click()
  await page.getByText('操作频繁，请先填写正确的图形验证码后再操作').waitFor()
  const dialog = page.getByRole('dialog')
  await dialog.locator('img').waitFor()
  await dialog.getByPlaceholder('请输入验证码').fill(store().captchas.filter(() => true).at(-1)!.text)
  await dialog.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: /^\d+s$/ }).waitFor()
  await page.clock.runFor(3000)
  // Only the first try to unlock fails. Enter then sends the code that is still in the field.
  await page.route('**/unlock/**', route => route.abort(), { times: 1 })
  const sent = store().codes.filter(() => true).at(-1)!.code
  for (const part of [sent.slice(0, 3), sent.slice(3)]) {
    // A click at the left edge could put the caret before the first half. With the code 123456,
    // the field must end up with 123456 and not 456123.
    await code.click({ position: { x: 1, y: 8 } })
    await page.keyboard.type(part)
  }
  await toast('网络开小差了~')
  await page.keyboard.press('Enter')
  await reach('/agreement?code=privacy')
})
