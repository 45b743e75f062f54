/*
 * Checks the creator's task lists in one client. Finished tasks are counted by the number on their
 * tab, then reached by pages on the task page and by scrolling on the home page. The second test
 * goes on from the home page where the first ends, and therefore switches back to the unfinished
 * tasks before it signs a bid.
 */
import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'creator', path: '/workbench/my-task' }))
const { page, server: { service } } = client

/** Opens the tab of finished tasks, and answers with its count, which stands in brackets. */
async function openFinished(): Promise<number> {
  const tab = page.getByRole('tab', { name: /^已完成/ }).filter({ visible: true })
  // The wait is set up before the click, since an answer that came between the two would otherwise
  // be missed.
  await Promise.all([page.waitForResponse('**/task/list'), tab.click()])
  return Number(/\d+/.exec(await tab.innerText())![0])
}

it('lists all finished tasks, also several of the same project', async () => {
  const rows = page.locator('.vmo-table tbody tr')
  await rows.first().waitFor()
  const total = await openFinished()
  for (const number of ['2', '3']) {
    // The old rows stay until the new page arrives, so counting at once could count the page
    // before.
    const before = await rows.allTextContents()
    await page.locator('.el-pager').getByText(number, { exact: true }).click()
    await expect.poll(() => rows.allTextContents()).not.toEqual(before)
    expect(await rows.count()).toBe(10)
  }

  await go(page, '/workbench/home')
  const cards = page.locator('.my-task li')
  await cards.first().waitFor()
  expect(await openFinished()).toBe(total)
  // Each try scrolls to the last card, which makes the list load more, until there are as many
  // cards as the tab's number says.
  await expect.poll(async () => {
    await cards.last().scrollIntoViewIfNeeded()
    return cards.count()
  }, { timeout: 20_000 }).toBe(total)
})

it('offers the next step on the card of a bid that was just signed, however far down the list it is', async () => {
  const { projName, instId, steps } = tasksOf(service, 'creator', 70).find(task => !task.steps.some(step => step.signed))!
  const early = steps.map(step => ({ ...step, startTime: '2020-01-01 09:00:00' }))
  service.transaction(() => service.store.projects.patch(instId, { steps: early }))
  await page.getByRole('tab', { name: /^未完成/ }).filter({ visible: true }).click()
  const cards = page.locator('.my-task li')
  const card = cards.filter({ hasText: projName })
  // The card may not be loaded yet, so the list is scrolled until exactly one card bears the
  // project's name.
  await expect.poll(async () => {
    await cards.last().scrollIntoViewIfNeeded()
    return card.count()
  }).toBe(1)
  await card.getByRole('button', { name: '已完成签章' }).click()
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await card.getByRole('button', { name: '记录递交结果' }).waitFor()
})
