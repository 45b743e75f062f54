/*
 * Checks downloads in the desktop client: how they are shown, paused, resumed, repeated and named
 * on disk. A small local server sends a slow file, and the flags `away` and `whole` let a test cut
 * it off or hold it back before its end. `download` hands an address to the client's host, and the
 * tests then watch the corner list, the page of downloads and the folder itself. All tests share
 * one client, so its list of downloads grows from test to test.
 */
import { once } from 'node:events'
import { readdirSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import { afterAll, expect, it } from 'vitest'
import { sampleUser } from '@/service/samples/people'
import { forFile } from '../support/client'
import { openDesktop } from '../support/desktop'
import { go, signIn } from '../support/sign-in'

/**
 * Thirty pieces of 100,000 bytes at ten a second take about three seconds.
 */
const SIZE = 3_000_000

/**
 * Cuts off running downloads and turns new ones away. It is looked at with each request and each
 * piece, so a change takes effect at once.
 */
let away = false
/** Whether the server below sends the end of a file, too: until then a download goes on, however late its page is looked at. */
let whole = false

/** Sends a file in thirty pieces, ten a second, or nothing while it is `away`. The file at `/9f3a` comes whole, with its type but no name. */
const slow = createServer((request, reply) => {
  if (request.url === '/9f3a') return void reply.writeHead(away ? 403 : 200, { 'Content-Type': 'application/pdf' }).end('%PDF-1.7')
  if (away) return void request.destroy()
  // The full length is announced beforehand, so the client can tell a broken download from a
  // finished one.
  reply.writeHead(200, { 'Content-Length': SIZE, 'Content-Disposition': 'attachment; filename=drawings.zip' })
  let sent = 0
  const timer = setInterval(() => {
    if (away) return void reply.destroy()
    // After 29 pieces, 2,900,000 bytes are out and the next would complete the file. The timer
    // keeps running without sending until `whole` is set, and then the last piece follows.
    if (!whole && sent + SIZE / 30 === SIZE) return
    reply.write(Buffer.alloc(SIZE / 30))
    sent += SIZE / 30
    if (sent < SIZE) return
    clearInterval(timer)
    reply.end()
  }, 100)
  // A paused or broken download closes the connection early, and its timer must not go on writing.
  reply.on('close', () => clearInterval(timer))
})

// Port 0 lets the system choose a free one, which `site` reads once the server listens.
slow.listen(0, '127.0.0.1')
await once(slow, 'listening')
afterAll(() => void slow.close())
const desktop = await forFile(openDesktop())
await signIn(desktop.page)

const download = (url: string, fileName?: string) =>
  desktop.page.evaluate(file => window.host!.invoke('controller.download.createTask', file), { url, fileName })
const site = () => `http://127.0.0.1:${(slow.address() as AddressInfo).port}`
/**
 * Resets `whole` each time, so the download can't finish before the test sets the flag again.
 */
function downloadSlowly() {
  whole = false
  return download(`${site()}/`)
}

it('shows a download in the window\'s corner and on the page of downloads, and lets the user pause it', async () => {
  const { page, server } = desktop
  const { files, store } = server.service
  await download(files.show(store.files.find(file => file.fileName.endsWith('.pdf'))!.fileId).url)
  await downloadSlowly()

  await page.getByRole('button', { name: '下载列表' }).click()
  const list = page.getByRole('dialog', { name: '下载列表' })
  await list.getByText('下载成功').waitFor()
  // The second click of the pair must not undo the pause: right afterwards the button to continue
  // has to be there.
  await list.getByRole('button', { name: '暂停' }).dblclick()
  await page.getByText('暂停成功').waitFor()
  await list.getByRole('button', { name: '继续' }).click()
  // Set only after the pause was tested, since the download could otherwise have ended before it.
  whole = true
  await list.getByText('共下载2个任务').waitFor()
  await list.getByRole('button', { name: '关闭' }).click()

  await page.getByRole('button', { name: '下载', exact: true }).click()
  const rows = page.locator('.schedule .download-item')
  await page.getByRole('heading', { name: '今天' }).waitFor()
  expect(await rows.count()).toBe(2)
  await page.getByPlaceholder('搜索下载内容').fill('drawings')
  await page.keyboard.press('Enter')
  await rows.getByText('招标文件.pdf').waitFor({ state: 'detached' })
  expect(await rows.textContent()).toContain('drawings.zip')
})

it('downloads an export file again after its address has expired', async () => {
  const { page, server } = desktop
  const [{ paidResId, fileId }] = server.service.store.exportFiles.all()
  // The former test left a search behind, which would hide the new download.
  await page.getByPlaceholder('搜索下载内容').fill('')
  await page.getByRole('button', { name: '搜索' }).click()
  // The token isn't valid, so the first try fails and the button to download again appears.
  await download(`http://127.0.0.1:8170/lh-comp/pws/mdrs/paid/down/file?paidResId=${paidResId}&token=ended`)
  await page.getByRole('button', { name: '重新下载' }).click()
  const { fileName } = server.service.files.show(fileId)
  await page.locator('.schedule .download-item', { hasText: fileName }).getByText('下载成功').waitFor()
})

it('shows another user only their own downloads in the corner, and all former ones on the page of downloads', async () => {
  const { page } = desktop
  await page.getByRole('tab', { name: '首页' }).click()
  await page.getByTitle('个人设置').click()
  await page.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await signIn(page, 'administrator')
  await page.locator('.application').first().waitFor()
  // The former user's downloads are still on this computer, but nothing in the corner may point to
  // them.
  expect(await page.getByRole('button', { name: '下载列表' }).count()).toBe(0)

  await downloadSlowly()
  await page.getByRole('button', { name: '下载列表' }).click()
  const list = page.getByRole('dialog', { name: '下载列表' })
  whole = true
  await list.getByText('共下载1个任务').waitFor()
  await list.getByRole('button', { name: '关闭' }).click()
  await page.getByRole('button', { name: '下载', exact: true }).click()
  // The corner counted one task. The page has five, because it also lists what the former user
  // downloaded.
  await expect.poll(() => page.locator('.schedule .download-item').count()).toBe(5)
})

it('says that a download was interrupted, and goes on with it once the server can be reached again', async () => {
  const row = desktop.page.locator('.schedule .download-item').first()
  await downloadSlowly()
  // Data has to be flowing before the server goes away, or this would test a failed start and not
  // an interruption.
  await row.getByText('下载速度').waitFor()
  away = true
  await row.getByText('连接已断开，恢复后自动继续').waitFor()
  // The server is still away, so this try can't succeed. The client has to keep trying and finish
  // without another click.
  await row.getByRole('button', { name: '继续' }).click()
  await desktop.page.getByText('正在重新连接').waitFor()
  away = false
  whole = true
  await row.getByText('下载成功').waitFor()
})

it('saves a file that comes without a name under the one that the client knows, and numbers a second file of that name', async () => {
  const rows = desktop.page.locator('.schedule .download-item')
  // The name has no ending. The `.pdf` found on disk can come only from the type that the server
  // sends.
  const take = () => download(`${site()}/9f3a`, '答疑纪要')
  const saved = async (name: string) => {
    await rows.filter({ hasText: name }).getByText('下载成功').waitFor()
    expect(readdirSync(join(desktop.home, 'Downloads'))).toContain(name)
  }
  // The first try is answered with 403, so the name has to outlast a failure and still be used by
  // the repeated download.
  away = true
  await take()
  const again = rows.filter({ hasText: '答疑纪要' }).getByRole('button', { name: '重新下载' })
  await again.waitFor()
  away = false
  await again.click()
  await saved('答疑纪要.pdf')
  await take()
  await saved('答疑纪要 (1).pdf')
})

it('downloads an attachment from its preview, also after a try without a network', async () => {
  const { page, server: { service } } = desktop
  const { userId } = sampleUser(service, 'administrator')
  const { fileId } = service.transaction(() => service.files.add(Buffer.from('PK'), '预算.xlsx', { userId }))
  await go(page, `/workbench/page/preview-files?type=${fileId}`)
  const link = page.getByRole('link', { name: '下载文件' })
  await link.waitFor()
  await page.context().setOffline(true)
  await link.click()
  await page.getByText('下载失败，请稍后重试').waitFor()
  await page.context().setOffline(false)
  await link.click()
  // Looks in the folder itself and allows ten seconds, as the preview page is not asked for any
  // sign of success.
  await expect.poll(() => readdirSync(join(desktop.home, 'Downloads')), { timeout: 10_000 }).toContain('预算.xlsx')
})

it('shows a new download on every page, but not on the lock screen', async () => {
  const { page } = desktop
  await page.getByRole('tab', { name: '首页' }).click()
  // The file is held back before its end, so the download is still running when the client is
  // locked.
  await downloadSlowly()
  const pill = page.getByRole('button', { name: '下载列表' })
  await pill.waitFor()
  await page.getByRole('button', { name: '锁定' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByText('密码解锁').waitFor()
  expect(await pill.count()).toBe(0)
})
