/*
 * Covers the pages that list documents: search results, courses, the carousel on the home page,
 * topics and purchases. The tests change how single answers arrive (held, failed or made up) and
 * then compare the requests noted by `watchFor` with the cards on screen. They share one page
 * whose tabs stay open, so the locators start from `shown`, the tab now visible. A request has to
 * be watched for, held or answered before the action that sends it.
 */
import { expect, it } from 'vitest'
import type { ServicePath } from '@/contract/services'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const LIST = '/lh-comp/uws/mdrs/prod/list'
const TYPES = '/lh-comp/uws/mdrs/type/list'
const ORDERS = '/lh-comp/uws/mdrs/prod/order/list'
const FILE = '/lh-comp/uws/mdrs/prod/resource/detail'

const client = await forFile(openClient({ as: 'bystander' }))
const { page } = client

/**
 * Tabs in the background stay in the document. As a locator is looked up anew at each use,
 * everything built on this one follows the switch to another tab.
 */
const shown = page.locator('.lh-scroll-page').filter({ visible: true })
const button = (name: string) => shown.getByRole('button', { name, exact: true })
const tab = (name: string) => shown.getByRole('tab', { name, exact: true })
const cards = shown.locator('.product-card')
const names = () => cards.locator('h3').allTextContents()
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
const box = shown.getByRole('textbox')
const openTab = (name: string) => page.locator('header').getByRole('tab', { name }).click()
const query = () => Object.fromEntries(new URLSearchParams(page.url().split('?')[1]))

/** Notes the requests to a path from now on. */
function watchFor(path: ServicePath) {
  const asked: { pageNum: number, data: Record<string, unknown> }[] = []
  page.on('request', request => request.url().endsWith(path) && asked.push(request.postDataJSON()))
  return asked
}

/**
 * Numbers start after `from`: `products(2, 20)` gives 资料21 and 资料22 with the ids 21 and 22. Fields
 * in `more` win over the defaults, such as another `priceType`.
 */
const products = (count: number, from = 0, more: object = {}) => Array.from({ length: count }, (_, at) => ({ prodId: from + at + 1, prodName: `资料${from + at + 1}`, priceType: 1, ...more }))

it('finds documents by a word, and keeps the search as it was left', async () => {
  await go(page, '/resource/home/index')
  await box.pressSequentially('施工')
  await shown.getByRole('listitem').filter({ hasText: '高层住宅施工组织设计' }).click()
  await shown.getByText(/共搜索到\s*1\s*个内容/).waitFor()
  expect(query()).toEqual({ keyWord: '高层住宅施工组织设计', type: '2000' })

  // These characters have a meaning in addresses, so the word breaks the search if it isn't
  // encoded.
  await box.fill('方案 &#%?')
  await box.press('Enter')
  await shown.getByText('暂无搜索结果').waitFor()
  await box.fill('')
  await tab('行业专题').click()
  await cards.first().waitFor()
  // Choosing another kind also takes over what is in the box, here nothing, without Enter.
  expect(query()).toEqual({ keyWord: '', type: '5000' })
  await tab('建筑文库').click()
  await shown.getByText(/共搜索到\s*44\s*个内容/).waitFor()
  // Of the 44 documents, the first round has to bring more than 20 cards and the second more than
  // 40. Scrolling is repeated within the poll, as a page that is just arriving pushes the end
  // further down.
  for (const count of [20, 40]) await expect.poll(async () => {
    await cards.last().scrollIntoViewIfNeeded()
    await page.mouse.move(800, 600)
    await page.mouse.wheel(0, 2000)
    return cards.count()
  }).toBeGreaterThan(count)

  // From here on, coming back to the results must not send anything; the searches above don't
  // count.
  const asked = watchFor(LIST)
  await box.fill('没有搜索的词')
  await cards.nth(39).scrollIntoViewIfNeeded()
  // Measured after the scroll to the fortieth card, so a return to the top couldn't go unnoticed.
  const place = await shown.evaluate(element => element.scrollTop)
  await openTab('资源库')
  await page.waitForURL(/home/)
  await openTab('搜索结果')
  await cards.first().waitFor()
  expect(await box.inputValue()).toBe('没有搜索的词')
  expect(await shown.evaluate(element => element.scrollTop)).toBe(place)
  expect(asked).toEqual([])

  await go(page, '/resource/home/index')
  await box.fill('')
  await shown.getByRole('listitem').filter({ hasText: '高层住宅施工组织设计' }).click()
  await shown.getByText(/共搜索到\s*1\s*个内容/).waitFor()
  // Still the same watch: the whole way back to the home page and into the new search has cost one
  // request, and it names the new title, not the old state of the tab.
  expect(asked.map(({ data }) => data.prodName)).toEqual(['高层住宅施工组织设计'])
})

it('loads a list of documents only when its tab is open, and one page at a time', async () => {
  const asked = watchFor(LIST)
  // The list waits for the types, so holding them leaves time to change the tab before the list
  // could be asked for.
  const release = await holdNext(client, TYPES)
  const arrived = page.waitForResponse(`**${TYPES}`)
  await go(page, '/resource/architecture-courses/index')
  await openTab('搜索结果')
  await release()
  await arrived
  // That nothing is sent can't be polled for, so the page gets half a second in which a wrong
  // request would show up.
  await page.waitForTimeout(500)
  expect(asked).toEqual([])
  await openTab('建筑课程')
  await cards.first().waitFor()
  // Coming back starts the list that was put off, with its first page and just once.
  expect(asked.map(({ pageNum }) => pageNum)).toEqual([1])
})

it('the carousel loads its next page at its end, also after a failure, and sends one request for several quick choices', async () => {
  await go(page, '/resource/home/index')
  const carousel = shown.locator('.architectural-library')
  const slides = carousel.locator('.product-card')
  await slides.first().waitFor()
  const asked = watchFor(LIST)
  const next = () => button('下一个').click()
  // Twenty of 45, so the carousel knows that more can be loaded when it nears its end.
  await answerNext(client, LIST, { data: { list: products(20), total: 45 } })
  await carousel.getByRole('tab', { name: '合同与表格' }).click()
  await expect.poll(() => slides.first().textContent()).toContain('资料1')
  expect(await button('上一个').isDisabled()).toBe(true)
  // Ten steps stay within the twenty loaded cards and ask for nothing. The next step is the one
  // that needs page 2.
  for (let click = 0; click < 10; click++) await next()
  expect(asked).toHaveLength(1)
  await answerNext(client, LIST, { code: 1001, message: '稍后再试' })
  await next()
  await toast('稍后再试')
  expect(await slides.count()).toBe(20)
  // The same page once more, now with the numbers 21 to 40. The failed try has neither removed the
  // first twenty nor moved the page number on, hence 1, 2, 2 below.
  await answerNext(client, LIST, { data: { list: products(20, 20), total: 45 } })
  await next()
  await expect.poll(() => slides.count()).toBe(40)
  expect(asked.map(({ pageNum }) => pageNum)).toEqual([1, 2, 2])

  await carousel.getByRole('button', { name: /^施工方案/ }).click()
  await carousel.getByRole('button', { name: '市政工程' }).click()
  // `click` would wait until the list stands still, and on a busy machine the page would ask for the first choice meanwhile.
  await carousel.getByRole('button', { name: '施工方案-市政工程' }).dispatchEvent('click')
  await carousel.getByRole('button', { name: '安全专项' }).dispatchEvent('click')
  await slides.filter({ hasText: '安全专项' }).first().waitFor()
  // Three requests were noted before these choices, so together they have added one, and its
  // result is that of the last choice.
  expect(asked).toHaveLength(4)

  await answerNext(client, LIST, { data: { list: products(5), total: 5 } })
  await carousel.getByRole('tab', { name: '合同与表格' }).click()
  await expect.poll(() => slides.count()).toBe(5)
  expect(await button('下一个').count()).toBe(0)
  // At this width there is room for only four of the five.
  await page.setViewportSize({ width: 1280, height: 900 })
  // The click waits until there is a button to click, so it also proves that the narrower window
  // has brought the button back.
  await next()
  // Later tests use the same page and point at fixed places in it, so the width is put back.
  await page.setViewportSize({ width: 1600, height: 900 })
})

it('shows each product\'s price, and doesn\'t open one that was taken down', async () => {
  // Pairs of a price and its label. `ifPermissions` means that the user has the product already:
  // it turns energy into "已兑换" and money into "已购买", and empties the label of a free one. A
  // missing `prodPrice` counts as ￥0.
  const prices = [
    [{ priceType: 1 }, '免费'], [{ priceType: 1, ifPermissions: true }, ''], [{ priceType: 3, prodEnergy: 12 }, '12能量'], [{ priceType: 3, ifPermissions: true }, '已兑换'],
    [{ priceType: 4, prodPrice: 9.9 }, '￥9.9'], [{ priceType: 4 }, '￥0'], [{ priceType: 4, ifPermissions: true }, '已购买'], [{ priceType: 2 }, ''],
  ] as const
  // The price is spread last and fills in what differs. `stepStatus: 2` marks each product as
  // taken down, which the click below relies on, and 12,999 readers are cut to "1.2w".
  const list = prices.map(([price], at) => ({ prodId: at, prodName: '字'.repeat(60), prodPopularity: 12_999, stepStatus: 2, ...price }))
  await answerNext(client, LIST, { data: { list, total: list.length } })
  await go(page, '/resource/industry-topics/index')
  // Products without a label still need an empty `.price`, as the texts are compared one by one.
  await expect.poll(() => cards.locator('.price').allTextContents()).toEqual(prices.map(([, label]) => label))
  expect(await cards.first().locator('footer').textContent()).toContain('1.2w人已阅读')
  await cards.first().click()
  await toast('该资源已下架')
  expect(page.url()).toContain('/industry-topics/')
})

it('carries out a search that is made while another is still loading, and sends equal ones only once', async () => {
  const asked = watchFor(LIST)
  // Two answers are held because two requests are expected: one for "桥梁" and one for both searches
  // for "工程".
  const release = await holdNext(client, LIST, { times: 2 })
  for (const words of ['桥梁', '工程', '工程']) {
    await box.fill(words)
    await box.press('Enter')
  }
  await release()
  await cards.first().waitFor()
  // The answer for "桥梁" is released as well and must not end up in the list.
  for (const name of await names()) expect(name).toContain('工程')
  expect(asked.map(({ data }) => data.prodName)).toEqual(['桥梁', '工程'])
})

it('loads lists by "重试" that have failed to load, and never calls them empty', async () => {
  await answerNext(client, TYPES, { code: 1001 })
  await go(page, '/resource/knowledge-classroom/index')
  await shown.getByText('网络开小差').waitFor()
  // Prepared before the retry, because the list follows at once when the types have arrived. The
  // first "重试" thus gets the types and fails at the list; the second gets the list.
  await answerNext(client, LIST, { code: 1001 })
  await button('重试').click()
  await tab('合同管理').waitFor()
  await shown.getByText('网络开小差').waitFor()
  expect(await shown.getByText('空空如也').count()).toBe(0)
  await button('重试').click()
  await cards.first().waitFor()

  const asked = watchFor(LIST)
  const release = await holdNext(client, LIST)
  // The click on the tab also takes the focus from the box, which is a reason to search by itself.
  // Both together have to make one request.
  await box.fill('合同')
  await tab('合同管理').click()
  await expect.poll(() => cards.count()).toBe(0)
  // A choice made while the list is loading is dropped: "合同管理" stays selected and nothing more is
  // asked for.
  await tab('投标技巧').click()
  await release()
  await cards.first().waitFor()
  expect(await tab('合同管理').getAttribute('aria-selected')).toBe('true')
  for (const name of await names()) expect(name).toContain('合同')
  expect(asked.map(({ data }) => data.prodName)).toEqual(['合同'])

  // Clicking the heading takes the focus from the box, and it is leaving the box that starts the
  // search here, not typing.
  const leave = () => shown.getByRole('heading', { level: 1 }).click()
  // Passes through "合" and ends at the word already searched for, so leaving the box sends
  // nothing.
  for (const words of ['合', '合同']) await box.fill(words)
  await leave()
  await box.fill('方案')
  await tab('投标技巧').click()
  await expect.poll(() => asked.length).toBe(2)
  // Lets this list finish first, since a step taken during loading could be dropped like the
  // choice of a tab above.
  await cards.or(shown.getByText('空空如也')).first().waitFor()
  await box.click()
  // The box was entered and left unchanged, which adds no second "方案" to the requests.
  await leave()
  await box.fill('')
  await leave()
  await expect.poll(() => asked.map(({ data }) => data.prodName)).toEqual(['合同', '方案', ''])
})

it('shows a long list at the same place when the user comes back', async () => {
  await answerNext(client, LIST, { data: { list: products(100), total: 100 } })
  await go(page, '/resource/industry-report/index')
  await cards.first().waitFor()
  // The distance of the 71st card from the top of the window. It shifts if the scroll position or
  // the height of any card above it changes, so it tells more than the scroll position alone.
  const place = () => cards.nth(70).evaluate(element => element.getBoundingClientRect().top)
  await page.mouse.move(800, 600)
  await expect.poll(async () => {
    await page.mouse.wheel(0, 300)
    return place()
  }).toBeLessThan(600)
  // The wheel's last movement may still be going on, and a place measured now would be wrong a
  // moment later.
  await page.waitForTimeout(300)
  const before = await place()
  await openTab('资源库')
  // The browser forgets the height of the cards only when they have been off the page for a while.
  await page.waitForTimeout(500)
  await openTab('行业报告')
  await cards.first().waitFor()
  await page.waitForTimeout(300)
  expect(await place()).toBe(before)
})

it('downloads a purchase from the list without opening its page, and opens the page only once', async () => {
  // Two files belong to the purchase; the button in the list asks for the first, 7.
  const bought = { orderCreateTime: '2025-06-01 08:00:00', resIds: [7, 8] }
  const list = [
    ...products(1, 0, { ...bought, priceType: 3, prodEnergy: 50 }),
    ...products(1, 1, { ...bought, priceType: 4, prodPrice: 9.9 }),
  ]
  await answerNext(client, ORDERS, { data: { list, total: 2 } })
  await go(page, '/resource/purchase-records/index')
  await shown.getByText('购买金额：50能量').waitFor()
  await shown.getByText('购买金额：￥9.9').waitFor()
  const asked = watchFor(FILE)
  await button('点击下载').first().click()
  await expect.poll(() => asked.map(({ data }) => data.resId)).toEqual([7])
  expect(page.url()).toContain('/purchase-records/')
  // A page opened twice would add two entries to the history, although the address would look
  // right.
  const length = await page.evaluate(() => history.length)
  await button('查看').last().click()
  await page.waitForURL(/resource-details\/index\?prodId=2/)
  expect(await page.evaluate(() => history.length)).toBe(length + 1)

  // Unlike the search results, this list is loaded again on return: the third purchase appears
  // without a reload.
  await answerNext(client, ORDERS, { data: { list: products(3, 0, bought), total: 3 } })
  await openTab('购买记录')
  await expect.poll(names).toEqual(['资料1', '资料2', '资料3'])
})
