/*
 * Checks the page of a single product: its facts, its star and its download. The products come
 * from the service's own store, while held answers create the moments that matter, such as a
 * second click during a download or a star set during an update. The tests share one page, so a
 * product visited in one counts as a return in the next.
 */
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const PRODUCT = '/lh-comp/uws/mdrs/prod/detail'
const FILE = '/lh-comp/uws/mdrs/prod/resource/detail'
const STAR = '/lh-comp/uws/mdrs/prod/star'

const client = await forFile(openClient({ as: 'specialist' }))
const { page, server: { service: { store } } } = client

/**
 * Two different documents, so that the test of coming back makes its own first visit and doesn't
 * depend on what was done to `document`.
 */
const [document, other] = store.products.filter(({ rootId, disclaimerFlag }) => rootId === 2000 && disclaimerFlag)
const text = store.products.find(({ prodType }) => prodType === 0)!

const button = (name: string) => page.locator('main').getByRole('button', { name, exact: true })
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
const read = (title: string) => page.getByRole('heading', { name: title, exact: true, level: 1 }).waitFor()
const open = ({ prodId }: { prodId: number }) => go(page, `/resource/resource-details/index?prodId=${prodId}`)

it('shows and stars a document, and downloads it only once at a double click', async () => {
  const release = await holdNext(client, PRODUCT)
  await open(document)
  await page.locator('main .el-loading-mask').waitFor()
  // The mask is up and the answer held, so no facts may be shown yet.
  expect(await page.getByText('人已阅读').count()).toBe(0)
  await release()
  await read(document.prodName)
  for (const fact of [`贡献者：${document.contributorName}`, `共${document.docPage}页`, document.createTime.slice(0, 10), '免责声明：']) await page.getByText(fact, { exact: true }).waitFor()
  await button('收藏').click()
  await toast('收藏成功')

  const files: string[] = []
  page.on('download', download => files.push(download.suggestedFilename()))
  // Held so that the second click of the double click falls into the running download.
  const releaseFile = await holdNext(client, FILE)
  await button('下载').dblclick()
  await releaseFile()
  await expect.poll(() => files).toHaveLength(1)
  await answerNext(client, FILE, { code: 1001, message: '文件已失效' })
  await button('下载').click()
  await toast('文件已失效')
  await button('已收藏').click()
  await toast('取消收藏成功')
  // Counted at the very end, so a late second file or one from the refused download would be
  // caught as well.
  expect(files).toHaveLength(1)
})

it('updates a document\'s page when the user comes back, and keeps a star that was set meanwhile', async () => {
  await open(other)
  await read(other.prodName)
  await go(page, '/desktop')
  // The second visit shows the product at once from the first and asks for it again behind it. The
  // star is set before that answer arrives.
  const release = await holdNext(client, PRODUCT)
  await open(other)
  await answerNext(client, STAR, { data: { code: 0 } })
  await button('收藏').click()
  await toast('收藏成功')
  // Listening starts before the release, as the answer could come too early to be seen otherwise.
  const answered = page.waitForResponse(response => response.url().endsWith(PRODUCT))
  await release()
  await answered
  // The update that arrives after the click must not turn the star back.
  await button('已收藏').waitFor()
})

it('shows a text without a download button if it has no file', async () => {
  await open(text)
  await read(text.prodName)
  expect(await button('下载').count()).toBe(0)
  expect(await page.getByText('预览结束').count()).toBe(0)
})
