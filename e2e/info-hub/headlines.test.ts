/*
 * Checks the list of headlines, its filters and its search by comparing what the page asks the
 * service for with what it then shows. A listener collects the list requests in `asked` across all
 * tests, and `search` wraps an action, waits for a new entry and a settled list, and returns the
 * last entry. The page is shared and keeps its state, so several tests start from the page, kind
 * or words that the one before has left.
 */
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const LIST = '/lh-comp/pws/news/search/do_get_news_info_by_es'
const WORDS = '/lh-comp/pws/news/search/do_get_news_info_by_es/keyword'

const client = await forFile(openClient({ as: 'bystander' }))
const { page, server: { service } } = client

/** The requests for headlines, but for those for the hotspots. */
const asked: { pageNum: number, data: Record<string, unknown> }[] = []
// Requests to other paths make `body` false, and those for the hotspots have no `pageNum`; both
// are skipped. The path for suggestions begins like `LIST` but ends in "/keyword", so `endsWith`
// keeps it out too.
page.on('request', (request) => {
  const body = request.url().endsWith(LIST) && request.postDataJSON()
  if (body?.pageNum) asked.push({ pageNum: body.pageNum, data: body.data })
})
const last = () => asked.at(-1)!

const button = (name: string) => page.getByRole('button', { name, exact: true })
const tab = (name: string) => page.getByRole('tab', { name, exact: true })
const cards = page.locator('.news-item')
const box = page.getByPlaceholder('用鹿禾发现更多头条资讯')
const words = page.locator('.search-words li')

/** Does something that leads to a search, and answers what was asked for in the end. */
async function search(act: () => Promise<unknown>) {
  // Counted before the action, since the request may already be on its way when `act` returns.
  const before = asked.length
  await act()
  await expect.poll(() => asked.length).toBeGreaterThan(before)
  await cards.or(page.getByText('暂无搜索结果')).first().waitFor()
  // When the action leads to several requests, this is the latest one noted by the time the list
  // is there.
  return last()
}

it('filters the headlines, sends one request for several quick changes, and shows only the answer to the last', async () => {
  const news = { sort: 1, typeId: 6, infoTitle: '' }
  expect(await search(() => go(page, '/headlines/index'))).toMatchObject({ pageNum: 1, data: { ...news, regionCode: '' } })
  await expect.poll(() => page.locator('.architectural-hotspots li').count()).toBe(8)

  const province = page.getByRole('option', { name: '浙江省' })
  const regions = page.locator('.region-choice')
  await regions.click()
  expect((await search(() => page.getByRole('option', { name: '福建省' }).click())).data.regionCode, 'the one named beside it').toBe('350000')
  // Opens the list of regions and closes it again by a second click, so that the next steps start
  // from a closed one.
  await regions.click()
  await province.waitFor()
  await regions.click()
  await province.waitFor({ state: 'hidden' })
  // Focus alone has to open the list, as no click follows before the option is needed. The box may
  // still have the focus from the clicks, and focusing it again would then do nothing, hence the
  // blur.
  await page.getByRole('combobox', { name: '切换城市' }).blur()
  await page.getByRole('combobox', { name: '切换城市' }).focus()
  expect((await search(() => province.click())).data.regionCode).toBe('330000')
  expect(await tab('浙江省').getAttribute('aria-selected')).toBe('true')

  // While the answer to "全部" is held, the four clicks below all happen during one running request.
  const release = await holdNext(client, LIST)
  await tab('全部').click()
  await expect.poll(() => last().data.regionCode).toBe('')
  // Taken after the request for "全部" has been noted, so that it isn't counted among those for the
  // quick changes.
  const before = asked.length
  expect(await search(async () => {
    // Two kinds and two orders in a row: of the kinds "政策法规" (8) remains, of the orders "综合"
    // (empty `sort`, `sortSum` true). The one request after the release has to carry this last
    // state of both.
    for (const name of ['政策解读', '政策法规', '最热', '综合']) await tab(name).click()
    await release()
  })).toMatchObject({ pageNum: 1, data: { typeId: 8, sort: '', sortSum: true } })
  expect(asked.length).toBe(before + 1)
  const shown = await cards.getByRole('heading').allTextContents()
  // Looks up the kind of each title shown. A title that the store doesn't know gives `undefined`,
  // and an empty list gives an empty set, so either would fail as well.
  expect(new Set(shown.map(title => service.store.headlines.find(({ infoTitle }) => infoTitle === title)?.typeId))).toEqual(new Set([8]))
  // For this kind the region is left out altogether, whereas kind 6 sends an empty one for
  // "everywhere".
  expect(last().data).not.toHaveProperty('regionCode')
  expect(await search(() => tab('最新').click())).toMatchObject({ data: { sort: 1, sortSum: false } })
})

it('searches for a typed word among the news, for a suggested title among its own kind, and remembers both', async () => {
  await box.fill('工程')
  await words.first().waitFor()
  // The kind is 6 although the former test ended with kind 8 selected.
  expect((await search(() => button('搜索').click())).data).toMatchObject({ infoTitle: '工程', typeId: 6, regionCode: '' })
  expect(new URLSearchParams(page.url().split('?')[1]).get('word')).toBe('工程')

  // Pages that were left stay in the document, so there may be a second, hidden choice of regions.
  await page.locator('.region-choice').filter({ visible: true }).click()
  expect((await search(() => page.getByRole('option', { name: '浙江省' }).click())).data.regionCode).toBe('330000')
  expect((await search(() => go(page, '/headlines/search?word=BIM&type=6'))).data, 'a new search begins everywhere').toMatchObject({ infoTitle: 'BIM', regionCode: '' })

  await go(page, '/headlines/index')
  await box.fill('办法')
  // Picks a title of kind 8, so that a search which fell back to the news (6) would be noticed.
  const { infoTitle } = service.store.headlines.find(row => row.typeId === 8 && row.infoTitle.includes('办法') && !row.takenDown)!
  expect((await search(() => words.filter({ hasText: infoTitle }).click())).data).toMatchObject({ infoTitle, typeId: 8, sort: '' })

  await box.fill('')
  // With an empty box the list shows earlier searches, the latest first. "BIM" isn't among them,
  // as that search was opened by its address and not made in the box.
  expect(await words.allTextContents()).toEqual([infoTitle, '工程', '清除全部历史记录'])
  await words.getByRole('button', { name: '删除' }).first().click()
  // On the index page the same word was searched for among the news. Here it takes the kind of the
  // search that is open, which is 8 since the suggested title was chosen.
  expect((await search(() => words.first().click())).data, 'here in the open kind').toMatchObject({ infoTitle: '工程', typeId: 8 })
  await box.fill('')
  await words.first().waitFor()
  expect((await search(() => box.press('Enter'))).data.infoTitle).toBe('')
  expect(await words.count(), 'nothing covers what was found').toBe(0)
  await box.click()
  // The last entry is the one that clears the history. With nothing remembered and an empty box,
  // no list is left to show.
  await words.last().click()
  expect(await words.count()).toBe(0)
})

it('keeps a search of headlines as it was left, and starts a new one only for other words or another kind', async () => {
  await search(() => tab('建筑新闻').click())
  await search(() => page.locator('.lh-scroll-page').filter({ visible: true }).evaluate(place => place.scrollTo(0, place.scrollHeight)))
  expect(last().pageNum).toBe(2)
  // The eleventh card is the first of the second page, so its arrival shows that the longer list
  // is in place before anything is measured.
  await cards.nth(10).waitFor()
  await box.fill('未搜索')
  const place = () => page.locator('.lh-scroll-page').filter({ visible: true }).evaluate(({ scrollTop }) => scrollTop)
  // Noted after the word was typed, so that typing can't be mistaken for a change made by leaving
  // and returning.
  const [before, top] = [asked.length, await place()]
  // The id contains slashes, which a plain `#id` selector would need escaped.
  await page.locator('[id="tab-/headlines/index"]').click()
  await page.locator('.architectural-hotspots').waitFor()
  await page.locator('[id="tab-/headlines/search"]').click()
  await tab('建筑热点').waitFor()
  // Compares three things at once: no new request, the same scroll position, and the typed word
  // that was not searched for.
  expect([asked.length, await place(), await box.inputValue()]).toEqual([before, top, '未搜索'])

  // The address holds "&#" in encoded form. Left as it is, "&" would end the word and "#" the
  // query.
  expect((await search(() => go(page, '/headlines/search?word=%26%23&type=9'))).data).toMatchObject({ infoTitle: '&#', typeId: 9 })
  await page.getByText('暂无搜索结果').waitFor()
  expect(await tab('政策解读').getAttribute('aria-selected')).toBe('true')
})

it('begins a new search of headlines at its first page, however far down the former one was left', async () => {
  const toEnd = () => page.locator('.lh-scroll-page').filter({ visible: true }).evaluate(place => place.scrollTo(0, place.scrollHeight))
  await search(() => go(page, '/headlines/search?word=&type=6'))
  // Each page that arrives makes the list longer, so the end has to be scrolled to again and
  // again. More than 20 cards means that a third page is there.
  await expect.poll(async () => {
    await toEnd()
    return cards.count()
  }).toBeGreaterThan(20)
  await go(page, '/headlines/index')
  await page.locator('.architectural-hotspots').waitFor()
  await search(() => go(page, '/headlines/search?word=&type=7'))
  await cards.nth(9).waitFor()
  // A page number carried over from the former search would be 4 or more here.
  expect(await search(toEnd)).toMatchObject({ pageNum: 2, data: { typeId: 7 } })
})

it('keeps the listed headlines when the next ones fail to load, and loads these when the user scrolls on', async () => {
  const scroll = () => page.mouse.wheel(0, 9000)
  await search(() => go(page, '/headlines/search?word=&type=6'))
  await cards.nth(9).waitFor()
  await answerNext(client, LIST, { code: 1001 })
  // The wheel acts on whatever lies under the mouse, so the pointer has to be over the list first.
  await cards.first().hover()
  await scroll()
  await page.getByText('加载失败').waitFor()
  expect(await cards.count()).toBe(10)
  // The list already stands at its end, where scrolling down would move nothing. Going up a little
  // first makes the next turn of the wheel count.
  await page.mouse.wheel(0, -300)
  await scroll()
  await cards.nth(10).waitFor()
  // The failed page is asked for again, so its ten headlines aren't skipped in favour of page 3.
  expect(asked.slice(-2).map(({ pageNum }) => pageNum)).toEqual([2, 2])

  const back = page.getByRole('button', { name: '返回顶部' }).filter({ visible: true })
  const scrollTo = (top: number) => page.locator('.lh-scroll-page').filter({ visible: true }).evaluate((place, top) => place.scrollTo(0, top), top)
  // The button appears between 599 and 601 pixels: one value on either side pins the limit down.
  await scrollTo(601)
  await back.waitFor()
  await scrollTo(599)
  await back.waitFor({ state: 'hidden' })
})

it('shows a headline with all its pictures, and doesn\'t open one that was taken down', async () => {
  const picture = { url: '' }
  // With a sum of 0 the card shows `infoPopularity`, here 9999 in full. The second row has a sum
  // of 12999, which takes its place and is cut to "1.2w", not rounded to 1.3.
  const row = { typeId: 7, infoSummary: '摘要', infoSource: '来源', infoPublishTime: '2024-03-05 10:00:00', infoPopularity: 9999, infoPopularitySum: 0 }
  await answerNext(client, LIST, { data: { total: 3, list: [
    { ...row, infoId: 1, infoTitle: '甲', infoImage: null },
    { ...row, infoId: 2, infoTitle: '乙', infoImage: [picture], infoPopularitySum: 12999 },
    { ...row, infoId: 3, infoTitle: '丙', infoImage: [picture, picture], bsiStepStatus: 2 },
  ] } })
  await search(() => tab('建筑热点').click())
  expect(await cards.first().locator('footer').textContent()).toMatch(/来源\s*9999人阅读\s*2024\/03\/05/)
  expect(await cards.nth(1).textContent()).toContain('1.2w人阅读')
  // No picture (`null`), one and two: each card has as many images as its row lists.
  expect(await Promise.all([0, 1, 2].map(at => cards.nth(at).locator('img').count()))).toEqual([0, 1, 2])
  await cards.nth(2).getByText('已下架').click()
  await page.getByText('该文章已下架').waitFor()
  expect(page.url()).toContain('/headlines/search')
})

it('shows the headlines although regions and hotspots failed to load, and loads these again', async () => {
  await go(page, '/headlines/index')
  await answerNext(client, '/lh-comp/uws/geomap/region_tree_inf/do_subnode_tree_list_get', { code: 1001 })
  // This refuses the hotspots, which the page asks for before the headlines.
  await answerNext(client, LIST, { code: 1001 })
  // A reload drops the regions that the page has loaded before, so that it has to ask for them and
  // meets the prepared failure.
  await page.reload()
  await cards.first().waitFor()
  await page.locator('.architectural-hotspots').getByRole('button', { name: '重试' }).click()
  await page.locator('.architectural-hotspots li').first().waitFor()
  // Opening the choice after the failure asks for the regions anew. Holding that answer gives the
  // test time to see the loading text.
  const release = await holdNext(client, '/lh-comp/uws/geomap/region_tree_inf/do_subnode_tree_list_get')
  await page.locator('.region-choice').click()
  await page.locator('.el-select-dropdown').getByText('加载中').waitFor()
  await release()
  await page.getByRole('option', { name: '浙江省' }).click()
  await tab('浙江省').waitFor()

  await answerNext(client, WORDS, { code: 1001 })
  // Begun before typing, as the answer could otherwise arrive unnoticed. Waiting for it makes sure
  // that the failure goes to "工" and not to "工程".
  const refused = page.waitForResponse(`**${WORDS}`)
  await box.fill('工')
  await refused
  await box.fill('工程')
  await words.first().waitFor()
})
