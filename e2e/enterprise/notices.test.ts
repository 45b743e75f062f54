/*
 * Takes company notices through their life as an administrator: draft, scheduled, cancelled, sent
 * and withdrawn. The tests share one page and recognise their notice by its title, both in the
 * lists and in the store. Each step is made in the page, and at the turning points the status or
 * the receivers are checked in the store as well.
 */
import { expect, it } from 'vitest'
import { mainMembers } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'

const client = await forFile(openClient({ as: 'administrator', path: '/enterprise/notice' }))
const { page, server: { service } } = client

const TITLE = '年终归档安排'
/**
 * Recognised by its title box, because the dialogs for people and times open on top of it.
 */
const sheet = page.getByRole('dialog').filter({ has: page.getByPlaceholder('请输入公告标题') })
const button = (name: string, on = page.locator('body')) => on.getByRole('button', { name, exact: true })
const tab = (name: string) => page.getByRole('tab', { name, exact: true }).click()
const row = page.locator('article').filter({ hasText: TITLE })
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
const stored = () => service.store.notices.filter(notice => notice.noticeTitle === TITLE)
const footer = (name: string) => sheet.locator('.el-dialog__footer').getByRole('button', { name, exact: true })

it('writes to a department and one more person: kept, scheduled, moved, cancelled, sent and withdrawn', async () => {
  await button('发布新公告').click()
  // Nothing is entered yet, and the missing recipients are what the page has to name.
  await footer('发送').click()
  await toast('收件人不能为空')
  await sheet.getByPlaceholder('请选择').click()
  const picker = page.getByRole('dialog', { name: '选择人员' })
  await picker.getByText('陈知行').first().click()
  await picker.getByRole('tab', { name: '部门' }).click()
  await picker.locator('li', { hasText: '财务部' }).locator('.el-checkbox').click()
  await button('确定', picker).click()
  await sheet.getByPlaceholder('请输入公告标题').fill(TITLE)
  await sheet.locator('.jodit-wysiwyg').click()
  await page.keyboard.type('请在月底前完成')

  // Escape on a notice with unsaved content asks first, and cancelling the question leaves the
  // notice open.
  await page.keyboard.press('Escape')
  await page.getByText('当前页面有内容未保存，确认退出吗？').waitFor()
  await button('取消').last().click()
  // The code 1001 comes twice, so the index in the message (0, 1, 2) tells the attempts apart.
  // Otherwise the toast of the first could pass for that of the third.
  for (const [time, code] of [1001, 2001, 1001].entries()) {
    await answerNext(client, '/lh-comp/uws/ent/notice/save', { code, message: `稍后再试（${time}）` })
    await footer('存为草稿').click()
    await toast(`稍后再试（${time}）`)
  }
  await footer('存为草稿').click()
  await toast('存为草稿成功')

  await tab('草稿')
  await row.getByText('编辑').click()
  await expect.poll(() => sheet.getByPlaceholder('请输入公告标题').inputValue()).toBe(TITLE)
  await footer('定时发送').click()
  const times = page.getByRole('dialog').filter({ hasText: '选择定时发送的时间' })
  // Two days ahead by the service's clock, not by that of the machine running the test, cut to the
  // ten characters of a date.
  await times.getByPlaceholder('选择日期').fill(service.clock.text(2 * 86_400_000).slice(0, 10))
  await times.getByPlaceholder('选择日期').press('Enter')
  await times.getByPlaceholder('请选择时间').fill('09:30')
  await times.getByPlaceholder('请选择时间').press('Enter')
  await times.getByText('该消息将于').waitFor()
  await button('确定', times).click()
  await toast('定时发送成功')
  // The array must match in length too, so this also proves that saving and scheduling again made
  // no second notice.
  expect(stored()).toMatchObject([{ noticeStatus: 2 }])

  await tab('待发送')
  await row.getByText('编辑').click()
  // Nothing was changed this time, so Escape closes the notice without a question.
  await page.keyboard.press('Escape')
  await sheet.waitFor({ state: 'hidden' })
  await row.getByText('取消发布').click()
  await button('确定').last().click()
  await toast('取消成功')
  await tab('草稿')
  await row.getByText('编辑').click()
  await expect.poll(() => sheet.getByPlaceholder('请输入公告标题').inputValue()).toBe(TITLE)
  await footer('发送').click()
  await toast('发送成功')
  const [sent] = stored()
  // A department was picked, but people are stored: these two have to be among the receivers. The
  // list may hold others, as one more person was picked by name.
  const finance = mainMembers(service).filter(member => ['黄景行', '董思源'].includes(member.realName)).map(({ userId }) => userId)
  expect(sent.receivers).toEqual(expect.arrayContaining(finance))

  await tab('已发送')
  await row.getByText('撤回').click()
  await button('确定').last().click()
  await toast('撤回成功')
  await tab('已撤回')
  await row.waitFor()
  expect(stored()).toMatchObject([{ noticeStatus: 4 }])
})

it('leaves the next notice open when the one before is stored late', async () => {
  await tab('草稿')
  await page.locator('article').getByText('编辑').first().click()
  await expect.poll(() => sheet.getByPlaceholder('请输入公告标题').inputValue()).not.toBe('')
  // The save is held while the user closes this notice and begins another. When it completes at
  // last, it must not close the sheet that is open by then.
  const release = await holdNext(client, '/lh-comp/uws/ent/notice/save')
  await footer('存为草稿').click()
  await page.keyboard.press('Escape')
  await sheet.waitFor({ state: 'hidden' })
  await button('发布新公告').click()
  await sheet.getByPlaceholder('请输入公告标题').fill('下一条')
  // The list is loaded again after the save, which shows that the page has dealt with the late
  // answer.
  const reloaded = page.waitForResponse('**/lh-comp/uws/ent/notice/list')
  await release()
  await reloaded
  await page.keyboard.press('Escape')
  // The question can only come up if the new notice is still open with its text.
  await page.getByText('当前页面有内容未保存，确认退出吗？').waitFor()
})
