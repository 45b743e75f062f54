/*
 * Checks the list of export files, its filters, the download and the history of downloads. A
 * feigned `window.host` notes each address it is told to download and fetches it, so that the
 * service hears of the download without a desktop client. `asked` logs what the list and the
 * history ask for, and `listed` returns the filters sent after an action. The second test starts
 * from the list that the first one has left open.
 */
import { expect, it } from 'vitest'
import { answerNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const FILES = '/lh-comp/pws/mdrs/paid/file/list'
const HISTORY = '/lh-comp/uws/mdrs/paid/download/history'
const TOKEN = '/lh-comp/uws/mdrs/paid/get/token'

const client = await forFile(openClient({ as: 'bystander' }))
const { page, server: { service } } = client

/** Stands for the host: fetches what it is given to download. */
await page.addInitScript(`
  window.downloads = []
  window.host = { on() {}, removeAllListeners() {}, async invoke(channel, argument) {
    if (!channel.endsWith('download.createTask')) return
    window.downloads.push(argument.url)
    await fetch(argument.url, { mode: 'no-cors' })
  } }
`)
// An init script runs only when a document loads, so the page that is already open has to load
// again to get its `window.host`.
await page.reload()
await page.locator('.application').first().waitFor()

/**
 * Logging starts after the reload, so nothing the page asked for while loading is in here.
 */
const asked: { pageNum: number, data: Record<string, unknown> }[] = []
page.on('request', (request) => {
  if (request.url().endsWith(FILES) || request.url().endsWith(HISTORY)) asked.push(request.postDataJSON())
})

const cards = page.locator('.resource-export-card')
const downloads = () => page.evaluate<string[]>('window.downloads')

/**
 * Waits for a new request and then for cards or one of the two texts for an empty list. It returns
 * the filters alone, without the page number.
 */
async function listed(act: () => Promise<unknown>) {
  const before = asked.length
  await act()
  await expect.poll(() => asked.length).toBeGreaterThan(before)
  await cards.or(page.getByText(/空空如也|暂无数据/)).first().waitFor()
  return asked.at(-1)!.data
}

async function choose(field: string, option: string) {
  await page.locator('.el-select', { has: page.getByRole('combobox', { name: field }) }).filter({ visible: true }).click()
  const entry = page.getByRole('option', { name: option, exact: true }).filter({ visible: true })
  await entry.click()
  // The next field may have an option of the same name.
  await entry.waitFor({ state: 'hidden' })
}

it('filters the export files by region, month and type', async () => {
  const first = await listed(() => go(page, '/resource/export/index'))
  expect(first.addrCode).toEqual([''])
  // The month is left out of the first request, is an empty string after another field has been
  // chosen, and is null once it has been cleared.
  expect(first).not.toHaveProperty('resDate')
  await page.locator('.search-block').getByText('全部').nth(1).waitFor()
  expect(await listed(() => choose('文件类型', 'zip文件'))).toMatchObject({ addrCode: [''], resDate: '', resFileType: 'zip' })
  // The filters add up: the region is sent as 330000 while the file type stays zip.
  expect(await listed(() => choose('地区', '浙江省'))).toMatchObject({ addrCode: ['330000'], resFileType: 'zip' })
  expect(await cards.first().textContent()).toContain('文件地区：浙江省')
  expect(await listed(() => choose('文件类型', '全部'))).toMatchObject({ resFileType: '' })
  const month = page.getByPlaceholder('下载时间')
  // There is no month 13, so a message must appear. The valid 2020-03 is sent as the first day of
  // the month, 2020-03-01.
  await month.fill('2020-13')
  await month.press('Enter')
  await page.getByText('请输入正确的日期').waitFor()
  expect(await listed(async () => {
    await month.fill('2020-03')
    await month.press('Enter')
  })).toMatchObject({ resDate: '2020-03-01' })
  await page.getByText('空空如也').waitFor()
  await month.hover()
  expect(await listed(() => page.locator('.search-block .clear-icon').click())).toMatchObject({ resDate: null })
  await cards.first().waitFor()
})

it('downloads an export file once at a double click, and lists it in the history', async () => {
  const name = await cards.first().getByRole('heading').textContent()
  const { paidResId, snsId } = service.store.exportFiles.find(({ resName }) => resName === name)!
  const download = cards.first().getByRole('button', { name: '点击下载' })
  // The refusal is awaited before the double click, which would otherwise use it up itself. One
  // entry in the end means that the refused click gave none and the double click one.
  await answerNext(client, TOKEN, { code: 2001 })
  const refused = page.waitForResponse(`**${TOKEN}`)
  await download.click()
  await refused
  await download.dblclick()
  await expect.poll(downloads).toHaveLength(1)
  const query = new URL((await downloads())[0]).searchParams
  // A missing `snsId` is read as an empty string on both sides. The id is turned into a string
  // because an address holds only text.
  expect([query.get('paidResId'), query.get('snsId') ?? '']).toEqual([String(paidResId), snsId ?? ''])
  // The button on the card must not open the file's own page as well.
  expect(page.url()).toContain('/export/index')

  // Without a region the history sends an empty array, whereas the list sends one empty string.
  expect((await listed(() => page.getByRole('button', { name: '下载历史' }).click())).addrCode).toEqual([])
  expect(await cards.filter({ visible: true }).getByRole('heading').allTextContents()).toEqual([name])
  expect(await listed(() => choose('文件类型', 'ppt文件'))).toMatchObject({ addrCode: [], resFileType: 'ppt' })
  // Takes the ppt filter off again, so that it cannot hide files when the history is visited next.
  await listed(() => choose('文件类型', '全部'))

  await go(page, '/resource/export/index')
  const shown = cards.filter({ visible: true })
  const next = await shown.nth(1).getByRole('heading').textContent()
  await shown.nth(1).getByRole('button', { name: '点击下载' }).click()
  await expect.poll(downloads).toHaveLength(2)
  await go(page, '/resource/export/history')
  // Both sides are sorted, so the order of the history is left open here.
  await expect.poll(async () => (await shown.getByRole('heading').allTextContents()).sort()).toEqual([name, next].sort())

  await go(page, '/resource/export/index')
  await page.getByRole('button', { name: '服务须知' }).click()
  await page.getByRole('heading', { name: '项目导出服务须知' }).waitFor()
})
