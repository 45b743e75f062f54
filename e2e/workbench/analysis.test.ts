/*
 * Follows assigned projects from the notice to the list for the analysis, seen by two users side
 * by side. The creator's page hands one notice to each of two groups, then both users open the
 * list and find different operations on the same row. Writing the analysis must take the creator's
 * own project off the list and lower its count by one.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { forFile, openBeside, openClient } from '../support/client'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'creator' }))
const { page } = client
const specialist = await openBeside(client, 'specialist')

const button = (name: string, on = page) => on.getByRole('button', { name, exact: true })
const rowOf = (name: string, on = page) => on.locator('.vmo-table tbody tr', { hasText: name })

/** Hands a notice that nobody has taken up to a group, and tells its name. */
async function assign(group: string) {
  await go(page, '/national-bid/index')
  // Looks for the exact label, so a notice that was handed out before no longer matches and the
  // second call gets another one.
  const free = page.locator('.bid-card', { has: button('加入制标列表') }).first()
  const name = await free.getByRole('heading').textContent() ?? ''
  await free.getByRole('button').click()
  await page.getByRole('dialog', { name: '请选择' }).getByText('指派制标').click()
  await button('确定').click()
  await page.locator('.select-bid-team .el-select').click()
  await page.getByRole('option', { name: group }).click()
  await button('完成创建').click()
  await page.getByText('已创建的投标项目可在「制标工作台」查看').waitFor()
  return name
}

/** Opens the list by its tile on the home, which shows the same number as the list's first tab. Answers that number. */
async function openList(on: Page, number: string | RegExp = /[1-9]/) {
  await go(on, '/workbench/home')
  const tile = on.getByTitle('项目分析阶段')
  // Waits for a `strong` with a matching text. The default pattern passes over a placeholder or a
  // zero, so the figure has loaded before it is read.
  const counted = await tile.locator('strong', { hasText: number }).textContent()
  await tile.click()
  await on.waitForURL(/bidding-project\/analysis$/)
  await expect.poll(() => on.locator('.lh-tab-page').getByRole('tab').first().textContent()).toContain(`(${counted})`)
  return Number(counted)
}

it('lists the projects that a manager has assigned, and lets only whoever is responsible write the analysis', async () => {
  await page.evaluate(() => localStorage.setItem('PROTOCOL_STATUS', '{"data":true}'))
  const [own, others] = [await assign('重点项目专班'), await assign('市政项目投标组')]
  const before = await openList(page)
  await rowOf(others).getByText('查看项目').waitFor()
  await openList(specialist)
  await rowOf(others, specialist).getByText('进入项目分析').waitFor()

  await page.getByRole('menuitem', { name: '项目分析' }).click()
  await rowOf(own).getByText('进入项目分析').click()
  await page.getByRole('textbox', { name: '分析说明' }).fill('资质满足，建议投标')
  await button('提交审核').click()
  await page.getByText('投标项目已进入成本测算环节').waitFor()
  // One project has left this stage: if the tile showed 5 before, this waits for a 4.
  await openList(page, String(before - 1))
  await rowOf(others).waitFor()
  // `count` doesn't wait by itself, hence the poll until the row is gone.
  await expect.poll(() => rowOf(own).count()).toBe(0)
})
