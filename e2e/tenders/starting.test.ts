/*
 * Drives the gallery of notices in a real browser and checks what becomes of a notice when a user
 * starts a bid for it. Every test opens its own client, three of them through `open`, which
 * returns the page with helpers for the cards and the dialog. The steps run in a fixed order:
 * `start` clicks a card's button and waits for the dialog, `confirm` sends the choice, and `told`
 * waits for the message that follows. Answers ordered by `answerNext` or `holdNext` must be in
 * place before the click or reload that sends their request.
 */
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import type { BidNotice } from '@/contract/tenders/notices'
import type { SampleAccount } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forTest, openClient, openGallery } from '../support/client'
import { go } from '../support/sign-in'

const LIST = '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_notice_query_min'
const SUMMARY = '/lh-bidctr/uws/project/proj_sec_inf/do_proj_sec_detail_min'

async function open(as: SampleAccount) {
  const client = await forTest(openGallery('tenders/notices', { as }))
  const { page } = client
  // Marks the disclaimer as accepted before a test confirms anything. The first test doesn't set
  // this here, and its confirmation leads to the disclaimer instead.
  await page.evaluate(() => localStorage.setItem('PROTOCOL_STATUS', '{"data":true}'))
  const dialog = page.getByRole('dialog', { name: '请选择' })
  const card = (at: number) => page.locator('.bid-card').nth(at)
  // Waits for the page's first requests, or they would get the answer that a test orders for a later one.
  await card(0).waitFor()
  return {
    client, page, dialog, card,
    count: async () => Number(await page.locator('output').textContent()),
    // Reads the labels at once, without waiting, and gives `[]` for a card that has no button.
    // Callers must therefore wait for the cards first.
    operation: (at: number) => card(at).getByRole('button').allTextContents(),
    start: async (at: number) => {
      // `exact` matters because "已加入制标列表" contains "加入制标列表". Without it the locator would also
      // match a notice that is already taken.
      await card(at).getByRole('button', { name: '加入制标列表', exact: true }).click()
      await dialog.waitFor()
    },
    confirm: () => dialog.getByRole('button', { name: '确定' }).click(),
    told: (words: string) => page.locator('.el-message', { hasText: words }).waitFor(),
  }
}

it('goes on with the chosen notice once the disclaimer is accepted', async () => {
  const { page } = await forTest(openClient({ as: 'creator', clock: true }))
  await go(page, '/national-bid/index')
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  await button('加入制标列表').first().click()
  await page.getByText('指派制标').click()
  await button('确定').click()
  await page.waitForURL(/#\/workbench\/disclaimer/)
  // `button` searches the whole page, so the dialog's "确定" has to be gone before the disclaimer's
  // button of the same name is used below.
  await button('确定').waitFor({ state: 'hidden' })
  // Fires the page's timers for ten seconds without spending them in the test.
  await page.clock.runFor(10_000)
  await button('我同意').click()
  await button('确定').click()
  await page.waitForURL(/assigned-project\/index\?projSecId=\d+/)
})

it('collects a notice for the company', async () => {
  const { client, page, dialog, card, count, operation, start, confirm, told } = await open('creator')
  await expect.poll(count).toBeGreaterThan(0)
  const before = await count()
  // Only the next request gets this refusal. The card must keep its label, and the count may rise
  // only by the second attempt, which reaches the service.
  await answerNext(client, '/lh-bidctr/uws/proj_bid_flow/inst_start/collect', { code: 2001, message: '稍后再试' })
  await start(0)
  await confirm()
  await told('稍后再试')
  expect(await operation(0)).toEqual(['加入制标列表'])

  await start(0)
  await confirm()
  await told('加入成功')
  expect(await operation(0)).toEqual(['已加入制标列表'])
  await expect.poll(count).toBe(before + 1)
  // The button must keep the focus when its label changes, since the Enter below goes to whatever
  // has the focus.
  await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toBe('已加入制标列表')
  await page.keyboard.press('Enter')
  await told('该项目已加入制标列表')

  expect(await page.locator('.bid-row').first().getByRole('button').textContent()).toBe('已加入制标列表')

  // At the first click a colleague has a bid project for this notice, at the second no more.
  await answerNext(client, SUMMARY, { data: { hasBidInst: true } })
  await card(1).getByRole('button').click()
  await told('该项目已存在制标列表')
  expect([await dialog.isVisible(), await operation(1)]).toEqual([false, ['已加入制标列表']])
  // The button already reads "已加入制标列表", yet the click has to go by a newly loaded summary, so the
  // dialog opens all the same.
  await card(1).getByRole('button').click()
  await dialog.waitFor()
  await dialog.getByText('指派制标').click()
  await confirm()
  await page.waitForURL(/assigned-project\/index\?projSecId=\d+/)
})

it('starts a bid for a notice or refuses to, depending on the time that is left', async () => {
  const { client, page, dialog, operation, start, confirm, told } = await open('specialist')
  const notice = (noticeId: string, left: number, more?: Partial<BidNotice>) => ({
    projSecId: 1, noticeId, projName: noticeId, noticeType: '3', bidApplyTimeEnd: dayjs().add(left, 'second').format('YYYY-MM-DD HH:mm:ss'), ...more,
  })
  // 51.25 hours are 2 days, 3 hours and 15 minutes, as the message below says. The 30 seconds on
  // top keep the minutes at 15 while the page loads and the steps before it run.
  const list = [notice('closed', 30), notice('too late', 1800), notice('soon', 51.25 * 3600 + 30), notice('award', 9000, { noticeType: '11' }), notice('taken', 9000, { noticeType: '11', hasBidInst: true })]
  await answerNext(client, LIST, { data: { list, total: list.length } })
  // Two answers, one for each `start` below.
  await answerNext(client, SUMMARY, { data: { hasBidInst: false }, times: 2 })
  await page.reload()
  await page.getByText('too late').first().waitFor()
  expect(await Promise.all(list.map((_, at) => operation(at)))).toEqual([[], ['加入制标列表'], ['加入制标列表'], [], ['已加入制标列表']])

  await start(1)
  expect(await dialog.getByRole('radio').count()).toBe(1)
  await confirm()
  await told('该项目已截止投标，无法加入制标列表')
  await dialog.getByRole('button', { name: '取消' }).click()
  await start(2)
  await confirm()
  await page.getByText('当前项目剩余2天3时15分截止投标').waitFor()
  await page.keyboard.press('Escape')
  // Escape leaves nothing to wait for, so a short pause gives a bid that was started by mistake
  // the time to change the label.
  await page.waitForTimeout(300)
  expect(await operation(2)).toEqual(['加入制标列表'])
})

it('starting a bid for a notice leads a user of the personal edition into the wizard for bids', async () => {
  const { client, page, dialog, operation, start, confirm, told } = await open('alone')
  const path = '/lh-bidctr/uws/pe/proj_bid_flow/inst_start/collect'
  // Keeps the answer back until `refuse` is called, so that the dialog can be cancelled while the
  // request is still under way. The late failure must be reported without opening the dialog
  // again.
  const refuse = await holdNext(client, path, { code: 1001, message: '稍后再试' })
  await start(0)
  await dialog.getByText('开始制标').click()
  await confirm()
  await dialog.getByRole('button', { name: '取消' }).click()
  await dialog.waitFor({ state: 'hidden' })
  await refuse()
  await told('稍后再试')
  expect(await dialog.isVisible()).toBe(false)

  await answerNext(client, path, { code: 1001 })
  await start(0)
  await dialog.getByText('开始制标').click()
  await confirm()
  await page.locator('.el-message').waitFor()
  // A failure leaves the dialog open with its choice, so the second `confirm` works without
  // picking "开始制标" again.
  expect(await dialog.isVisible()).toBe(true)
  await confirm()
  await page.waitForURL(/createBidProject\?instId=\d+&type=0&pageCode=0/)
  expect(await operation(0)).toEqual(['已加入制标列表'])
})
