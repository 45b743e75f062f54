/*
 * Checks what a signed-in user keeps when the service can't be reached, when the sign-in has
 * expired, and when the client stays locked for long. The tests share one page and its clock, and
 * the second needs the notice page that the first leaves open. A route set by `startWithout` stays
 * in force until it is removed, so the last test begins by lifting the one from the test before.
 */
import type { Route } from 'playwright-core'
import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { go, signIn } from '../support/sign-in'

const { page, server: { service } } = await forFile(openClient({ clock: true }))
await signIn(page, 'administrator', '/enterprise/notice?tab=1')

const gateway = '**/lh-*/**'
const button = (name: string) => page.getByRole('button', { name, exact: true })
const toasts = () => page.locator('.el-message').allTextContents()

/** Starts the client anew, while the service can't be reached. */
async function startWithout(answer: (route: Route) => Promise<void>) {
  await page.route(gateway, answer)
  await page.reload()
  await waitForVeil()
}

async function waitForVeil() {
  await page.clock.runFor(2500)
  await page.getByText('正在连接网络').waitFor()
}

it('waits for the network at the start, and then opens the page that was asked for', async () => {
  await startWithout(route => route.abort())
  // A failure at the start is told by the text on the screen alone, without a toast.
  expect(await toasts()).toEqual([])
  await page.clock.fastForward(60_000)
  await button('重试').click()
  await waitForVeil()
  expect(await toasts()).toEqual([])
  await page.unroute(gateway)
  await page.clock.runFor(2000)
  await button('发布新公告').waitFor()
  expect(page.url()).toContain('#/enterprise/notice?tab=1')
})

it('keeps a half-written notice on the screen when the sign-in has expired', async () => {
  await button('发布新公告').click()
  const title = page.getByPlaceholder('请输入公告标题')
  await title.fill('年终归档安排')
  // The client isn't told that its tokens are gone. It finds out by its next request.
  service.transaction(() => service.store.tokens.removeWhere(() => true))
  // Two refused requests in a row must leave a single toast. The wait for the response is set up
  // before the clock moves, or a quick answer could be missed.
  for (let time = 0; time < 2; time++) {
    const refused = page.waitForResponse(/do_user_msg_srctype_statistics_query/)
    await page.clock.fastForward(30_000)
    await refused
    await page.getByText('登录已过期，请先复制未保存的内容，再重新登录').waitFor()
  }
  expect([await toasts(), await title.inputValue()]).toEqual([['登录已过期，请先复制未保存的内容，再重新登录'], '年终归档安排'])

  // Unlike the requests sent in the background, a click by the user does lead to the sign-in page.
  await page.getByPlaceholder('请选择').click()
  await page.getByPlaceholder('请输入密码').waitFor()
})

it('lets the user sign in again when the service can\'t be reached behind its gateway', async () => {
  await signIn(page, 'administrator')
  await go(page, '/enterprise/notice')
  // Without this header the browser would hide the 503 from the page, and it would look like a
  // failed connection.
  await startWithout(route => route.fulfill({ status: 503, headers: { 'Access-Control-Allow-Origin': '*' } }))
  await page.clock.fastForward(60_000)
  await button('重新登录').click()
  await page.waitForURL(/#\/login\?redirect=\/enterprise\/notice$/)
})

/** A sign-in lasts for seven days without being renewed. */
const SIX_DAYS = 6 * 24 * 3_600_000

it('keeps a half-filled form while the client is locked for two weeks, and only renews the sign-in meanwhile', async () => {
  await page.unroute(gateway)
  await signIn(page, 'creator', '/national-bid/collect-robot')
  await page.getByText('收标历史').waitFor()
  await go(page, '/enterprise/certification')
  const branch = page.getByPlaceholder('请输入开户分支行(全称)')
  await branch.fill('福州分行')
  await page.getByTitle('锁定').click()
  await button('确定').click()
  await button('密码解锁').click()
  const asked: string[] = []
  page.on('request', request => asked.push(new URL(request.url()).pathname))
  const renewed = page.waitForResponse('**/do_refresh_token')
  // Six of the seven days pass, so the sign-in can still be renewed. The second jump makes it
  // twelve days since signing in, which the sign-in outlasts only because of this renewal.
  await page.clock.fastForward(SIX_DAYS)
  await (await renewed).finished()
  // This waits in real time, so that a stray request can still show up in `asked`.
  await page.waitForTimeout(300)
  expect(asked).toEqual(['/lh-usrctr/pws/usrctr/user_session/do_refresh_token'])

  await page.clock.fastForward(SIX_DAYS)
  await page.getByPlaceholder('请输入密码').fill(service.settings.samplePassword)
  await button('开始使用').click()
  await page.waitForURL('**/*#/enterprise/certification')
  expect(await branch.inputValue()).toBe('福州分行')
})
