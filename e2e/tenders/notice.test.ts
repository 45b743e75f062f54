/*
 * Drives the tender page in a browser against a service whose store and clock the tests can reach
 * directly. The tests share one signed-in page and store, so stars, added bids and opened sections
 * carry over to the tests after them. Sections with an open bidding period and no project are
 * picked once, at the start, and most tests take theirs from that list by position. Forced or held
 * answers are set up before the step that sends the request, and the page is then checked for what
 * it shows in the meantime and afterwards.
 */
import type { Locator } from 'playwright-core'
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const DETAIL = '/lh-bidctr/uws/project/proj_sec_inf/do_proj_sec_detail_for_pc'
const NOTICES = '/lh-bidctr/uws/project/proj_sec_inf/notice_detail'
const STAR = '/lh-bidctr/uws/proj/extend/star'

const client = await forFile(openClient({ as: 'specialist' }))
const { page, server: { service } } = client
const { store, clock } = service

/**
 * Times are compared as text, which works while both sides are written in the same year-first
 * format. Only the first notice decides whether a section has been published. A section without
 * bidApplyTimeEnd counts as not open, because comparing undefined with a string gives false.
 */
const isOpen = (section: { bidApplyTimeEnd?: string, takenDown?: boolean, notices: { noticeTime: string }[] }) =>
  section.notices[0].noticeTime <= clock.text() && section.bidApplyTimeEnd! > clock.text() && !section.takenDown
/**
 * The star test takes entries 0 and 1, the "重试" test entries 2 and 3, and the test of later
 * changes the last one. The list is not updated when a test changes the store.
 */
const free = store.sections.filter(section => isOpen(section) && !store.projects.find(project => project.projSecId === section.projSecId))
// Which of these sections the samples have starred depends on the hour.
service.transaction(() => store.marks.filter(({ kind }) => kind === 'star').forEach(({ markId }) => store.marks.remove(markId)))

const button = (name: string) => page.getByRole('button', { name, exact: true })
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
/**
 * Looked up afresh on each use, so it follows the selection. Limiting it to main leaves out the
 * tabs of the open pages.
 */
const chosen = page.locator('main').getByRole('tab', { selected: true })
const named = (name: string) => page.getByRole('heading', { name, exact: true, level: 1 }).waitFor()
const open = (id: string | number) => go(page, `/national-bid/bid-detail?id=${id}`)

it('shows each notice of a tender section, and keeps the chosen one when the section is opened again', async () => {
  // A full-width comma in ownerLinkPhone separates two numbers, which is why the contact dialog
  // below must list two items. The section also needs a second notice, of the kind 变更公告.
  const { projSecId, projName, ownerName, notices: [tender, change] } = store.sections.find(({ ownerLinkPhone }) => ownerLinkPhone.includes('，'))!
  const asked: string[] = []
  // Listens before the first visit, so that the request of that visit is counted too.
  page.on('request', request => asked.push(request.url()))
  await open(`${projSecId}&noticeId=${tender.noticeId}`)
  await named(projName)
  // A dataMtime that begins with 2031-05-06 is expected on the tab as 2031/05/06.
  expect(await chosen.textContent()).toContain(`招标公告${tender.dataMtime.slice(0, 10).replaceAll('-', '/')}`)
  await page.locator('tr', { hasText: '招标单位' }).getByText(ownerName).waitFor()

  await button('查看更多').click()
  const numbers = page.getByRole('dialog', { name: '招标单位联系方式' })
  await expect.poll(() => numbers.getByRole('listitem').count()).toBe(2)
  await page.keyboard.press('Escape')

  await page.getByRole('tab', { name: /变更公告/ }).click()
  await page.getByText('变更内容').waitFor()
  // count() does not wait, so the text of the change notice has to be on show first. Otherwise 0
  // could just mean that nothing has been drawn yet.
  expect(await page.getByText('项目摘要').count()).toBe(0)
  await open(`${projSecId}&noticeId=${change.noticeId}`)
  // The address now names the tender notice, yet the tab picked by hand has to stay chosen. All
  // three visits together may ask for the detail only once.
  await open(`${projSecId}&noticeId=${tender.noticeId}`)
  expect(await chosen.textContent()).toContain('变更公告')
  expect(asked.filter(url => url.endsWith(DETAIL))).toHaveLength(1)
})

it('shows what was published since the last visit to a tender section, and opens at the notice that was clicked', async () => {
  const section = free.at(-1)!
  const [{ noticeId, noticeTime }] = section.notices
  await open(`${section.projSecId}&noticeId=${noticeId}`)
  await named(section.projName)
  // The first version must be on the page before the store changes, or there would be no earlier
  // content to compare with.
  await page.locator('.announcement').waitFor()

  await go(page, '/national-bid/index')
  const bidOpenTime = '2031-05-06 09:30:00'
  // The copy needs its own noticeId, since the address below selects the notice by it. It goes
  // after the existing notices and has the same noticeTime as the first.
  const change = { ...section.notices[0], noticeId: 987654, noticeType: '5' as const, noticeTime, html: '<p>开标延期</p>' }
  service.transaction(() => store.sections.patch(section.projSecId, { bidOpenTime, notices: [...section.notices, change] }))
  // With the detail held back, the new notice must appear without waiting for it, and the star is
  // set while that answer is still on its way.
  const release = await holdNext(client, DETAIL)
  await open(`${section.projSecId}&noticeId=${change.noticeId}`)
  await page.getByText('开标延期').waitFor()
  expect(await chosen.textContent()).toContain('变更公告')
  await button('收藏').click()
  await toast('收藏成功')
  await release()
  // The new opening time proves that the late detail has been taken over. Only then does the check
  // of the star mean something: the late answer must not have reset it.
  await page.locator('header time', { hasText: bidOpenTime }).waitFor()
  await button('取消收藏').waitFor()

  await page.getByRole('tab', { name: /招标公告/ }).click()
  await go(page, '/national-bid/index')
  // Returning by the tab refreshes the notices. When that fails, the old content stays under a
  // warning, with the notice that was chosen before leaving.
  await answerNext(client, NOTICES, { code: 2001 })
  await page.locator('.tags-view').getByRole('tab', { name: section.projName }).click()
  await page.getByText('更新失败，以下是之前的内容').waitFor()
  expect(await chosen.textContent()).toContain('招标公告')
})

it('a notice with a table wider than the page can be scrolled sideways, but not up and down within the page', async () => {
  const [{ projSecId, notices: [{ noticeId }] }] = store.sections.all()
  // Twenty cells that cannot wrap make the table wider than the page. The bold text in a line of
  // height 1 can stick out of its line slightly, which is enough for a box that scrolls sideways
  // to scroll vertically as well.
  const noticeCttHtml = `<table><tr>${'<td style="white-space: nowrap">房屋建筑工程施工总承包</td>'.repeat(20)}</tr></table><p style="line-height: 1"><b>联系人</b></p>`
  await answerNext(client, NOTICES, { data: [{ noticeId, noticeCttHtml }] })
  await open(projSecId)
  const text = page.locator('.html-content').filter({ hasText: '联系人' })
  await text.hover()
  // The downward turn comes first. Once scrollLeft has reached 200, the earlier turn has had its
  // chance to move the text, so a scrollTop of 0 is a real result and not one read too early.
  await page.mouse.wheel(0, 200)
  await page.mouse.wheel(200, 0)
  await expect.poll(() => text.evaluate(({ scrollLeft, scrollTop }) => [scrollLeft, scrollTop])).toEqual([200, 0])
})

it('downloads the files of a notice, and opens the web page that it comes from', async () => {
  const { projSecId, projName } = free.find(({ notices: [{ fileIds, hasSource }] }) => fileIds.length > 1 && hasSource)!
  await open(projSecId)
  await named(projName)
  // The wait starts before the click and is awaited after it, so a download that begins at once is
  // not missed.
  const download = page.waitForEvent('download')
  await page.getByText('工程量清单.xlsx').click()
  expect((await download).suggestedFilename()).toBe('工程量清单.xlsx')
  await button('查看公告源地址').click()
  await page.waitForURL(/#\/web-view/)
  await page.getByRole('tab', { name: projName }).first().waitFor()

  // The other case: without a source the button opens nothing and shows a message.
  await open(free.find(({ notices: [{ hasSource }] }) => !hasSource)!.projSecId)
  await button('查看公告源地址').click()
  await toast('暂无源地址。请联系在线客服')
})

it('stars the open tender section, and shows the star only after the service has stored it', async () => {
  const [late, section] = free
  const release = await holdNext(client, DETAIL)
  await open(late.projSecId)
  // The mask shows that the first section is still loading. Its held answer then arrives while the
  // second section is open, and must not replace that one's content.
  await page.locator('.el-loading-mask').waitFor()
  await open(section.projSecId)
  await release()
  await named(section.projName)

  // The service can refuse in two ways: by the outer code, or by a code inside data. The third
  // answer has no outer message, so its toast is looked up by 收藏已满, the part before the comma.
  for (const answer of [{ code: 1001, message: '稍后再试' }, { code: 2001, message: '不能收藏' }, { data: { code: 1000, message: '收藏已满，请先清理' } }]) {
    await answerNext(client, STAR, answer)
    await button('收藏').click()
    await toast(answer.message ?? '收藏已满')
    // The button keeps the name 收藏, so no star is shown after a refusal. Waiting until it is no
    // longer busy lets the next click start a new request.
    await button('收藏').and(page.locator(':not([aria-busy])')).waitFor()
  }
  // Only the first part of the message may be shown, not the advice after the comma.
  expect(await page.getByText('请先清理').count()).toBe(0)
  // The second click of the pair must not take the star away again. After the reload the page has
  // to learn the star from the service.
  await button('收藏').dblclick()
  await toast('收藏成功')
  await page.reload()
  await button('取消收藏').click()
  await toast('取消收藏成功')
  // The section whose answer came late must not have received the other one's star.
  await open(late.projSecId)
  await named(late.projName)
  await button('收藏').waitFor()
})

it('adds one notice from its card and one from its page to the list of bids, and marks both in a new search', async () => {
  await page.evaluate(() => localStorage.setItem('PROTOCOL_STATUS', '{"data":true}'))
  await go(page, '/national-bid/index')
  await page.locator('.bid-card').first().waitFor()
  // Cards are remembered by name, because the button that selects them here changes its label once
  // a bid is added. A locator built on the button would then find a different card. At least two
  // such cards are needed.
  const names = await page.locator('.bid-card', { has: button('加入制标列表') }).locator('h3').allTextContents()
  const [one, other] = names.map(name => page.locator('.bid-card', { hasText: name }).first())
  const badge = page.getByRole('button', { name: '前往工作台' }).locator('b')
  const before = Number(await badge.textContent())
  const add = async (place: Locator) => {
    await place.getByRole('button', { name: '加入制标列表', exact: true }).click()
    // The confirmation is looked up on the whole page, not inside the card or header that was
    // clicked.
    await button('确定').click()
    await place.getByRole('button', { name: '已加入制标列表' }).waitFor()
  }
  await add(one)
  await other.click()
  await named(names[1])
  await add(page.locator('header', { hasText: names[1] }).last())
  await expect.poll(() => badge.textContent()).toBe(String(before + 2))

  await go(page, '/national-bid/index')
  // A new search replaces the cards, and the same locators then find the new ones by name.
  await button('搜索').click()
  for (const card of [one, other]) await card.getByRole('button', { name: '已加入制标列表' }).waitFor()
})

it('shows the parts of a notice that have loaded, and loads the others by "重试"', async () => {
  const [, , first, second] = free
  await answerNext(client, DETAIL, { code: 1001 })
  await open(first.projSecId)
  await expect.poll(() => chosen.textContent()).toContain('招标公告')
  await page.getByRole('heading', { name: '一、招标条件' }).waitFor()
  // The name of the section comes with the detail, so after that request fails the tab carries the
  // general title.
  expect(await page.locator('.tags-view [aria-selected=true]').textContent()).toContain('标讯详情')
  await button('重试').click()
  await named(first.projName)

  await answerNext(client, NOTICES, { code: 2001 })
  // Here the detail succeeds with little more than a name, while the notices fail. "重试" must also
  // fetch the detail again, since the full name replaces 只有名称.
  await answerNext(client, DETAIL, { data: { projSecId: second.projSecId, projName: '只有名称', noticeType: '3' } })
  await open(second.projSecId)
  await named('只有名称')
  await page.getByText('空空如也').waitFor()
  expect(await chosen.count()).toBe(0)
  await button('重试').click()
  await named(second.projName)
  await expect.poll(() => chosen.textContent()).toContain('招标公告')
})
