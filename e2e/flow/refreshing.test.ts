/*
 * Checks that a page which is already open withdraws its buttons after a colleague has changed the
 * project. The colleague's action goes straight through the state machine on the service, so the
 * browser learns of it only by a refused call, a visit to another tab or 刷新. Written text has to
 * survive the first two, and is given up only when the user confirms it.
 */
import { expect, it } from 'vitest'
import type { StepCode } from '@/contract/projects/project'
import { actorOn } from '@/service/projects/flow/actor'
import { move, type Action } from '@/service/projects/flow/machine'
import { sampleUser } from '@/service/samples/people'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'creator' }))
const { page, server: { service } } = client
const button = (name: string) => page.getByRole('button', { name, exact: true })
const text = page.locator('.work textarea').first()

/** Does something with the project as a colleague. */
function act(instId: number, action: Action) {
  const { userId } = sampleUser(service, 'administrator')
  // Only chooseGroup uses these steps and the group; other actions get an empty object below.
  const steps = [{ code: 50 as const, status: 0 as const, executors: [sampleUser(service, 'creator').userId] }]
  const group = { groupId: 1, groupName: '房建项目投标组', headUserId: userId }
  service.transaction(() => {
    const project = service.store.projects.get(instId)!
    move(service, actorOn(service, project, userId)!, project, action, action === 'chooseGroup' ? { change: { group, steps } } : {})
  })
}

// The first button is the one that must disappear; those after it confirm its action.
it.each<[page: string, step: StepCode, colleague: Action, ...buttons: string[]]>([
  ['page/tender-auditing-page', 0, 'chooseGroup', '提交审核'],
  ['page/enter-calculation-page', 20, 'terminate', '提交审核', '确认提交'],
  ['index/create-bidding-project/AssignPersonnel', 0, 'chooseGroup', '完成创建'],
  ['page/edit-bidding-documents-page', 50, 'terminate', '完成编辑标书'],
])('a refreshed page of a project no longer offers what a colleague\'s action has made impossible: %s', async (path, step, colleague, offered, ...further) => {
  const { instId } = tasksOf(service, 'creator', step)[0]
  await go(page, `/workbench/${path}?instId=${instId}&type=edit&pageCode=${step}`)
  await button(offered).waitFor()
  // True for the first two rows, by "auditing" and by the second button. The other two have no
  // text to keep, so they go straight to 刷新.
  const written = further.length > 0 || path.includes('auditing')
  if (written) await text.fill('写好的话')
  act(instId, colleague)
  if (written) {
    for (const name of [offered, ...further]) await button(name).click()
    await page.getByText('项目状态已变更，请刷新后重试').first().waitFor()
    // A visit to another tab brings the buttons up to date, but leaves what was written.
    await go(page, '/desktop')
    await page.goBack()
    await expect.poll(() => button(offered).count()).toBe(0)
    expect([await text.inputValue(), await text.isEditable()]).toEqual(['写好的话', true])
  }

  await button('刷新').first().click()
  // Refreshing discards the text, hence the question, which comes only if something was written.
  if (written) await button('确认关闭').click()
  await expect.poll(() => button(offered).count()).toBe(0)
  // Waits for content of whichever page it is, since a page still empty would have no inputs
  // either.
  await page.locator('.work textarea, .default-graph, .outline li').first().waitFor()
  expect(await page.locator('.work').locator('input, textarea').and(page.locator(':enabled:not([readonly])')).count()).toBe(0)
})
