import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go, signIn } from '../support/sign-in'

/** The page's clock and the service's are set ahead one after the other. A request in between would bring an expired token if it didn't last for two days. */
const client = await forFile(openClient({ clock: true, settings: { accessTokenLife: 48 * 3_600_000 } }))
const { page, server: { service } } = client
/** A year so late that no bid of the samples is opened in it. */
const year = new Date().getFullYear() + 3
const newYear = `${year + 1}-01-01`
const nextDay = `${year + 1}-01-02`

/** Sets the clocks to the time at which the computer wakes, or the service's to an earlier one. */
async function sleepUntil(time: string, serviceTime = time) {
  service.clock.set(serviceTime)
  await page.clock.setSystemTime(new Date(time))
}

await sleepUntil(`${year}-12-31 23:40:00`)
await page.reload()
await signIn(page, 'creator')

const [first, second] = tasksOf(service, 'creator', 40)
const openAt = (...times: string[]) => service.transaction(() => {
  for (const [place, { instId }] of [first, second].entries()) service.store.projects.patch(instId, { bidOpenTime: times[place] })
})
openAt(`${newYear} 09:00:00`, `${newYear} 14:30:00`)
const reads = (text: string | RegExp) => page.getByText(text).first().waitFor()
const pollMessages = () => page.clock.runFor(31_000)
const today = page.locator('dl div', { hasText: '今日待解密项目' }).locator('dd')
const clock = page.locator('.clock')

it('shows the new year and today\'s bid openings after a night without a network, and after each opening the next one', async () => {
  await go(page, '/workbench/allBiddingProjects')
  await reads(`${year}年度`)
  await go(page, '/enterprise/manage')
  await expect.poll(() => today.textContent()).toBe('0')

  await page.context().setOffline(true)
  await sleepUntil(`${newYear} 08:31:00`)
  await pollMessages()
  expect([await today.textContent(), await page.locator('.el-message').count()]).toEqual(['0', 0])
  await page.context().setOffline(false)
  await pollMessages()
  await expect.poll(() => today.textContent()).toBe('2')
  await expect.poll(() => clock.textContent()).toContain('00天00时2')

  await sleepUntil(`${newYear} 09:01:00`)
  await pollMessages()
  await expect.poll(() => clock.textContent()).toContain('00天05时2')
  await go(page, '/workbench/allBiddingProjects')
  await reads(`${year + 1}年度`)
})

it('counts down to the opening on the page where the bid is worked on', async () => {
  await go(page, `/workbench/page/bid-decisions-page?instId=${second.instId}&type=edit&pageCode=40`)
  await reads('开标倒计时：0天5时')
  await sleepUntil(`${newYear} 14:20:10`)
  await reads('开标倒计时：0天0时9分')
  await sleepUntil(`${newYear} 14:31:10`)
  await reads('已开标')
})

/** Two polls, since requests that follow the first one are answered by the time the second one is. */
async function pollTwice() {
  for (let poll = 0; poll < 2; poll++) {
    const answered = page.waitForResponse('**/do_user_msg_srctype_statistics_query')
    await pollMessages()
    await answered
  }
}

it('shows the new day and the next bid opening also if the computer\'s clock is ahead of the service\'s', async () => {
  openAt(`${nextDay} 09:00:00`, `${nextDay} 11:00:00`)
  await go(page, '/enterprise/manage')
  await expect.poll(() => today.textContent()).toBe('0')
  await sleepUntil(`${nextDay} 00:00:05`, `${newYear} 23:59:30`)
  await pollTwice()
  await sleepUntil(`${nextDay} 00:06:00`)
  await pollTwice()
  await expect.poll(() => today.textContent()).toBe('2')

  await sleepUntil(`${nextDay} 09:00:05`, `${nextDay} 08:59:30`)
  await pollTwice()
  await expect.poll(() => clock.textContent()).toBe('00天00时00分00秒')
  await sleepUntil(`${nextDay} 09:01:10`)
  await pollTwice()
  await expect.poll(() => clock.textContent()).toContain('00天01时5')
})
