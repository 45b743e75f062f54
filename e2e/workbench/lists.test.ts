/*
 * Exercises the project lists of the workbench: deleting, archiving, opening, searching, counts on
 * tabs and reloads. All tests share one client and page, so projects that one test deletes or
 * archives are missing for the next, and names are read from the page instead of being fixed. Work
 * by a colleague is played either by changing the service's store directly, which the open page
 * doesn't notice, or by a second page beside the first. Ordered and held answers stand for
 * failures and for answers that arrive late.
 */
import { expect, it } from 'vitest'
import type { ServicePath } from '@/contract/services'
import { sampleUser } from '@/service/samples/people'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { go } from '../support/sign-in'

const STAGES = '/workbench/bidding-project'
const ALL = '/lh-bidctr/uws/proj/bidflow/project_inf/all'
const OPENING = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/open_bid/list'
const ARCHIVED = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/recycle/list'
const COLLECTED = '/lh-bidctr/uws/proj_bid_flow/inst_start/bid/list'
const REMOVE = '/lh-bidctr/uws/proj_bid_flow/inst_start/collect/remove'
const ARCHIVE = '/lh-bidctr/uws/proj/bidflow/project_inf/archived'

const client = await forFile(openClient({ as: 'creator', path: `${STAGES}/collected` }))
const { page } = client
const rows = page.locator('.vmo-table tbody tr')
const names = () => rows.locator('.name').allTextContents()
const button = (name: string) => page.getByRole('button', { name, exact: true })
/**
 * Callers anchor the pattern with `^`, since "未中标" also contains "中标".
 */
const tab = (name: RegExp) => page.locator('.lh-tab-page').getByRole('tab', { name })
const told = (words: string) => page.locator('.el-message', { hasText: words }).waitFor()

/** After code 1001 the request fails, while 2001 comes as its answer. Neither may pass for a success, or change what is on show. */
async function refuse(path: ServicePath, act: () => Promise<void>, done: string) {
  const before = await names()
  for (const code of [1001, 2001]) {
    await answerNext(client, path, { code })
    // Starts listening before `act`, or a quick answer could pass unnoticed.
    const answered = page.waitForResponse(reply => reply.url().endsWith(path))
    await act()
    await answered
    // The list may still be loading after the answer. Its rows are compared only when nothing is
    // marked as busy.
    await page.locator('[aria-busy=true]').waitFor({ state: 'detached' })
  }
  expect(await page.getByText(done).count()).toBe(0)
  expect(await names()).toEqual(before)
}

it('deletes the ticked projects together, and finds them in the recycle bin', async () => {
  for (const place of [1, 2]) await rows.nth(place).locator('.el-checkbox').click()
  // `nth` counts from 0, so places 1 and 2 are the second and third row, the same ones that
  // `slice(1, 3)` takes.
  const ticked = (await names()).slice(1, 3)
  const remove = async () => {
    await button('批量删除').click()
    await button('确定').click()
  }
  await refuse(REMOVE, remove, '删除成功')
  // The refusals must leave both rows ticked, because the next `remove` relies on them without
  // ticking again.
  expect(await rows.locator('input:checked').count()).toBe(2)
  await remove()
  await told('删除成功')
  await expect.poll(() => button('批量删除').isDisabled()).toBe(true)
  await expect.poll(names).not.toContain(ticked[0])

  await go(page, '/workbench/recycle-bin')
  // Both sides are sorted, as the order of two projects deleted together doesn't matter. They only
  // have to be the first two in the bin.
  await expect.poll(async () => (await names()).slice(0, 2).sort()).toEqual(ticked.sort())

  // A colleague has already deleted the project.
  await go(page, `${STAGES}/collected`)
  const gone = (await names())[8]!
  const { store, transaction } = client.server.service
  // Removes the project behind the page's back, so its row stays on show and can still be ticked.
  // The state is part of the search because the name alone might match a project at another stage.
  transaction(() => store.projects.remove(store.projects.find(({ projName, state }) => projName === gone && state === 'collected')!.instId))
  await rows.filter({ hasText: gone }).locator('.el-checkbox').click()
  await remove()
  await expect.poll(names).not.toContain(gone)
})

it('offers a notice for a bid again once the project made from it is deleted', async () => {
  await page.evaluate(() => localStorage.setItem('PROTOCOL_STATUS', '{"data":true}'))
  await go(page, '/national-bid/index')
  const free = page.locator('.bid-card', { has: button('加入制标列表') }).first()
  const name = await free.getByRole('heading').textContent() ?? ''
  // Finds the card by its name from here on. `free` is evaluated anew at each use and would move
  // on to another notice once this one's label changes.
  const operation = page.locator('.bid-card', { hasText: name }).first().getByRole('button')
  await operation.click()
  await button('确定').click()
  await expect.poll(() => operation.textContent()).toBe('已加入制标列表')

  await go(page, `${STAGES}/collected`)
  await rows.filter({ hasText: name }).locator('.el-checkbox').click()
  await button('批量删除').click()
  await button('确定').click()
  await expect.poll(() => rows.filter({ hasText: name }).count()).toBe(0)
  await go(page, '/national-bid/index')
  expect(await operation.textContent()).toBe('加入制标列表')
})

it('removes a project from its list that was deleted although the answer was lost, and keeps the other projects ticked', async () => {
  // Evaluated at each use, so it gives the ticked rows of whichever list is open. Reading its text
  // fails if more than one row is ticked.
  const ticked = rows.filter({ has: page.locator('input:checked') }).locator('.name')
  await go(page, `${STAGES}/collected`)
  await rows.nth(1).locator('.el-checkbox').click()
  const kept = await ticked.textContent()
  await go(page, '/workbench/draft-box')
  await rows.first().locator('.el-checkbox').click()
  const [draft] = await names()
  await page.route(`**${REMOVE}`, async (route) => {
    // Lets the service carry out the deletion and then drops the answer. The page sees a failed
    // request although the project is gone.
    await route.fetch({ url: client.server.address + REMOVE })
    await route.abort()
  }, { times: 1 })
  await button('批量删除').click()
  await button('确定').click()
  await expect.poll(names).not.toContain(draft)

  // The tick has to survive an update that fails as well as the later one that succeeds, on the
  // second return to the list.
  await answerNext(client, COLLECTED, { code: 1001 })
  await go(page, `${STAGES}/collected`)
  await page.getByText('更新失败，以下是之前的内容').waitFor()
  await go(page, '/workbench/draft-box')
  await go(page, `${STAGES}/collected`)
  await page.getByText('更新失败，以下是之前的内容').waitFor({ state: 'detached' })
  expect(await ticked.textContent()).toBe(kept)
})

it('opens a project for a member who was added to it after the list had loaded', async () => {
  const { store, transaction } = client.server.service
  const other = await openBeside(client, 'bystander')
  const view = other.locator('.vmo-table tbody tr').filter({ hasText: '市政' }).first()
  await go(other, `${STAGES}/bid-decisions`)
  const name = await view.locator('.name').textContent()
  const button = view.getByRole('button', { name: '查看项目' })
  const open = () => button.click()
  const release = await holdNext(client, '/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/list')
  // Presses Enter twice while the first request for the list is held back. Both presses together
  // may bring up only one refusal.
  for (let times = 0; times < 2; times++) await button.press('Enter')
  await other.getByText('未授予你参与该项目的权限').waitFor()
  // The held answer arrives with the refusal already open. The click on "我知道了" needs exactly one
  // such button, so a second refusal would make it fail.
  await release()
  await other.getByRole('button', { name: '我知道了' }).click()
  const { userId } = sampleUser(client.server.service, 'bystander')
  // Changes the members in the store only. The list on the page is out of date now, and opening
  // the project must not go by it.
  transaction(() => store.projects.filter(({ projName }) => projName === name)
    .forEach(({ instId, members }) => store.projects.patch(instId, { members: [...members, userId] })))
  await open()
  await other.getByRole('heading', { name: name! }).waitFor()
  await other.context().close()
})

it('opens a project that was assigned to the user after the list had loaded, and shows no late refusal on another tab', async () => {
  const { store, transaction } = client.server.service
  const other = await openBeside(client, 'specialist')
  const closed = other.locator('.vmo-table tbody tr', { has: other.locator('.is-gray') }).first()
  const open = () => closed.getByRole('button', { name: '查看项目' }).click()
  const refusal = other.getByText('未授予你参与该项目的权限')
  await go(other, `${STAGES}/bid-decisions`)
  await closed.waitFor()
  const release = await holdNext(client, '/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/list')
  await open()
  // Leaves the tab before the held answer arrives. A refusal that belongs to the former tab must
  // not appear over this one.
  await other.getByRole('tab', { name: /已决策/ }).click()
  await release()
  // Waits for a row of the new tab, since the count of refusals below is taken at once.
  await closed.waitFor()
  expect(await refusal.count()).toBe(0)

  await go(other, `${STAGES}/analysis`)
  const name = await closed.locator('.name').textContent()
  const { userId } = sampleUser(client.server.service, 'specialist')
  // Makes the user the only executor of the step with code 10 and keeps the other steps as they
  // are. Every project with this name is changed, because the row shows only the name.
  transaction(() => store.projects.filter(({ projName }) => projName === name).forEach(({ instId, steps }) =>
    store.projects.patch(instId, { steps: steps.map(step => step.code === 10 ? { ...step, executors: [userId] } : step) })))
  await open()
  await other.getByRole('heading', { name: name! }).waitFor()
  await other.context().close()
})

it('shows the counts on a list\'s tabs only after they have loaded, and moves no tab then', async () => {
  // Measures the second tab, which would be pushed aside if the count on the first one took up
  // room only after loading.
  const place = () => tab(/^已决策/).boundingBox()
  await answerNext(client, '/lh-bidctr/uws/proj_bid_flow/inst_mgr/decision/list', { code: 1001 })
  await go(page, `${STAGES}/bid-decisions`)
  await button('重试').waitFor()
  // A count that hasn't loaded must not be shown as 0.
  expect(await tab(/^待决策/).textContent()).not.toContain('0')
  const before = await place()
  await button('重试').click()
  await expect.poll(() => tab(/^待决策/).textContent()).toMatch(/\d/)
  expect(await place()).toEqual(before)
})

it('reports no lost connection to a user who only comes back to a list', async () => {
  await go(page, '/workbench/draft-box')
  await go(page, `${STAGES}/collected`)
  // Both lists have been visited by now, and messages from earlier steps must be gone, or they
  // would be counted below.
  await expect.poll(() => page.locator('.el-message').count()).toBe(0)
  await page.context().setOffline(true)
  // Created before the visit, as the request can fail before `go` returns.
  const lost = page.waitForEvent('requestfailed')
  await go(page, '/workbench/draft-box')
  await lost
  await page.waitForTimeout(200)
  expect(await page.locator('.el-message').count()).toBe(0)
  // The context is shared with the tests that follow, which need the connection.
  await page.context().setOffline(false)
})

it('archives a won project at a click, and doesn\'t archive the next one by a double click or another Enter', async () => {
  await go(page, `${STAGES}/bid-open`)
  await tab(/^中标/).click()
  await button('归档').first().waitFor()
  const won = await names()
  const archive = () => button('归档').first().dblclick()
  // Only one request gets the refusal. If the double click sent a second one, that would reach the
  // service, archive the project and change the names that `refuse` compares.
  await refuse(ARCHIVE, archive, '归档成功')
  await archive()
  await told('归档成功')
  // Once the first row has gone, the next "归档" button takes its place under the pointer. Exactly
  // one project may be missing.
  await expect.poll(names).toEqual(won.slice(1))
  // With the focus on the next button, another Enter would archive that project, too.
  expect(await button('归档').first().evaluate(next => next === document.activeElement)).toBe(false)
  await go(page, '/workbench/archivedProjects')
  await expect.poll(names).toContain(won[0])
})

it('removes a won project from the list that a colleague has already archived, and updates the counts', async () => {
  await go(page, `${STAGES}/bid-open`)
  await tab(/^中标/).click()
  await button('归档').first().waitFor()
  const [gone, ...left] = await names()
  const { store, transaction } = client.server.service
  const { instId } = store.projects.find(({ projName, state }) => projName === gone && state === 'finished')!
  // Switches the state in the store without telling the page, first to play the colleague and then
  // to bring the project back.
  const put = (state: 'archived' | 'finished') => transaction(() => store.projects.patch(instId, { state }))
  put('archived')
  await button('归档').first().click()
  await expect.poll(names).toEqual(left)
  // With four won projects at first, `left` holds three and the tab must read (3). After the
  // project is put back, changing the tab must bring it to (4).
  expect(await tab(/^中标/).textContent()).toContain(`(${left.length})`)
  put('finished')
  await tab(/^未中标/).click()
  await expect.poll(() => tab(/^中标/).textContent()).toContain(`(${left.length + 1})`)
})

it('updates the counts when archiving a project ends while another tab is open', async () => {
  await go(page, `${STAGES}/bid-open`)
  await tab(/^中标/).click()
  await button('归档').first().waitFor()
  const left = Number((await tab(/^中标/).textContent())!.match(/\d+/)![0]) - 1
  // Resolves as soon as the page sends the request, with a function that lets it go on to the
  // service. Until that is called, archiving stays unfinished.
  const sent = new Promise<() => Promise<void>>(resolve => void page.route('**/project_inf/archived', route => resolve(() => route.continue()), { times: 1 }))
  await button('归档').first().click()
  const arrive = await sent
  await tab(/^未中标/).click()
  // This column tells that the table of the new tab is on show, so archiving really ends while
  // another tab is open.
  await page.getByRole('columnheader', { name: '开标结果' }).waitFor()
  await arrive()
  await expect.poll(() => tab(/^中标/).textContent()).toContain(`(${left})`)
})

it('shows only the rows of the tab that was chosen last, and none if these fail to load', async () => {
  await go(page, `${STAGES}/bid-open`)
  // The tabs load from the same path, so this holds the request of "待开标", the first one clicked.
  // Its answer comes after the rows of "未中标" and must not replace them.
  const release = await holdNext(client, OPENING)
  await tab(/^待开标/).click()
  await tab(/^未中标/).click()
  await page.getByRole('columnheader', { name: '开标结果' }).waitFor()
  const lost = await names()
  await release()
  await page.waitForTimeout(100)
  expect(await names()).toEqual(lost)

  await tab(/^中标/).click()
  await button('归档').first().waitFor()
  // Ordered only after the rows of "中标" are there, or their request would use up the failure meant
  // for "已开标".
  await answerNext(client, OPENING, { code: 1001 })
  await tab(/^已开标/).click()
  await button('重试').waitFor()
  expect(await rows.count()).toBe(0)
})

it('says that the former search\'s rows are still shown when a reset fails, and loads the whole list by "重试"', async () => {
  await go(page, '/workbench/allBiddingProjects')
  await expect.poll(() => rows.count()).toBe(10)
  const [first] = await names()
  await page.getByPlaceholder('请输入招标项目').fill(first!)
  await button('查询').click()
  // Waits for the rows that were found: before them there are the former ten, and then none while the list loads.
  await expect.poll(async () => (await names()).length % 10).toBeGreaterThan(0)
  await answerNext(client, ALL, { code: 1001 })
  await button('重置').click()
  await page.getByText('更新失败，以下是之前的内容').waitFor()
  // The failed reset leaves the found rows in place, although the search field no longer matches
  // them.
  expect(await names()).toContain(first)
  await button('重试').click()
  await expect.poll(() => rows.count()).toBe(10)
  expect(await page.getByText('更新失败，以下是之前的内容').count()).toBe(0)
})

it('loads a list of projects anew only after a project has moved into it or out of it', async () => {
  const opening = () => go(page, `${STAGES}/bid-open`)
  const archived = () => go(page, '/workbench/archivedProjects')
  await opening()
  await tab(/^中标/).click()
  await button('归档').first().waitFor()
  const [first, second] = await names()
  await archived()
  await page.getByPlaceholder('请输入招标项目').fill('市')
  // Checks the search word in the request as well, so that an earlier answer for the unfiltered
  // list isn't taken for this one.
  const found = page.waitForResponse(reply => reply.url().endsWith(ARCHIVED) && reply.request().postDataJSON().data.projName === '市')
  await button('查询').click()
  await found

  const asked: (string | undefined)[] = []
  // Notes the search word of each request for either list: `undefined` stands for the list of
  // openings, which has no search here, and "市" for the archive.
  page.on('request', request => [OPENING, ARCHIVED].some(path => request.url().endsWith(path)) && asked.push(request.postDataJSON().data.projName))
  await opening()
  await archived()
  await opening()
  expect(asked).toEqual([])

  await button('归档').first().click()
  await expect.poll(names).not.toContain(first)
  await archived()
  await expect.poll(names).toContain(first)
  // Archiving one project makes each list load once more, the openings first and then the archive,
  // which keeps its search word.
  expect(asked).toEqual([undefined, '市'])

  await opening()
  const release = await holdNext(client, ARCHIVE)
  await button('归档').first().click()
  // Opens the archive before the project has arrived there. The list must load again when
  // archiving ends, which adds one more "市" and nothing for the openings, as they aren't on show.
  await archived()
  await release()
  await expect.poll(names).toContain(second)
  expect(asked).toEqual([undefined, '市', '市'])
})

it('updates how well projects match the company once a certificate is deleted', async () => {
  const { service } = client.server
  const path = `${STAGES}/collected`
  await go(page, path)
  const [name] = await names()
  const { projSecId } = service.store.projects.find(project => project.projName === name)!
  // Leaves the notice with a single requirement, so the score can be only full or zero and depends
  // on one certificate.
  service.transaction(() => service.store.sections.patch(projSecId, { requirements: [{ qualifTypeName: '专业承包', levels: [{ infCode: '2602', name: '照明二级' }] }] }))
  const score = () => rows.first().locator('svg[role=img]').getAttribute('aria-label')
  // The store was changed directly, so the page needs a reload to learn of the new requirement.
  await page.reload()
  await expect.poll(score).toBe('100分')

  await go(page, '/workbench/enterprise-info')
  await page.getByText('企业证书', { exact: true }).click()
  await rows.filter({ hasText: '照明工程资质证书' }).getByText('删除').click()
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await told('删除成功')
  await go(page, path)
  // No reload this time: deleting the certificate on the other page must itself cause the scores
  // to be loaded again.
  await expect.poll(score).toBe('0分')
})

it('finds an executor among thousands by name, with the keyboard', async () => {
  // The number in each label equals the id, so choosing "成员4321" must send 4321 below.
  const list = Array.from({ length: 5000 }, (_, at) => ({ id: at + 1, label: `成员${at + 1}` }))
  await answerNext(client, '/lh-comp/uws/ent/notice/ent_user_list', { data: { list }, times: 2 })
  await go(page, '/workbench/decryptProject')
  const executor = page.locator('.search-item', { hasText: '执行人' }).filter({ visible: true }).locator('.el-select')
  const offered = page.getByRole('option').filter({ visible: true })
  await executor.click()
  await offered.first().waitFor()
  // Of 5000 members, fewer than 50 may be in the document at a time, as the list renders just a
  // part of them.
  expect(await page.getByRole('option', { name: /^成员/ }).count()).toBeLessThan(50)
  // A word that is still being composed in the input method doesn't narrow the list yet.
  const typing = await page.context().newCDPSession(page)
  await typing.send('Input.imeSetComposition', { text: 'cheng', selectionStart: 5, selectionEnd: 5 })
  await page.waitForTimeout(100)
  expect(await offered.count()).toBeGreaterThan(5)
  // Ends the composition with the final text. The space at its end must not keep the member from
  // being found.
  await typing.send('Input.insertText', { text: '成员4321 ' })
  await offered.filter({ hasText: '成员4321' }).waitFor()
  await page.keyboard.press('ArrowDown')
  await page.keyboard.press('Enter')
  await executor.getByText('成员4321').waitFor()
  // The first Enter only picks the member and the second one starts the search, so the request is
  // awaited from between the two.
  const asked = page.waitForRequest('**/lh-bidctr/uws/**')
  await page.keyboard.press('Enter')
  expect((await asked).postDataJSON().data).toMatchObject({ optUserId: 4321 })
})
