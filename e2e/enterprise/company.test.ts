/*
 * Follows several people through the company centre, the management page, the desktop and the
 * certification form. The file's own client belongs to somebody in two companies, and its page is
 * carried from test to test; other people get a page of their own beside it, which the test closes
 * or simply leaves. All of them work against the same service, so answers prepared through the
 * client and changes in the store reach those pages too. Many checks compare what a page shows
 * with what the store holds.
 */
import { expect, it } from 'vitest'
import { decideCertification } from '@/service/companies/certification'
import { mainCompany, sampleUser } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { go } from '../support/sign-in'

const CHOOSE = '/lh-comp/uws/ent_rbac/ent/default/bind/update'

const client = await forFile(openClient({ as: 'inTwoCompanies', path: '/enterprise/index' }))
const { page, server: { service } } = client

const button = (name: string) => page.getByRole('button', { name, exact: true })
/**
 * `on` is for the pages of other people, which don't show their messages on the shared page.
 */
const toast = (text: string, on = page) => on.locator('.el-message').filter({ hasText: text }).first().waitFor()

it('switches to another company although its roles fail to load, and closes the pages of the former one', async () => {
  // A function, because the current company changes during the test and has to be looked up again
  // each time.
  const currentOf = () => sampleUser(service, 'inTwoCompanies').currentEntId
  const first = currentOf()
  const tile = (name: string) => page.locator('.application', { hasText: name })
  await go(page, '/desktop')
  await tile('企业资料').waitFor()
  await go(page, '/workbench/home')
  await go(page, '/enterprise/index')
  // The item is found by its heading, since the button has the same name for different companies.
  const other = page.locator('li', { has: page.getByRole('heading', { name: '云岭路桥' }) })
  await other.getByRole('button', { name: '进入企业' }).click()
  await page.getByText('检测到您上一次进入的企业是“鹿溪建工集团有限公司”').waitFor()
  // Only the request for the roles fails. The change of company before it has gone through, so the
  // store must hold another company and the page must go on to it.
  await answerNext(client, '/lh-comp/uws/ent_rbac/ent/default/user/role', { code: 1001, message: '角色读取失败' })
  await button('我知道了').click()
  await toast('角色读取失败')
  expect(currentOf()).not.toBe(first)
  await page.waitForURL(`**/*#/enterprise/manage?id=${currentOf()}`)
  await page.getByRole('heading', { name: '云岭路桥' }).waitFor()
  expect(await page.getByRole('tab').allTextContents()).toEqual(['企业中心', '首页', '企业管理'])
  await button('企业认证').click()
  await toast('权限不足，请联系企业管理员操作')

  await button('后退').click()
  await page.waitForURL('**/*#/enterprise/index')
  await button('后退').click()
  await page.waitForURL('**/*#/desktop')
  // In this company the user has no right to its records, so the tile for them goes.
  await tile('企业中心').waitFor()
  // Waits for the tile to go, since it may still be there for a moment after the desktop appears.
  await tile('企业资料').waitFor({ state: 'detached' })
})

it('shows the right company also when the answer to a change of company was lost', async () => {
  await go(page, '/enterprise/index')
  // The request does reach the service, which changes the company, but the page sees a broken
  // connection. It therefore can't conclude from the failure that the former company is still the
  // current one. The route applies once, so later attempts pass through.
  await page.route(`**${CHOOSE}`, async (route) => {
    await route.fetch({ url: client.server.address + CHOOSE })
    await route.abort()
  }, { times: 1 })
  await page.locator('li', { has: page.getByRole('heading', { name: '鹿溪建工' }) }).getByRole('button', { name: '进入企业' }).click()
  await button('我知道了').click()
  await go(page, '/workbench/home')
  await page.getByText('所在企业：鹿溪建工集团有限公司').waitFor()
})

it('marks a company that isn\'t certified by a badge no wider than its text', async () => {
  const other = await openBeside(client, 'uncertified')
  await go(other, '/enterprise/index')
  // A badge stretched to the width of its surroundings would be far wider than these three
  // characters.
  expect((await other.getByText('未认证').boundingBox())!.width).toBeLessThan(90)
  await other.context().close()
})

it.each([
  ['underReview', '“青禾园林建设有限公司”认证审核中，通过认证后即可使用企业版'],
  ['uncertified', '“晨曦机电安装有限公司”未认证，通过认证后即可使用企业版'],
] as const)('tells users only once why they can\'t work for a company that isn\'t certified yet: %s', async (who, reason) => {
  const other = await openBeside(client, who)
  await go(other, '/switch-version')
  // The arrow key moves from the first choice to the next one, and Enter confirms it without a
  // click.
  await other.getByRole('radio').first().press('ArrowDown')
  await other.keyboard.press('Enter')
  await other.locator('.application', { hasText: '制标工作台' }).click()
  await toast(reason, other)
  // After the refusal the desktop has to be back in the personal edition, not halfway in the other
  // one.
  await other.locator('.desk-version').getByText('个人版', { exact: true }).waitFor()
  // Fewer than two rather than exactly one, since the message may already have faded when it is
  // counted.
  expect(await other.locator('.el-message').count()).toBeLessThan(2)
  await other.context().close()
})

it('leads a user who was removed from the company into the personal edition, without an error', async () => {
  const other = await openBeside(client, 'bystander')
  const { userId } = sampleUser(service, 'bystander')
  // The user is removed only after the page has opened, so the page still takes them for a member
  // until the click on the tile.
  service.transaction(() => service.store.members.removeWhere(member => member.userId === userId))
  await other.locator('.application', { hasText: '制标工作台' }).click()
  await other.locator('.desk-version').getByText('个人版', { exact: true }).waitFor()
  expect(await other.locator('.el-message').count()).toBe(0)
  await other.context().close()
})

it('shows no figures of a company before they have loaded', async () => {
  await go(page, '/enterprise/manage')
  await page.getByText('公司总人数/人').waitFor()
  await answerNext(client, '/lh-comp/uws/ent_rbac/ent/detail', { code: 1001 })
  // The reload drops what the page had in memory. With the details refused there is nothing to
  // show, so no label of a figure may appear either.
  await page.reload()
  await button('重试').waitFor()
  expect(await page.getByText('公司总人数/人').count()).toBe(0)
  // Now only the statistics are late: the number of people may be shown, while the countdown has
  // to wait for its own answer.
  const release = await holdNext(client, '/lh-bidctr/uws/proj_bid_flow/statistic/home_part_count')
  await page.reload()
  await page.getByText('公司总人数/人').waitFor()
  expect(await page.getByText('距离解密还有').count()).toBe(0)
  await release()
  await page.getByText('距离解密还有').waitFor()

  await go(page, '/enterprise/index')
  // The opposite case: the figures were loaded before and there is no reload in between, so a
  // failed update keeps them, with a note that they are old. A successful retry takes the note
  // away.
  await answerNext(client, '/lh-comp/uws/ent_rbac/ent/detail', { code: 1001 })
  await go(page, '/enterprise/manage')
  await page.getByText('更新失败，以下是之前的内容').waitFor()
  expect(await page.getByText('公司总人数/人').count()).toBe(1)
  await button('重试').click()
  await page.getByText('更新失败，以下是之前的内容').waitFor({ state: 'detached' })
})

it('saves an incomplete certification as a draft, but not one with values that can\'t be read', async () => {
  const other = await openBeside(client, 'creator')
  const { userId } = sampleUser(service, 'creator')
  const press = (name: string) => other.getByRole('button', { name, exact: true }).click()
  // Finds a box by the text of its form item. Items can hold several inputs, some of them hidden,
  // so the first visible one is taken.
  const box = (label: string) => other.locator('.el-form-item', { hasText: label }).locator('input:visible').first()
  const faults = () => other.locator('.el-form-item__error').allInnerTexts()
  await go(other, '/enterprise/certification')
  await box('企业名称').fill('')
  // There is no 30 February, and the account number is in the notation in which spreadsheets show
  // long numbers, with its last digits lost. Both are values that can't be read, unlike the name,
  // which is merely missing.
  await box('成立日期').fill('2011-02-30')
  await box('银行账号').fill('6.22202E+18')
  await press('确认修改')
  await expect.poll(faults).toEqual(['请输入企业名称', '请输入正确的日期', '请输入正确的银行账号'])
  await press('保存')
  // A draft may lack the name, so that fault goes, while the two unreadable values still prevent
  // saving.
  await expect.poll(faults).toEqual(['请输入正确的日期', '请输入正确的银行账号'])
  await box('银行账号').fill('')
  await box('成立日期').fill('2011年3月1日')
  await press('保存')
  await toast('保存成功', other)
  const stored = () => service.store.certifications.find(each => each.userId === userId)!.texts
  // The date typed as 2011年3月1日 is stored as 2011-03-01, and the emptied boxes as empty texts. The
  // end of the term was not touched and stays.
  expect(stored()).toMatchObject({ entName: '', entSetUpDate: '2011-03-01', busiTermEnd: '2041-03-17', accountNumber: '' })

  // The impossible end date would prevent saving, but with 长期 there is no end date any more. The
  // draft is saved, and the stored end becomes empty.
  await box('营业期限至').fill('2041-02-30')
  await other.locator('.el-form-item', { hasText: '营业期限' }).first().locator('.el-select').click()
  await other.getByRole('option', { name: '长期' }).click()
  await press('保存')
  await expect.poll(() => stored().busiTermEnd).toBe('')
})

it('shows a certification as it is stored by now each time the user comes back, until something is typed in it', async () => {
  const other = await openBeside(client, 'creator')
  const bank = other.getByPlaceholder('请输入开户分支行(全称)')
  const { entId } = mainCompany(service)
  const { certId, texts } = service.store.certifications.find(each => each.entId === entId)!
  // Each change starts from the texts as they were at first and differs only in the bank's branch,
  // so that one box tells which state the page shows.
  const change = (accountBankName: string, decision = {}) =>
    service.transaction(() => service.store.certifications.patch(certId, { texts: { ...texts, accountBankName }, ...decision }))
  const comeBack = async () => {
    await go(other, '/desktop')
    await go(other, '/enterprise/certification')
  }
  await comeBack()
  await expect.poll(() => bank.inputValue()).toBe(texts.accountBankName)
  // The decision comes with a reason, which the page reports in a question of its own. Once that
  // is answered, the next visit must not report the same decision again.
  change('福州分行', { auditStepStatus: 2, authFailReason: '照片不清' })
  await comeBack()
  await expect.poll(() => bank.inputValue()).toBe('福州分行')
  await other.getByRole('button', { name: '我知道了' }).click()
  await other.locator('.work-confirm').waitFor({ state: 'detached' })
  change('厦门分行')
  await comeBack()
  await expect.poll(() => bank.inputValue()).toBe('厦门分行')
  expect(await other.locator('.work-confirm').count()).toBe(0)

  change('泉州分行')
  // The stored draft is held back until the user has typed. Its answer, with 泉州分行, then arrives
  // late and must not replace the typed 漳州分行.
  const release = await holdNext(client, '/lh-comp/uws/ent/auth/draft_detail')
  await comeBack()
  await bank.fill('漳州分行')
  const answered = other.waitForResponse('**/draft_detail')
  await release()
  // Waits for the whole body, not just the headers, so that the page has received the late draft
  // before the user leaves.
  await (await answered).finished()
  await comeBack()
  expect(await bank.inputValue()).toBe('漳州分行')

  // Once it is saved, the page shows again what others have stored.
  await other.getByRole('button', { name: '保存', exact: true }).click()
  await toast('保存成功', other)
  change('厦门分行')
  await comeBack()
  await expect.poll(() => bank.inputValue()).toBe('厦门分行')
})

it('takes no changes to a certification that was just handed in', async () => {
  const other = await openBeside(client, 'partner')
  const button = (name: string) => other.getByRole('button', { name, exact: true })
  await go(other, '/enterprise/certification')
  await button('确认修改').click()
  await button('确认提交').click()
  await toast('提交成功', other)
  await button('我知道了').click()
  // The certification is under review from now on, so the same form must not offer to save over
  // it.
  expect(await button('保存').isDisabled()).toBe(true)
})

it('corrects a refused certification without typing it again', async () => {
  const other = await openBeside(client, 'refused')
  const { userId } = sampleUser(service, 'refused')
  const stored = () => service.store.certifications.find(each => each.userId === userId)!
  // Kept to prove at the end that everything was handed in again just as it had been.
  const before = stored().texts
  await other.getByRole('button', { name: '创建/加入企业' }).click()
  await other.getByRole('button', { name: '重新提交' }).click()
  // Forced, to skip Playwright's checks on whether the icon can be clicked at that moment.
  await other.getByTitle('删除').first().click({ force: true })
  await other.getByRole('button', { name: '创建企业并认证' }).click()
  await other.getByText('请上传营业执照').last().waitFor()
  await other.locator('input[type=file]').first().setInputFiles('service/samples/files/pictures/licence.jpg')
  // The complaint about the missing licence has to go by itself once a picture is there.
  await expect.poll(() => other.getByText('请上传营业执照', { exact: true }).count()).toBe(0)
  // Nothing is typed between the attempts, so the form has to survive both refusals. The code in
  // the message keeps the second one from being mistaken for the first, which may still be on the
  // screen.
  for (const code of [1001, 2001, undefined]) {
    if (code) await answerNext(client, '/lh-comp/uws/ent/auth/ent/auth/apply', { code, message: `稍后再试（${code}）` })
    await other.getByRole('button', { name: '创建企业并认证' }).click()
    await other.getByRole('button', { name: '确认提交' }).click()
    await toast(code ? `稍后再试（${code}）` : '提交成功', other)
  }
  await other.getByText('正在等待审核通过').waitFor()
  expect(stored()).toMatchObject({ auditStepStatus: 0, texts: before })

  // Decides on the certification directly in the service. The page learns of it only through 刷新
  // and then leads on to inviting members.
  service.transaction(() => decideCertification(service, stored().certId, undefined))
  await other.getByRole('button', { name: '刷新' }).last().click()
  await other.getByRole('button', { name: '前往邀请成员' }).click()
  await other.getByText('选择链接的有效期后再进行分享').waitFor()
})
