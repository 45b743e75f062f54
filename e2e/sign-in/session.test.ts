/*
 * Takes one browser page through the life of a sign-in: the password check, reloads, the lock, a
 * disabled account, a sign-in that can't be renewed, and a change of user. The tests build on each
 * other, as they start from the storage and address that the one before left behind. They steer
 * the client through its form, its `localStorage` and the store of the running service.
 */
import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'

const client = await forFile(openClient({ path: '/person-workbench/home?tab=1' }))
const { page } = client

const reach = (address: string) => page.waitForURL(url => url.hash === `#${address}`)
const go = (address: string) => page.evaluate(`location.hash = '${address}'`)
/**
 * The JSON stands between single quotes in the script, so the data must hold no quote or
 * backslash. `keep('lock', '/collection')` stores `{"data":"/collection"}` under `luhe-vuru_lock`.
 */
const keep = (key: string, data: unknown) => page.evaluate(`localStorage.setItem('luhe-vuru_${key}', '${JSON.stringify({ data })}')`)
const toast = (text: string) => page.locator('.el-message', { hasText: text }).waitFor()

/**
 * Whoever disables the account must enable it again, since later tests sign in with the same
 * number.
 */
function disable(disabled: boolean) {
  const { store, transaction } = client.server.service
  const user = store.users.find(each => each.bindPhone === '13800000002')
  transaction(() => store.users.patch(user?.userId, { disabled }))
}

async function signIn(password: string) {
  await page.getByPlaceholder('请输入手机号').fill('13800000002')
  await page.getByPlaceholder('请输入密码').fill(password)
  await page.getByRole('button', { name: '登录', exact: true }).click()
}

it('signs a user in by the right password only', async () => {
  await reach('/login?redirect=/person-workbench/home')
  await signIn('wrong1')
  await toast('手机号或密码错误')
  expect(await page.evaluate('localStorage.length')).toBe(0)

  await signIn(client.server.service.settings.samplePassword)
  await reach('/desktop')
  expect(await page.title()).toBe('首页 - 鹿禾vuru')
})

it('opens the last page for a signed-in user after a restart, but leaves a locked client locked', async () => {
  await go('/person-workbench/home?tab=1')
  await page.reload()
  await page.getByRole('tab', { name: '工作台首页' }).waitFor()
  await reach('/person-workbench/home?tab=1')
  await go('/redirect/team/setting?tab=2')
  await reach('/team/setting?tab=2')

  await keep('lock', '/person-workbench/home?tab=1')
  await page.reload()
  await reach('/lock')
  await go('/person-workbench/home')
  await reach('/lock')
  // Lifts the lock without a password, so that the next test starts unlocked.
  await page.evaluate('localStorage.removeItem("luhe-vuru_lock")')
})

it('signs out a user whose account was disabled, and says so', async () => {
  disable(true)
  await page.reload()
  await toast('账户已禁用')
  await toast('账号已封禁，请联系客服400-800-1234')
  await page.getByPlaceholder('请输入密码').waitFor()
  expect(await page.evaluate('localStorage.getItem("luhe-vuru_token")')).toBeNull()
  disable(false)
})

it('asks the user to sign in again when the sign-in can\'t be renewed, and is then no longer locked', async () => {
  await signIn(client.server.service.settings.samplePassword)
  await reach('/desktop')
  await keep('lock', '/collection')
  // An expiry of now has passed by the time the page has loaded again.
  await keep('refreshTokenExpTime', Date.now())
  await page.reload()
  await toast('请重新登录')
  await signIn(client.server.service.settings.samplePassword)
  await reach('/desktop')
})

it('going back leads to no page of the user who was signed in before', async () => {
  await go('/person-workbench/home?tab=1')
  await go('/collection')
  await page.getByRole('button', { name: '一键取消收藏' }).waitFor()
  await keep('refreshTokenExpTime', Date.now())
  await go('/footprint')
  await page.getByPlaceholder('请输入手机号').fill('13800000001')
  await page.getByPlaceholder('请输入密码').fill(client.server.service.settings.samplePassword)
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await reach('/switch-version')
  await page.getByRole('button', { name: '进入' }).click()
  await reach('/desktop')
  // The history still holds pages of the first user. The listener is set before the step back, and
  // `reach` runs only after it; otherwise the check could pass on the address from before the
  // step.
  for (let step = 0; step < 3; step++) {
    await page.evaluate(() => new Promise<void>((resolve) => {
      addEventListener('popstate', () => resolve(), { once: true })
      history.back()
    }))
    await reach('/desktop')
  }

  await go('/team/setting')
  await page.getByRole('heading', { name: '团队设置' }).waitFor()
  await page.getByTitle('锁定').click()
  // The question must not stay open over another page, so going back has to remove it.
  const question = page.getByRole('button', { name: '确定', exact: true })
  await question.waitFor()
  await page.evaluate('history.back()')
  await question.waitFor({ state: 'detached' })
})
