/*
 * Drives the page of a single headline in a browser while the tests reach into the service behind
 * it: they read expected titles from its store, and hold or replace single answers by path. The
 * tests run in order on one shared page and one store, so a star set in one is still there in the
 * next unless it is taken back. A held or replaced answer has to be prepared before the click or
 * visit that asks for it.
 */
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'
import { letPass } from '../support/time'

const DETAIL = '/lh-comp/pws/news/search/do_official_news_info_detail'
const STAR = '/lh-comp/uws/news/search/do_news_info_star_and_share'
const CODE = '/lh-comp/admws/cmsctr/wxmini/code/do/wxmini/sumcode'

const client = await forFile(openClient({ as: 'specialist' }))
const { page, server: { service } } = client
const { store } = service

/**
 * Newest first: the times are compared as text in reverse order. `filter` has made a new array, so
 * sorting it leaves the order in the store alone.
 */
const newest = store.headlines.filter(({ typeId, takenDown }) => typeId === 6 && !takenDown)
  .sort((one, other) => other.infoPublishTime.localeCompare(one.infoPublishTime))
/**
 * `first` has nothing newer, hence no "下一篇" on its page, while "上一篇" leads on to the older
 * `second` and `third`.
 */
const [first, second, third] = newest

const button = (name: string) => page.getByRole('button', { name, exact: true })
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
const read = (title: string) => page.getByRole('heading', { name: title, exact: true, level: 1 }).waitFor()
const tab = () => page.locator('header').getByRole('tab', { selected: true }).textContent()

it('shows one headline after the other, each with its own text, tab title and star', async () => {
  await go(page, `/headlines/detail?id=${first.infoId}`)
  await read(first.infoTitle)
  expect(await button('下一篇').count()).toBe(0)
  await button('收藏').click()
  await toast('收藏成功')

  // Holding the answer keeps the page in its loading state for as long as the checks need it.
  const release = await holdNext(client, DETAIL)
  await button('上一篇').click()
  await expect.poll(tab).toBe('加载中')
  expect(await page.getByText(first.infoTitle).count()).toBe(0)
  // The former headline was starred, so a leftover button would read "已收藏" here.
  expect(await button('已收藏').count()).toBe(0)
  await release()
  await read(second.infoTitle)
  expect(await tab()).toContain(second.infoTitle)

  await button('上一篇').click()
  await read(third.infoTitle)
  await button('下一篇').click()
  await read(second.infoTitle)
  await button('下一篇').click()
  await read(first.infoTitle)
  // The star has outlasted the way to the third headline and back. Taking it off again leaves the
  // store as the test found it.
  await button('已收藏').click()
  await toast('取消收藏成功')
})

it('doesn\'t show a star that the service has refused, and offers no buttons for a headline that didn\'t load', async () => {
  await go(page, `/headlines/detail?id=${third.infoId}`)
  await read(third.infoTitle)
  // This refusal sits inside `data`, whereas the failed headline below carries its code at the
  // outer level. The page has to notice both.
  await answerNext(client, STAR, { data: { code: 1000, message: '收藏已满，请先清理' } })
  await button('收藏').click()
  await toast('收藏已满')
  await button('收藏').waitFor()

  await answerNext(client, DETAIL, { code: 1001, message: '文章不存在' })
  await go(page, `/headlines/detail?id=${second.infoId}`)
  await toast('文章不存在')
  expect(await button('收藏').or(button('分享')).count()).toBe(0)
  await button('重试').click()
  await read(second.infoTitle)
})

it('loads a headline\'s QR code only once, but again after a failure', async () => {
  const asked: string[] = []
  page.on('request', request => request.url().endsWith(CODE) && asked.push(request.postData()!))
  await go(page, `/headlines/detail?id=${first.infoId}`)
  await read(first.infoTitle)
  const dialog = page.getByRole('dialog', { name: '扫码进入鹿禾小程序' })
  const code = dialog.getByAltText('小程序码')
  await answerNext(client, CODE, { code: 1001, message: '生成失败' })
  await button('分享').click()
  await dialog.getByRole('button', { name: '重试' }).click()
  await code.waitFor()
  await page.keyboard.press('Escape')
  // Without this wait, the dialog that is still closing could pass for the one opened next.
  await dialog.waitFor({ state: 'hidden' })
  await button('分享').click()
  await code.waitFor()
  await page.keyboard.press('Escape')
  // The code was wanted three times: the failed first time, the retry and the second opening. The
  // last one reuses what the retry brought, so two requests remain.
  expect(asked).toHaveLength(2)
  expect(asked[1]).toContain(`pages/launch/index?page=/pages/news-detail/index&id=${first.infoId}`)
})

it('no longer shows a headline as starred after its star was removed elsewhere', async () => {
  await go(page, `/headlines/detail?id=${third.infoId}`)
  await read(third.infoTitle)
  await button('收藏').click()
  await button('已收藏').waitFor()
  await go(page, '/collection')
  // The star goes directly from the store, so the page hears nothing of it and has to ask again to
  // find out.
  service.transaction(() => store.marks.removeWhere(({ kind }) => kind === 'star'))
  await letPass(page, 61_000)
  await go(page, `/headlines/detail?id=${third.infoId}`)
  await button('收藏').waitFor()
})
