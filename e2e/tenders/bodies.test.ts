/*
 * Checks the pages of enterprises and trading centres, mainly what they ask the service for and
 * when. A listener records the POST requests in a list that is renewed before each test, and the
 * tests compare these questions with what the page shows. Held and refused answers bring about
 * late replies and failures. The enterprises and centres come from the service's own store, so
 * that addresses and expected names agree with its answers.
 */
import { beforeEach, expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const ENTERPRISE = '/lh-bidctr/uws/mohurd/search/company/detail'
const CENTRE = '/lh-bidctr/uws/trade_center/detail'
const NOTICES = '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_notice_query_min'
const QUALIFICATIONS = '/lh-comp/uws/ent/mohurd/search/build/company/detail/qualification/level'
const REGISTRARS = '/lh-comp/uws/ent/mohurd/search/build/company/detail/registrar'

const client = await forFile(openClient({ as: 'creator' }))
const { page, server: { service: { store } } } = client

const [first, second, third] = store.marketEnterprises.all()
/**
 * The name has to be encoded because it travels in the query string.
 */
const enterprise = ({ entId, companyName }: typeof first) => `/national-bid/enterprise-detail?id=${entId}&name=${encodeURIComponent(companyName)}`
const [here, there] = store.centres.all()
const centre = ({ centerCode }: typeof here) => `/national-bid/center-detail?code=${centerCode}`

/**
 * Hidden elements are left out here and in the locators below, so that a match elsewhere in the
 * document which the user can't see doesn't count.
 */
const heading = page.getByRole('heading', { level: 1 }).filter({ visible: true })
const tab = (name: string | RegExp) => page.getByRole('tab', { name }).filter({ visible: true })
const openTab = page.locator('.tags-view [aria-selected=true]')
const button = (name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true })
const toast = (text: string) => page.locator('.el-message', { hasText: text }).first().waitFor()

/** All requests to the service, with what they ask for. */
let asked: { path: string, question: Record<string, unknown> }[] = []
page.on('request', (request) => {
  if (request.method() !== 'POST') return
  // Flattens the body, so that { pageNum: 1, data: { name } } is recorded as { pageNum: 1, name }.
  // If both levels had the same key, the one inside data would win.
  const { data, ...paging } = request.postDataJSON() as { data: object }
  asked.push({ path: new URL(request.url()).pathname, question: { ...paging, ...data } })
})
/**
 * Matching the end of the path allows short forms such as '/detail/trade'. Requests for these
 * figures are not counted as requests for the centre, whose path ends in '/detail'.
 */
const questions = (path: string) => asked.filter(each => each.path.endsWith(path)).map(({ question }) => question)
// Puts a new array in place of the old one. The listener and the helper above read the variable at
// each use, so they follow along; a copy taken earlier would not.
beforeEach(() => { asked = [] })

it('keeps the search under each tab of an enterprise, and shows the next enterprise without it', async () => {
  await go(page, enterprise(first))
  await tab(/^注册人员\s*\([1-9]/).click()
  // The label shows its count before the tab is clicked, so the first page has been asked for by
  // then. The array with one entry also demands that the click sends no second request.
  expect(questions(REGISTRARS)).toMatchObject([{ name: first.companyName, pageNum: 1, pageSize: 20 }])
  await button('更多筛选').click()
  await page.locator('.lh-search .el-select').click()
  await page.getByRole('option').filter({ visible: true }).first().click()
  await page.getByPlaceholder('请输入证书号').fill('3')
  await page.getByPlaceholder('请输入人员姓名').fill('陈')
  await page.getByPlaceholder('请输入人员姓名').press('Enter')
  // Choosing a category and typing a certificate number send nothing by themselves. Enter in the
  // name field makes the second request.
  await expect.poll(() => questions(REGISTRARS).length).toBe(2)
  await button('重置').click()
  await tab('管理人员').click()
  expect(await page.getByPlaceholder('请输入人员姓名').inputValue()).toBe('')
  await tab('注册人员').click()
  // The reset sent no search. On the return the name last searched for is in the field again, and
  // the number of requests is still two.
  await expect.poll(() => page.getByPlaceholder('请输入人员姓名').inputValue()).toBe('陈')
  expect(questions(REGISTRARS)).toHaveLength(2)

  await go(page, enterprise(second))
  await expect.poll(() => heading.textContent()).toBe(second.companyName)
  expect(await tab('资质等级').getAttribute('aria-selected')).toBe('true')
  // Skips the two questions about the first enterprise. None of its criteria may be sent along
  // with the next one's name.
  const [question] = questions(REGISTRARS).slice(2)
  expect(question).toMatchObject({ name: second.companyName, pageNum: 1 })
  for (const criterion of ['managerName', 'certificateNo', 'registeredCategory']) expect(question).not.toHaveProperty(criterion)
  await tab(/^注册人员\s*\([1-9]/).click()
  expect(await page.getByPlaceholder('请输入人员姓名').inputValue()).toBe('')
})

it('searches a company\'s works by their place, and shows the chosen place again after a visit to another tab', async () => {
  await go(page, enterprise(first))
  await tab('项目业绩').click()
  const place = page.locator('.el-cascader input')
  await place.click()
  await page.locator('.el-cascader-node', { hasText: '江苏省' }).locator('.el-radio').click()
  await page.keyboard.press('Escape')
  await button('查询').click()
  await expect.poll(() => questions(NOTICES).at(-1)).toMatchObject({ bidOpenAddrRegionCodeList: ['320000'], entId: String(first.entId), noticeTypeList: [11], pageNum: 1 })
  expect(questions(NOTICES).at(-1)).not.toHaveProperty('projTypeList')
  // A plain number, which hides the recorded list of the same name within this test. Returning to
  // the tab must leave the count unchanged.
  const asked = questions(NOTICES).length
  await tab('信用分').click()
  await tab('项目业绩').click()
  await expect.poll(() => place.inputValue()).toBe('江苏省')
  expect(questions(NOTICES)).toHaveLength(asked)
})

it('never shows one enterprise under the address of another', async () => {
  // Both holds are set before the second enterprise is opened, so they catch its requests, while
  // those of the third are answered.
  const release = [await holdNext(client, ENTERPRISE), await holdNext(client, QUALIFICATIONS)]
  await go(page, enterprise(second))
  await go(page, enterprise(third))
  await expect.poll(() => questions(QUALIFICATIONS).length).toBe(2)
  // Only now do the answers about the second enterprise arrive, when the address already names the
  // third. The heading must not follow them.
  for (const letGo of release) await letGo()
  await expect.poll(() => heading.textContent()).toBe(third.companyName)
  await answerNext(client, ENTERPRISE, { code: 1001, message: '稍后再试' })
  // Both requests are refused, and the user is told only of the first refusal.
  const refuse = await holdNext(client, QUALIFICATIONS, { code: 1001 })
  await go(page, enterprise(second))
  await toast('稍后再试')
  await refuse()
  await expect.poll(() => heading.count()).toBe(0)
  await expect.poll(() => openTab.textContent()).toContain(second.companyName)
  expect(await tab('资质等级').textContent()).not.toContain('(')
  // Two retries are visible, one for the enterprise and one for its qualifications. Once the first
  // has worked a single one is left, so the next click needs no choice between them.
  await button('重试').first().click()
  await expect.poll(() => heading.textContent()).toBe(second.companyName)
  await button('重试').click()
  await tab(/资质等级\s*\([1-9]/).waitFor()
})

it('loads a trading centre anew at each return to it with the search as it was left, and begins another centre at the top', async () => {
  const list = store.sections.all().slice(0, 10).map(({ projSecId }) => ({ projSecId, noticeId: projSecId, projName: '道路', noticeType: '11' }))
  await go(page, centre(here))
  await expect.poll(() => heading.textContent()).toBe(here.centerName)
  expect(questions('/detail/trade')).toHaveLength(2)
  expect(questions(NOTICES)).toHaveLength(1)

  // With 25 notices at 10 a page there are three pages, so page 2 can be chosen. The total comes
  // as a string here and has to be shown all the same.
  await answerNext(client, NOTICES, { data: { list, total: '25' }, times: 9 })
  await page.getByPlaceholder('请输入内容').fill('道路')
  await page.getByPlaceholder('请输入内容').press('Enter')
  await page.getByText('共25条').first().waitFor()
  await tab('中标公告').click()
  await page.getByRole('listitem', { name: '第 2 页' }).click()
  await page.getByTitle('列表').click()
  await page.locator('.bid-row').first().waitFor()
  const question = { projName: '道路', noticeTypeList: [11], pageNum: 2, pageSize: 10, tradeCenterCode: here.centerCode }
  expect(questions(NOTICES).at(-1)).toMatchObject(question)

  await go(page, '/desktop')
  asked = []
  await go(page, centre(here))
  // An array of one entry demands exactly one search on the return, with the keyword, type and
  // page as they were left.
  await expect.poll(() => questions(NOTICES)).toMatchObject([question])
  expect([questions('/detail/trade').length, questions(CENTRE).length]).toEqual([2, 1])

  // Scrolls down first, since otherwise the next centre would begin at the top in any case.
  await page.locator('.bid-row').last().scrollIntoViewIfNeeded()
  await go(page, '/desktop')
  asked = []
  await go(page, centre(there))
  await expect.poll(() => heading.textContent()).toBe(there.centerName)
  await expect.poll(async () => (await heading.boundingBox())!.y).toBeGreaterThan(68)
  // The criteria go along to the other centre, but the page number starts again: page 2 here
  // becomes page 1 there.
  expect(questions(NOTICES)).toMatchObject([{ ...question, pageNum: 1, tradeCenterCode: there.centerCode }])
  await answerNext(client, NOTICES, { times: 0 })
})

it('says that a trading centre has no notices only after the list has loaded', async () => {
  const release = await holdNext(client, NOTICES)
  await answerNext(client, NOTICES, { hold: true, times: 2 })
  // Leaves and returns while the first answer is still held, so the list is asked for a second
  // time without ever having been loaded.
  for (const address of [centre(here), '/desktop', centre(here)]) await go(page, address)
  await expect.poll(() => questions(NOTICES).length).toBe(2)
  await page.waitForTimeout(300)
  await expect.poll(() => page.locator('.el-loading-mask').filter({ visible: true }).count()).toBe(1)
  await release()
  await page.getByText('暂无数据').waitFor()
})

it('shows the last page that is left when a trading centre has fewer notices than before', async () => {
  const list = [{ projSecId: 1, noticeId: 1 }]
  // A total of 25 gives three pages, and the later total of 12 gives two. On the return page 3 is
  // asked for as it was left, comes back empty, and page 2 is asked for instead.
  await answerNext(client, NOTICES, { data: { list, total: 25 }, times: 2 })
  await go(page, centre(there))
  await page.getByRole('listitem', { name: '第 3 页' }).click()
  await expect.poll(() => questions(NOTICES).length).toBe(2)
  await go(page, '/desktop')
  await answerNext(client, NOTICES, { data: { list: [], total: 12 } })
  await go(page, centre(there))
  await expect.poll(() => questions(NOTICES).slice(2).map(({ pageNum }) => pageNum)).toEqual([3, 2])
})

it('ends following a trading centre only if the service agrees, also while the centre is loaded anew', async () => {
  await go(page, '/desktop')
  await go(page, centre(here))
  await expect.poll(() => heading.textContent()).toBe(here.centerName)
  await answerNext(client, '/lh-bidctr/uws/trade_center/follow', { code: 2001, message: '稍后再试' })
  await button('取消关注').click()
  await toast('稍后再试')
  // The button still offers to end following, so the refusal has changed nothing.
  await button('取消关注').waitFor()

  // Holds the centre's data while following is ended. That answer may describe the state before
  // the click, so the centre is asked for a third time and the button must end up as 关注.
  const release = await holdNext(client, CENTRE)
  await go(page, '/desktop')
  await go(page, centre(here))
  await expect.poll(() => questions(CENTRE).length).toBe(2)
  await button('取消关注').click()
  await toast('取消关注成功')
  await release()
  await expect.poll(() => questions(CENTRE).length).toBe(3)
  // Gives a late answer time to turn the button back wrongly before it is checked. The exact name
  // keeps 取消关注 from passing for 关注.
  await page.waitForTimeout(200)
  await button('关注').waitFor()
})

it('shows "-" for the figures of a trading centre that did not load, and loads them by "重试"', async () => {
  const figure = page.locator('main dl > div', { hasText: '总交易量' }).filter({ visible: true }).locator('dd')
  // A visit asks for figures twice, so two refusals make both fail and leave the retry to succeed.
  await answerNext(client, '/lh-bidctr/uws/trade_center/detail/trade', { code: 1001, times: 2 })
  await go(page, centre(there))
  await page.getByText('部分内容加载失败').waitFor()
  expect(await figure.textContent()).toBe('-')
  await button('重试').click()
  await expect.poll(() => figure.textContent()).toMatch(/\d+宗/)
  expect(await page.getByText('部分内容加载失败').count()).toBe(0)
})
