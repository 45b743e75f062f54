/*
 * Manages a company's members, join requests, settings and partners as its creator, from moving a
 * member to disbanding the company. The tests share one page and one service and run in order:
 * counts, memberships and the open page carry over from one to the next, and the last test leaves
 * no company to work with. What a colleague does meanwhile is written straight into the service's
 * store, so the page doesn't learn of it by itself. Results are read from the page, from the
 * store, or from both.
 */
import { expect, it } from 'vitest'
import type { ServicePath } from '@/contract/services'
import { mainCompany } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { go } from '../support/sign-in'

const MEMBERS = '/team/org/employee'
const ESTIMATES = '/workbench/bidding-project/cost-estimation'

/**
 * With 0, a captcha is asked for before the first text message, as the last test expects. The
 * invitation test raises it for a while.
 */
const client = await forFile(openClient({ as: 'creator', path: MEMBERS, settings: { codesBeforeCaptcha: 0 } }))
const { page, server: { service } } = client

const button = (name: string) => page.getByRole('button', { name, exact: true })
const row = (name: string) => page.locator('.el-table__row', { hasText: name })
const entry = (name: string | RegExp) => page.locator('.side-list .entry').filter({ hasText: name })
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
/**
 * Reads the store anew at each call and gives undefined when nobody matches. The company is
 * compared too, since the name alone could match a member of another one.
 */
const member = (realName: string) => service.store.members.find(each => each.realName === realName && each.entId === mainCompany(service).entId)

/**
 * The menu opens outside the table, so its entry is looked up in the page and not in the row.
 */
async function command(name: string, label: string) {
  await row(name).first().getByText('更多操作').click()
  await page.getByRole('menuitem', { name: label }).click()
}

/** After code 1001 the request fails, while 2001 comes as its answer. Neither may pass for a success. */
async function refuseTwice(path: ServicePath, act: () => Promise<void>) {
  // The code is part of the message, so the toast of the first round can't pass for that of the
  // second. The action runs twice and must be repeatable, which needs a dialog that stays open
  // after a refusal.
  for (const code of [1001, 2001]) {
    await answerNext(client, path, { code, message: `稍后再试（${code}）` })
    await act()
    await toast(`稍后再试（${code}）`)
  }
}

it('shows the whole name of a department when the mouse rests on it', async () => {
  const department = service.store.departments.find(each => each.deptName === '财务部')!
  const deptName = '财务管理与资金统一结算部（总部）'
  // The changed record is a copy, so `department` keeps the old name and can be put back below.
  // Later tests look for 财务部 in the list.
  service.transaction(() => service.store.departments.put({ ...department, deptName }))
  await page.reload()
  await page.getByRole('cell', { name: deptName }).first().hover()
  await page.getByRole('tooltip', { name: deptName, exact: true }).waitFor()
  service.transaction(() => service.store.departments.put(department))
  await page.reload()
})

it('moves a member, and counts both departments anew', async () => {
  await entry('财务部 (3)').waitFor()
  await command('黄景行', '修改所属部门')
  const dialog = page.getByRole('dialog', { name: '修改所属部门' })
  await dialog.locator('li', { hasText: '资质管理部' }).locator('.el-checkbox').click()
  // Both refusals must leave the dialog open with its choice, since the next click confirms
  // without choosing again.
  await refuseTwice('/lh-comp/uws/ent_rbac/ent/user/mgr/edit', () => dialog.getByRole('button', { name: '确定' }).click())
  await dialog.getByRole('button', { name: '确定' }).click()
  await toast('修改成功')
  // One member has moved: 财务部 goes from 3 to 2, and 资质管理部 from none to 1.
  await entry('财务部 (2)').waitFor()
  await entry('资质管理部 (1)').click()
  await expect.poll(() => page.locator('.el-table__row').allTextContents()).toEqual([expect.stringContaining('黄景行')])
  // The list would otherwise stay limited to one department, and the next test needs members of
  // others.
  await entry('全部成员').click()
})

it('leaves a member\'s dialog open while the change to the member before is still being saved', async () => {
  const dialog = page.getByRole('dialog', { name: '修改所属部门' })
  const choose = (department: string) => dialog.locator('li', { hasText: department }).locator('.el-checkbox').click()
  // The first member's change stays under way while its dialog is cancelled and the same dialog is
  // opened for the second.
  const release = await holdNext(client, '/lh-comp/uws/ent_rbac/ent/user/mgr/edit')
  await command('沈怀瑾', '修改所属部门')
  await choose('资质管理部')
  await dialog.getByRole('button', { name: '确定' }).click()
  await dialog.getByRole('button', { name: '取消' }).click()
  await command('韩予安', '修改所属部门')
  await choose('财务部')
  await release()
  // The new count shows that the first answer has been dealt with. Had it closed the second
  // member's dialog, the click on 确定 below would find nothing, and 财务部 would not get back to 3.
  await entry('资质管理部 (2)').waitFor()
  await dialog.getByRole('button', { name: '确定' }).click()
  await entry('财务部 (3)').waitFor()
})

it('forgets the group that was chosen for a batch of members when the dialog is cancelled', async () => {
  const dialog = page.getByRole('dialog', { name: '添加至投标小组' })
  const open = () => button('批量添加至投标小组').click()
  const group = () => dialog.locator('.el-select').innerText()
  await row('许望舒').locator('.el-checkbox').click()
  await open()
  await dialog.locator('li .el-checkbox').click()
  await dialog.locator('.el-select').click()
  // Lists of other selects may remain in the document while hidden, so just the visible options
  // count.
  await page.getByRole('option').filter({ visible: true }).first().click()
  await expect.poll(group).not.toBe('请选择投标小组')
  await dialog.getByRole('button', { name: '取消' }).click()
  await open()
  await expect.poll(group).toBe('请选择投标小组')
  expect(await dialog.locator('li input').isChecked()).toBe(true)
  await dialog.getByRole('button', { name: '取消' }).click()
})

it('removes a member only if somebody takes over that member\'s groups and projects', async () => {
  const leaving = member('吴清和')!
  const led = () => service.store.bidGroups.filter(group => group.leaderUserId === leaving.userId)
  // Without a group to lead at the start, the check for none at the end would prove nothing.
  expect(led()).not.toEqual([])
  const leader = page.getByRole('cell', { name: '吴清和' })
  // The estimates are opened before the removal too, so that the last check also covers a page
  // that has already loaded the old leader.
  await go(page, ESTIMATES)
  await leader.first().waitFor()
  await go(page, MEMBERS)
  await command('吴清和', '移出团队')
  const dialog = page.getByRole('dialog', { name: '移出团队' })
  await dialog.getByRole('button', { name: '确定移出' }).click()
  await toast('请选择接收方')
  // Each group or project without a receiver has a button named exactly 选择. A choice takes that
  // name away, so the first one left is the next to fill, and the loop ends when none remains.
  while (await dialog.getByRole('button', { name: '选择', exact: true }).count()) {
    await dialog.getByRole('button', { name: '选择', exact: true }).first().click()
    const picker = page.getByRole('dialog', { name: '选择人员' })
    await picker.getByText('林若澄').first().click()
    await picker.getByRole('button', { name: '确定' }).click()
    // The picker must be gone before the buttons behind it are counted and clicked again.
    await picker.waitFor({ state: 'hidden' })
  }
  await refuseTwice('/lh-comp/uws/ent_rbac/ent/user/mgr/delete', () => dialog.getByRole('button', { name: '确定移出' }).click())
  await dialog.getByRole('button', { name: '确定移出' }).click()
  await toast('移出成功')
  // Just a cell that holds the name and nothing else counts, not one that mentions it in a longer
  // text.
  await expect.poll(() => row('吴清和').locator('td', { hasText: /^吴清和$/ }).count()).toBe(0)
  expect(led()).toEqual([])
  await go(page, ESTIMATES)
  await expect.poll(() => leader.count()).toBe(0)
  await go(page, MEMBERS)
})

it('offers only what the user\'s role allows: all to the creator, managing plain members to a super administrator, nothing to a member', async () => {
  // For each account: how many buttons for adding members it sees, and whether the rows have
  // commands.
  const expected = [['administrator', 1, true], ['bystander', 0, false]] as const
  for (const [who, headButtons, hasCommands] of expected) {
    const other = await openBeside(client, who)
    await go(other, MEMBERS)
    // count() doesn't wait, so on a page that is still loading it would find 0 and pass wrongly
    // for the plain member.
    await other.locator('.el-table__row').first().waitFor()
    expect(await other.getByRole('button', { name: '添加成员' }).count()).toBe(headButtons)
    expect(await other.getByText('更多操作').count() > 0).toBe(hasCommands)
    await other.context().close()
  }
  await go(page, '/team/roles-permissions/achieve')
  await entry('创建者').waitFor()
  expect(await button('添加成员').count()).toBe(0)
  await entry('超级管理员').click()
  await button('移除').first().waitFor()
  await button('添加成员').waitFor()
})

it('a user who was invited by a link becomes a member when a super administrator agrees', async () => {
  await go(page, '/desktop')
  await go(page, `${MEMBERS}?type=open`)
  // The wait is set up before the click. The answer's data is the code itself, which spares the
  // test the clipboard.
  const answer = page.waitForResponse('**/user/mgr/code/generator')
  await button('生成链接').click()
  const { data: inviteCode } = await (await answer).json()
  await page.getByRole('dialog', { name: '企业链接' }).locator('.el-dialog__headerbtn').click()
  await page.getByRole('dialog', { name: '邀请成员' }).locator('.el-dialog__headerbtn').click()
  // Closing the dialogs also takes `?type=open` out of the address.
  await page.waitForURL(url => url.hash === `#${MEMBERS}`)

  const web = await client.context.newPage()
  // The page belongs to the client's own context, where this address leads to the test's service.
  await web.goto(`http://127.0.0.1:8170/luhe-coh5/#/apply?code=${encodeURIComponent(inviteCode)}&type=orz`)
  // With 1, the first text message is sent without a captcha. The code queued next is the one that
  // it will carry, so the test can type it.
  service.settings.codesBeforeCaptcha = 1
  service.settings.nextCodes.push('135790')
  await web.getByPlaceholder('姓名').fill('苏见微')
  await web.getByPlaceholder('手机号').fill('13800000002')
  await web.getByText('获取验证码').click()
  await web.getByText('验证码已发送').waitFor()
  await web.getByPlaceholder('短信验证码').fill('135790')
  await web.getByRole('button', { name: '申请加入' }).click()
  await web.getByText('申请已提交').waitFor()
  await web.close()
  // The last test relies on being asked for a captcha at once.
  service.settings.codesBeforeCaptcha = 0

  const other = await openBeside(client, 'administrator')
  await go(other, '/team/member-joining-approval/waitingApproval')
  await other.locator('.el-table__row', { hasText: '苏见微' }).getByRole('button', { name: '同意加入' }).click()
  await other.getByText('已同意加入').waitFor()
  expect(member('苏见微')).toMatchObject({ roleCode: '1000' })
  await other.context().close()
})

it('doesn\'t decide the same join request twice while the list is loading anew', async () => {
  await go(page, '/team/member-joining-approval/waitingApproval')
  const applicants = page.locator('.el-table__row')
  await applicants.first().locator('.el-checkbox').click()
  const before = await applicants.count()
  // The list that is loaded after the decision is held back, so the row has to vanish before the
  // new list comes. With no row ticked any more, both batch buttons must be disabled.
  const release = await holdNext(client, '/lh-comp/uws/ent_rbac/ent/user/mgr/invite/list')
  await button('批量同意').click()
  await toast('已同意加入')
  await expect.poll(() => applicants.count()).toBe(before - 1)
  expect([await button('批量同意').isDisabled(), await button('批量拒绝').isDisabled()]).toEqual([true, true])
  await release()
})

it('accepts a second applicant while the answer for the first is still on its way', async () => {
  const applicants = page.locator('.el-table__row')
  const waiting = () => applicants.locator('.applicant').allTextContents()
  // The names are read beforehand, because the rows disappear as they are accepted. At least two
  // applicants must still be waiting here.
  const [first, second] = await waiting()
  // The answer for the first applicant is on its way while the second is clicked, and neither may
  // get lost.
  const release = await holdNext(client, '/lh-comp/uws/ent_rbac/ent/user/mgr/apply/dispose')
  for (const name of [first, second]) await applicants.filter({ hasText: name }).getByRole('button', { name: '同意加入' }).click()
  await release()
  for (const name of [first, second]) await expect.poll(waiting).not.toContain(name)
  for (const name of [first, second]) expect(member(name)).toBeDefined()
})

it('doesn\'t decide join requests that a colleague has decided meanwhile, and shows which still wait', async () => {
  const applicants = page.locator('.el-table__row')
  // The list may still be loading after the test before, and a tick that is set too early could be
  // undone by it.
  await expect.poll(() => page.locator('.el-loading-mask').filter({ visible: true }).count()).toBe(0)
  for (const place of [0, 1]) await applicants.nth(place).locator('.el-checkbox').click()
  const [gone, left] = await applicants.locator('.applicant').allTextContents()
  // Status 1 is required as well, since a request of the same name may have been decided earlier.
  // The patch to 2 then takes this one out of the waiting ones while its row is still ticked on
  // the page.
  const { applyId } = service.store.joinRequests.find(each => each.realName === gone && each.stepStatus === 1)!
  service.transaction(() => service.store.joinRequests.patch(applyId, { stepStatus: 2 }))
  await button('批量拒绝').click()
  await toast('本次操作未生效')
  await page.locator('.el-message__closeBtn').click()
  await expect.poll(() => applicants.locator('.applicant').allTextContents()).not.toContain(gone)
  // The request that still waits keeps its tick, so the user can decide it without choosing again.
  expect(await applicants.filter({ has: page.locator('input:checked') }).locator('.applicant').allTextContents()).toEqual([left])
})

it('shows a department\'s details in a form that can\'t be changed', async () => {
  await go(page, '/team/org/dept')
  await row('造价部').getByText('查看详情').click()
  const dialog = page.getByRole('dialog', { name: '查看详情' })
  // The value is awaited first: inputs counted before the form is filled would say little.
  await expect.poll(() => dialog.getByPlaceholder('请输入部门名称').inputValue()).toBe('造价部')
  expect(await dialog.locator('input:enabled').count()).toBe(0)
  await dialog.getByRole('button', { name: '确定' }).click()
  await dialog.waitFor({ state: 'hidden' })
})

it('shows the company\'s picture and settings as they are stored after a change was refused', async () => {
  await go(page, '/team/setting')
  // The bytes aren't a real image: just the name and the type say so.
  const file = { name: '头像.png', mimeType: 'image/png', buffer: Buffer.from('picture') }
  await refuseTwice('/lh-comp/uws/ent_rbac/ent/update', () => page.locator('.company-avatar input').setInputFiles(file))
  // No picture was stored before, so none may remain from the refused attempts.
  await expect.poll(() => page.locator('.company-avatar img').count()).toBe(0)
  const review = page.getByRole('switch', { name: '加入审核' })
  const before = await review.isChecked()
  await refuseTwice('/lh-comp/uws/ent_rbac/ent/join/review', () => page.locator('.el-switch').click())
  expect(await review.isChecked()).toBe(before)
  // The company can't be disbanded yet. The last test ends an association with a partner before it
  // tries again.
  await button('解散').click()
  await page.getByText('无法解散', { exact: true }).waitFor()
  await button('确定').click()
})

it('opens the company\'s information as a colleague has last stored it, and keeps Tab within its dialog while that is saved', async () => {
  // The page isn't reloaded after this change, so the dialog itself has to fetch the company when
  // it opens.
  service.transaction(() => service.store.companies.patch(mainCompany(service).entId, { entPhone: '13900007777' }))
  await button('编辑企业信息').click()
  await expect.poll(() => page.getByPlaceholder('请输入联系电话').inputValue()).toBe('13900007777')
  const release = await holdNext(client, '/lh-comp/uws/ent_rbac/ent/update')
  await button('确定').click()
  await page.locator('.form-cover[inert]').waitFor()
  // While the fields are inert, the focus moves between two buttons: Tab to 取消, Tab to 确定,
  // Shift+Tab back to 取消. A field, or something behind the dialog, would give another text.
  for (const [key, next] of [['Tab', '取消'], ['Tab', '确定'], ['Shift+Tab', '取消']]) {
    await page.keyboard.press(key)
    expect(await page.evaluate(() => document.activeElement?.textContent)).toBe(next)
  }
  await release()
  await toast('修改成功')
})

it('shows the former creator\'s new role everywhere as soon as the company is handed over', async () => {
  // The roles of all the company's members are kept, because a handover changes more than one of
  // them. They are put back at the end, and the last test needs its creator again.
  const roles = service.store.members.filter(({ entId }) => entId === mainCompany(service).entId).map(({ entUserId, roleCode, bidRoleCode }) => ({ entUserId, roleCode, bidRoleCode }))
  const own = (role: string) => page.getByText(role).filter({ visible: true }).waitFor()
  // The old role is shown here once before the handover, so a page that kept it would be noticed
  // afterwards.
  await go(page, '/enterprise/index')
  await own('周以宁 创建者')
  await go(page, '/team/setting')
  await button('移交').click()
  const dialog = page.getByRole('dialog', { name: '移交团队' })
  await dialog.locator('li').first().click()
  await dialog.getByRole('button', { name: '确定' }).click()
  await toast('移交成功')
  // A former creator may no longer disband the company, and this must show without a reload.
  await page.locator('button:disabled', { hasText: '解散' }).waitFor()
  await go(page, '/enterprise/index')
  await own('周以宁 超级管理员')
  await go(page, '/desktop')
  await own('当前身份 超级管理员')

  // entUserId names the record and is split off, so the patch holds just the two role codes.
  service.transaction(() => roles.forEach(({ entUserId, ...role }) => service.store.members.patch(entUserId, role)))
})

it('removes a member from the list whom a colleague has already removed', async () => {
  await go(page, MEMBERS)
  await command('韩予安', '编辑成员信息')
  // The dialog is already open when the member disappears, so saving it must fail and take the row
  // out of the list.
  service.transaction(() => service.store.members.remove(member('韩予安')!.entUserId))
  await page.getByRole('textbox', { name: '职位' }).fill('经理')
  await button('确定').click()
  await toast('数据不存在或已删除')
  await expect.poll(() => row('韩予安').count()).toBe(0)
  // The failed save leaves the dialog open.
  await button('取消').click()
})

it('ends the association with a partner, then disbands the company, and closes the company\'s pages', async () => {
  await go(page, '/team/organization')
  // The tab's own request must be over before the failure is set up, or it would use up the
  // failure that is meant for the next one.
  await Promise.all([page.waitForResponse('**/join/apply/list'), page.getByRole('tab', { name: '申请解除关联的组织' }).click()])
  await answerNext(client, '/lh-comp/uws/ent_rbac/join/apply/list', { code: 1001 })
  await row('云岭路桥').waitFor()
  await page.getByText('本组织发起的').click()
  await button('重试').waitFor()
  // Switching back loads the list once more, now with a real answer, after the failure on the
  // other side.
  await page.getByText('对方发起的').click()
  await button('同意解除').click()
  await button('同意').click()
  await toast('解除成功')

  service.settings.nextCodes.push('246810')
  await go(page, '/team/setting')
  await button('解散').click()
  await button('获取短信验证码').click()
  const captcha = page.getByRole('dialog', { name: '请输入图形验证码' })
  // The picture must be there before the store is read, since the newest captcha belongs to it.
  await captcha.locator('img').waitFor()
  await captcha.getByPlaceholder('请输入验证码').fill(service.store.captchas.all().at(-1)!.text)
  await captcha.getByRole('button', { name: '确定' }).click()
  await captcha.waitFor({ state: 'hidden' })
  const seconds = page.getByText(/^\d+s$/)
  await seconds.waitFor()
  await button('取消').click()
  // The countdown to the next text message must go on after the dialog is closed and opened again.
  await button('解散').click()
  await seconds.waitFor()
  // The letter must be dropped by the field: 24a6810 becomes 246810, the code that was queued
  // above.
  await page.getByPlaceholder('请输入验证码').fill('24a6810')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await page.waitForURL(/#\/desktop\?type=dissolution/)
  // The tabs of the company's pages are closed along with it, and just the home page's is left.
  expect(await page.getByRole('tab').allTextContents()).toEqual(['首页'])
  await page.getByText('个人版').waitFor()
})
