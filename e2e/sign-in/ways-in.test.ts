import { beforeEach, expect, it } from 'vitest'
import { sampleAccounts } from '@/service/samples/people'
import { forFile, openClient } from '../support/client'

const client = await forFile(openClient())
const { page } = client
beforeEach(async () => {
  // Setting the hash alone loads nothing anew. The reload makes the client start again without the
  // sign-in it held in memory.
  await page.evaluate('localStorage.clear(); location.hash = "/login"')
  await page.reload()
})

const { alone, specialist } = sampleAccounts
const store = () => client.server.service.store
const field = (placeholder: string) => page.getByPlaceholder(placeholder)
const button = (name: string) => page.getByRole('button', { name, exact: true })
const toast = (text: string) => page.locator('.el-message', { hasText: text }).first().waitFor()
const atDesktop = () => page.waitForURL(/#\/desktop/)

async function hand(path: string, body: object) {
  const headers = { 'Content-Type': 'application/json' }
  const response = await fetch(`${client.server.address}/stand-in${path}`, { method: 'POST', headers, body: JSON.stringify(body) })
  expect(response.status).toBe(200)
}

/** Has a code sent to the phone number, and reads it from the service. */
async function receiveCode(mobile: string) {
  await field('请输入手机号').fill(mobile)
  await button('获取验证码').click()
  await toast('验证码已发送')
  // The toast has shown by now, so the code is in the store. Codes for other numbers are there
  // too, hence the filter.
  return store().codes.filter(sent => sent.target === mobile).at(-1)!.code
}

it('asks for a captcha after three wrong passwords', async () => {
  await button('登录').click()
  await page.getByText('请输入手机号').waitFor()
  await page.getByText('请输入至少6位数密码').waitFor()
  // An icon's `href`, such as `#name`, is also a selector for its drawing. What remains in the
  // list are icons that refer to nothing in the page.
  const undrawn = () => page.locator('use').evaluateAll(icons => icons.map(icon => icon.getAttribute('href')!).filter(name => !document.querySelector(name)))
  await expect.poll(undrawn).toEqual([])

  // The blanks around the number must not keep the user from signing in.
  await field('请输入手机号').fill(` ${specialist.mobile} `)
  await field('请输入密码').fill('wrong1')
  for (let time = 0; time < 3; time++) {
    // Each try has to be answered, and the button enabled again, before the next one, so that
    // three separate failures are counted.
    const answer = page.waitForResponse(/do_login/)
    await field('请输入密码').press('Enter')
    await answer
    await expect.poll(() => button('登录').isEnabled()).toBe(true)
  }
  await field('请输入密码').fill(client.server.service.settings.samplePassword)
  await button('登录').click()
  const dialog = page.getByRole('dialog')
  await dialog.getByRole('button', { name: '取消' }).click()
  await dialog.waitFor({ state: 'hidden' })
  await button('登录').click()
  await dialog.getByPlaceholder('请输入验证码').fill(await newestCaptcha())
  await dialog.getByPlaceholder('请输入验证码').press('Enter')
  await page.waitForURL(/#\/switch-version/)
})

async function newestCaptcha() {
  // The captcha is read after its picture has appeared, as the store may until then hold only an
  // older one.
  await page.getByRole('dialog').locator('img').waitFor()
  return store().captchas.filter(() => true).at(-1)!.text
}

it('gives a new number an account by a code', async () => {
  // The second click of a double click must not switch back to the password form.
  await button('手机验证码登录').dblclick()
  await field('请输入手机号').fill('12800000000')
  expect(await button('获取验证码').isDisabled()).toBe(true)
  const code = await receiveCode('13911112222')

  // Keeps the wrong code wrong even if the service happens to have sent 000000.
  await field('请输入验证码').fill(code === '000000' ? '000001' : '000000')
  await button('登录').click()
  await toast('验证码错误')
  expect(await field('请输入手机号').inputValue()).toBe('13911112222')
  await field('请输入验证码').fill(code)
  await button('登录').click()
  await atDesktop()
})

it('sets a forgotten password anew', async () => {
  await button('忘记密码').click()
  const code = await receiveCode(alone.mobile)
  // A code typed in two groups, such as `123 456`, must be accepted as 123456.
  await field('请输入验证码').fill(`${code.slice(0, 3)} ${code.slice(3)}`)
  await field('请输入6-18位新密码').fill('forgotten1')
  await button('更改密码').click()
  await toast('密码重置成功')
  expect(await field('请输入手机号').inputValue()).toBe('')

  await field('请输入手机号').fill(alone.mobile)
  await field('请输入密码').fill('forgotten1')
  await button('登录').click()
  await atDesktop()
})

it('registers each phone number only once', async () => {
  // Worked out before `register` leaves for `about:blank`, after which the page's own address is
  // no base for it.
  const { href } = new URL('#/register', page.url())
  const register = async (mobile: string) => {
    await page.evaluate('localStorage.clear()')
    // Going to an address that differs only in its hash would not load the page again. The storage
    // is cleared before this step, because it can't be reached from `about:blank`.
    await page.goto('about:blank')
    await page.goto(href)
    await field('请输入验证码').fill(await receiveCode(mobile))
    // Six characters are long enough, but without a digit the password is refused. `abc123` has
    // both kinds.
    await field('请输入密码').fill('abcdef')
    await button('立即注册').click()
    await page.getByText('请输入6-20位至少包含一个字母和一个数字的密码').waitFor()
    await field('请输入密码').fill('abc123')
    await button('立即注册').click()
  }
  await register(alone.mobile)
  await toast('该手机号已注册')
  // The registration succeeds, though the new account can't be loaded at once.
  await page.route('**/do_current_user_dtl_get', route => route.abort(), { times: 1 })
  await register('13911113333')
  await atDesktop()
})

it('signs in by a QR code that the mobile app scans, and shows a new code if one has failed', async () => {
  const newestCode = () => store().appQrs.filter(() => true).at(-1)!.qrToken
  await button('微信/APP扫码登录').click()
  await page.getByTitle('鹿禾登录').click()
  await page.getByAltText('登录二维码').waitFor()
  const first = newestCode()
  // When its status can't be fetched, the code is shown as expired. The route is lifted before the
  // click, so that the new code can be followed.
  await page.route('**/qr/login/code/status', route => route.abort())
  await page.getByText('二维码已过期').waitFor()
  await page.unroute('**/qr/login/code/status')

  await page.getByText('二维码已过期').click()
  await expect.poll(newestCode).not.toBe(first)
  // The app reports twice: first the token alone, for the scan, and then the token with a phone
  // number, which signs that account in.
  await hand('/app', { qrToken: newestCode() })
  await page.getByText('扫描成功').waitFor()
  await hand('/app', { qrToken: newestCode(), mobile: alone.mobile })
  await atDesktop()
})
