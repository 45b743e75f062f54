/*
 * Follows two downloads through the desktop client: a document found by searching and an export
 * file found in its list. Both must turn up among the downloads, but only the export file in the
 * export history and only the starred document in the collection. The exact comparisons at the end
 * need a user who starts with neither history nor stars of this kind.
 */
import { expect, it } from 'vitest'
import { forFile } from '../support/client'
import { openDesktop } from '../support/desktop'
import { go, signIn } from '../support/sign-in'

const { page, server: { service: { store } } } = await forFile(openDesktop())
await signIn(page, 'bystander')

const main = page.locator('main')
const button = (name: string) => main.getByRole('button', { name, exact: true })
const title = (name: string) => main.getByRole('heading', { name, exact: true, level: 1 }).waitFor()

it('downloads a document found by a word, and an export file, and lists them among downloads, history and stars', async () => {
  // The word typed into the search below is the one that picks the document here, so the search
  // must find it.
  const { prodName } = store.products.find(({ prodName, rootId }) => rootId === 2000 && prodName.includes('深基坑'))!
  await go(page, '/resource/home/index')
  await main.getByRole('textbox').fill('深基坑')
  await page.keyboard.press('Enter')
  await page.waitForURL(/search\/index/)
  await main.getByText(prodName).filter({ visible: true }).first().click()
  await title(prodName)
  await button('收藏').click()
  await button('已收藏').waitFor()
  await button('下载').click()

  await go(page, '/resource/export/index')
  const exportFile = main.locator('.resource-export-card h3').filter({ visible: true })
  // The name is read before the click, as it is needed on the file's own page and in the lists.
  const fileName = (await exportFile.first().textContent())!
  await exportFile.first().click()
  await title(fileName)
  await button('下载').click()

  await page.getByRole('button', { name: '下载列表' }).click()
  const list = page.getByRole('dialog', { name: '下载列表' })
  for (const name of [prodName, fileName]) await list.getByText(name).first().waitFor()
  await list.getByRole('button', { name: '关闭' }).click()

  await go(page, '/resource/export/history')
  // The lists are compared whole, so the document in the history, or the export file among the
  // stars, would fail the test.
  await expect.poll(() => exportFile.allInnerTexts()).toEqual([fileName])
  await go(page, '/collection?type=resource')
  await expect.poll(() => main.locator('article h3').filter({ visible: true }).allInnerTexts()).toEqual([prodName])
})
