/*
 * Signs in at three addresses in turn, on one shared page, and checks that confirming the sign-out
 * sets off no further request to a `/uws/` path.
 */
import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { signIn } from '../support/sign-in'

const { page } = await forFile(openClient())

it.each([
  '/workbench/my-task', '/team/org/employee', '/team/member-joining-approval/waitingApproval',
])('sends no more requests once the user has signed out at %s', async (address) => {
  await signIn(page, 'creator', address)
  await page.locator('.el-table__row').first().waitFor()
  await page.getByTitle('个人设置').click()
  await page.getByRole('button', { name: '退出登录' }).click()
  // Recording starts before the confirming click, so a request sent during the sign-out itself
  // counts too.
  const asked: string[] = []
  page.on('request', request => asked.push(request.url()))
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await page.getByPlaceholder('请输入密码').waitFor()
  expect(asked.filter(url => url.includes('/uws/'))).toEqual([])
})
