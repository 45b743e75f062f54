/*
 * Checks the result lists for enterprises, trading centres and qualifications by giving the page
 * small made-up answers and reading what it draws. Each list is opened by its tab after its answer
 * has been prepared. The test of following also uses a real enterprise from the service's store,
 * because it moves between the list and the company's own page and compares the two. All tests
 * share one page.
 */
import { expect, it } from 'vitest'
import type { ServicePath } from '@/contract/services'
import { answerNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'specialist' }))
const { page } = client
await go(page, '/national-bid/index')

/**
 * Contains characters that mean something in a regular expression, in HTML and in a query string,
 * so a place that forgets to escape one of them changes the name.
 */
const name = '道路(一期)<b>&C+工程'
const cards = page.locator('.body-card')
const button = (name: string) => page.getByRole('button', { name, exact: true })
const figures = (at: number) => cards.nth(at).locator('dd').allTextContents()

/** Opens a search whose answer is this list. */
async function find(tab: string, path: ServicePath, list: object[]) {
  // Must come before the click on the tab, which sends the request.
  await answerNext(client, path, { data: { list, total: list.length } })
  await page.getByRole('tab', { name: tab }).click()
  // The total equals the length of the list, so this text shows that the answer has arrived.
  await page.getByText(`共${list.length}条`).waitFor()
}

it('shows "-" for unknown figures of enterprises and trading centres, and their names with all special characters', async () => {
  await find('查企业', '/lh-bidctr/pws/mohurd/search/company', [{ entId: 7, companyName: name, capiAmt: 0, hisBidAwareNum: 3 }, { entId: 8 }])
  // The word is only typed, without starting a search, and the highlight has to follow. One single
  // mark is expected: brackets and plus are matched literally, and <b> stays text.
  await page.getByPlaceholder('请输入需要搜索的内容').fill('(一期)<b>&C+')
  expect(await cards.first().locator('h3').textContent()).toBe(name)
  expect(await cards.first().locator('mark').allTextContents()).toEqual(['(一期)<b>&C+'])
  // A capital of 0 counts as unknown and gives "-", just like the missing figures, while 3 becomes
  // 3个.
  expect(await figures(0)).toEqual(['-', '-', '-', '3个'])
  await cards.first().locator('dl').click()
  // Both sides go through URLSearchParams, so different ways of encoding compare as equal. A bare
  // & would cut the name short, and a bare + would be read as a space.
  await expect.poll(() => new URLSearchParams(new URL(page.url()).hash.split('?')[1]).toString()).toBe(new URLSearchParams({ id: '7', name }).toString())

  await go(page, '/national-bid/index')
  const centre = { centerName: name, enterTradeNum: 12 }
  // The two descriptions lie on either side of the limit: 15 characters fit, 16 are cut and get a
  // tooltip.
  await find('查平台', '/lh-bidctr/pws/trade_center/list/recommend', [
    { centerCode: 'a', centerDesc: '字'.repeat(15), ...centre }, { centerCode: 'b', centerDesc: '字'.repeat(16), ...centre },
  ])
  expect(await figures(0)).toEqual(['-', '12宗', '-', '-'])
  const tip = page.getByRole('tooltip').filter({ visible: true })
  // The long text goes first, to prove that a tooltip does appear. For the short one, the pause of
  // 300 ms gives a delayed tooltip time to show up before it is counted.
  await cards.nth(1).getByText('字'.repeat(16)).hover()
  await tip.waitFor()
  await cards.nth(0).getByText('字'.repeat(15)).hover()
  await tip.waitFor({ state: 'hidden' })
  await page.waitForTimeout(300)
  expect(await tip.count()).toBe(0)
})

it('follows a company once for two quick clicks, and not at all when refused; the list and the company\'s page then say the same', async () => {
  const path = '/lh-bidctr/uws/ent/follow'
  const [{ entId, companyName }] = client.server.service.store.marketEnterprises.all()
  // The list gives the id as text, whereas the store's own value is converted here. Both must lead
  // to the same follow state.
  await find('查企业', '/lh-bidctr/pws/mohurd/search/company', [{ entId: String(entId), companyName }])
  for (const code of [1001, 2001]) {
    await answerNext(client, path, { code })
    const answered = page.waitForResponse(`**${path}`)
    await button('关注').click()
    await answered
    // A null means that the attribute is gone and the request is over. The button is found by the
    // exact name 关注, so the refusal has not turned it into 取消关注.
    await expect.poll(() => button('关注').getAttribute('aria-busy')).toBe(null)
  }
  let asked = 0
  // Added after the two refusals, so only the requests of the double click are counted.
  page.on('request', request => asked += Number(request.url().endsWith(path)))
  await button('关注').dblclick()
  await button('取消关注').waitFor()
  expect(await page.getByText('关注成功').allTextContents()).toEqual(['关注成功'])
  expect(asked).toBe(1)
  // A click on the button must not also count as a click on the card, which would open the
  // company's page.
  expect(page.url()).toContain('/national-bid/index')

  await cards.locator('dl').click()
  await page.getByRole('heading', { name: companyName, level: 1 }).waitFor()
  // The part after # is the route within the app, in the form that go takes.
  const own = new URL(page.url()).hash.slice(1)
  await button('取消关注').click()
  await page.getByText('取消关注成功').waitFor()
  // The change made on the company's page must show in the list, and the next one, made in the
  // list, on the company's page.
  await go(page, '/national-bid/index')
  await button('关注').click()
  await button('取消关注').waitFor()
  await go(page, own)
  await button('取消关注').waitFor()

  await go(page, '/national-bid/index')
  // The centre has the same id as the company and is followed. Unfollowing the company must leave
  // it alone, so the follow state has to depend on the kind as well as the id.
  await find('查平台', '/lh-bidctr/pws/trade_center/list/recommend', [{ centerCode: String(entId), centerName: name, ifFollow: true }])
  await go(page, own)
  await button('取消关注').click()
  await button('关注').waitFor()
  await go(page, '/national-bid/index')
  expect(await cards.getByRole('button').allTextContents(), 'a centre with the same id').toEqual(['取消关注'])
})

it('lists all qualifications of a company, as text that can be copied', async () => {
  // Without this permission the browser may refuse to write to the clipboard, and the message of
  // success would not come.
  await client.context.grantPermissions(['clipboard-write'])
  await find('查资质', '/lh-comp/uws/ent/mohurd/search/qualification/level', [
    { company: name, qualificationName: ['市政壹级', '公路贰级'], qualificationLevelCount: 2 },
    { company: name, qualificationName: ['市政壹级'], qualificationLevelCount: 1 },
    { company: name, qualificationName: [], qualificationLevelCount: 0 },
  ])
  // The first two columns are skipped. What remains is the first qualification, with a button only
  // if there are more, and the count.
  const cells = await page.locator('.el-table__row').evaluateAll(rows => rows.map(row => [...row.querySelectorAll('td')].slice(2).map(cell => cell.textContent?.trim())))
  expect(cells).toEqual([['市政壹级 查看更多', '2个'], ['市政壹级', '1个'], ['-', '0个']])
  await button('查看更多').click()
  const dialog = page.getByRole('dialog', { name: '资质名称' })
  await dialog.getByRole('button', { name: '复制' }).last().click()
  await page.getByText('复制成功').waitFor()
  expect(await dialog.getByRole('listitem').count()).toBe(2)
})
