/*
 * Drives the message, help and feedback panels in one signed-in page and compares what they show
 * with the store of the service behind it. The tests share that page and need their order: the
 * first leaves the message panel open, and the second begins with a button inside it. Refusals and
 * delays are ordered just before the action whose request should meet them.
 */
import { expect, it } from 'vitest'
import { readSample } from '@/service/samples/files'
import { sampleUser } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'

const client = await forFile(openClient({ as: 'creator' }))
const { page } = client

const tool = (name: string) => page.locator('.tool-row').getByRole('button', { name })
const panel = () => page.getByRole('dialog').first()
const toast = (text: string) => page.locator('.el-message', { hasText: text }).waitFor()

it('marks the button of messages until all are read', async () => {
  const { store } = client.server.service
  const { userId } = sampleUser(client.server.service, 'creator')
  // Counts anew at each call, so polling it sees the store change.
  const unread = () => store.messages.filter(message => message.userId === userId && !message.read).length
  expect(unread()).toBeGreaterThan(0)
  await page.locator('.prompt').waitFor()

  // Otherwise a request that the desktop sends by itself would get the refusal ordered here.
  await page.waitForLoadState('networkidle')
  await answerNext(client, '/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_rcd_query', { code: 1001 })
  await tool('消息').click()
  // The retry button is there because the first query was refused. The click sends a second query,
  // which gets the service's own answer.
  await panel().getByRole('button', { name: '重试' }).click()
  const rows = panel().locator('.message-item')
  // nth counts from 0, so this waits for the tenth row. The closing line is awaited before the
  // rows are counted, because count() doesn't wait by itself.
  await rows.nth(9).waitFor()
  await rows.last().scrollIntoViewIfNeeded()
  await panel().getByText('我是有底线的').waitFor()
  expect(await rows.count()).toBe(store.messages.filter(message => message.userId === userId && message.srcType === 'sys').length)
  await expect.poll(unread).toBe(0)

  await panel().getByRole('button', { name: '活动通知' }).click()
  await answerNext(client, '/lh-comp/uws/actask/info/detail', { code: 2001, message: '活动已结束', data: null })
  await panel().locator('.message-wall button').first().click()
  await toast('活动已结束')
  // After the refusal the panel is the one dialog left: no empty detail may open over it. The next
  // click on the same button gets the real detail.
  await expect.poll(() => page.getByRole('dialog').count()).toBe(1)
  await panel().locator('.message-wall button').first().click()
  await page.getByText('活动时间：').waitFor()
  await page.keyboard.press('Escape')

  // The text has tags and entities, while a row's title is plain: each paragraph becomes a line,
  // the <b> is dropped, and &lt;不变&gt; reads <不变>.
  await answerNext(client, '/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_rcd_query', {
    data: { total: 1, list: [{ rcdId: 1, srcType: 'team', msgTitle: '例会时间调整', msgCtt: '<p>改为<b>周四</b>下午两点。</p><p>地点&lt;不变&gt;</p>' }] },
  })
  await panel().getByRole('button', { name: '团队通知' }).click()
  await expect.poll(() => rows.first().getAttribute('title')).toBe('例会时间调整\n改为周四下午两点。\n地点<不变>')
  await rows.first().click()
  expect(await page.getByRole('dialog').count()).toBe(1)

  await panel().getByRole('button', { name: '全部已读' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await toast('操作成功')
  await page.locator('.prompt').waitFor({ state: 'detached' })
})

it('saves each switch of the message settings', async () => {
  await panel().getByRole('button', { name: '消息设置' }).click()
  const settings = page.getByRole('dialog', { name: '消息设置' })
  // After each change the settings are loaded again. That is waited for, or it would get a refusal that is ordered below.
  const change = (name: string) => Promise.all([page.waitForResponse('**/do_user_msg_cfg_get'), settings.getByText(name).click()])
  await settings.getByText('团队消息-通知').waitFor()
  await change('团队消息-通知')
  await toast('关闭成功')
  // With this switch off the others have to be disabled; the last one is checked for them.
  await change('接收消息通知')
  await expect.poll(() => settings.getByRole('switch').last().isDisabled()).toBe(true)
  const { userId } = sampleUser(client.server.service, 'creator')
  // Here 2 means off and 1 on: the two clicks turned off the team's messages and the whole, and
  // nobody touched those of the system.
  await expect.poll(() => client.server.service.store.messageSwitches.get(userId)?.switches).toMatchObject({ srcTypeAllStatus: 2, srcTypeTeamStatus: 2, srcTypeSysStatus: 1 })

  const master = settings.getByRole('switch').first()
  // Refuses the save and also the loading that follows it, so the dialog offers a retry. The
  // switch must then be off as before, since the refused save changed nothing in the store.
  for (const step of ['save', 'get'] as const) await answerNext(client, `/lh-comp/uws/msgctr/user_msg_cfg/do_user_msg_cfg_${step}`, { code: 1001 })
  await settings.getByText('接收消息通知').click()
  await settings.getByRole('button', { name: '重试' }).click()
  await expect.poll(() => master.getAttribute('aria-checked')).toBe('false')
  await page.keyboard.press('Escape')
  await panel().getByRole('button', { name: '关闭' }).click()
})

it('finds answers in the help panel', async () => {
  await tool('帮助').click()
  await panel().getByText('忘记密码怎么办？').click()
  await panel().getByText('输入注册手机号并完成短信验证').waitFor()
  await panel().getByRole('button', { name: '返回' }).click()
  await panel().getByPlaceholder('请输入内容').fill('邀请')
  await panel().getByRole('listitem').first().waitFor()
  // Escape may close just the suggestions: the search button of the same panel is needed next.
  await page.keyboard.press('Escape')
  await panel().getByRole('listitem').waitFor({ state: 'detached' })
  await panel().getByRole('button', { name: '搜索' }).click()
  const found = panel().locator('.questions').getByText('如何邀请同事加入企业？')
  await found.click()
  // The second click of the double click must not go back a further step, or the results would be
  // gone.
  await panel().getByRole('button', { name: '返回' }).dblclick()
  await found.waitFor()
  await panel().getByRole('button', { name: '在线客服' }).click()
  await toast('在线客服暂时无法使用')
  // Shift+Tab from this button has to leave the focus inside the panel, or nothing in it would
  // take the Escape. Once closed, the panel gives the focus back to the button that opened it.
  await panel().getByRole('button', { name: '关闭' }).press('Shift+Tab')
  await panel().locator(':focus').press('Escape')
  await tool('帮助').and(page.locator(':focus')).waitFor()
})

it('sends feedback only when it is complete, and keeps what is typed until then', async () => {
  await tool('反馈').click()
  const send = panel().getByRole('button', { name: '提交' })
  await panel().getByRole('button', { name: '优化建议' }).click()
  await panel().getByPlaceholder('请输入内容').fill('希望列表可以导出')
  await panel().getByPlaceholder('请输入电话号码').fill('138-0000-0001 转 2')
  // The picture is still missing, so the button is disabled. The bad phone number isn't the
  // reason: it is refused on sending, further down.
  expect(await send.isDisabled()).toBe(true)
  // Holds back the upload, so that the panel is closed while it is under way. The picture must
  // still arrive in the kept form and enable the button.
  const release = await holdNext(client, '/lh-comp/uws/persctr/feedback/feed_back_img_upload')
  await panel().locator('input[type=file]').setInputFiles({ name: 'screen.png', mimeType: 'image/png', buffer: readSample('avatar1') })
  await panel().getByRole('button', { name: '关闭' }).click()
  await panel().waitFor({ state: 'detached' })
  await release()
  await tool('反馈').click()
  expect(await panel().getByPlaceholder('请输入内容').inputValue()).toBe('希望列表可以导出')
  await expect.poll(() => send.isEnabled()).toBe(true)
  await send.click()
  await toast('请输入正确的电话号码')
  await panel().getByPlaceholder('请输入电话号码').fill('+86 551-6500 0618-12')
  await send.click()
  await toast('提交成功')
  await panel().waitFor({ state: 'detached' })
  // The number is stored in one form: +86 becomes a leading 0, the space goes, and the extension
  // 12 stays.
  expect(client.server.service.store.feedbacks.find(() => true)).toMatchObject({ questionType: 2, questionDesc: '希望列表可以导出', linkPhone: '0551-65000618-12' })
  await tool('反馈').click()
  expect(await panel().getByPlaceholder('请输入内容').inputValue()).toBe('')
})
