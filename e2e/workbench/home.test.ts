/*
 * Checks the home of the workbench: its figures, its statistics, its projects to be decrypted and
 * its greeting. The tests share one client and run in order on the same page, so each starts from
 * where the one before it stopped. Failures are ordered while another page is open or before a tab
 * is clicked, and then "重试" or a new visit shows whether the page recovers. The last test changes
 * the signed-in user.
 */
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { go, signIn } from '../support/sign-in'

const FIGURES = '/lh-bidctr/uws/proj_bid_flow/statistic/home_part_count'
const POINTS = '/lh-bidctr/uws/proj_bid_flow/statistic/bid_statistic'
const OPENINGS = '/lh-bidctr/uws/proj_bid_flow/statistic/decrypt_project'
const HOME = '/workbench/home'

const client = await forFile(openClient({ as: 'creator' }))
const { page } = client
const button = (name: string | RegExp) => page.getByRole('button', { name })
const collected = () => page.getByTitle('已收集的招标项目').locator('strong').textContent()

it('loads the figures of the workbench once at each visit, and again by "重试" if they failed', async () => {
  const asked: string[] = []
  page.on('request', request => asked.push(new URL(request.url()).pathname))
  // Counts by the end of the path, over all requests since the listener was added.
  const times = (part: string) => asked.filter(path => path.endsWith(part)).length

  await go(page, HOME)
  await expect.poll(async () => Number(await collected())).toBeGreaterThan(0)
  const before = await collected()
  await go(page, '/desktop')
  // Ordered while the desktop is open, so that the next visit to the home gets it.
  await answerNext(client, FIGURES, { code: 1001, message: '统计暂不可用' })
  await go(page, HOME)
  await page.getByText('统计暂不可用').waitFor()
  expect(await collected()).toBe('-')
  // Two visits make two requests for each part. The check comes before "重试" and so also shows that
  // a failed request isn't repeated by itself.
  for (const part of ['home_part_count', 'decrypt_project', 'bid_statistic']) expect(times(part)).toBe(2)
  await button('重试').first().click()
  await expect.poll(collected).toBe(before)
})

it('draws the statistics for the period that was chosen last', async () => {
  // Holds the answer for the quarter while the one for the year arrives. Once released, it comes
  // last but must not replace the twelve months already drawn.
  const release = await holdNext(client, POINTS)
  await page.getByRole('tab', { name: '季度' }).click()
  await page.getByText(/年\d+~\d+月/).waitFor()
  await page.getByRole('tab', { name: '本年度' }).click()
  // Matches labels with year and month, such as 2026-03. The chart of a single month has labels
  // like 03-15 instead.
  const months = page.locator('.statistics text', { hasText: /^\d{4}-\d{2}$/ })
  await expect.poll(() => months.count()).toBe(12)
  await release()
  await page.waitForTimeout(100)
  expect(await months.count()).toBe(12)
})

it('draws no statistics if those of the chosen period fail to load, and keeps the projects to be decrypted if they can\'t be updated', async () => {
  await answerNext(client, POINTS, { code: 1001 })
  await page.getByRole('tab', { name: '本月' }).click()
  await button('重试').waitFor()
  expect(await page.locator('.statistics svg text').count()).toBe(0)
  await button('重试').click()
  await page.locator('.statistics text', { hasText: /^\d{2}-\d{2}$/ }).first().waitFor()

  const project = page.locator('.decrypt-project h3').first()
  const name = await project.textContent()
  await go(page, '/desktop')
  await answerNext(client, OPENINGS, { code: 1001 })
  // This visit's update fails, so the project that was read before must still be there, together
  // with the hint that it is old.
  await go(page, HOME)
  await page.getByText('更新失败，以下是之前的内容').waitFor()
  expect(await project.textContent()).toBe(name)
})

it('shows the disclaimer before a user\'s first project, and opens the lost bids from their figure', async () => {
  await button('创建投标项目').click()
  await page.waitForURL(/#\/workbench\/disclaimer$/)
  await go(page, HOME)
  await button(/未中标/).click()
  await page.waitForURL(/#\/workbench\/allBiddingProjects\?tab=2$/)
})

it('greets users by their name at night, too', async () => {
  const other = await openBeside(client, 'creator', true)
  await other.setViewportSize({ width: 1440, height: 900 })
  // Set before the page is opened, because the greeting depends on the hour.
  await other.clock.setFixedTime('2026-12-24T23:10:00')
  await go(other, HOME)
  await other.getByText('，夜深了要注意劳逸结合哦！').waitFor()
  const name = other.getByRole('heading').getByTitle('周以宁')
  // A name squeezed by the text beside it would still be found, so its width is measured as well.
  expect((await name.boundingBox())!.width).toBeGreaterThan(60)
  await other.context().close()
})

it('shows no figures of the user who was signed in before', async () => {
  await go(page, HOME)
  await page.getByTitle('个人设置').click()
  await button('退出登录').click()
  await button('确定').click()
  // With the new user's figures failing, a number on show could only be left over from the former
  // user. The placeholder "-" is expected instead.
  await answerNext(client, FIGURES, { code: 1001 })
  await signIn(page, 'bystander', HOME)
  await page.getByText('黄景行，').waitFor()
  await expect.poll(collected).toBe('-')
  expect(await button('投标小组').count()).toBe(0)
})
