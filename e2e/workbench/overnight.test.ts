import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go, signIn } from '../support/sign-in'

const client = await forFile(openClient())
const { page, server: { service } } = client
await page.clock.install()
await sleepUntil('2026-12-31 23:40:00')
await page.reload()
await signIn(page, 'creator')

const [task] = tasksOf(service, 'creator', 40)
service.transaction(() => service.store.projects.patch(task.instId, { bidOpenTime: '2027-01-01 09:00:00' }))
const reads = (text: string) => page.getByText(text).first().waitFor()

/** The machine wakes with the clocks at that time. */
async function sleepUntil(time: string) {
  service.clock.set(time)
  await page.clock.setSystemTime(new Date(time))
}

it('knows the new year and its openings once there is a network', async () => {
  await go(page, '/enterprise/manage')
  await reads('今日待解密项目')
  const today = page.locator('dl div', { hasText: '今日待解密项目' }).locator('dd')
  await expect.poll(() => today.textContent()).toBe('0')
  await go(page, '/workbench/allBiddingProjects')
  await reads('2026年度')
  await go(page, '/enterprise/manage')

  await page.context().setOffline(true)
  await sleepUntil('2027-01-01 08:31:00')
  await page.clock.runFor(31_000)
  expect(await today.textContent()).toBe('0')
  expect(await page.locator('.el-message').count()).toBe(0)
  await page.context().setOffline(false)
  await page.clock.runFor(31_000)
  await expect.poll(() => today.textContent()).not.toBe('0')
  await go(page, '/workbench/allBiddingProjects')
  await reads('2027年度')
})

it('counts down to the opening on the page where the bid is worked on', async () => {
  await go(page, `/workbench/page/bid-decisions-page?instId=${task.instId}&type=edit&pageCode=40`)
  await reads('开标倒计时：0天0时')
  await sleepUntil('2027-01-01 08:50:10')
  await reads('开标倒计时：0天0时9分')
  await sleepUntil('2027-01-01 09:01:10')
  await reads('已开标')
})
