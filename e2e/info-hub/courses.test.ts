/*
 * Checks the pages of film and written courses: playing, changing lessons, returning from another
 * tab and recovering from failures. Courses and lessons are taken from the service's store, so the
 * expected names follow its data. Single answers are held back or replaced to bring about late and
 * failed loading. All tests share one page, and what an earlier test has opened may still be
 * remembered in a later one.
 */
import type { Locator } from 'playwright-core'
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'
import { letPass } from '../support/time'

const COURSE = '/lh-comp/uws/mdrs/prod/detail'
const LESSON = '/lh-comp/uws/mdrs/prod/resource/detail'

const client = await forFile(openClient({ as: 'specialist' }))
const { page, server: { service: { store } } } = client

/**
 * Courses with `prodType` 2 are opened under `video` and those with 1 under `article`. The second
 * film course lets a test switch between two of them.
 */
const [films, otherFilms] = store.products.filter(({ rootId, prodType }) => rootId === 1000 && prodType === 2)
const [texts, otherTexts] = store.products.filter(({ rootId, prodType }) => rootId === 1000 && prodType === 1)
/**
 * Keeps the order of the store, which the tests take as the order of the lessons on the page.
 */
const lessonsOf = ({ prodId }: { prodId: number }) => store.resources.filter(resource => resource.prodId === prodId)

const button = (name: string) => page.getByRole('button', { name, exact: true })
const lesson = (name: string) => page.getByRole('listitem').filter({ hasText: name }).getByRole('button')
const title = (name: string) => page.getByRole('heading', { name, exact: true, level: 1 })
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
/**
 * The selected tab in the page's header, as opposed to the tabs within a course.
 */
const tab = page.locator('header').getByRole('tab', { selected: true })

const film = page.locator('video')
const second = (film: Locator) => film.evaluate((film: HTMLVideoElement) => film.currentTime)
/**
 * A loaded film stands at 0, so a position beyond 0.2 seconds shows that it is really running.
 */
const plays = () => expect.poll(() => second(film)).toBeGreaterThan(0.2)

it('plays the films and streams of a course, and goes on at the same second after a visit to another tab', async () => {
  const [first, , last] = lessonsOf(films)
  await go(page, `/resource/architecture-courses/video?prodId=${films.prodId}`)
  await title(first.resName).waitFor()
  expect(await tab.textContent()).toContain(films.prodName)
  expect(await lesson(first.resName).textContent()).toContain(`1.${first.resName}`)
  await plays()

  await lesson(last.resName).click()
  await title(last.resName).waitFor()
  await plays()
  // Jumps to second 70. Only a film that goes on playing gets past 70.2.
  await film.evaluate((film: HTMLVideoElement) => film.currentTime = 70)
  await expect.poll(() => second(film)).toBeGreaterThan(70.2)

  await go(page, '/desktop')
  // The video element is removed with the visit to the other tab, so the position must come from
  // somewhere else on return. The film is then expected to be paused.
  await film.waitFor({ state: 'detached' })
  await go(page, `/resource/architecture-courses/video?prodId=${films.prodId}`)
  expect(await second(film)).toBeGreaterThan(70)
  expect(await film.evaluate((film: HTMLVideoElement) => film.paused)).toBe(true)
})

it('shows the lesson that was chosen last, even if another one loads late', async () => {
  const [first, next, last] = lessonsOf(otherFilms)
  await go(page, `/resource/architecture-courses/video?prodId=${otherFilms.prodId}`)
  await title(first.resName).waitFor()
  // The answer for the middle lesson is held until the last one is shown. Coming late, it must not
  // take over the page.
  const release = await holdNext(client, LESSON)
  await lesson(next.resName).click()
  await lesson(last.resName).click()
  await title(last.resName).waitFor()
  await release()

  await answerNext(client, LESSON, { code: 1001, message: '课程不存在' })
  await lesson(first.resName).click()
  await toast('课程不存在')
  // A lesson that fails to load is still marked as the current one, and the title of the lesson
  // before is gone, so "重试" applies to the lesson just chosen.
  expect(await lesson(first.resName).getAttribute('aria-current')).toBe('true')
  expect(await title(last.resName).count()).toBe(0)
  await button('重试').click()
  await title(first.resName).waitFor()

  await page.getByRole('tab', { name: '视频详情' }).click()
  await button('收藏').click()
  await toast('收藏成功')
  // The same race between two courses: the held answer belongs to the course that was left. Name,
  // star and chosen tab must be those of the other one.
  const releaseCourse = await holdNext(client, COURSE)
  await go(page, `/resource/architecture-courses/video?prodId=${films.prodId}`)
  await expect.poll(() => tab.textContent()).toBe('加载中')
  await go(page, `/resource/architecture-courses/video?prodId=${otherFilms.prodId}`)
  await title(first.resName).waitFor()
  await releaseCourse()
  await button('已收藏').waitFor()
  expect(await tab.textContent()).toContain(otherFilms.prodName)
  await page.getByRole('tab', { name: '视频详情', selected: true }).waitFor()
})

it('plays a lesson after a failure by "重试" once the network is back', async () => {
  const [first, , last] = lessonsOf(films)
  await go(page, `/resource/architecture-courses/video?prodId=${films.prodId}`)
  await plays()
  for (const { resName } of [last, first]) {
    // Only the film files are cut off, as the path of a lesson's details does not match the
    // pattern. The route is removed before "重试", so that the second attempt can succeed.
    await page.route('**/files/**', route => route.abort())
    await lesson(resName).click()
    await page.getByText('网络开小差').waitFor()
    await page.unroute('**/files/**')
    await button('重试').click()
    await plays()
  }
})

it('loads a course\'s first lesson or chapter by "重试" if it has failed to load', async () => {
  for (const [place, course] of [['video', otherFilms], ['article', otherTexts]] as const) {
    // Only the lesson's answer fails. The course itself loads, so its name can stand in the tab
    // beside the failure.
    await answerNext(client, LESSON, { code: 1001 })
    await go(page, `/resource/architecture-courses/${place}?prodId=${course.prodId}`)
    await page.getByText('网络开小差', { exact: true }).waitFor()
    await expect.poll(() => tab.textContent()).toContain(course.prodName)
    await button('重试').click()
    await title(lessonsOf(course)[0].resName).waitFor()
  }
})

it('shows each chapter of a written course from its top', async () => {
  const [first, next] = lessonsOf(texts)
  // A hundred paragraphs make the chapter long enough to scroll, without which the button "返回顶部"
  // would not appear. Of the time only the date is shown.
  const long = { richText: '<p>一段很长的文字。</p>'.repeat(100), resName: first.resName, createTime: '2026-01-02 03:04:05' }
  await answerNext(client, LESSON, { data: long })
  await go(page, `/resource/architecture-courses/article?prodId=${texts.prodId}`)
  await title(first.resName).waitFor()
  await page.getByText('2026-01-02', { exact: true }).waitFor()
  await page.getByText('我是有底线的').scrollIntoViewIfNeeded()
  await button('返回顶部').waitFor()
  await lesson(next.resName).click()
  await title(next.resName).waitFor()
  // The button goes away when the new chapter starts at its top.
  await button('返回顶部').waitFor({ state: 'detached' })
  expect(await tab.textContent()).toContain(next.resName)

  await go(page, '/desktop')
  // Lets 61 seconds pass, after which the return has to ask for the course again. Otherwise the
  // refusal prepared below would not be met, and there would be no "重试".
  await letPass(page, 61_000)
  await answerNext(client, COURSE, { code: 1001 })
  await go(page, `/resource/architecture-courses/article?prodId=${texts.prodId}`)
  await button('重试').click()
  await button('重试').waitFor({ state: 'detached' })
  // The chapter open before the failure is still the current one, and not the first.
  expect(await lesson(next.resName).getAttribute('aria-current')).toBe('true')
})
