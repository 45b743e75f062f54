/*
 * Runs two tests in one client that is signed in as a submitter. The first signs a bid from its
 * card on the home page and follows it to the page where its submission is recorded. The second
 * signs out and comes back as a bystander, so it needs the page that the first one leaves behind.
 */
import { expect, it } from 'vitest'
import { answerNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go, signIn } from '../support/sign-in'

const SUBMISSION = '/workbench/bidding-project/submit-bids'
const SIGNATURE = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/signature'

const client = await forFile(openClient({ as: 'submitter', path: '/workbench/home' }))
const { page } = client
const button = (name: string) => page.getByRole('button', { name, exact: true })
const rows = page.locator('.vmo-table tbody tr')

it('reports a bid as signed only after the service has accepted that, and then offers to record its submission', async () => {
  const card = page.locator('.my-task li').filter({ hasText: '已完成签章' }).first()
  // The title is kept because the card's locator is evaluated anew at each use: once the bid is
  // signed, its button changes, and the locator would find another card.
  const name = await card.getByRole('heading').getAttribute('title') ?? ''
  const sign = async () => {
    await card.getByRole('button').click()
    // Since the bid's opening is near, the client first asks about that.
    await button('确认继续').click()
    await button('确定').click()
  }
  // The refusal answers the first signature, so the same steps can be tried with and without
  // success.
  await answerNext(client, SIGNATURE, { code: 2001, message: '还不能签章' })
  await sign()
  await page.getByText('还不能签章').waitFor()
  expect(await page.getByText('签章成功').count()).toBe(0)
  await sign()
  await page.getByText('签章成功').waitFor()
  await page.locator('.my-task li').filter({ hasText: name }).getByRole('button', { name: '记录递交结果' }).waitFor()

  await go(page, SUBMISSION)
  await page.getByRole('tab', { name: /^待递交/ }).click()
  await rows.filter({ hasText: name }).getByRole('button', { name: '记录递交结果' }).click()
  await page.waitForURL(/record-submit-res-page\?instId=\d+&type=edit&pageCode=70$/)
})

it('refuses work on a project to members without a role, and tells them whom to ask', async () => {
  await go(page, '/desktop')
  await page.getByTitle('个人设置').click()
  await button('退出登录').click()
  await button('确定').click()
  await signIn(page, 'bystander', SUBMISSION)
  await rows.first().waitFor()
  // The set folds equal labels of many rows into one, and would be empty, and so fail, if no row
  // had such a button.
  expect(new Set(await rows.getByRole('button', { name: /项目|签章/ }).allTextContents())).toEqual(new Set(['查看项目']))
  await rows.filter({ hasText: '林若澄' }).getByRole('button', { name: '查看项目' }).first().click()
  await page.getByText(/你无法进入查看和操作.*项目负责人：林若澄/).waitFor()
})
