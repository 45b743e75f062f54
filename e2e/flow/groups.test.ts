/*
 * Manages bid groups through their list and its dialog: creating, changing, deleting and merely
 * viewing them. The tests share one page and build on each other in order, as the group made by
 * the first is renamed and deleted by the second. Where a colleague is needed, a test changes the
 * store behind the page's back. The last test takes rights away and doesn't give them back, so a
 * test placed after it could no longer edit groups.
 */
import { expect, it } from 'vitest'
import { answerNext } from '../support/answers'
import { forFile, openClient } from '../support/client'

const CREATE = '/lh-bidctr/uws/ent/user_group/create'

const client = await forFile(openClient({ as: 'creator', path: '/workbench/bidGroup' }))
const { page } = client
const dialog = page.getByRole('dialog', { name: '投标小组' })
/**
 * Takes the last match, because the 删除 of a confirming dialog comes after the buttons of the same
 * name in the rows.
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).last().click()
const row = (name: string) => page.locator('.el-table__row', { hasText: name })
const act = (group: string, name: string) => row(group).getByRole('button', { name, exact: true }).click()
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
const step = (name: string) => dialog.locator('.node-executors li').filter({ has: page.getByText(name, { exact: true }) })

/**
 * Clicks the element around a checkbox, and waits until the picker is hidden so that the next
 * click isn't made behind it.
 */
async function pick(picker: string, ...people: string[]) {
  const shown = page.getByRole('dialog', { name: picker })
  for (const name of people) await shown.getByRole('checkbox', { name }).locator('..').click()
  await shown.getByRole('button', { name: '确定' }).click()
  await shown.waitFor({ state: 'hidden' })
}

async function choose(name: string, ...people: string[]) {
  await step(name).getByRole('button', { name: '请选择' }).click()
  await pick('选择执行人', ...people)
}

it('creates a bid group that has a member for every step', async () => {
  await press('创建投标小组')
  await step('开标').waitFor()
  // The markup belongs to the name and has to appear as plain text; the question before the
  // deletion below shows it literally.
  await dialog.getByPlaceholder('请输入投标小组名称').fill('<b>桥梁组</b>')
  await step('开标').getByRole('button').click()
  await toast('请先添加小组成员')
  await press('确定')
  await dialog.getByText('请选择项目负责人').waitFor()
  expect(await dialog.locator('.missing').count()).toBe(6)

  await dialog.getByPlaceholder('请选择项目负责人').click()
  await pick('选择人员', '吴清和')
  await press('添加成员')
  await pick('选择人员', '陈知行')
  // 吴清和 was picked only as leader, yet is listed as a member, too.
  expect(await dialog.locator('.person-row').allTextContents()).toEqual(['吴清和', '陈知行'].map(name => `${name}角色：未分配角色`))

  await dialog.locator('.el-select').click()
  await page.getByRole('option', { name: '快速投标流程' }).click()
  await choose('开标', '吴清和', '陈知行')
  // Four steps need an executor in this flow, and 开标 has one now, which leaves three. The second
  // pick replaced the first, so removing 陈知行 empties 开标 again and makes four.
  expect(await dialog.locator('.missing').count()).toBe(3)
  await dialog.getByRole('button', { name: '移除陈知行' }).click()
  expect(await dialog.locator('.missing').count()).toBe(4)
  for (const name of ['决策', '编辑标书', '标书递交', '开标']) await choose(name, '吴清和')

  for (const code of [1001, 2001]) {
    await answerNext(client, CREATE, { code, message: '名称已被占用' })
    await press('确定')
    await toast('名称已被占用')
  }
  // Without last(), the locator has to match a single button. The double click must store one
  // group, which the count of rows checks.
  await page.getByRole('button', { name: '确定' }).dblclick()
  await toast('操作成功')
  await row('桥梁组').waitFor()
  expect(await row('桥梁组').count()).toBe(1)
})

it('changes a group, and deletes one that has no running projects', async () => {
  await act('桥梁组', '编辑小组')
  await step('决策').locator('.executor').hover()
  await dialog.getByRole('button', { name: '移除决策的执行人' }).click()
  await press('确定')
  // The dialog stays open and marks the step, since a group can't be saved while a step has no
  // executor.
  await expect.poll(() => dialog.locator('.missing').textContent()).toContain('决策')
  await choose('决策', '吴清和')
  await dialog.getByPlaceholder('请输入投标小组名称').fill('<i>隧道组</i>')
  await press('确定')
  await act('隧道组', '删除')
  await page.getByText('确定删除「<i>隧道组</i>」投标小组吗？').waitFor()
  await press('删除')
  await toast('删除成功')
  await row('隧道组').waitFor({ state: 'detached' })

  await act('市政项目投标组', '删除')
  await press('删除')
  await page.getByText('当前小组有正在执行中的项目和流程').waitFor()
  await press('我知道了')
  expect(await dialog.count()).toBe(0)
  expect(await row('市政项目投标组').count()).toBe(1)
})

it('removes bid groups from the list that a colleague has already deleted', async () => {
  const { store, transaction } = client.server.service
  // Each entry gives a group, the button in its row and the button that ends the dialog. The row
  // is still on display after the removal, and has to go whether the user cancels an edit or
  // confirms a deletion.
  for (const [name, way, close] of [['快速响应组', '编辑小组', '取消'], ['重点项目专班', '删除', '删除']]) {
    transaction(() => store.bidGroups.removeWhere(({ groupName }) => groupName === name))
    await act(name, way)
    await press(close)
    await row(name).waitFor({ state: 'detached' })
  }
})

it('lets plain members look at the groups, and nothing else', async () => {
  const { store, transaction } = client.server.service
  const { entUserId } = store.members.find(({ realName }) => realName === '周以宁')!
  transaction(() => store.members.patch(entUserId, { bidRoleCode: '1001' }))
  await page.reload()
  await act('市政项目投标组', '查看')
  // Waiting for an executor makes sure that the dialog is filled before the absence of buttons is
  // checked.
  await step('决策').locator('.executor').waitFor()
  expect(await page.getByRole('button', { name: /^(创建投标小组|编辑小组|删除|移除.*|取消|确定)$/ }).count()).toBe(0)
  expect(await page.getByRole('tab', { name: '操作日志' }).count()).toBe(0)
})
