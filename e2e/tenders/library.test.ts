import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const NOTICES = '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_notice_query_min'
const ENTERPRISES = '/lh-bidctr/pws/mohurd/search/company'
const REGIONS = '/lh-comp/uws/geomap/region_tree_inf/do_subnode_tree_list_get'
const CATEGORIES = '/lh-comp/pws/dict/dict_tree_data_inf/do_node_tree_map_get'

/** Stands for the host, which keeps the words of each search. */
const host = `
  const lists = {}
  const calls = {
    addSearchKeywords: ({ key, value }) => value.word && (lists[key] = [value, ...lists[key] ?? []]),
    deleteItem: ({ key, id }) => lists[key] = lists[key].filter(each => each.id !== id),
    findSearchKeywordList: () => {},
  }
  window.host = { on() {}, removeAllListeners() {}, async invoke(channel, argument) {
    const [, controller, method] = channel.split('.')
    if (controller !== 'userData') return
    calls[method]?.(argument)
    return { status: 0, message: 'success', data: lists[argument.key] ?? [] }
  } }
`

const client = await forFile(openClient({ as: 'specialist' }))
const { page } = client
// An init script runs before the page's own scripts, but only from the next load on, hence the
// reload. Its lists are made anew with each load, so a reload also forgets the remembered
// keywords.
await page.addInitScript(host)
await page.reload()
await page.locator('.application').first().waitFor()

const asked: { path: string, pageNum: number, pageSize?: number, data: Record<string, unknown> }[] = []
page.on('request', (request) => {
  const path = new URL(request.url()).pathname
  const body = request.postDataJSON()
  // Keeps paged searches and leaves out other requests, such as those for regions or categories. A
  // request without a body gives null here, which the optional access lets pass.
  if (body?.pageSize && /notice_query_min$|\/search\/|\/recommend$/.test(path) && !path.includes('hot')) asked.push({ path, ...body })
})
const last = () => asked.at(-1)!

const button = (name: string) => page.getByRole('button', { name, exact: true })
const tab = (name: string) => page.getByRole('tab', { name, exact: true })
const cards = page.locator('.bid-card')
const box = page.getByPlaceholder('请输入需要搜索的内容')
const inForce = () => page.locator('.select-criteria li').allTextContents()
/**
 * Passes at once if no mask is there yet, so it proves something only after a request is known to
 * have been sent.
 */
const settled = () => expect.poll(() => page.locator('.results > .el-loading-mask').count()).toBe(0)

/** Does something that leads to a search, and answers what was asked for in the end. */
async function search(act: () => Promise<unknown>) {
  // Counted before the action, so that a request sent at once isn't missed. If the action leads to
  // several searches, the last one is returned.
  const before = asked.length
  await act()
  await expect.poll(() => asked.length).toBeGreaterThan(before)
  await settled()
  return last().data
}

/** Opens the page anew, after closing its tab. */
async function open() {
  await go(page, '/desktop')
  const former = page.locator('[id="tab-/national-bid/index"]')
  // Leaving for the desktop first means that the tab isn't the open one when it is closed. Closing
  // it discards its filters, while merely returning to it would keep them.
  if (await former.count()) await former.press('Delete')
  await go(page, '/national-bid/index')
}

it('narrows the notices by each criterion, and by all of them together', async () => {
  const untouched = {
    projName: '', noticeTypeList: [3], noticeTimeStart: '', noticeTimeEnd: '', bidOpenAddrRegionCodeList: [], projTypeList: [], bidBudgetStart: '', bidBudgetEnd: '',
    existContact: '', existAttachment: '', searchScope: '1', searchType: '1', bidOpenTimeStart: '', bidOpenTimeEnd: '',
  }
  expect(await search(open)).toMatchObject(untouched)
  expect(last()).toMatchObject({ pageNum: 1, pageSize: 20 })
  // Returns a function instead of acting, because each choice is made twice: alone, and later with
  // the others. Options are looked for within their own filter, since another may offer the same
  // words.
  const drop = (filter: string, ...options: string[]) => async () => {
    await button(filter).click()
    for (const option of options) await page.locator('.drop-filter', { has: button(filter) }).getByRole('button', { name: option, exact: true }).click()
  }
  const today = dayjs().format('YYYY-MM-DD')
  // Each case pairs a choice with the fields it changes and the words shown for it. A week
  // includes today: on the 10th it runs from the 4th at 00:00:00 to the 10th at 23:59:59, hence
  // the 6 days subtracted.
  const cases: [choose: () => Promise<unknown>, sent: object, shown: string][] = [
    [() => button('近一周').click(), { noticeTimeStart: dayjs().subtract(6, 'day').format('YYYY-MM-DD 00:00:00'), noticeTimeEnd: `${today} 23:59:59` }, '发布时间：近一周'],
    [() => button('浙江省').click(), { bidOpenAddrRegionCodeList: ['330000'] }, '所在地区：浙江省'],
    [() => button('市政工程').click(), { projTypeList: [expect.any(String)] }, '项目分类：市政工程'],
    [drop('项目金额', '5000万以上'), { bidBudgetStart: '5000', bidBudgetEnd: '' }, '项目金额：5000万以上'],
    [drop('开标时间', '近一天'), { bidOpenTimeStart: `${today} 00:00:00`, bidOpenTimeEnd: `${today} 23:59:59` }, '开标时间：近一天'],
    [drop('联系方式', '有联系方式'), { existContact: '1' }, '联系方式：有联系方式'],
    [drop('有无附件', '无附件'), { existAttachment: '2' }, '有无附件：无附件'],
    [drop('检索范围', '全文'), { searchScope: '2' }, '检索范围：全文'],
    [drop('检索模式', '模糊'), { searchType: '2' }, '检索模式：模糊'],
  ]
  for (const [choose, sent, shown] of cases) {
    expect(await search(choose)).toMatchObject({ ...untouched, ...sent })
    expect(await inForce()).toEqual([shown])
    // Removing the criterion by its own button must bring back the untouched request, which also
    // leaves a clean start for the next case.
    expect(await search(() => page.locator('.select-criteria li button').click())).toMatchObject(untouched)
  }

  // No two cases set the same field, so merging what they send gives the request expected for all
  // nine together.
  expect(await search(async () => { for (const [choose] of cases) await choose() })).toMatchObject(Object.assign({}, ...cases.map(([, sent]) => sent)))
  expect(await inForce()).toHaveLength(9)
  // The second click of the pair must neither confirm the question that the first one opens nor
  // select text on the page.
  await button('清空已选').dblclick()
  await page.getByText('清空已选条件后将显示默认搜索结果').waitFor()
  expect(await page.evaluate(() => String(getSelection()))).toBe('')
  await button('取消').click()
  expect(await inForce()).toHaveLength(9)
  await button('清空已选').click()
  const before = asked.length
  expect(await search(() => button('确定').click())).toMatchObject(untouched)
  // Nine criteria go at once, but just one search may follow.
  expect(asked.length).toBe(before + 1)
  expect(await page.locator('.select-criteria').count()).toBe(0)
  expect(await cards.count()).toBe(20)
})

it('filters notices by amounts and dates that the user types, and refuses those that it can\'t read', async () => {
  await open()
  const budget = page.locator('.drop-filter', { has: button('项目金额') })
  await button('项目金额').click()
  await button('自定义金额').click()
  const [least, most] = await budget.getByPlaceholder('请输入金额').all()
  // Amounts are in units of 万元, so 500万元 is read as 500. Other units are refused instead of
  // converted: the typed text stays in the field, but no criterion comes into force.
  for (const [typed, shown] of [['500万元', ['项目金额：500万~万']], ['1亿', []], ['5000元', []], ['20', ['项目金额：20万~万']]] as const) {
    await least.fill(typed)
    await least.blur()
    await expect.poll(inForce).toEqual(shown)
    expect(await least.inputValue()).toBe(typed)
  }
  await page.getByText('请输入正确的数字，单位为万元').first().waitFor()
  // Each case builds on the one before. With 20 as the least, a most of 5 becomes 21, one above
  // it; with 21 as the most, a least of 300 becomes 20, one below it. An emptied field stays
  // empty.
  const cases = [[most, '5', '21'], [least, '300', '20'], [most, '0.5', '21'], [most, '', '']] as const
  for (const [field, typed, corrected] of cases) {
    await field.fill(typed)
    await field.blur()
    expect(await field.inputValue()).toBe(corrected)
  }
  await least.fill('')
  // With both amounts gone the filter counts as unset again.
  expect(await budget.getByRole('button', { name: '全部' }).getAttribute('aria-pressed')).toBe('true')

  await button('开标时间').click()
  expect(await least.isVisible()).toBe(true)
  await button('自定义时间').click()
  await page.getByPlaceholder('开始日期').fill('2026-01-05')
  // A start without an end is a valid range, and the open side is sent as an empty string. A start
  // is sent with the first second of its day, an end with the last.
  expect(await search(() => page.keyboard.press('Enter'))).toMatchObject({ bidOpenTimeStart: '2026-01-05 00:00:00', bidOpenTimeEnd: '' })
  await page.getByPlaceholder('结束日期').fill('2026-02-01')
  expect(await search(() => page.keyboard.press('Enter'))).toMatchObject({ bidOpenTimeStart: '2026-01-05 00:00:00', bidOpenTimeEnd: '2026-02-01 23:59:59' })
  expect(await inForce()).toEqual(['开标时间：2026-01-05~2026-02-01'])
  await page.getByPlaceholder('结束日期').click()
  // The right-hand calendar shows February, the month of the end typed before, so the 20th becomes
  // 2026-02-20.
  await page.locator('.is-right td.available').filter({ hasText: '20', visible: true }).click()
  // Picking the day isn't the last step: the click outside the filter closes its panel, and the
  // search that follows carries the new end.
  const narrowed = await search(() => page.getByRole('heading', { name: '招标项目库' }).click())
  expect(narrowed).toMatchObject({ bidOpenTimeStart: '2026-01-05 00:00:00', bidOpenTimeEnd: '2026-02-20 23:59:59' })
  expect(await page.locator('.drop-filter .panel').count()).toBe(0)

  // The first of two quick clicks closes the list of amounts; the second must not open the notice below it.
  const choose = async () => {
    await button('项目金额').click()
    await budget.getByRole('button', { name: '5000万以上' }).dblclick()
  }
  await search(() => page.locator('.select-criteria li button').click())
  await search(choose)
  await choose()
  // The button for removing the criterion can be reached only if the double click has left the
  // list in front and the amount in force.
  await search(() => page.locator('.select-criteria li button').click())

  // An option that is clicked takes the place of a day that was picked before.
  await button('开标时间').click()
  await button('自定义时间').click()
  await page.getByPlaceholder('开始日期').click()
  // Picks just one day and leaves the range unfinished, which the option clicked next has to
  // replace.
  await page.locator('td.available').filter({ hasText: '20', visible: true }).first().click()
  await page.locator('.drop-filter .panel').getByRole('button', { name: '近一周' }).click()
  await expect.poll(inForce).toEqual(['开标时间：近一周'])
})

it('shows a filter\'s whole list of choices in a small window', async () => {
  await page.setViewportSize({ width: 1280, height: 720 })
  await open()
  await button('项目金额').click()
  const { y, height } = (await button('自定义金额').boundingBox())!
  // The lower edge of the last choice must lie within the window's 720 pixels.
  expect(y + height).toBeLessThan(720)
  // The window belongs to the shared page, so the small size would otherwise carry over into the
  // following tests.
  await page.setViewportSize({ width: 1600, height: 900 })
})

it('counts the notices that were added to the list of bids, from a card or from their page, and marks them as added', async () => {
  await page.evaluate(() => localStorage.setItem('PROTOCOL_STATUS', '{"data":true}'))
  await open()
  await settled()
  const badge = async () => Number(await page.locator('.quick-workbench b').filter({ visible: true }).textContent())
  // Waits for a real count, since a badge that is still empty would be read as 0 and make the
  // comparisons below wrong.
  await expect.poll(badge).toBeGreaterThan(0)
  const before = await badge()
  const free = cards.filter({ has: button('加入制标列表') })
  // The names are read before anything is added. The locator is evaluated anew at each use, and a
  // card drops out of it once its button has changed.
  const [one, other] = (await free.getByRole('heading').allTextContents()).slice(0, 2)
  const add = async () => {
    // The same steps serve the list and the notice's own page. There the visible button is the one
    // of the notice, while buttons hidden with the list are passed over.
    await button('加入制标列表').filter({ visible: true }).first().click()
    await page.getByRole('dialog', { name: '请选择' }).getByRole('button', { name: '确定' }).click()
    await page.getByRole('dialog', { name: '请选择' }).waitFor({ state: 'hidden' })
  }
  await add()
  await expect.poll(badge).toBe(before + 1)
  await page.getByRole('heading', { name: other, exact: true }).click()
  await page.getByRole('heading', { name: other, exact: true, level: 1 }).waitFor()
  await add()
  await expect.poll(badge).toBe(before + 2)

  await go(page, '/national-bid/index')
  for (const name of [one, other]) await cards.filter({ hasText: name }).getByRole('button', { name: '已加入制标列表' }).waitFor()
})

it('keeps criteria that the present kind of search doesn\'t use, but doesn\'t send them', async () => {
  await open()
  await search(async () => {
    await button('近三月').click()
    await button('江苏省').click()
  })
  const enterprises = await search(() => tab('查企业').click())
  expect(enterprises).toMatchObject({ companyName: '', cityCodeList: ['320000'], capiAmtStrat: '', capiAmtEnd: '' })
  // The chosen period doesn't apply to enterprises, so it is missing from the request although it
  // is still shown among the criteria.
  expect(enterprises).not.toHaveProperty('noticeTimeStart')
  expect(await inForce()).toEqual(['所在地区：江苏省', '发布时间：近三月'])
  expect(await search(() => button('1000-5000万').click())).toMatchObject({ capiAmtStrat: '1000', capiAmtEnd: '5000' })
  for (const [name, keyword] of [['查平台', 'centerName'], ['查人员', 'name'], ['查资质', 'company']]) {
    // Compares the complete set of keys, sorted because their order doesn't matter. A criterion
    // left over from another kind of search would show up as an extra key.
    expect(Object.keys(await search(() => tab(name).click())).sort()).toEqual([keyword, 'cityCodeList', 'termType', 'vsCode'].sort())
  }
  // The period chosen at the beginning is sent again, without being chosen anew.
  expect(await search(() => tab('找公告').click())).toMatchObject({ bidOpenAddrRegionCodeList: ['320000'], noticeTimeStart: expect.stringContaining('00:00:00') })
})

it('begins each new search at its first page, and has the default filters when it is opened again', async () => {
  await open()
  await settled()
  const pager = page.locator('.lh-pagination')
  const toThird = () => search(() => pager.getByRole('listitem').filter({ hasText: /^3$/ }).click())
  const starts = [() => button('搜索').click(), () => tab('招标公告').click(), () => button('今日').click(), () => button('全部').first().click()]
  for (const start of starts) {
    // Moves away from page 1 where there are enough results, since a search that starts there
    // would prove nothing. A narrow filter may leave fewer than three pages.
    if (await pager.getByText('3', { exact: true }).count()) await toThird()
    await search(start)
    expect(last().pageNum).toBe(1)
  }
  await toThird()
  expect(last().pageNum).toBe(3)
  await search(async () => {
    await pager.locator('.el-select').click()
    await page.getByRole('option', { name: '50条/页' }).click()
  })
  // Another page size also starts from page 1, because page 3 at 20 a page isn't the same stretch
  // of the list at 50.
  expect(last()).toMatchObject({ pageNum: 1, pageSize: 50 })
  await box.fill('道路')
  await search(() => tab('中标公告').click())
  await go(page, '/desktop')
  await go(page, '/national-bid/index')
  // Merely leaving the page keeps its keyword and kind of notice. Closing its tab, as the next
  // step does, brings back the defaults.
  expect([await box.inputValue(), await tab('中标公告').getAttribute('aria-selected')]).toEqual(['道路', 'true'])
  await open()
  await expect.poll(last).toMatchObject({ pageNum: 1, pageSize: 20, data: { projName: '', noticeTypeList: [3] } })
})

it('shows the list of notices at the same place when the user comes back from one of them', async () => {
  // Names of two lines make cards higher than the browser guesses.
  const list = client.server.service.store.sections.all().slice(0, 20)
    .map(({ projSecId, projName }) => ({ noticeId: projSecId, projSecId, projName: projName.repeat(8) }))
  await answerNext(client, NOTICES, { data: { list, total: list.length } })
  await open()
  await settled()
  const card = cards.nth(13)
  // Measured from the top of the window, so an equal value means that the list has been scrolled
  // back to the very same place.
  const place = () => card.evaluate(element => element.getBoundingClientRect().top)
  await card.scrollIntoViewIfNeeded()
  const before = await place()
  await card.click()
  await page.locator('.announcement').waitFor()
  // The browser forgets the height of the cards only when they have been off the page for a while.
  await page.waitForTimeout(500)
  await page.goBack()
  await card.waitFor()
  // Lets the layout come to rest, because cards that change height late could still shift the
  // list.
  await page.waitForTimeout(300)
  expect(await place()).toBe(before)
})

it('shows only the results of the last search, even if those of the one before come late', async () => {
  await open()
  await settled()
  const release = await holdNext(client, NOTICES)
  await tab('变更公告').click()
  // Makes sure that the request now held is the one for this kind of notice before the next tab is
  // clicked.
  await expect.poll(() => last().data.noticeTypeList).toEqual([5])
  // The late answer comes before the next search is sent, which waits a moment for further changes.
  await tab('查资质').click()
  await release()
  await page.getByRole('columnheader', { name: '资质名称' }).waitFor()
  await settled()
  expect(await page.locator('.el-table__row').count()).toBeGreaterThan(0)
  // The late notices must not appear beside or in place of the table of qualifications.
  expect(await cards.count()).toBe(0)
})

it('lists the notices found even if the answer doesn\'t say how many there are', async () => {
  await answerNext(client, NOTICES, { data: { list: [{ noticeId: 1, projName: '桥梁' }] } })
  await open()
  await cards.getByText('桥梁').waitFor()
  // Without a total the page may claim neither that nothing was found nor how many there are.
  expect(await page.getByText(/暂无搜索结果|^共/).filter({ visible: true }).count()).toBe(0)
})

it('loads filters and results again that have failed to load, and never calls a failed search empty', async () => {
  // Both lists of options fail once during the reload, while the notices themselves still load.
  await answerNext(client, REGIONS, { code: 1001 })
  await answerNext(client, CATEGORIES, { code: 1001 })
  await page.reload()
  await cards.first().waitFor()
  // A search also loads the options anew that had failed. The first one may have been sent before they failed, so another follows.
  await search(() => button('搜索').click())
  for (const option of ['江苏省', '市政工程']) await button(option).waitFor()

  // The second round clicks the tab that is already open, which has to send a search again. Either
  // code must lead to the retry and not to the words for an empty result.
  for (const code of [1001, 2001]) {
    await answerNext(client, ENTERPRISES, { code })
    await search(() => tab('查企业').click())
    await button('重试').waitFor()
    expect(await page.getByText(/暂无搜索结果|^共/).filter({ visible: true }).count()).toBe(0)
  }
  await search(() => button('重试').click())
  await page.locator('article').first().waitFor()
  // Here the service does answer, with no matches, so this time the words for an empty result are
  // right.
  await box.fill('查无此人')
  await search(() => button('搜索').click())
  await page.getByText('暂无搜索结果').waitFor()
})

it('suggests names while the user types, and remembers the keywords of each kind of search apart', async () => {
  await open()
  await settled()
  const rows = page.locator('.search-words li')
  // Drops the last row, which isn't a keyword.
  const words = async () => (await rows.allTextContents()).slice(0, -1)
  // Remembered keywords are offered when the field is empty; with text in it, the same rows hold
  // suggestions.
  const remembered = async () => {
    await box.fill('')
    await box.click()
    return words()
  }
  await box.pressSequentially('工程', { delay: 40 })
  await rows.first().waitFor()
  const [name] = await rows.allTextContents()
  expect(await search(() => rows.first().click())).toMatchObject({ projName: name })
  await box.fill('道路')
  await search(() => box.press('Enter'))
  expect(await rows.count()).toBe(0)
  // The newest keyword comes first. A suggestion that was clicked is remembered like a typed one,
  // under its full name.
  await expect.poll(remembered).toEqual(['道路', name])
  await rows.nth(1).getByRole('button', { name: '删除' }).click()
  await expect.poll(words).toEqual(['道路'])
  expect(await search(() => rows.first().click())).toMatchObject({ projName: '道路' })

  await search(() => tab('查资质').click())
  // A search without a keyword leaves nothing to remember, so the next list holds just the word
  // clicked after it.
  await search(() => button('搜索').click())
  expect(await search(() => button('污水处理').click())).toMatchObject({ company: '污水处理' })
  await expect.poll(remembered).toEqual(['污水处理'])
  await search(() => tab('找公告').click())
  // Searched for twice by now, yet listed once, and the word used for qualifications isn't among
  // them.
  await expect.poll(remembered).toEqual(['道路'])

  await answerNext(client, NOTICES, { data: { list: [{ noticeId: 1 }, { noticeId: 2, projName: '桥梁' }], total: 2 } })
  await box.fill('桥')
  // The notice without a name yields no suggestion, not even an empty row.
  await expect.poll(() => rows.allTextContents()).toEqual(['桥梁'])
})
