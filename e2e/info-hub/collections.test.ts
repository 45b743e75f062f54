/*
 * Checks the lists of what a user has starred or read, mostly by the requests that the page sends
 * for them. `asked` logs these requests for the whole run, and `listed` ties an action to the
 * request it causes. Answers are held back or replaced to test late and refused ones. The tests
 * share one client, apart from the one on reading, which opens a second user beside it.
 */
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { go } from '../support/sign-in'

const NOTICES = '/lh-bidctr/pws/project/proj_sec_inf/do_proj_sec_query_min'
const HEADLINES = '/lh-comp/uws/persctr/myfoot/do_get_head_line_page'
const RESOURCES = '/lh-comp/uws/mdrs/prod/list/browse'
const CLEAR_STARS = '/lh-comp/uws/mdrs/prod/star'

const client = await forFile(openClient({ as: 'creator' }))
const { page } = client

/**
 * The log is not emptied between tests, so they compare its length before and after a step, or
 * filter it by path.
 */
const asked: { path: string, data: Record<string, unknown> }[] = []
page.on('request', (request) => {
  const body = request.postDataJSON()
  const { pathname: path } = new URL(request.url())
  // Requests are kept if they ask for a page or if their path ends in one of these words, which
  // also catches the clearing of stars. A request without a body gives null, hence the `?.`.
  if (body?.pageNum || /star$|del$|browse$|foot_and_star_info$/.test(path)) asked.push({ path, data: body.data })
})

const button = (name: string) => page.getByRole('button', { name, exact: true })
/**
 * Hidden tabs of the same name are left out, because a click on a locator with two matches fails.
 */
const tab = (name: string) => page.getByRole('tablist').getByRole('tab', { name, exact: true }).filter({ visible: true })
const cards = page.locator('.growing-list article')
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()

/** Does something that asks for a list, and answers what was asked for. */
async function listed(act: () => Promise<unknown>) {
  // The length is taken before the action, so that an older request cannot pass for the new one.
  // An empty list counts as an answer too.
  const before = asked.length
  await act()
  await expect.poll(() => asked.length).toBeGreaterThan(before)
  await cards.or(page.getByText(/暂无(收藏|足迹)/)).first().waitFor()
  return asked.at(-1)
}

it('lists what the user has starred or read, by module and kind', async () => {
  expect(await listed(() => go(page, '/footprint'))).toMatchObject({ path: NOTICES, data: { ifBrowse: true, bidFlowStepStatusList: [1] } })
  expect(await listed(() => tab('中标公示').click())).toMatchObject({ data: { bidFlowStepStatusList: [5] } })
  expect(await listed(() => tab('资源库').click())).toMatchObject({ path: RESOURCES, data: { flag: 1, typeId: 2000 } })
  expect(await page.locator('.category').count()).toBeGreaterThan(0)
  await listed(() => tab('职业考证').click())
  expect(await page.locator('.category').count()).toBe(0)
  expect(await listed(() => tab('职业考证').click()), 'the open kind asks anew').toMatchObject({ data: { typeId: 3000 } })
  // Going back to 资源库 must ask for nothing. Of the two steps only the visit to the headlines sends
  // a request, so the log grows by one.
  const before = asked.length
  await tab('资源库').click()
  expect(await listed(() => go(page, '/collection?type=headlines'))).toMatchObject({ path: HEADLINES, data: { flag: 2, typeId: 6 } })
  expect(asked.length).toBe(before + 1)
})

it('shows only the list that was chosen last', async () => {
  await go(page, '/footprint')
  // The courses are asked for first but answered last. Their late answer must not replace the
  // headlines chosen in the meantime.
  const release = await holdNext(client, RESOURCES)
  await tab('建筑课程').click()
  await page.getByText('加载中').waitFor()
  await listed(() => tab('头条').click())
  await page.locator('.news-item').first().waitFor()
  const before = await cards.count()
  // Listening starts before the release, or the late response could be missed.
  const late = page.waitForResponse(`**${RESOURCES}`)
  await release()
  await late
  // Both counts equal the earlier number of cards, so every card is still a headline and none was
  // added.
  expect([await cards.count(), await page.locator('.news-item').count()]).toEqual([before, before])
})

it('lists at once what the user has just read or starred', async () => {
  const reader = await openBeside(client, 'bystander')
  const heading = reader.getByRole('heading', { level: 1 })
  const titles: string[] = []
  const title = async () => (await heading.filter({ visible: true }).allInnerTexts()).join()
  // The next headline is there once the title is neither empty, nor the heading of the index, nor
  // the title noted last. Before the first note `titles.at(-1)` is undefined, which equals no
  // title.
  const nextIsShown = () => expect.poll(async () => ['', '鹿禾头条', titles.at(-1)].includes(await title())).toBe(false)
  await go(reader, '/headlines/index')
  await reader.locator('.news-item').first().click()
  // Notes three headlines with two steps between them, so the page stays on the third, which is
  // then starred.
  for (const next of [true, true, false]) {
    await nextIsShown()
    titles.push(await title())
    if (next) await reader.getByRole('button', { name: '上一篇' }).click()
  }
  await reader.getByRole('button', { name: '收藏', exact: true }).click()
  await reader.getByRole('button', { name: '已收藏' }).waitFor()

  const names = reader.locator('.growing-list .news-item h3').filter({ visible: true })
  await go(reader, '/headlines/index')
  await reader.getByRole('button', { name: '我的足迹' }).click()
  // The latest comes first: headlines read as A, B, C are listed as C, B, A. `toReversed` leaves
  // `titles` itself as it is, so its last entry is still C below.
  await expect.poll(async () => (await names.allInnerTexts()).slice(0, 3)).toEqual(titles.toReversed())
  await go(reader, '/headlines/index')
  await reader.getByRole('button', { name: '我的收藏' }).click()
  await expect.poll(async () => (await names.allInnerTexts())[0]).toBe(titles.at(-1))

  // This headline opens in a tab that is there already. What is read and starred in it has to be listed, too.
  await reader.getByRole('article').filter({ hasText: titles.at(-1) }).first().click()
  await reader.getByRole('button', { name: '上一篇' }).click()
  await nextIsShown()
  const next = await title()
  await reader.getByRole('button', { name: '收藏', exact: true }).click()
  await reader.getByRole('button', { name: '已收藏' }).waitFor()
  for (const list of ['/collection', '/footprint']) {
    await go(reader, list)
    await expect.poll(async () => (await names.allInnerTexts())[0]).toBe(next)
  }
})

it('removes all stars of one kind after a question, and none when the service refuses', async () => {
  await go(page, '/collection')
  await listed(() => tab('资源库').click())
  await page.getByText('我是有底线的').filter({ visible: true }).waitFor()
  const rows = await cards.count()
  // Two refusals have their code at the top, while the third carries code and message inside
  // `data`. After all three the stars must still be there.
  for (const answer of [{ code: 1001 }, { code: 2001 }, { data: { code: 1000, message: '稍后再试，谢谢' } }]) {
    await answerNext(client, CLEAR_STARS, answer)
    await button('一键取消收藏').click()
    await page.getByText('是否取消全部收藏？').waitFor()
    const answered = page.waitForResponse(`**${CLEAR_STARS}`)
    await button('确定').click()
    await answered
  }
  await toast('稍后再试')
  expect([await page.getByText('清空成功').count(), await cards.count()]).toEqual([0, rows])

  // Backing out of the question must send nothing, which the count of requests below confirms.
  await button('一键取消收藏').click()
  await button('取消').click()
  await button('一键取消收藏').click()
  await button('确定').click()
  await toast('清空成功')
  await page.getByText('暂无收藏').waitFor()
  // Three refused requests and one accepted make four. The cancelled attempt would have been a
  // fifth.
  expect(asked.filter(({ path }) => path === CLEAR_STARS).map(({ data }) => data)).toEqual(Array(4).fill(expect.objectContaining({ starStatus: 0, typeId: 2000 })))
  // Stars of another kind must have outlived the clearing.
  await listed(() => tab('行业报告').click())
  expect(await cards.count()).toBeGreaterThan(0)
})
