/*
 * Checks what a page shows when its user returns to it: others' changes after an hour, the user's
 * own at once, and the place, ticks and typed words as they were left. An absence is played by
 * setting the page's clock ahead. Others' changes come from a colleague's page or are written
 * straight into the service's store. The tests share the page, the hours passed and the list of
 * requested paths, so each goes on from where the last one ended.
 */
import { expect, it } from 'vitest'
import { splitsOf } from '@/service/documents/splits'
import { mainCompanyName } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

/** The test sets the page's clock ahead, but not the service's, so the sign-in has to last longer. */
const client = await forFile(openClient({ as: 'creator', clock: true, settings: { accessTokenLife: 48 * 3_600_000 } }))
const { page, server: { service } } = client

let hours = 0
/** The client may notice a movement a second late. That is waited for, or the movement would count as the user's return after the hour. */
async function anHourPasses() {
  await page.clock.runFor(1000)
  // Sets the time without running the timers in between. It is counted from the real time, so the
  // hours add up: the first call gives one hour ahead, the second two. With a fixed hour a second
  // call would hardly move the clock.
  await page.clock.setSystemTime(Date.now() + ++hours * 3_600_000)
}

/**
 * Listens to this page only, so the requests of the colleague's page don't get in.
 */
const asked: string[] = []
page.on('request', request => asked.push(new URL(request.url()).pathname))

const WON = '/workbench/bidding-project/bid-open'
const PEOPLE = '/workbench/enterprise-info?type=projectPersonnel'
const PERSONS = '/lh-bidctr/uws/ent/user/mgr/do_user_query'
const NOTICED = '/lh-comp/uws/ent/notice/user_notice_list'
const LOGGED = '/lh-comp/uws/ent_inf/ent_sys_operation_log/do_log_query'
const NOTICES = '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_notice_query_min'
const rows = page.locator('.vmo-table tbody tr')
const names = () => rows.locator('.name').allTextContents()
const cards = page.locator('.bid-card h3')
const button = (name: string, on = page) => on.getByRole('button', { name, exact: true })

/** Publishes a tender like the newest that the robot has found. */
function publish(projName: string) {
  const newest = service.store.sections.find(section => section.projName === '厦门市滨江路道路提升改造工程')!
  // Only the first notice is copied. New ids keep the copy apart from its model, and the service's
  // present time makes it the newest.
  const [notice] = newest.notices
  service.transaction(() => service.store.sections.put({
    ...newest, projName, projSecId: service.nextId(), notices: [{ ...notice, noticeId: service.nextId(), noticeTime: service.clock.text() }],
  }))
}

it('a page shows others\' changes when its user comes back after an hour; within a minute it loads only what the user may have changed', async () => {
  const [{ instId }] = tasksOf(service, 'creator', 50)
  // Each entry has the address, the end of the path that loads its list, and a function that reads
  // the shown texts. The test goes through the table three times: to load, to return at once, and
  // to return after an hour.
  const pages: [address: string, list: string, shown: () => Promise<string[]>][] = [
    ['/workbench/archivedProjects', '/recycle/list', names],
    ['/enterprise/notice', '/notice/list', () => page.locator('article h2').allTextContents()],
    ['/enterprise/manage', NOTICED, () => page.locator('.notices li span').allTextContents()],
    ['/team/operationLog', LOGGED, () => rows.locator('td:nth-child(4)').allTextContents()],
    ['/national-bid/collect-robot', '/do_proj_sec_query_min', () => cards.allTextContents()],
    ['/national-bid/index', NOTICES, () => cards.allTextContents()],
    ['/workbench/enterprise-info', '/ent_info_get', () => page.locator('.base-info input').evaluateAll(fields => fields.map(field => (field as HTMLInputElement).value))],
    [`/workbench/page/edit-bidding-documents-page?instId=${instId}&type=edit&pageCode=50`, '/step_dtl', () => page.locator('.outline li button').allTextContents()],
    ['/headlines/index', '/do_get_news_info_by_es', () => page.locator('.news-item h3').allTextContents()],
  ]
  const before: string[][] = []
  for (const [address, list, shown] of pages) {
    // The wait begins before the page is opened, or a quick answer could be missed.
    const came = page.waitForResponse(`**${list}`)
    await go(page, address)
    await came
    // An empty or half-drawn list would make the later comparisons worthless, so at least three
    // texts must be there.
    await expect.poll(async () => (await shown()).length, { message: address }).toBeGreaterThan(2)
    before.push(await shown())
  }
  // Forgets the first loading, so that only requests of the second round are counted.
  asked.length = 0
  for (const [at, [address,, shown]] of pages.entries()) {
    await go(page, address)
    // Read without polling: what the page held must be there at once.
    expect(await shown()).toEqual(before[at])
  }
  // Of the nine lists, two are requested again, in the order of the visits: the company's notices
  // and the log, which the user's own actions may have changed.
  expect(asked.filter(path => pages.some(([, list]) => path.endsWith(list)))).toEqual([NOTICED, LOGGED])

  // From here to the headline, something changes for each page of the table. Archiving changes the
  // archive, the withdrawal both lists of notices, and either of them the log. The new tender is
  // for the two tender pages, and the store is patched for the company's address, the outline and
  // the headlines.
  const colleague = await openBeside(client, 'administrator')
  await go(colleague, WON)
  await colleague.getByRole('tab', { name: /^中标/ }).click()
  await button('归档', colleague).first().click()
  await colleague.getByText('归档成功').waitFor()
  await go(colleague, '/enterprise/notice')
  await colleague.getByText('撤回', { exact: true }).first().click()
  await button('确定', colleague).click()
  await colleague.getByText('撤回成功').waitFor()
  publish('刚发布的道路工程')
  const { id, data } = service.store.information.find(({ data }) => data.enterpriseName === mainCompanyName)!
  service.transaction(() => service.store.information.patch(id, { data: { ...data, enterpriseAddress: '新的地址' } }))
  const [{ id: splitId }] = splitsOf(service, instId)
  service.transaction(() => service.store.splitDocuments.patch(splitId, { docStatus: 1 }))
  // The copy has the same title as the first headline, so the list differs by showing that title
  // once more.
  const headline = service.store.headlines.find(({ infoTitle }) => infoTitle === before.at(-1)![0])!
  service.transaction(() => service.store.headlines.put({ ...headline, infoId: service.nextId(), infoPublishTime: service.clock.text() }))

  await anHourPasses()
  for (const [at, [address,, shown]] of pages.entries()) {
    await go(page, address)
    // Polled, since the former content may stand there until the new answer arrives.
    await expect.poll(shown, { message: address }).not.toEqual(before[at])
  }
})

it('a page shows at once what its user has just changed on another page', async () => {
  const noticed = page.locator('.notices li').first()
  await go(page, '/enterprise/manage')
  // The title is read here, but the notice is withdrawn on another page, so both lists must begin
  // with the same notice.
  const title = await noticed.locator('span').textContent()
  // Visited before the change, so that the page already holds a log without the withdrawal and has
  // to renew it. No hour passes in this test.
  await go(page, '/team/operationLog')
  await rows.first().waitFor()
  await go(page, '/enterprise/notice')
  await page.getByText('撤回', { exact: true }).first().click()
  await button('确定').click()
  await page.getByText('撤回成功').waitFor()
  await go(page, '/enterprise/manage')
  await expect.poll(() => noticed.textContent()).not.toContain(title)
  await go(page, '/team/operationLog')
  await rows.first().getByText(`撤回了公告「${title}」`).waitFor()

  // The same for two parts of one page, whose addresses differ only in type.
  await go(page, '/workbench/enterprise-info?type=operationLog')
  await rows.first().waitFor()
  await go(page, '/workbench/enterprise-info?type=certificate')
  await rows.first().getByText('删除').click()
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await page.getByText('删除成功').waitFor()
  await go(page, '/workbench/enterprise-info?type=operationLog')
  await rows.first().getByText('删除').waitFor()
})

it('updating a list when its user comes back keeps its page, ticks, place and typed words, and also its rows if the update fails', async () => {
  const asPeople = () => rows.locator('td:nth-child(3)').allTextContents()
  const body = page.locator('.el-table__body-wrapper .el-scrollbar__wrap')
  const place = () => body.evaluate(({ scrollTop }) => scrollTop)
  const back = async () => {
    await go(page, '/desktop')
    await go(page, PEOPLE)
  }
  const { persons } = service.store
  // Doubles the persons, so that there is a second page after the first ten.
  service.transaction(() => {
    for (const { entId, data } of persons.all()) persons.put({ id: service.nextId(), entId, data })
  })
  // The window is low enough for the table to scroll by the 40 pixels set below.
  await page.setViewportSize({ width: 1280, height: 720 })
  await go(page, PEOPLE)
  await expect.poll(async () => (await asPeople()).length).toBe(10)
  const first = await asPeople()
  await page.locator('.el-pager').getByText('2', { exact: true }).click()
  await expect.poll(asPeople).not.toEqual(first)
  const second = await asPeople()
  await rows.nth(2).locator('.el-checkbox').click()
  await body.evaluate(body => body.scrollTop = 40)
  expect(await place()).toBe(40)
  // Typed but not searched for: the update must neither filter by these words nor clear them.
  await page.getByPlaceholder('请输入姓名').fill('还没查询')

  service.transaction(() => {
    // Persons exist twice by now, so the name changes in every copy. The list expected below
    // differs at index 1 alone, so no copy may stand on the same page.
    for (const { id, data } of persons.filter(({ data }) => data.fullName === second[1])) persons.patch(id, { data: { ...data, fullName: '新名字' } })
  })
  await anHourPasses()
  // Refuses several times, since the page may ask once more before the user leaves it.
  await answerNext(client, PERSONS, { code: 1001, times: 9 })
  await back()
  await page.getByText('更新失败，以下是之前的内容').waitFor()
  expect(await asPeople()).toEqual(second)
  // Ends the refusals that are left of the nine.
  await answerNext(client, PERSONS, { times: 0 })
  // No further hour passes: an update that failed has to be tried again at the next return.
  await back()
  await expect.poll(asPeople).toEqual(second.with(1, '新名字'))
  // The third row was ticked, which is index 2, and the first tick found must still be there.
  await expect.poll(() => rows.locator('input').evaluateAll(ticks => ticks.map(tick => (tick as HTMLInputElement).checked).indexOf(true))).toBe(2)
  expect(await place()).toBe(40)
  expect(await page.getByPlaceholder('请输入姓名').inputValue()).toBe('还没查询')
})

it('a long list stands at the same place when its user comes back', async () => {
  const certificates = service.store.qualificationCertificates
  service.transaction(() => {
    // Four copies and the original make five of each, so ten certificates are enough to fill a
    // page of 50.
    for (const { entId, data } of certificates.all()) for (let copy = 0; copy < 4; copy++) certificates.put({ id: service.nextId(), entId, data })
  })
  // A hidden table could match too, and evaluate fails on more than one element.
  const body = page.locator('.el-table__body-wrapper .el-scrollbar__wrap').filter({ visible: true })
  const place = () => body.evaluate(({ scrollTop }) => scrollTop)
  await go(page, '/workbench/enterprise-info?type=certificate')
  await page.locator('.el-pagination .el-select').click()
  await page.getByRole('option', { name: '50条/页' }).click()
  await expect.poll(() => rows.count()).toBe(50)
  await body.hover()
  await page.mouse.wheel(0, 2000)
  await expect.poll(place).toBe(2000)
  await go(page, '/desktop')
  await go(page, '/workbench/enterprise-info?type=certificate')
  // Not polled: the list must stand there already when the page appears, without a visible jump.
  expect(await place()).toBe(2000)
})

it('keeps a switch as the user has set it while the page was still being updated', async () => {
  const COMPANY = '/lh-comp/uws/ent_rbac/ent/detail'
  const review = page.getByRole('switch', { name: '加入审核' })
  await go(page, '/team/setting')
  const before = await review.isChecked()
  await go(page, '/desktop')
  await anHourPasses()
  // The held answer still carries the former setting. The user flips the switch while it is out,
  // and its arrival must not flip it back.
  const release = await holdNext(client, COMPANY)
  const late = page.waitForResponse(`**${COMPANY}`)
  await go(page, '/team/setting')
  await page.locator('.el-switch').click()
  await expect.poll(() => review.isChecked()).toBe(!before)
  await release()
  await (await late).finished()
  // Gives the page a frame to apply the late answer. Checked earlier, the switch would look right
  // even if it were about to change.
  await page.evaluate(() => new Promise(requestAnimationFrame))
  expect(await review.isChecked()).toBe(!before)
})

it('shows the new day’s notices under 今日, whatever has been typed since', async () => {
  // Earlier tests have set the clock ahead, maybe into the next day.
  await page.clock.setSystemTime(Date.now())
  // It is published today. The clocks are set to the next morning further down, which makes it
  // yesterday's.
  publish('昨天发布的道路工程')
  await go(page, '/national-bid/index')
  await button('今日').click()
  await expect.poll(() => cards.first().textContent()).toBe('昨天发布的道路工程')
  const yesterday = await cards.allTextContents()
  const box = page.getByPlaceholder('请输入需要搜索的内容')
  // Typing sends a request to the same path as the list. It is waited for, or it could use up the
  // refusal ordered below.
  const suggested = page.waitForResponse(`**${NOTICES}`)
  await box.fill('还没搜索')
  await suggested
  await go(page, '/desktop')

  // The service's time a day ahead, 86,400,000 ms, cut to the ten characters of its date and set
  // to nine o'clock. Both clocks get it, so that the page and the service agree on which day is
  // 今日.
  const morning = `${service.clock.text(86_400_000).slice(0, 10)} 09:00:00`
  service.clock.set(morning)
  await page.clock.setSystemTime(new Date(morning))
  publish('今早发布的道路工程')
  await answerNext(client, NOTICES, { code: 1001 })
  await go(page, '/national-bid/index')
  await page.getByText('更新失败，以下是之前的内容').waitFor()
  expect(await cards.allTextContents()).toEqual(yesterday)
  await button('重试').click()
  await expect.poll(() => cards.allTextContents()).toContain('今早发布的道路工程')
  // After the retry the list has to be that of the new day, not the old one with a notice added.
  expect(await cards.allTextContents()).not.toContain(yesterday[0])
  expect(await box.inputValue()).toBe('还没搜索')
})
