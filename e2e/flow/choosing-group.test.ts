/*
 * Tries out the choice of a bid group and the editing of its people on a gallery page rather than
 * in the whole application. The page is opened once, and the group chosen in one test stays chosen
 * for the next. Colleagues' changes are made directly in the store, after which the page has to
 * catch up by itself.
 */
import { expect, it } from 'vitest'
import { mainCompany } from '@/service/samples/people'
import { answerNext } from '../support/answers'
import { forFile, openGallery } from '../support/client'

const client = await forFile(openGallery('flow/groups'))
const { page } = client
const { service } = client.server
const button = (name: string) => page.getByRole('button', { name, exact: true })
const chosen = () => page.locator('output').textContent()
const leader = () => page.locator('dd').first().textContent()

/**
 * `from` is the position of the select on the page: 0 for the bid group, 1 for the flow template
 * in the dialog.
 */
async function choose(name: string, from = 0) {
  await page.locator('.el-select').nth(from).click()
  await page.getByRole('option', { name }).click()
}

it('shows the people of the chosen bid group, and never those of the one chosen before', async () => {
  // The output shows the value in quotes, so two quotes mean that nothing is chosen.
  expect(await chosen()).toBe('""')
  expect(await button('编辑').isDisabled()).toBe(true)
  await choose('市政项目投标组')
  await expect.poll(leader).toBe('吴清和')
  const first = await chosen()
  // The choice goes through but the people of the new group don't load. Editing has to stay
  // disabled meanwhile, or it would start from the wrong people.
  await answerNext(client, '/lh-bidctr/uws/ent/user_group/detail', { code: 1001 })
  await choose('房建项目投标组')
  await button('重试').waitFor()
  expect(await chosen()).not.toBe(first)
  expect(await button('编辑').isDisabled()).toBe(true)
  await button('重试').click()
  await expect.poll(leader).toBe('林若澄')
  // Two of the eight steps name nobody: they are audits, which every manager may do.
  expect(await page.locator('.flow-chain li').count()).toBe(6)
})

it('lets the user edit the chosen bid group, even if its flow template was switched off', async () => {
  // The template is switched off after the group was set up with it. The dialog still has to show
  // its name instead of an empty select.
  service.transaction(() => service.store.flowTemplateSwitches.put({ key: `${mainCompany(service).entId}/1`, openStatus: 2 }))
  await button('编辑').click()
  const flow = page.getByRole('dialog').locator('.el-select')
  await expect.poll(() => flow.textContent()).toBe('标准投标流程')
  // All eight steps are listed here, including the two audits that the chain on the page leaves
  // out. The quick template then has four.
  expect(await page.locator('.node-executors li').count()).toBe(8)
  await choose('快速投标流程', 1)
  await expect.poll(() => page.locator('.node-executors .executor').count()).toBe(4)
  await button('确定').click()
  await page.getByText('已配置：快速投标流程').waitFor()
  expect(await page.locator('.flow-chain li').count()).toBe(4)
})

it('shows who is in a bid group after a colleague\'s change, also when the user has cancelled an edit of their own', async () => {
  const { store } = service
  const group = store.bidGroups.find(({ groupName }) => groupName === '房建项目投标组')!
  const other = store.bidGroups.find(({ groupName }) => groupName === '市政项目投标组')!
  // The group gets the leader of the other one, so the expected name is one that the page can't
  // have shown for this group before.
  service.transaction(() => store.bidGroups.patch(group.groupId, { leaderUserId: other.leaderUserId }))
  await button('编辑').click()
  await expect.poll(leader).toBe('吴清和')
  await button('取消').click()
  // Cancelling discards the user's own edit, but not the newer state that was loaded when the edit
  // began.
  expect(await leader()).toBe('吴清和')
})

it('shows the people of all steps of a bid group with their whole names, in a row that scrolls', async () => {
  const { store } = service
  const group = store.bidGroups.find(({ groupName }) => groupName === '园林项目投标组')!
  service.transaction(() => {
    // Every person in the group gets a name long enough to be cut off, or to squeeze the row, if
    // the layout allowed it.
    for (const { userId } of group.executors) {
      const member = store.members.find(each => each.entId === group.entId && each.userId === userId)!
      store.members.patch(member.entUserId, { realName: '阿卜杜热合曼·买买提' })
    }
  })
  await page.setViewportSize({ width: 1280, height: 720 })
  await choose(group.groupName)
  const names = page.locator('.flow-chain .name')
  await expect.poll(() => names.count()).toBe(7)
  // A name whose content is wider than its box is cut off, and there must be none. The row itself,
  // by contrast, has to be wider than its space and scroll.
  expect(await names.evaluateAll(all => all.filter(name => name.scrollWidth > name.clientWidth).length)).toBe(0)
  expect(await page.locator('.flow-chain').evaluate(row => [row.scrollWidth > row.clientWidth, getComputedStyle(row).overflowX])).toEqual([true, 'auto'])
})
