/*
 * Walks through one long search session, from deleting an old entry to picking suggestions and
 * searching for free text. A small host script keeps the former searches in an array and answers
 * each call with a copy of it, so every step builds on the words left by the steps before. The
 * `output` element shows what the box last reported.
 */
import { expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'

/** Stands for the host, which keeps the words that were searched for. */
const host = `
  const words = [{ word: '如何认证企业', type: '', id: 1 }, { word: '招标', type: '', id: 2 }]
  const calls = {
    addSearchKeywords: ({ value }) => words.unshift(value),
    deleteItem: ({ id }) => words.splice(words.findIndex(each => each.id === id), 1),
    deleteAllHistory: () => words.splice(0),
    findSearchKeywordList: () => {},
  }
  window.host = { on() {}, removeAllListeners() {}, async invoke(channel, argument) {
    calls[channel.split('.').at(-1)]?.(argument)
    return { status: 0, message: 'success', data: [...words] }
  } }
`

const client = await forFile(openGallery('search-box'))
// An init script runs only on later page loads, before the page's own scripts. Without the reload,
// the page would keep running without this host.
await client.page.addInitScript(host)
await client.page.reload()

it('suggests words while the user types, and remembers former searches', async () => {
  const { page } = client
  const box = page.getByPlaceholder('请输入内容')
  const rows = page.locator('.search-combine li')
  const told = () => page.locator('output').textContent()

  await page.locator('.search-combine .svg-icon').click()
  expect(await rows.allTextContents()).toEqual(['如何认证企业', '招标', '清空全部历史记录'])
  // The second click of the double click must not delete another entry: three rows become two, and
  // the output shows that no search was started.
  await rows.nth(1).getByRole('button', { name: '删除' }).dblclick()
  await expect.poll(() => rows.count()).toBe(2)
  expect(await told()).toBe('0 ')

  await box.pressSequentially('如何创建', { delay: 50 })
  await expect.poll(() => rows.allTextContents()).toEqual(['如何创建投标项目'])
  await rows.first().click()
  expect(await box.inputValue()).toBe('如何创建投标项目')
  expect(await told()).toMatch(/^[23] {"id":0,"questionName":"如何创建投标项目"}$/)

  await box.fill('')
  await box.click()
  // The picked suggestion now leads the list, because the host puts new words at the front.
  await expect.poll(() => rows.allTextContents()).toEqual(['如何创建投标项目', '如何认证企业', '清空全部历史记录'])
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  expect(await told()).toContain('"word":"如何创建投标项目"')
  // The focus is back in the box.
  await page.keyboard.press('Control+A')
  await page.keyboard.press('Delete')
  await rows.nth(1).click()
  expect(await told()).toContain('"questionName":"如何认证企业"')
  await page.getByRole('button', { name: '搜索' }).click()
  // Free text is reported without an id. The brace directly before `questionName` rules out a
  // picked suggestion, whose report starts with its id.
  expect(await told()).toContain('{"questionName":"如何认证企业"}')
  await box.fill('合同')
  await box.press('Enter')
  expect(await told()).toContain('{"questionName":"合同"}')
})
