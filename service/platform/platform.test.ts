/*
 * Tests the platform's calls against a running service with sample data. Two users are signed in:
 * `creator`, who already has stars, footprints, purchases and memos in that data, and `other`,
 * whose marks, memos and messages come from the tests. All tests share one service and its store,
 * so what one of them writes is still there for the next. Several expect exact lists or totals,
 * which a new test that writes for the same user can upset.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { startTestService, type TestService } from '../testing'
import { sendMessage } from './messages'

let service: TestService
let creator: string
let other: string
beforeAll(async () => {
  service = await startTestService()
  creator = await service.signIn('13800000001')
  other = await service.signIn('13800000002')
})
afterAll(() => service.stop())

it('lists wallpapers by pages, and keeps each user\'s stars apart', async () => {
  const page = (pageNum: number) => service.call('/lh-comp/pws/confctr/skin/list', { clientType: 1, status: 1, pageNum, pageSize: 15 }, other)
  const pages = await Promise.all([1, 2, 3, 4].map(page))
  // 32 wallpapers in pages of 15 make 15, 15 and 2. The page after the last is empty but still
  // gives the total.
  expect(pages.map(({ data }) => [data.list.length, data.total])).toEqual([[15, 32], [15, 32], [2, 32], [0, 32]])

  const [first, second] = pages[0].data.list
  // Stars both wallpapers; the next call, with the value 2, takes the first star back, so only the
  // second may remain.
  for (const { id } of [first, second]) await service.call('/lh-comp/uws/confctr/skin/handle', { opType: 1, value: 1, skinId: id }, other)
  await service.call('/lh-comp/uws/confctr/skin/handle', { opType: 1, value: 2, skinId: first.id }, other)
  expect((await service.call('/lh-comp/uws/confctr/skin/collects', {}, other)).data.list).toEqual([{ ...second, isCollect: 1 }])
  // The creator's 17 stars come from the sample data and mustn't change with the other user's.
  expect((await service.call('/lh-comp/uws/confctr/skin/collects', {}, creator)).data.total).toBe(17)

  // Uses the wallpaper whose star was just removed: putting it on the lock screen doesn't depend
  // on a star.
  await service.call('/lh-comp/uws/confctr/skin/handle', { opType: 3, value: 1, skinId: first.id }, other)
  expect((await service.call('/lh-comp/uws/confctr/config', {}, other)).data).toMatchObject({ lockWp: { id: first.id } })
})

it('shows a headline that was taken down only to users who have starred or read it', async () => {
  const list = '/lh-comp/pws/news/search/do_get_news_info_by_es'
  const marked = '/lh-comp/uws/persctr/myfoot/do_get_head_line_page'
  const star = '/lh-comp/uws/news/search/do_news_info_star_and_share'

  // Flag 1 asks for the headlines read, 2 for the starred ones.
  const markedIds = async (flag: 1 | 2) => (await service.call(marked, { flag, typeId: 7 }, creator)).data.list.map(row => row.infoId)
  // Relies on the sample data: its first headline that was taken down has to be of type 7 and
  // already starred and read by the creator.
  const { infoId } = service.service.store.headlines.find(row => row.takenDown)!
  expect(await markedIds(2)).toContain(infoId)
  expect((await service.call(list, { typeId: 7 }, creator)).data.list.map(row => row.infoId)).not.toContain(infoId)

  // The refusal to star twice is inside the data of the answer.
  expect((await service.call(star, { infoId, isStar: 1 }, creator)).data).toMatchObject({ code: 1000, message: '该文章已收藏，请勿重复收藏' })
  expect((await service.call(star, { infoId, isStar: 2 }, creator)).data).toMatchObject({ code: 0 })
  expect(await markedIds(2)).not.toContain(infoId)
  // Removing the star must leave the footprint, which is a separate mark.
  expect(await markedIds(1)).toContain(infoId)
})

it('counts each reading of a headline, remembers it for the reader, and names the previous and the next headline', async () => {
  // Asked without signing in. The middle one of the three newest is opened below because it has a
  // neighbour on both sides.
  const { data } = await service.call('/lh-comp/pws/news/search/do_get_news_info_by_es', { typeId: 8, sort: 1 })
  const [newest, middle, older] = data.list
  const { data: detail } = await service.call('/lh-comp/pws/news/search/do_official_news_info_detail', { infoId: middle.infoId }, other)
  // `nextDto` is the newer headline and `lastDto` the older, as the list runs from new to old.
  expect(detail).toMatchObject({
    infoPopularitySum: middle.infoPopularitySum + 1, isStar: 2, nextDto: { infoId: newest.infoId }, lastDto: { infoId: older.infoId },
  })
  const footprints = await service.call('/lh-comp/uws/persctr/myfoot/do_get_head_line_page', { flag: 1, typeId: 8 }, other)
  // An exact match: it holds only while `other` has opened no other headline of type 8.
  expect(footprints.data.list.map(row => row.infoId)).toEqual([middle.infoId])
})

it('finds products by root category, category and text, and shows withdrawn ones to their buyers only', async () => {
  const list = async (request: object) => (await service.call('/lh-comp/uws/mdrs/prod/list', request, creator)).data
  const { data: { list: [root] } } = await service.call('/lh-comp/uws/mdrs/type/list', { typeId: 2000, structureType: 'tree' }, creator)
  const [group] = root.child!
  const inGroup = (await list({ typeIdList: [group.typeId] })).total
  // Sends the ids as strings, while the group's own id goes as a number: both forms have to work.
  const inParts = await Promise.all(group.child!.map(async ({ typeId }) => (await list({ typeIdList: [String(typeId)] })).total))
  // The group has to find just what its subcategories find together, so no product may be missing
  // or counted twice.
  expect(inGroup).toBe(inParts.reduce((sum, total) => sum + total))
  expect((await list({ typeId: 2000 })).total).toBeGreaterThan(inGroup)

  // The same name finds nothing in the shop's list but one product among the creator's orders, so
  // it is a withdrawn one that they bought.
  expect((await list({ prodName: '屋面工程' })).total).toBe(0)
  const { data: bought } = await service.call('/lh-comp/uws/mdrs/prod/order/list', { typeId: 2000, prodName: '屋面工程' }, creator)
  expect(bought.list).toMatchObject([{ stepStatus: 2, ifPermissions: true, ifStar: true }])
})

it('gives an export file only to somebody with a token for it, and counts the download once', async () => {
  const { data: { list: [file, another] } } = await service.call('/lh-comp/pws/mdrs/paid/file/list', { addrCode: [''], resFileType: 'txt' })
  const { data: { token } } = await service.call('/lh-comp/uws/mdrs/paid/get/token', { paidResId: file.paidResId }, other)
  // A plain request without a sign-in: the token in the query is all that entitles it to the file.
  const download = (paidResId: unknown, key: string) =>
    fetch(`${service.address}/lh-comp/pws/mdrs/paid/down/file?paidResId=${paidResId}&token=${key}`)

  expect((await download(file.paidResId, 'x')).status).toBe(403)
  // A valid token, but for a different file.
  expect((await download(another.paidResId, token)).status).toBe(403)
  // The same token works twice, yet the count below may go up by only 1.
  for (let time = 0; time < 2; time += 1) expect(await (await download(file.paidResId, token)).text()).toContain('溪源片区')
  expect((await service.call('/lh-comp/pws/mdrs/paid/file/detail', { paidResId: file.paidResId })).data.downloadCount).toBe(file.downloadCount + 1)
  // The download itself named no user, so the entry in the history has to come from the one who
  // fetched the token.
  expect((await service.call('/lh-comp/uws/mdrs/paid/download/history', { addrCode: [] }, other)).data.list).toMatchObject([{ paidResId: file.paidResId }])
})

it('keeps memos to their owner and their text as it was typed', async () => {
  const save = '/lh-comp/uws/ent/memo/save'
  const list = '/lh-comp/uws/ent/memo/list'
  const [memo] = (await service.call(list, { pageNum: 1 }, creator)).data.list
  // Neither renaming nor deleting may work on a memo of the creator's; both are answered with
  // 1001.
  for (const change of [{ memoTitle: 'x' }, { dataStatus: 0 as const }])
    expect(await service.call(save, { memoId: memo.memoId, ...change }, other)).toMatchObject({ code: 1001 })

  // Has tags, both kinds of quotes, `>` and `&`, which escaping or stripping would change.
  const content = `<b onclick="x('1')">5 > 3 && "完成"</b>`
  await service.call(save, { memoTitle: content }, other)
  const [mine] = (await service.call(list, {}, other)).data.list
  // Sends the content without a title; the check below finds the title still there, so a partial
  // save keeps the rest.
  await service.call(save, { memoId: mine.memoId, memoContentList: [{ id: 1, content, competeStatus: 2 }] }, other)
  expect((await service.call(list, {}, other)).data).toMatchObject({ total: 1, list: [{ memoTitle: content, memoContentList: [{ content }] }] })
  // 12 memos at 10 a page leave 2 for the second page. `toMatchObject` compares the length of
  // arrays, so two empty objects are enough to check that.
  expect((await service.call(list, { pageNum: 2 }, creator)).data).toMatchObject({ total: 12, list: [{}, {}] })
})

it('sends no message of a kind that is switched off', async () => {
  const { userId } = (await service.call('/lh-comp/uws/persctr/user_inf/do_current_user_dtl_get', {}, other)).data
  // Calls `sendMessage` directly and not through a path, so the test has to open the transaction
  // itself.
  const send = (srcType: 'sys' | 'team') =>
    service.service.transaction(() => sendMessage(service.service, Number(userId), { srcType, msgTitle: srcType, msgCtt: '' }))
  // Only the switch for team messages is sent; the one for system messages has to stay on.
  await service.call('/lh-comp/uws/msgctr/user_msg_cfg/do_user_msg_cfg_save', { srcTypeTeamStatus: 2 }, other)
  send('sys')
  send('team')
  const unread = async () => (await service.call('/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_srctype_statistics_query', {}, other)).data.list
    .filter(row => row.unReadCnt)
  // The exact list also shows that `other` had no unread messages before.
  expect(await unread()).toEqual([{ srcType: 'sys', unReadCnt: 1 }])
  await service.call('/lh-comp/uws/msgctr/user_msg_inf/do_user_msg_mark_read', { markType: 2 }, other)
  expect(await unread()).toEqual([])
})

// A leading V makes no difference, and a client that is ahead of the newest version, like 1.0.10,
// isn't asked to update.
it.each([['0.9.9', 2], ['V1.0.0', 0], ['1.0.0', 0], ['1.0.10', 0]])('answers a client of version %s with the update status %i (2: may update, 0: has the latest version)', async (vsCode, updateStatus) => {
  // Sent by hand with the version inside `data` and without a token, as a client has to be able to
  // ask before anybody signs in.
  const response = await fetch(`${service.address}/lh-comp/pws/sysctr/appclt_vs/do_last_version_sync`, {
    method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify({ data: { vsCode } }),
  })
  expect(await response.json()).toMatchObject({ code: 0, data: { updateStatus } })
})
