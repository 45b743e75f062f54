/*
 * Drives the developers' pages in one browser page that the tests share, so each test first goes
 * to the address it needs. Errors that the page raises gather in `faults` once the listener is
 * attached, and the first and last tests compare that list with an empty one. An error raised
 * during the middle test would therefore show up in the last.
 */
import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'creator', path: '/dev' }))
const { page } = client
const faults: string[] = []
page.on('pageerror', fault => faults.push(fault.message))

const buttons = page.locator('.button-screen .lh-button')

it('the developers\' pages lead to all pages, none of which raises an error in a browser', async () => {
  await page.getByPlaceholder('请输入内容').fill('/dev/currency')
  await page.getByRole('button', { name: '跳转' }).click()
  await page.waitForURL(/#\/dev\/currency$/)
  for (const address of ['/dev/currency', '/dev/electron', '/dev/json-data']) {
    await go(page, address)
    await buttons.filter({ hasNotText: /工作台|创建byId|免责|关闭/ }).first().waitFor()
    // `all()` takes the buttons as they are at that moment and doesn't wait, hence the wait for
    // the first one before it. Disabled buttons are passed over, since a click would wait for them
    // until it times out.
    for (const button of await buttons.filter({ hasNotText: /工作台|创建byId|免责|关闭/ }).all()) if (await button.isEnabled()) await button.click()
  }
  await go(page, '/dev')
  await page.getByRole('button', { name: '标讯详情' }).click()
  await page.waitForURL(/bid-detail\?id=\d+&noticeId=\d+/)
  await go(page, '/dev')
  await page.getByRole('button', { name: 'pdf预览' }).click()
  await page.waitForURL(/#\/pdf/)
  expect(faults).toEqual([])
})

it('shows every icon once, and copies the tag that draws it', async () => {
  await client.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await go(page, '/svg')
  const names = page.locator('.icons span')
  await expect.poll(() => names.count()).toBeGreaterThanOrEqual(370)
  expect([await names.first().textContent(), await names.last().textContent()]).toEqual(['Frame', 'workbench-logs'])
  await page.locator('.icons li', { hasText: /^add$/ }).locator('.svg-icon').click()
  await page.getByText('复制成功').waitFor()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('<svg-icon icon-class="add" style="width: 32px; height: 32px" />')
})

it('stores pictures from each kind of upload field', async () => {
  const picture = 'service/samples/files/pictures/licence.jpg'
  for (const [address, title] of [['/dev/upload-img', '上传图片多项'], ['/dev/upload-debugging', '这是一个文本提示']] as const) {
    await go(page, address)
    await page.getByText(title).first().waitFor()
    for (const place of [0, 1]) await page.locator('.uploads input[type=file]').nth(place).setInputFiles(picture)
    // `match` gives null while no upload has finished, and `?.` turns that into undefined, so the
    // poll goes on until both fields show a `fileId`.
    await expect.poll(async () => (await page.locator('.uploads pre').allTextContents()).join().match(/"fileId"/g)?.length).toBe(2)
  }
  expect(faults).toEqual([])
})
