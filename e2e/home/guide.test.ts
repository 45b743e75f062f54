/*
 * Checks the guide that leads a user into a company, from the first question to the first page in
 * the enterprise edition. Each test starts signed out, but the service and its store live on
 * through all of them. Their order therefore counts: `applicant` is accepted and the company of
 * `underReview` certified only after the tests that need them waiting. Some tests change the store
 * while the guide is open and press 刷新, others hold back or replace single answers of the service
 * to reach states that would pass too quickly.
 */
import { beforeEach, expect, it } from 'vitest'
import { decideCertification } from '@/service/companies/certification'
import { sampleUser, type SampleAccount } from '@/service/samples/people'
import { VERSION_PERSONAL } from '@/ui/core/constants/editions'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { go, signIn } from '../support/sign-in'

const client = await forFile(openClient())
const { page, server: { service } } = client
beforeEach(async () => {
  await page.evaluate('localStorage.clear(); location.hash = "/login"')
  // Clearing the storage doesn't touch what the running page has in memory, so it has to load
  // anew.
  await page.reload()
})

const guide = () => page.getByRole('dialog')
const button = (name: string) => guide().getByRole('button', { name, exact: true })
const open = () => page.getByRole('button', { name: '创建/加入企业' }).click()

it.each<[SampleAccount, string, string]>([
  ['applicant', '等待申请通过', '您已申请加入「鹿溪建工集团有限公司」，正在等待管理员通过申请。'],
  ['rejected', '申请失败', '的请求未通过。'],
  ['underReview', '等待认证通过', '1-7个工作日'],
  ['refused', '审核失败', '非常抱歉，您的申请审核未通过。'],
])('tells the user "%s" how far their company or application has come: %s', async (who, title, text) => {
  await signIn(page, who)
  await open()
  await guide().getByRole('heading', { name: title }).waitFor()
  expect(await guide().innerText()).toContain(text)
})

it('the guide shows the user\'s step only after it has loaded, and can be closed before', async () => {
  await signIn(page, 'applicant')
  // Only one request is broken off, so 重试 gets through.
  await page.route('**/ent/apply/list', route => route.abort(), { times: 1 })
  await open()
  await button('重试').click()
  await guide().getByRole('heading', { name: '等待申请通过' }).waitFor()
  await button('关闭').click()

  const releaseFirst = await holdNext(client, '/lh-comp/uws/ent/auth/draft_detail')
  const asked = page.waitForRequest('**/draft_detail')
  await open()
  // The request must be under way before the guide is closed. Otherwise no late answer would be
  // left to disturb the second opening.
  await asked
  await button('关闭').click()
  const releaseSecond = await holdNext(client, '/lh-comp/uws/ent_rbac/ent/apply/list')
  await open()
  // The wait begins before the answer is released, or the answer could arrive unnoticed.
  const answered = page.waitForResponse('**/draft_detail')
  await releaseFirst()
  await (await answered).finished()
  // Gives the page time to act on the answer. While the list of applications is still held back,
  // the step has to stay invisible and inert.
  await page.waitForTimeout(100)
  const step = guide().locator('.step[inert] > *').first()
  expect(await step.evaluate(element => getComputedStyle(element).opacity)).toBe('0')
  await releaseSecond()
  await guide().getByRole('heading', { name: '等待申请通过' }).waitFor()
})

it('the guide leads a user without a company into one', async () => {
  // Starting at the personal workbench opens its tab, which has to be gone after the change of
  // identity.
  await signIn(page, 'alone', '/person-workbench/home')
  await go(page, '/desktop')
  await open()
  await button('下一步').click()
  const name = guide().getByLabel('企业名称')
  await name.fill('没有这家公司')
  await button('提交申请').click()
  await guide().getByText('请输入正确的企业名称，未通过认证的企业请输入企业邀请码').waitFor()
  // Both faults are shown at once: the unknown company and the missing name of the person.
  await guide().getByText('请输入个人姓名').waitFor()

  await name.fill('云岭路桥工程有限公司')
  await guide().getByLabel('姓名').fill('沈砚秋')
  // Holding back the answer keeps the application under way long enough to see that 上一步 is
  // disabled meanwhile.
  const release = await holdNext(client, '/lh-comp/uws/ent_rbac/ent/join/apply')
  await button('提交申请').click()
  await expect.poll(() => button('上一步').isDisabled()).toBe(true)
  await release()
  // This company takes the user in at once, without the approval that `applicant` has to wait for.
  await guide().getByText('您已正式加入「云岭路桥工程有限公司」').waitFor()
  await button('前去找项目').click()
  await page.getByText('切换身份后，已打开的页面将关闭').waitFor()
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await page.waitForURL(/national-bid/)
  expect(await page.getByRole('tab', { name: '工作台首页' }).count()).toBe(0)
  await page.getByRole('tab', { name: '首页' }).click()
  await page.locator('.desk-version', { hasText: '云岭路桥工程有限公司' }).getByText('企业版', { exact: true }).waitFor()
})

it('the guide opens by itself when a user changes to a company whose certification has to be supplemented', async () => {
  await signIn(page, 'supplement')
  // This user starts in the personal edition. The guide must come up after the change without a
  // click on 创建/加入企业.
  await page.getByRole('button', { name: '切换至企业版' }).click()
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await button('立即前往补充').waitFor()
})

it('the guide asks members to wait until their company\'s creator has supplemented its certification', async () => {
  await signIn(page, 'supplementMember', '/switch-version')
  // The arrow key chooses the next identity, and Enter confirms it without a click on 进入.
  await page.getByRole('radio').first().press('ArrowDown')
  await page.keyboard.press('Enter')
  await guide().getByRole('heading', { name: '等待企业创建者补充认证信息' }).waitFor()

  const { store, transaction } = service
  // The certification belongs to the user who created the company, so it is found by that user and
  // not by the member.
  const { certId } = store.certifications.find(({ userId }) => userId === sampleUser(service, 'supplement').userId)!
  transaction(() => store.certifications.patch(certId, { auditStepStatus: 2, authFailReason: '执照不清晰' }))
  await button('刷新').last().click()
  await guide().getByText('执照不清晰').waitFor()
  expect(await guide().locator('footer').innerText(), 'the papers are not theirs to hand in').toBe('刷新')

  transaction(() => {
    store.certifications.patch(certId, { auditStepStatus: 0 })
    decideCertification(service, certId, undefined)
  })
  // A decision without a reason for refusal certifies the company. Members may then start, but
  // aren't offered to invite others as the founder is.
  await button('刷新').last().click()
  await button('马上开始').waitFor()
  expect(await button('前往邀请成员').count()).toBe(0)
})

it('the desktop names the user\'s company before it is certified, and says how far the certification has come', async () => {
  await signIn(page, 'underReview', '/switch-version')
  const company = page.locator('label', { hasText: '认证审核中' })
  // The name is read now because entering leaves the list of companies.
  const name = await company.locator('b').innerText()
  await company.click()
  await page.getByRole('button', { name: '进入' }).click()
  const card = page.locator('.desk-version')
  await card.getByText('认证审核中').waitFor()
  expect(await card.innerText()).toContain(name)
})

it('the guide welcomes an applicant whom a colleague has accepted', async () => {
  await signIn(page, 'applicant')
  // The colleague works in a second page on the same service, so the approval takes the same way
  // as in daily use.
  const other = await openBeside(client, 'administrator')
  await go(other, '/team/member-joining-approval/waitingApproval')
  await other.locator('.el-table__row', { hasText: '方知远' }).getByRole('button', { name: '同意加入' }).click()
  await other.getByText('已同意加入').waitFor()
  await other.context().close()
  // Applications and memberships may write a company's name in two ways.
  await answerNext(client, '/lh-comp/uws/ent_rbac/ent/apply/list', { data: { list: [{ entName: '鹿溪建工', stepStatus: 2 }] }, times: 9 })
  await open()
  // The replaced answer calls the company 鹿溪建工, while its full name is 鹿溪建工集团有限公司. The guide has
  // to lead into it though the two differ.
  await guide().getByText('您已正式加入「鹿溪建工」').waitFor()
  await button('前去找项目').click()
  await page.waitForURL(/national-bid/)
  await answerNext(client, '/lh-comp/uws/ent_rbac/ent/apply/list', { times: 0 })
  await page.getByRole('tab', { name: '首页' }).click()
  await page.locator('.desk-version').getByText('企业版', { exact: true }).waitFor()
})

it('the guide leads the founder of a newly certified company from the personal edition into it', async () => {
  const { store, transaction } = service
  const { userId } = sampleUser(service, 'underReview')
  // Without this the user would be in the company's edition from the start, and there would be no
  // change to confirm.
  transaction(() => store.users.patch(userId, { useVersionType: VERSION_PERSONAL }))
  await signIn(page, 'underReview', '/person-workbench/home')
  await go(page, '/desktop')
  await open()
  await guide().getByRole('heading', { name: '等待认证通过' }).waitFor()
  // Decided while the guide is open, so it still shows the waiting step until 刷新 asks again.
  transaction(() => decideCertification(service, store.certifications.find(each => each.userId === userId)!.certId, undefined))
  await button('刷新').click()
  await button('前往邀请成员').click()
  await page.getByText('切换身份后，已打开的页面将关闭').waitFor()
  await page.getByRole('button', { name: '确定', exact: true }).click()
  await page.waitForURL(/team\/org\/employee/)
  // The workbench opened at sign-in belonged to the personal edition, so its tab may not survive
  // the change.
  expect(await page.getByRole('tab', { name: '工作台首页' }).count()).toBe(0)
  await go(page, '/desktop')
  await page.locator('.desk-version').getByText('企业版', { exact: true }).waitFor()
})

it('the guide asks before it discards what was typed about a new company', async () => {
  await signIn(page, 'rejected')
  // Leads from the refused application to the form for a new company. It runs twice, because the
  // guide is closed in between.
  const found = async () => {
    await open()
    await button('选择绑定方式').click()
    await guide().getByText('添加企业', { exact: true }).click()
    await button('下一步').click()
  }
  const name = guide().getByPlaceholder('请输入企业名称')
  await found()
  // Entering the field and leaving it without typing is no edit, so the guide closes without a
  // question.
  await name.click()
  await page.keyboard.press('Tab')
  await button('关闭').click()
  await guide().waitFor({ state: 'hidden' })

  await found()
  await name.fill('云汀港务有限公司')
  // Both ways out would lose the name. Each has to ask, and 取消 has to leave the form as it was, so
  // the second way can be tried on the same text.
  for (const way of ['关闭', '上一步']) {
    await button(way).click()
    await page.getByText('当前有正在编辑的内容，是否离开当前页面').waitFor()
    await page.getByRole('button', { name: '取消', exact: true }).click()
  }
  expect(await name.inputValue()).toBe('云汀港务有限公司')
  await button('上一步').click()
  await page.getByRole('button', { name: '确认关闭', exact: true }).click()
  // Giving up the text leads back by one step, to the choice between joining and adding a company,
  // and doesn't close the guide.
  await guide().getByText('加入企业', { exact: true }).waitFor()
})
