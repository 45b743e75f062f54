/*
 * Tests the parts around a project, such as its events, comments, signature and closing dialogs,
 * on a gallery page instead of the whole application. The page is loaded afresh before each test,
 * while the client stays the same. Answers are refused or held back to see what the page does in
 * between, and the hash of the address shows where a button leads.
 */
import { beforeEach, expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, forTest, openGallery } from '../support/client'

const COMMENT = '/lh-bidctr/uws/proj/bidflow/dynamic/comment'
const SIGNATURE = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_submit/signature'

const client = await forFile(openGallery('flow/project'))
const { page } = client
const button = (name: string) => page.getByRole('button', { name, exact: true })
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
const address = () => new URL(page.url()).hash
/**
 * Has to be read here, before a test changes the address, since beforeEach() returns to it.
 */
const start = page.url()

beforeEach(async () => {
  // By way of an empty page, since a change behind the "#" of an address loads nothing.
  await page.goto('about:blank')
  await page.goto(start)
  // The events must have arrived before a test calls answerNext() or holdNext(), or these would
  // catch a call of this first loading.
  await page.locator('time').first().waitFor()
})

it('offers nothing to do with a project that has not loaded yet', async () => {
  const release = await holdNext(client, '/lh-bidctr/uws/proj/bidflow/inst/detail')
  await button('决策').click()
  for (const name of ['查看招标文件', '发送']) expect(await button(name).isDisabled()).toBe(true)
  await release()
  for (const name of ['查看招标文件', '发送']) await expect.poll(() => button(name).isEnabled()).toBe(true)
})

it('loads a project\'s events by "重试" if they have failed to load', async () => {
  // Only the next call fails, so 重试 gets a normal answer.
  await answerNext(client, '/lh-bidctr/uws/proj/bidflow/dynamic/list', { code: 1001 })
  await button('决策').click()
  await button('重试').click()
  await page.locator('time').first().waitFor()
})

it('keeps a comment until the service has accepted it, and sends it once', async () => {
  const box = page.getByPlaceholder('请输入留言')
  await box.fill('塔吊只能放在\n操场一侧')
  for (const code of [1001, 2001]) {
    await answerNext(client, COMMENT, { code, message: '暂时不能留言' })
    await button('发送').click()
    await toast('暂时不能留言')
    // The button is disabled while a comment is on its way; the next round may click only after
    // that.
    await expect.poll(() => button('发送').isEnabled()).toBe(true)
    expect(await box.inputValue()).toContain('塔吊')
  }
  let release = await holdNext(client, COMMENT)
  // The answer is held so that the second click falls into the time of sending. One comment in the
  // list shows that it was ignored.
  await button('发送').dblclick()
  await release()
  await toast('发送成功')
  await expect.poll(() => box.inputValue()).toBe('')
  await expect.poll(() => page.locator('li p', { hasText: '塔吊' }).count()).toBe(1)

  // The user is already writing the next comment, with an input method, when this one is stored.
  await box.fill('塔吊已装好')
  release = await holdNext(client, COMMENT)
  await button('发送').click()
  // The composition replaces the selected text with seven letters that aren't confirmed yet.
  // Clearing the box on the answer would destroy them. The session speaks the browser's debugging
  // protocol, which only Chromium offers.
  await box.press('Control+A')
  await (await page.context().newCDPSession(page)).send('Input.imeSetComposition', { text: 'shigong', selectionStart: 7, selectionEnd: 7 })
  await release()
  await page.locator('li p', { hasText: '塔吊已装好' }).waitFor()
  expect(await box.inputValue()).toBe('shigong')
})

it('shows a bid as signed only after the user has confirmed it and the service has accepted it', async () => {
  const sign = async () => {
    await button('已完成签章').click()
    await button('确定').click()
  }
  await answerNext(client, SIGNATURE, { code: 2001, message: '还不能签章' })
  await sign()
  await toast('还不能签章')
  await answerNext(client, SIGNATURE, { code: 0 })
  await sign()
  await toast('签章成功')
  // sign() ran twice, but the refused attempt doesn't count.
  expect(await page.locator('output').textContent()).toBe('1')
  await button('进入决策').click()
  await expect.poll(address).toMatch(/^#\/workbench\/page\/bid-decisions-page\?instId=\w+&type=watch&pageCode=40$/)
})

it('says where a project has gone, in a dialog that only its own button closes', async () => {
  for (const [name, where] of [['终止', '投标项目已进入回收站'], ['退回', '投标项目已进入编辑标书环节']]) {
    await button(name).click()
    await page.getByText(where, { exact: true }).waitFor()
    // If Escape closed the dialog, the following click would find no button. Waiting until it is
    // hidden lets the next round reach the buttons behind it.
    await page.keyboard.press('Escape')
    await button('返回工作台').click()
    await page.getByRole('dialog').waitFor({ state: 'hidden' })
  }
  expect(address()).toBe('#/workbench/home')
})

it('takes a comment in the personal edition, too, and leads back to that edition\'s workbench', async () => {
  // This test has a client of its own, so the helpers above, which are bound to the shared page,
  // can't be used.
  const { page } = await forTest(openGallery('flow/project', { as: 'alone' }))
  await page.getByPlaceholder('请输入留言').fill('已核对')
  await page.getByRole('button', { name: '发送' }).click()
  await page.locator('li p', { hasText: '已核对' }).waitFor()
  await page.getByRole('button', { name: '完成', exact: true }).click()
  await page.getByRole('button', { name: '返回工作台' }).waitFor()
  // The personal edition has no further step to name, so the word must not appear.
  expect(await page.getByText('环节').count()).toBe(0)
  await page.getByRole('button', { name: '返回工作台' }).click()
  await expect.poll(() => new URL(page.url()).hash).toBe('#/person-workbench/home')
})
