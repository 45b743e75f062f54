/*
 * Checks what happens when the company that a user works for is changed on another device while
 * the client is open. `changeElsewhere` writes the new company straight into the service's store.
 * The client finds out when a page is opened or the user comes back, and asks whether to return to
 * the former company or go on with the new one. The tests share one client and run in order: the
 * first two end in the first company, the third moves to the second one, and the later ones return
 * there until the last, which ends that membership.
 */
import { expect, it } from 'vitest'
import { mainCompany, sampleUser } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'
import { file } from '../support/uploads'

/** The test sets the page's clock ahead, but not the service's, so the sign-in has to last longer. */
const client = await forFile(openClient({ as: 'inTwoCompanies', clock: true, settings: { accessTokenLife: 48 * 3_600_000 } }))
const { page, server: { service } } = client
const { userId } = sampleUser(service, 'inTwoCompanies')
const { entId: first } = mainCompany(service)
const { entId: second } = service.store.companies.find(({ enterpriseName }) => enterpriseName.startsWith('云岭路桥'))!
const membership = service.store.members.find(member => member.entId === first && member.userId === userId)!

/**
 * Without a leading pattern, as `holdNext` and `answerNext` take the bare path. Waits for requests
 * put `**` in front of it.
 */
const COMPANIES = '/lh-comp/uws/ent_rbac/ent/bind/detail'
const question = page.locator('.work-confirm')
/** Takes the last question, since an earlier one may still be fading out. */
const press = (name: string) => question.last().getByRole('button', { name, exact: true }).click()
/**
 * The client is told nothing of this: its pages go on showing the former company until it next
 * asks for the companies.
 */
const changeElsewhere = (currentEntId: number) => service.transaction(() => service.store.users.patch(userId, { currentEntId }))
/**
 * Reads the service's record, so a check of it proves that the choice was saved and not just
 * shown.
 */
const current = () => service.store.users.get(userId)!.currentEntId
/** The computer sleeps for ten minutes, in which no timer runs. */
const sleep = async () => page.clock.setSystemTime(await page.evaluate(() => Date.now() + 600_000))
const tabs = () => page.locator('.tags-view').getByRole('tab').allTextContents()

it('lets a user whose company was changed on another device go back to the former one, and keeps all that was typed', async () => {
  service.transaction(() => service.store.members.patch(membership.entUserId, { roleCode: '0' }))
  const title = page.getByPlaceholder('请输入公告标题')
  await go(page, '/workbench/home')
  await go(page, '/enterprise/notice')
  await page.getByRole('button', { name: '发布新公告' }).click()
  await title.fill('年会安排')
  changeElsewhere(second)
  await go(page, '/national-bid/index')
  await question.getByText('您的账号已切换至“云岭路桥工程有限公司”').waitFor()
  // The question stays open while another page is visited, and that page still belongs to the
  // former company.
  await go(page, '/workbench/home')
  await page.getByText('所在企业：鹿溪建工').waitFor()
  // The first try to go back is refused. The question must then be there again, so that the user
  // can try once more.
  await answerNext(client, '/lh-comp/uws/ent_rbac/ent/default/bind/update', { code: 1001 })
  await press('返回原企业')
  // The refused question may still be fading out beside the new one, so the test waits until a
  // single one is left.
  await expect.poll(() => question.count()).toBe(1)
  // The home page has to load its figures again after the return. The wait starts before the press
  // so as not to miss them.
  const figures = page.waitForResponse('**/home_part_count')
  await press('返回原企业')
  await figures
  expect(current()).toBe(first)
  await go(page, '/enterprise/notice')
  expect(await title.inputValue()).toBe('年会安排')
  await expect.poll(() => question.count()).toBe(0)
})

it('shows the former company’s records again after going back to it, and keeps a half-filled form', async () => {
  // Begins at noon: if the test set the clock ahead past midnight, the lists would load by themselves.
  await page.clock.setSystemTime(new Date().setHours(36, 0, 0, 0))
  const people = '/workbench/enterprise-info?type=projectPersonnel'
  const names = () => page.locator('.vmo-table tbody td:nth-child(3)').allTextContents()
  await go(page, people)
  await expect.poll(async () => (await names()).length).toBe(10)
  const before = await names()
  await page.getByRole('button', { name: '新增人员' }).click()
  const name = page.getByRole('dialog').getByRole('textbox').first()
  await name.fill('顾长')
  // The list stays open in its tab with the half-filled dialog, while the company changes and the
  // computer sleeps.
  await go(page, '/desktop')
  changeElsewhere(second)
  await sleep()
  await go(page, people)
  // Shows that the list was loaded for the other company. Without this, the comparison after the
  // return could pass on rows that were never replaced.
  await expect.poll(names).not.toEqual(before)
  await press('返回原企业')
  await expect.poll(names).toEqual(before)
  expect(await name.inputValue()).toBe('顾长')
})

it('lets the user go on with the new company instead, and closes the former one\'s pages', async () => {
  changeElsewhere(second)
  await go(page, '/headlines/index')
  await press('进入新企业')
  // Pages of the former company would show its records, so only the home tab may remain.
  await expect.poll(tabs).toEqual(['首页'])
  await go(page, '/workbench/home')
  await page.getByText('所在企业：云岭路桥').waitFor()
  expect(current()).toBe(second)
})

it('asks a user who comes back to the computer which company to work for before anything is clicked, but after an open question', async () => {
  const comeBack = async () => {
    changeElsewhere(first)
    // Here the computer stays awake: the timers run for 61 seconds, whereas `sleep` moves only the
    // date.
    await page.clock.runFor(61_000)
    // The wait is set up before the mouse moves, since that movement sends the request.
    const learnt = page.waitForResponse('**/bind/detail')
    await page.mouse.move(Math.random() * 100, 300)
    await (await learnt).finished()
  }
  await go(page, '/enterprise/index')
  await page.getByText('添加企业').click()
  const name = page.getByRole('dialog').getByRole('textbox').first()
  await name.fill('云岭隧道')
  await comeBack()
  await press('返回原企业')
  await expect.poll(current).toBe(second)
  // The closing question would still cover the form, so it has to be gone before the form is used
  // again.
  await question.waitFor({ state: 'detached' })
  expect(await name.inputValue()).toBe('云岭隧道')
  await page.getByRole('button', { name: '取消' }).click()

  // This opens a question of its own, which has to be answered before the one about the company
  // may appear.
  await page.getByRole('button', { name: '进入企业' }).first().click()
  await comeBack()
  // Collects the buttons of all open questions. Had the one about the company come up as well, its
  // buttons would be in this list.
  expect(await question.getByRole('button').allTextContents()).toEqual(['取消', '我知道了'])
  await press('取消')
  await press('返回原企业')
  await expect.poll(current).toBe(second)
})

it('asks which company to work for also after the computer has slept, and if its network comes back late', async () => {
  await go(page, '/headlines/index')
  // Stands for a network that isn't back yet when the computer wakes: the request of the first
  // movement fails, and a later movement has to bring the question after all.
  await page.route('**/bind/detail', route => route.abort())
  changeElsewhere(first)
  await sleep()
  const failed = page.waitForEvent('requestfailed')
  await page.mouse.move(10, 300)
  await failed
  await page.unroute('**/bind/detail')
  await page.clock.runFor(1000)
  await page.mouse.move(20, 300)
  await press('返回原企业')
  await expect.poll(current).toBe(second)
})

it('starts no bid for the wrong company if the company was changed during a pause and the user\'s first key is Enter', async () => {
  await page.evaluate(() => localStorage.setItem('PROTOCOL_STATUS', '{"data":true}'))
  await go(page, '/national-bid/index')
  const takeUp = () => page.getByRole('button', { name: '加入制标列表', exact: true }).first().click()
  const dialog = page.getByRole('dialog', { name: '请选择' })
  const confirm = dialog.getByRole('button', { name: '确定' })
  // Counts the bids of both companies in a fixed order. If they had 3 and 5 at first, the end of
  // the test expects 3 and 6.
  const projects = () => [first, second].map(entId => service.store.projects.filter(project => project.entId === entId).length)
  const [ofFirst, ofSecond] = projects()
  await takeUp()
  // The user cancels while the client is still checking the company. When the answer arrives after
  // that, it must not start the bid; the count at the end would show one too many.
  const release = await holdNext(client, COMPANIES)
  await Promise.all([page.waitForRequest(`**${COMPANIES}`), confirm.click()])
  await dialog.getByRole('button', { name: '取消' }).click()
  await dialog.waitFor({ state: 'hidden' })
  await release()

  await takeUp()
  await confirm.focus()
  changeElsewhere(first)
  await sleep()
  // This key both ends the pause and presses the focused button. The question has to come first,
  // before anything is sent.
  await page.keyboard.press('Enter')
  await question.waitFor()
  // A second Enter, pressed out of habit, must not answer the question. Its button is still needed
  // in the next step.
  await page.keyboard.press('Enter')
  await press('返回原企业')
  await expect.poll(current).toBe(second)
  // The first Enter sent nothing, so the user confirms again, now for the company of their choice.
  await confirm.click()
  await page.getByText('加入成功').waitFor()
  expect(projects()).toEqual([ofFirst, ofSecond + 1])
})

it('shows and changes only the records of the company that the user went back to, also if the first key after a pause is Enter', async () => {
  service.transaction(() => {
    for (const { entUserId } of service.store.members.filter(member => member.userId === userId)) service.store.members.patch(entUserId, { roleCode: '0' })
  })
  const rows = page.locator('.el-table__body tr').filter({ visible: true })
  await go(page, '/headlines/index')
  changeElsewhere(first)
  await go(page, '/workbench/enterprise-info?type=projectPersonnel')
  await question.waitFor()
  // The service already answers for the other company, so its people appear behind the open
  // question. They have to vanish after the return.
  await rows.first().waitFor()
  // The pause falls while the question is open, so coming back must not disturb the choice.
  await sleep()
  await page.mouse.move(30, 300)
  await press('返回原企业')
  // This company has entered nobody yet.
  await expect.poll(() => rows.count()).toBe(0)

  await page.getByRole('button', { name: '新增人员' }).click()
  const dialog = page.getByRole('dialog', { name: '添加项目成员' })
  await dialog.getByRole('textbox', { name: '姓名' }).fill('沈听澜')
  await dialog.getByText('岗位类人员').click()
  await dialog.locator('.el-form-item', { hasText: '职务' }).locator('.el-select').click()
  await page.getByRole('option', { name: '安全员' }).click()
  const confirm = dialog.getByRole('button', { name: '确定' })
  await confirm.focus()
  changeElsewhere(first)
  await sleep()
  // Holds two answers, so that a further request for the companies can't let the dialog go on
  // before `release`.
  const release = await holdNext(client, COMPANIES, { times: 2 })
  await page.keyboard.press('Enter')
  // The dialog takes nothing more: what is typed from now on wouldn't be sent.
  await dialog.locator('[inert]').waitFor()
  await release()
  await press('返回原企业')
  await expect.poll(current).toBe(second)
  await confirm.click()
  await rows.filter({ hasText: '沈听澜' }).waitFor()
  // The list has one entry only if the person was saved once, and that entry shows for which
  // company.
  expect(service.store.persons.filter(({ data }) => data.fullName === '沈听澜').map(({ entId }) => entId)).toEqual([second])
})

it('adds a template to the company that it was written for, though the company was changed just before Enter was pressed', async () => {
  await go(page, '/resource/enterprise/index')
  await page.getByText('企业模板', { exact: true }).click()
  await page.getByRole('button', { name: '上传' }).click()
  const dialog = page.getByRole('dialog', { name: '上传标书模板' })
  await dialog.getByLabel('标书名称').fill('桥梁技术标')
  await dialog.locator('input[type=file]').setInputFiles(file('技术标.docx'))
  // The file is uploaded before the company changes, so only the entry of the template itself is
  // left to be sent.
  await dialog.getByText('上传成功').waitFor()
  const confirm = dialog.getByRole('button', { name: '确认' })
  await confirm.focus()
  changeElsewhere(first)
  await sleep()
  await page.keyboard.press('Enter')
  await press('返回原企业')
  await expect.poll(current).toBe(second)
  await confirm.click()
  await dialog.waitFor({ state: 'hidden' })
  // Fails both if Enter had already added the template to the other company and if it was added
  // twice.
  expect(service.store.documentTemplates.filter(({ tpltName }) => tpltName === '桥梁技术标').map(({ entId }) => entId)).toEqual([second])
})

it('updates the open page only after the user has chosen which company to work for', async () => {
  const LIST = '/lh-bidctr/uws/proj/bidflow/project_inf/all'
  await go(page, '/workbench/allBiddingProjects')
  await page.locator('.vmo-table').waitFor()
  await page.mouse.move(40, 300)
  changeElsewhere(first)
  await sleep()
  // Listens only from here on, so that the first loading of the list doesn't count.
  const asked: string[] = []
  page.on('request', request => asked.push(new URL(request.url()).pathname))
  await page.mouse.move(50, 300)
  await question.waitFor()
  await page.waitForTimeout(300)
  // The service would answer for the other company now, so the list may be loaded only after the
  // choice.
  expect(asked).not.toContain(LIST)
  const anew = page.waitForResponse(`**${LIST}`)
  await press('返回原企业')
  await anew
  expect(current()).toBe(second)
})

// Goes back to the second company once, as usual, then ends the membership there and changes the
// company again. This comes last because the other tests need the user in both companies.
it('offers no way back into a company that the user has left', async () => {
  const { entUserId } = service.store.members.find(member => member.entId === second && member.userId === userId)!
  const last = question.last()
  changeElsewhere(first)
  await go(page, '/workbench/my-task')
  await last.waitFor()
  // The answers come late, so that the next page is opened before them.
  await answerNext(client, COMPANIES, { hold: 1000, times: 2 })
  await press('返回原企业')
  await expect.poll(current).toBe(second)
  service.transaction(() => service.store.members.remove(entUserId))
  changeElsewhere(first)
  await go(page, '/workbench/home')
  await last.getByText('您已不在“云岭路桥工程有限公司”中').waitFor()
  // With the former company closed to the user, the question becomes a notice with a single
  // button.
  expect(await last.getByRole('button').allTextContents()).toEqual(['我知道了'])
  await press('我知道了')
  await expect.poll(tabs).toEqual(['首页'])
  await go(page, '/workbench/home')
  await page.getByText('所在企业：鹿溪建工').waitFor()
})
