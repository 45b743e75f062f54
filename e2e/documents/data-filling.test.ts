/*
 * Tests the data-filling page by comparing what it shows with the fill record in the service's
 * store, which the tests read and change directly. answerNext gives chosen requests a prepared
 * answer and holdNext delays one until its release is called, so that failures and slow loading
 * happen at a known moment. The tests share one client and one task and leave their changes in the
 * store, so most take the stored values as their starting point instead of fixed ones. Each opens
 * the page anew, which drops choices that the test before didn't save.
 */
import { expect, it } from 'vitest'
import type { FillData } from '@/contract/documents/fill-data'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'
import { file } from '../support/uploads'

const DATA = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_data_get'
const SAVE = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_data_save'
const FILL = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/do_all_split_doc_fill_by_tplt'
const TEMPLATE = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/step_dtl'
const FINANCE = '/lh-bidctr/uws/ent/ent_finance_inf_mgr/do_finance_query'
const PEOPLE = '/lh-bidctr/uws/ent/user/mgr/do_user_query'
const COMPANY = '/lh-bidctr/uws/bs_inf/enterprise_inf_mgr/ent_info_get'
const SCAN = '/lh-bidctr/uws/bs_inf/enterprise_inf_mgr/attachment/upload'

const client = await forFile(openClient({ as: 'creator' }))
const { page, server: { service } } = client
/**
 * Takes a task whose document already has a fill record, since stored() and the comparisons with
 * earlier values need one.
 */
const { instId } = tasksOf(service, 'creator', 50).find(({ instId }) => service.store.bidDocuments.get(instId)?.fill)!

/**
 * Reads the store on each call, so two calls around a save can give different records.
 */
const stored = () => service.store.bidDocuments.get(instId)!.fill!
const button = (name: string) => page.getByRole('button', { name, exact: true })
/**
 * Several messages may be on the page at once, so the first that holds the text is enough.
 */
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
const dialog = page.getByRole('dialog')
/**
 * A single digit followed by 项 appears in the dialog that precedes filling, and its presence tells
 * that this dialog is open.
 */
const checklist = dialog.getByText(/^\d项$/)
const years = page.locator('section', { has: page.getByRole('heading', { name: '财务资料' }) }).locator('tbody tr')

/** Loads the page anew, by way of an empty one: a change behind the "#" of its address loads nothing. */
async function open() {
  const { href } = new URL(`#/workbench/bid-editing/data-filling?instId=${instId}`, page.url())
  await page.goto('about:blank')
  await page.goto(href)
}

it('saving before all data have loaded loses none that were stored', async () => {
  // A copy, so that later changes to the stored record can't alter what it is compared with.
  const before = structuredClone(stored())
  await answerNext(client, DATA, { code: 1001, message: '暂时读不到' })
  await open()
  await toast('暂时读不到')
  await answerNext(client, PEOPLE, { data: {}, times: 9 })
  // The page's own list of financial years stays unloaded until release is called after the save,
  // so saving has to work while that list is still unknown.
  const release = await holdNext(client, FINANCE)
  // Since the data couldn't be loaded, this button loads them again, and saves nothing.
  await button('保存草稿').click()
  await button('添加资料').click()
  await dialog.locator('tbody tr').first().waitFor()
  // Confirms the dialog without changing a tick, so the stored years have to come through
  // unchanged.
  await dialog.getByRole('button', { name: '选择' }).click()
  await button('保存草稿').click()
  await toast('保存成功')
  // Apart from isBidder the record has to equal the one before. An empty list of people or years,
  // saved because its answer was empty or late, would show up here.
  expect(stored()).toEqual({ ...before, isBidder: true })
  await release()
  await expect.poll(() => years.count()).toBe(before.financeList.length)
})

it('shows what a colleague has saved when the user comes back, but not over choices that aren\'t saved yet', async () => {
  const amount = page.getByPlaceholder('担保金额')
  // Writes to the store without the page, as a save from another computer would.
  const change = (fill: Partial<FillData>) => service.transaction(() => service.store.bidDocuments.patch(instId, { fill: { ...stored(), ...fill } }))
  const comeBack = async () => {
    await go(page, '/desktop')
    // The wait begins before the page is entered again, so a quick answer isn't missed. If no data
    // are requested within a second it gives undefined, which lets a test prove that nothing was
    // loaded.
    const answered = page.waitForResponse(`**${DATA}`, { timeout: 1000 }).catch(() => undefined)
    await go(page, `/workbench/bid-editing/data-filling?instId=${instId}`)
    return answered
  }
  // Kept to put the full list back at the end, because the test stores one year fewer.
  const { financeList } = stored()
  await open()
  await years.first().waitFor()
  await expect.poll(() => years.count()).toBe(financeList.length)
  change({ guaranteeAmount: 77, financeList: financeList.slice(1) })
  const [head, agent] = [stored().projHeadUser[0].puId, stored().principalPuId].map(puId => service.store.persons.get(puId)!)
  service.transaction(() => {
    // With userStatus 2 a person is shown with （离职） behind the name, both in the table and in the
    // field for the agent.
    for (const { id, data } of [head, agent]) service.store.persons.patch(id, { data: { ...data, userStatus: 2 } })
    service.store.bidDocuments.patch(instId, { tpltName: '改了名的模板' })
  })
  await comeBack()
  await expect.poll(() => years.count()).toBe(financeList.length - 1)
  await page.locator('td', { hasText: `${head.data.fullName}（离职）` }).first().waitFor()
  await page.locator('.el-form-item', { hasText: '授权委托人' }).getByText(`${agent.data.fullName}（离职）`).waitFor()
  await page.getByText('改了名的模板').waitFor()
  // A failed request for the template must neither clear the name already shown nor hold back the
  // other data.
  await answerNext(client, TEMPLATE, { code: 1001, message: '模板暂时读不到' })
  await comeBack()
  await toast('模板暂时读不到')
  expect(await page.getByText('改了名的模板').count()).toBe(1)
  expect(Number(await amount.inputValue())).toBe(77)

  await amount.fill('88')
  // The field holds 88 unsaved while the store now has 99. The page has to keep 88, and the save
  // below then replaces 99.
  change({ guaranteeAmount: 99 })
  // The user may have gone from here to the people's page and renamed somebody, so the new name has to be shown.
  const { id, data } = service.store.persons.find(person => person.data.hasLegal === 1)!
  service.transaction(() => service.store.persons.patch(id, { data: { ...data, fullName: '沈听澜' } }))
  expect(await comeBack()).toBe(undefined)
  // The people are loaded again even though the fill data aren't, so the new name appears beside
  // the unsaved amount.
  await expect.poll(() => page.locator('.el-form-item', { hasText: '法定代表人' }).locator('input').inputValue()).toBe('沈听澜')
  expect(Number(await amount.inputValue())).toBe(88)
  await button('保存草稿').click()
  await toast('保存成功')
  // The page shows already what has just been saved, so it draws nothing anew.
  await years.first().evaluate(row => row.id = 'same')
  await comeBack()
  // Leaves time for a redraw. The id set on the row exists only on that element, so it would be
  // gone if the row had been replaced.
  await page.waitForTimeout(200)
  expect(await page.locator('#same').count()).toBe(1)
  change({ financeList })
})

it('loads the bidder\'s data by "重试" if they failed to load, and calls no paper missing meanwhile', async () => {
  await answerNext(client, COMPANY, { code: 1001 })
  await open()
  await page.getByText('部分内容加载失败').waitFor()
  // Without the company's data nobody can tell which papers are missing, so the licence must not
  // be named until loading has succeeded.
  expect(await page.getByText('营业执照').isVisible()).toBe(false)
  await page.getByRole('status').getByRole('button').click()
  await page.getByText('营业执照').waitFor()
  expect(await page.getByText('部分内容加载失败').count()).toBe(0)
})

it('reports missing people or papers only after all have loaded, and moves nothing on the page then', async () => {
  const releases = [await holdNext(client, PEOPLE), await holdNext(client, COMPANY)]
  // Further requests for people are held as well, so that a second one can't end the loading
  // early.
  await answerNext(client, PEOPLE, { hold: true, times: 20 })
  const covered = (title: string) => page.locator('section', { hasText: title }).locator('.el-loading-mask').first()
  // This heading's box is compared before and after loading; content above that grew or shrank
  // would move it.
  const place = () => page.getByRole('heading', { name: '投标保证金/保函' }).boundingBox()
  await open()
  await covered('投标人信息').waitFor()
  await covered('项目负责人').waitFor()
  // What is lacking is counted a second after the last change.
  await page.waitForTimeout(1500)
  // The dash stands where the number will be. A number shown now would count data as lacking that
  // just haven't arrived.
  expect(await page.getByText('待优化项：-').count()).toBe(1)
  const before = await place()
  for (const release of releases) await release()
  await page.getByText(/^待优化项：\d/).waitFor()
  expect(await place()).toEqual(before)
  expect(await page.locator('section .el-loading-mask:visible').count()).toBe(0)
})

it('saves only after a file that is still being uploaded has arrived', async () => {
  await open()
  const release = await holdNext(client, SCAN)
  await page.locator('input[type=file]').setInputFiles(file('投标保函.pdf'))
  // Presses save twice while the upload is held. Nothing may be stored until the file has its id,
  // so bidBondFile is still empty on the next line.
  await button('保存草稿').dblclick()
  expect(stored().bidBondFile).toEqual({})
  await release()
  await toast('保存成功')
  expect(stored().bidBondFile).toEqual({ fileId: expect.any(Number) })
})

it('keeps an amount that can\'t be read on the page, for the user to correct', async () => {
  await open()
  const amount = page.getByPlaceholder('担保金额')
  const before = stored().guaranteeAmount
  await amount.fill('500万元')
  await button('保存草稿').click()
  await toast('担保金额：请输入正确的数字，单位为元')
  // The typed text stays as it was and the stored amount too; neither is replaced by 500 or by
  // nothing.
  expect([await amount.inputValue(), stored().guaranteeAmount]).toEqual(['500万元', before])
  // A currency sign, thousands separators and decimals are accepted: ￥5,000,000.00 is stored as
  // 5000000.
  await amount.fill('￥5,000,000.00')
  await button('保存草稿').click()
  await expect.poll(() => stored().guaranteeAmount).toBe(5_000_000)
})

it('fills the documents after a question, reports success only if they were filled, and starts nothing after its dialog was closed', async () => {
  // Goes from the checklist through the question that follows it, and waits until the question is
  // gone so that its buttons can't be mistaken for those of the next dialog.
  const start = async () => {
    await dialog.getByRole('button', { name: '开始填充' }).click()
    await button('确定').click()
    await button('确定').waitFor({ state: 'hidden' })
  }
  await open()
  await years.first().waitFor()
  // Filling begins with a save. If that fails, no dialog may open, since the documents would be
  // filled with old data.
  await answerNext(client, SAVE, { code: 1001, message: '暂时不能保存' })
  await button('开始填充').click()
  await toast('暂时不能保存')
  expect(await dialog.count()).toBe(0)

  const told = await holdNext(client, TEMPLATE, { data: { docTpltName: '技术标草稿', bidDocTypeId: 3 } })
  // Both waits for this request are set up before the action that triggers them; set up
  // afterwards, they could miss it.
  const asked = page.waitForRequest(`**${TEMPLATE}`)
  await button('开始填充').click()
  await asked
  await go(page, '/desktop')
  const answered = page.waitForResponse(`**${TEMPLATE}`)
  await told()
  await (await answered).finished()
  // The page gets a moment to act on the answer, because the absence of a dialog can't be waited
  // for.
  await page.waitForTimeout(100)
  expect(await dialog.count()).toBe(0)
  await page.goBack()
  // The answer that came while the user was elsewhere isn't lost: its message appears on return.
  await dialog.getByText('自定义模板暂不支持').waitFor()
  await button('我知道了').click()
  await dialog.waitFor({ state: 'hidden' })

  // A failed look at the template doesn't block the checklist. The template is asked for again
  // when filling is started from there, and that answer stops it.
  await answerNext(client, TEMPLATE, { code: 1001 })
  await button('开始填充').click()
  await checklist.waitFor()
  await answerNext(client, TEMPLATE, { data: { docTpltName: '技术标草稿', bidDocTypeId: 3 } })
  await dialog.getByRole('button', { name: '开始填充' }).click()
  await dialog.getByText('自定义模板暂不支持').waitFor()
  await button('我知道了').click()
  await button('我知道了').waitFor({ state: 'hidden' })

  const late = await holdNext(client, TEMPLATE)
  const answeredLate = page.waitForResponse(`**${TEMPLATE}`)
  // Cancels while the template is still being asked for. The late answer must not bring up the
  // question or start filling.
  await dialog.getByRole('button', { name: '开始填充' }).click()
  await dialog.getByRole('button', { name: '取消' }).click()
  await dialog.waitFor({ state: 'hidden' })
  await late()
  await (await answeredLate).finished()
  await page.waitForTimeout(100)
  expect(await dialog.count()).toBe(0)
  await button('开始填充').click()
  await checklist.waitFor()

  await answerNext(client, FILL, { code: 2001, message: '暂时不能填充' })
  await start()
  await toast('暂时不能填充')
  // After a failed filling the checklist is there again, so the user can retry without beginning
  // anew.
  await checklist.waitFor()

  const release = await holdNext(client, FILL)
  await start()
  await dialog.getByText('正在为您填充投标文件，请稍后').waitFor()
  // Closing the progress dialog doesn't end the filling. The checklist opened next must stay when
  // the first filling finishes, since start() presses its button after the release.
  await dialog.getByRole('button', { name: '关闭' }).click()
  await dialog.waitFor({ state: 'hidden' })
  await button('开始填充').click()
  await checklist.waitFor()
  await release()
  // Filling counts as successful although some files couldn't be read; the dialog names them.
  await answerNext(client, FILL, { data: { unreadable: ['保函.pdf', '执照.jpg'] } })
  await start()
  await dialog.getByText('一键填充成功').waitFor()
  await dialog.getByText('「保函.pdf」、「执照.jpg」').waitFor()
})

it('saves chosen people and former projects with their ticked papers, and forgets choices that were cancelled', async () => {
  await open()
  const [head] = stored().projHeadUser
  const { entPerformanceList: works } = structuredClone(stored())
  // The last row with a tick, found anew at each use. The paper is therefore clicked before 顾长风 is
  // ticked, as his row could become the last one.
  const person = dialog.getByRole('row').filter({ has: page.locator('input:checked') }).last()
  const paper = (name: string) => person.getByRole('checkbox', { name })

  // The same clicks are made twice, first cancelled and then confirmed. Each click toggles, so if
  // the cancelled round were remembered, the second would turn 劳动合同 back on and take 顾长风 off
  // again.
  for (const end of ['取消', '选择']) {
    await button('添加成员').first().click()
    await paper('劳动合同').click()
    await dialog.getByRole('row', { name: '顾长风' }).locator('.el-checkbox').click()
    await dialog.getByRole('button', { name: end, exact: true }).click()
    await dialog.waitFor({ state: 'hidden' })
  }
  // The table of people above it may still grow: a button that moves under the mouse isn't clicked.
  await button('添加业绩').press('Enter')
  const work = dialog.getByRole('row', { name: '数据中心机电安装工程' })
  await work.locator('.el-checkbox').click()
  // Ticking the project also ticks its papers, so this click takes the award notice off, and its
  // key must be absent from the saved list.
  await work.getByRole('checkbox', { name: '中标通知书' }).click()
  await dialog.getByRole('button', { name: '选择', exact: true }).click()
  await button('保存草稿').click()
  await toast('保存成功')

  expect(stored().projHeadUser).toEqual([{ ...head, contracts: false }, expect.objectContaining({ socialInsurance: true, contracts: true, personPerformanceList: [] })])
  // The new project is placed before those already chosen, which keep their order and papers.
  expect(stored().entPerformanceList).toEqual([{ perfId: expect.any(Number), attachmentList: expect.not.arrayContaining(['projWinBidAnnImgList']) }, ...works])
})

it('marks a company’s certificate that has expired', async () => {
  await open()
  await button('添加证书').press('Enter')
  await dialog.getByRole('row', { name: '工程测量资质证书' }).getByTitle('已到期').waitFor()
  await button('取消').click()
})

it('"编辑项目人员" always leads to the company’s people, whichever records were open there before', async () => {
  const records = page.locator('.header-tabs')
  const chosen = () => records.getByRole('tab', { selected: true }).innerText()
  await open()
  // Each round leaves another tab open. The header's 企业资料 must return to that tab, while 编辑项目人员 in
  // the second round must open 项目人员 although 企业证书 was open last.
  for (const next of ['企业证书', '企业业绩']) {
    await button('添加成员').first().click()
    await button('编辑项目人员').click()
    await expect.poll(chosen).toBe('项目人员')
    await records.getByRole('tab', { name: next }).click()
    await go(page, '/desktop')
    await page.locator('header').getByRole('tab', { name: '企业资料' }).click()
    await expect.poll(chosen).toBe(next)
    await go(page, `/workbench/bid-editing/data-filling?instId=${instId}`)
  }
})

it('finds the authorised agent among all people of the company by name, and still shows the name after saving', async () => {
  const { store, transaction, nextId } = service
  const { entId, data } = store.persons.find(person => person.data.hasLegal === 1)!
  transaction(() => {
    const signer = nextId()
    store.persons.put({ id: signer, entId, data: { ...data, fullName: '欧阳听澜', hasLegal: 2 } })
    // 150 people entered after the signer push him out of the names that are offered at first, so
    // that only typing can find him.
    for (let newer = 1; newer <= 150; newer++) store.persons.put({ id: nextId(), entId, data: { ...data, fullName: `新员工${newer}`, hasLegal: 2 } })
  })
  const agent = page.locator('.el-form-item', { hasText: '授权委托人' }).locator('.el-select')
  // Lists of other select fields can stay in the page while hidden, so only visible options count.
  const offered = page.getByRole('option').filter({ visible: true })
  await open()
  await agent.click()
  await offered.filter({ hasText: '新员工150' }).waitFor()
  expect(await offered.filter({ hasText: '欧阳听澜' }).count()).toBe(0)
  await page.keyboard.type('听澜')
  await offered.filter({ hasText: '欧阳听澜' }).click()
  await button('保存草稿').click()
  await toast('保存成功')
  // After a fresh load the signer is again not among the first names, yet the field has to show
  // his name and not his id.
  await open()
  await agent.getByText('欧阳听澜').waitFor()
})

it('offers records that were entered meanwhile when the user comes back, and no longer names deleted people', async () => {
  const { store, transaction, nextId } = service
  const { entId } = store.persons.find(person => person.data.hasLegal === 1)!
  const comeBack = async () => {
    // The click on an edit button has to finish leaving the page first, or going back could be
    // overtaken by it.
    await page.waitForURL(/enterprise-info/)
    await go(page, `/workbench/bid-editing/data-filling?instId=${instId}`)
  }
  await open()
  await button('添加资料').click()
  await dialog.getByRole('row').nth(1).waitFor()
  // Row 0 is the header. Changing one tick makes the selection differ from the stored one, so the
  // equal count after the return shows that the unsaved choice was kept.
  await dialog.getByRole('row').nth(1).locator('.el-checkbox').click()
  const ticked = dialog.getByRole('row').filter({ has: page.locator('input:checked') })
  const before = await ticked.count()
  await button('编辑财务资料').click()
  const [year] = store.finance.filter(record => record.entId === entId)
  transaction(() => store.finance.put({ ...year, id: nextId(), data: { ...year.data, yearNum: '1998' } }))
  await comeBack()
  await dialog.getByRole('row', { name: '1998' }).waitFor()
  await expect.poll(() => ticked.count()).toBe(before)
  await button('取消').click()

  const { data, ...work } = store.achievements.find(each => each.entId === entId && each.data.projName === '政务服务中心装修工程')!
  const row = dialog.getByRole('row', { name: data.projName })
  const papers = row.getByRole('checkbox', { checked: true }).locator('.item-tag')
  await button('添加业绩').click()
  await expect.poll(() => papers.allInnerTexts()).toEqual(['中标通知书'])
  const images = { ...data.images }
  // Each round adds one kind of paper to the project while the user is away. The new kind comes
  // back ticked: first 合同委托单 joins 中标通知书, which is then taken off; in the second round 验收成果报 joins
  // 合同委托单, and 中标通知书 stays off.
  for (const [added, ticked] of [['projContractEntrustImgList', ['合同委托单', '中标通知书']], ['projAcceptAchieveImgList', ['验收成果报', '合同委托单']]] as const) {
    await button('编辑企业业绩').click()
    images[added] = images.projWinBidAnnImgList
    // The images are copied for each record, so adding a kind in the second round doesn't change
    // what was stored in the first.
    transaction(() => store.achievements.put({ ...work, data: { ...data, images: { ...images } } }))
    await comeBack()
    await button('添加业绩').click()
    await expect.poll(() => papers.allInnerTexts()).toEqual(ticked)
    // A tick that its user has taken off stays off.
    await row.getByRole('checkbox', { name: '中标通知书' }).click()
  }
  await button('取消').click()

  const head = page.locator('.role', { hasText: '项目负责人' }).first()
  const { puId } = stored().projHeadUser[0]
  const { fullName } = store.persons.get(puId)!.data
  await head.getByText(fullName!).waitFor()
  await go(page, '/workbench/enterprise-info?type=projectPersonnel')
  // Removed while the page is left, so the name has to disappear on return without a fresh load,
  // and the next save has to drop the puId from the stored record as well.
  transaction(() => store.persons.remove(puId))
  await comeBack()
  await head.getByText(fullName!).waitFor({ state: 'detached' })
  await button('保存草稿').click()
  await toast('保存成功')
  expect(stored().projHeadUser.map(person => person.puId)).not.toContain(puId)
})
