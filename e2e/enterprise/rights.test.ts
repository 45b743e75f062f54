/*
 * Checks what a plain member sees of a company's data and settings, and what changes once that
 * member becomes an administrator. The tests share one signed-in page, and the last one alters the
 * member's role in the store, so it has to come after the others.
 */
import { expect, it } from 'vitest'
import { sampleUser } from '@/service/samples/people'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const { page, server: { service } } = await forFile(openClient({ as: 'estimator' }))

const button = (name: string) => page.getByRole('button', { name, exact: true })
const told = page.locator('.el-message').filter({ hasText: '权限不足，请联系企业管理员操作' })

it('shows the company\'s data to members who may only read them, without buttons that the service would refuse', async () => {
  await go(page, '/workbench/enterprise-info')
  await page.getByRole('textbox', { name: '企业名称' }).waitFor()
  expect(await button('编辑').count()).toBe(0)
  await page.getByRole('tab', { name: '项目人员' }).click()
  await page.getByText('查看', { exact: true }).first().waitFor()
  // A button may show its name as text or only as a title, so both are searched. The name is
  // passed to `expect` to tell which one was found.
  for (const change of ['新增人员', '批量删除', '编辑', '删除', '添加证书']) expect(await page.getByText(change, { exact: true }).or(page.getByTitle(change)).count(), change).toBe(0)
  await button('劳动合同').first().click()
  await page.getByRole('dialog', { name: '查看劳动合同' }).getByText('劳动合同.jpg').waitFor()
  expect(await button('确认').count()).toBe(0)
  await page.keyboard.press('Escape')
})

it('refuses plain members the menu entries of managers, and shows them the settings without letting them change any', async () => {
  await go(page, '/team/org/employee')
  for (const entry of ['团队设置', '成员加入审批']) await page.getByRole('menuitem', { name: entry }).click()
  // One message for each of the two entries, while the address below shows that neither led away.
  await expect.poll(() => told.count()).toBe(2)
  expect(page.url()).toContain('#/team/org/employee')

  await go(page, '/team/setting')
  await button('移交').waitFor()
  expect(await Promise.all([button('移交').isEnabled(), button('解散').isEnabled(), page.getByRole('switch').isEnabled()])).toEqual([false, false, false])
  expect(await button('编辑企业信息').count()).toBe(0)

  await go(page, '/team/member-joining-approval/waitingApproval')
  await page.locator('main').getByText('权限不足，请联系企业管理员操作').waitFor()
  // Trying again wouldn't give the member the right, so the page must not offer it as it does
  // after other failures.
  expect(await button('重试').count()).toBe(0)
})

it('offers a new administrator the buttons of managers once the page is refreshed', async () => {
  await go(page, '/team/setting')
  await button('移交').waitFor()
  const { userId } = sampleUser(service, 'estimator')
  const { entUserId } = service.store.members.find(member => member.userId === userId)!
  // The role changes in the store while the page is open, so the page still treats the user as a
  // plain member until 刷新.
  service.transaction(() => service.store.members.patch(entUserId, { roleCode: 'root' }))
  await button('刷新').click()
  await button('编辑企业信息').waitFor()
})
