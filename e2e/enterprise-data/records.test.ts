/*
 * Drives the pages for a company's own records in a browser: licence and bank data, finances,
 * works and certificates. The client is opened once for the whole file, so the tests share one
 * page and one store and have to run in order, most of them starting from the state in which the
 * one before left the page. A test steers the service by preparing its next answer, by holding an
 * answer back, or by changing the store in a transaction, and then checks what the page shows or
 * sends.
 */
import { resolve } from 'node:path'
import { expect, it } from 'vitest'
import { mainCompany } from '@/service/samples/people'
import type { NextAnswer } from '@/service/stand-in/answers'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'
import { drop, file } from '../support/uploads'

const INFORMATION = '/lh-bidctr/uws/bs_inf/enterprise_inf_mgr'
const RECOGNITION = '/lh-comp/uws/ocr_tool/do_corp_license_file_ocr'
const FINANCE = '/lh-bidctr/uws/ent/ent_finance_inf_mgr'
const WORKS = '/lh-bidctr/uws/bs_inf/ent_performance_inf_mgr'
const CERTIFICATES = '/lh-bidctr/uws/ent/ent_certificate_qualif_mgr/do_certificate_query'

const client = await forFile(openClient({ as: 'specialist' }))
const { page } = client

/**
 * The match has to be exact, since Playwright otherwise takes a name as a part of a longer one.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true })
const tab = (name: string) => page.getByRole('tab', { name, exact: true })
const field = (label: string) => page.getByRole('textbox', { name: label })
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
/**
 * Rows that are in the document but hidden don't count, so `first()` and `nth(1)` refer to the
 * table in sight.
 */
const rows = page.locator('.el-table__body tr').filter({ visible: true })
const dialog = page.getByRole('dialog')

it('fills in the business licence\'s data from its picture, and overwrites no data that haven\'t loaded', async () => {
  // The refusal is prepared before the page is opened, because the page asks for the data on its
  // own. The click on 重试 then gets the ordinary answer.
  await answerNext(client, `${INFORMATION}/ent_info_get`, { code: 1001, message: '暂时读不到' })
  await go(page, '/workbench/enterprise-info')
  await button('重试').click()
  await field('企业名称').waitFor()

  // This answer succeeds but carries no record. The tab has to say that it is empty instead of
  // showing a form full of errors.
  await answerNext(client, `${INFORMATION}/ent_info_get`, { data: null })
  await tab('营业执照').click()
  await page.getByText('空空如也').waitFor()
  // An error that comes up late would be missed by counting at once, so the page gets a moment
  // first.
  await page.waitForTimeout(200)
  expect(await page.locator('.el-form-item__error').count()).toBe(0)

  // Leaving the tab and coming back loads the data again, this time with the ordinary answer.
  await tab('开户信息').click()
  await field('开户银行').waitFor()
  await tab('营业执照').click()
  await field('社会统一信用代码').waitFor()
  await button('编辑').click()
  await page.getByTitle('删除').first().click()
  await page.locator('input[type=file]').setInputFiles(file('licence.pdf'))
  await toast('支持上传格式：.jpg,.jpeg,.png')
  // A value that is neither the stored one nor what the picture yields, so the checks below can
  // tell whether the form was overwritten.
  await field('登记机关').fill('另一个机关')
  await answerNext(client, RECOGNITION, { code: 1001 })
  // The wait starts before the upload that causes the answer. Started afterwards, it could miss a
  // quick answer and hang.
  const refused = page.waitForResponse(`**${RECOGNITION}`)
  await page.locator('input[type=file]').setInputFiles('service/samples/files/pictures/licence.jpg')
  await refused
  // The form is inert while the picture is being read. Only when that is over does the next line
  // prove that a refused reading left the typed text alone.
  await expect.poll(() => page.locator('.base-info [inert]').count()).toBe(0)
  expect(await field('登记机关').inputValue()).toBe('另一个机关')
  // Changing the tab during an edit raises a question, and Escape answers it by staying, with the
  // text kept.
  await tab('开户信息').click()
  await page.getByText('当前有正在编辑的内容，是否离开当前页面').waitFor()
  await page.keyboard.press('Escape')
  expect(await field('登记机关').inputValue()).toBe('另一个机关')
  await page.getByTitle('删除').first().click()
  await page.locator('input[type=file]').setInputFiles('service/samples/files/pictures/licence.jpg')
  // A successful reading replaces the form's data: the typed 登记机关 is emptied and 住所 is filled in.
  await expect.poll(() => field('登记机关').inputValue()).toBe('')
  await expect.poll(() => field('住所').inputValue()).toBe('福州市鼓楼区溪源路88号')
  // Saving is stopped because no company type is chosen, so nothing is stored and 取消 can bring the
  // former 登记机关 back.
  await button('保存').click()
  await page.getByText('请选择公司类型').last().waitFor()
  await button('取消').click()
  await expect.poll(() => field('登记机关').inputValue()).toBe('福州市市场监督管理局')

  await button('编辑').click()
  await page.getByTitle('删除').first().click()
  const read = page.waitForRequest(`**${RECOGNITION}`)
  // The reading is held until the edit has been cancelled, so its answer arrives when nobody is
  // editing any more. The form has to show the stored data, not those from the picture.
  const release = await holdNext(client, RECOGNITION)
  await page.locator('input[type=file]').setInputFiles('service/samples/files/pictures/licence.jpg')
  await read
  await button('取消').click()
  await release()
  await expect.poll(() => field('登记机关').inputValue()).toBe('福州市市场监督管理局')
})

it('removes the data read from another company\'s licence when its picture is replaced, but not what was typed since', async () => {
  const credit = field('社会统一信用代码')
  await button('编辑').click()
  const capital = field('注册资金')
  // The values from before any upload, which have to return once the data of the wrong licence are
  // withdrawn.
  const [own, scope, amount] = [await credit.inputValue(), await field('经营范围').inputValue(), await capital.inputValue()]
  // The present picture is deleted first, and the answer is prepared before the file is chosen,
  // because choosing it sends the request.
  const upload = async (answer: NextAnswer) => {
    await page.getByTitle('删除').first().click()
    await answerNext(client, RECOGNITION, answer)
    await page.locator('input[type=file]').setInputFiles('service/samples/files/pictures/licence.jpg')
  }
  await upload({ data: { creditCode: '91350100M000100Y43', companyAddr: '厦门市湖里区', busiScope: '苗木销售', registCapitalAmt: '500' } })
  await expect.poll(() => field('住所').inputValue()).toBe('厦门市湖里区')
  // Typed over a value that came from the picture. From here on the address belongs to the user,
  // and the next upload must not take it away.
  await field('住所').fill('溪源路88号二层')
  await upload({ code: 1001, message: '无法识别' })
  await toast('无法识别')
  const shown = () => Promise.all([credit, field('住所'), field('经营范围'), field('登记机关'), capital].map(box => box.inputValue()))
  // In the order of the boxes: credit code, scope and capital go back to the values noted at the
  // start, the address stays as typed, and 登记机关, which the first answer didn't contain, has its
  // stored value.
  await expect.poll(shown).toEqual([own, '溪源路88号二层', scope, '福州市市场监督管理局', amount])
  // The second picture stays although it couldn't be read; only the data of the first one go.
  expect(await page.getByTitle('删除').count()).toBe(1)
  await button('取消').click()
})

it('opens a record for editing as it is stored by now, and offers people who were entered meanwhile', async () => {
  const { store, transaction } = client.server.service
  const { entId } = mainCompany(client.server.service)
  // Somebody of this company who isn't marked with `hasLegal` yet. The transaction sets the mark,
  // after which the list of legal representatives has to offer this person.
  const [other] = store.persons.filter(person => person.entId === entId && person.data.hasLegal !== 1)
  transaction(() => {
    // The old data are spread in, so that the address is the only value that changes.
    store.information.patch(entId, { data: { ...store.information.get(entId)!.data, companyAddress: '福州市鼓楼区溪源路90号' } })
    store.persons.patch(other.id, { data: { ...other.data, hasLegal: 1 } })
  })
  // The page isn't reloaded after the change in the store, so the new address can only appear if
  // 编辑 asks for the record again.
  await button('编辑').click()
  await expect.poll(() => field('住所').inputValue()).toBe('福州市鼓楼区溪源路90号')
  await page.locator('.el-form-item', { hasText: '法定代表人' }).locator('.el-select').click()
  await page.getByRole('option', { name: other.data.fullName }).waitFor()
  await page.keyboard.press('Escape')
  await button('取消').click()
})

it('keeps what was entered when the service refuses it, and deletes only the record that the question names', async () => {
  await tab('财务信息').click()
  await rows.first().waitFor()
  await rows.first().getByText('编辑').click()
  const pictures = dialog.locator('.wall img')
  await pictures.waitFor()
  // The record already has one picture. Five more would make six, so the whole drop is refused;
  // four more make exactly the five that are allowed. A count of 5 afterwards also shows that
  // nothing of the first drop was kept.
  const scans = Array<string>(5).fill(resolve('service/samples/files/pictures/licence.jpg'))
  await drop(dialog.locator('.add-tile'), scans)
  await toast('最多上传5个文件，请重新选择')
  await drop(dialog.locator('.add-tile'), scans.slice(1))
  await expect.poll(() => pictures.count()).toBe(5)
  await field('备注').fill('复核过')
  // Two refusals with different codes, then `undefined` for the service's own answer. The remark
  // has to survive both refusals, and the dialog closes only after the third attempt.
  for (const code of [1001, 2001, undefined]) {
    if (code) await answerNext(client, `${FINANCE}/do_finance_mdf`, { code })
    const answered = page.waitForResponse(`**${FINANCE}/do_finance_mdf`)
    await button('提交').click()
    await answered
    if (code) expect(await field('备注').inputValue()).toBe('复核过')
  }
  await dialog.waitFor({ state: 'hidden' })

  const total = page.getByText(/^共 \d+ 条$/).filter({ visible: true })
  expect(await total.innerText()).toBe('共 12 条')
  // `textContent`, since `innerText` is empty until the cell has once been in sight.
  const secondYear = async () => (await rows.nth(1).filter({ hasText: /20\d\d/ }).textContent())!.match(/20\d\d/)![0]
  // The year is read from the same row whose 删除 is pressed, so a question about another record
  // would not be found.
  const asked = `是否删除${await secondYear()}年的财务信息`
  await rows.nth(1).getByText('删除').click()
  await page.getByText(asked).waitFor()
  await button('确定').click()
  await toast('删除成功')
  await expect.poll(() => total.innerText()).toBe('共 11 条')

  // A colleague has already deleted the record.
  const { store, transaction } = client.server.service
  // Read anew, because the first deletion has moved another record into the second row.
  const year = await secondYear()
  const { entId } = mainCompany(client.server.service)
  // Removed behind the page's back: the page still shows 11 records and this row. Deleting it then
  // has to end with a fresh total of 10 rather than with a row that can't be removed.
  transaction(() => store.finance.remove(store.finance.find(record => record.entId === entId && String(record.data.yearNum) === year)!.id))
  await rows.nth(1).getByText('删除').click()
  await button('确定').click()
  await expect.poll(() => total.innerText()).toBe('共 10 条')
})

it('never shows certificates of one kind in the list of another', async () => {
  // The first list is held back while the user moves on to the honours. Its answer comes in last
  // and must not replace the rows that are shown by then.
  const release = await holdNext(client, CERTIFICATES)
  await tab('企业证书').click()
  await tab('荣誉证书').click()
  await rows.first().waitFor()
  const honours = await rows.allTextContents()
  await release()
  // Without the pause the rows would be compared before the late answer could do any harm.
  await page.waitForTimeout(200)
  expect(await rows.allTextContents()).toEqual(honours)

  // A click on the tab that is already open has to load its list again.
  const askedAgain = page.waitForRequest('**/ent_certificate_honor_mgr/do_certificate_query')
  await tab('荣誉证书').click()
  await askedAgain
})

it('lets no record be saved whose data didn\'t load, and keeps an end date that has no start date', async () => {
  // Without its data the form would be sent with nothing in it, so 提交 has to stay disabled until a
  // retry succeeds.
  await answerNext(client, `${FINANCE}/do_finance_getdtl`, { data: null })
  await tab('财务信息').click()
  await rows.first().getByText('编辑').click()
  await button('重试').waitFor()
  expect(await button('提交').isDisabled()).toBe(true)
  await button('取消').click()

  await tab('企业业绩').click()
  // This record has an end date but no start date. The request below has to carry the end date
  // unchanged and an empty text for the start.
  await answerNext(client, `${WORKS}/do_performance_getdtl`, { data: {
    id: 1, projCode: 'E1', projName: '一期', buildCompanyName: '业主', projStatus: 3, projContractAmtWan: 1, projManagerPuId: 1, projEndDate: '2025-11-20',
  } })
  await rows.first().getByText('编辑').click()
  await expect.poll(() => field('招标项目名称').inputValue()).toBe('一期')
  // The refusal keeps the dialog open, which the steps after the next navigation rely on.
  await answerNext(client, `${WORKS}/do_performance_mdf`, { code: 1001 })
  const sent = page.waitForRequest(`**${WORKS}/do_performance_mdf`)
  await button('确定').click()
  expect((await sent).postDataJSON().data.entPerformanceInf).toMatchObject({ projStartDate: '', projEndDate: '2025-11-20' })

  await go(page, '/workbench/enterprise-info?type=certificate')
  // Another tab hides the open dialog without discarding it: back at 企业业绩, the name is still in
  // its field.
  await dialog.waitFor({ state: 'hidden' })
  await tab('企业业绩').click()
  expect(await field('招标项目名称').inputValue()).toBe('一期')
  await button('取消').click()
})

it('saves a qualification certificate with the levels that were picked', async () => {
  await tab('企业证书').click()
  await tab('资质证书').click()
  await button('新增证书').click()
  for (const [label, value] of Object.entries({ 证书名称: '总承包资质', 证书编号: 'D1', 发证机关: '住建厅' })) {
    await dialog.getByRole('textbox', { name: label }).fill(value)
  }
  await page.getByPlaceholder('发证日期').fill('2025-06-17')
  await dialog.getByText('长期').click()
  // Once 长期 is chosen, the date of issue stands under another placeholder and must have kept its
  // value.
  expect(await page.getByPlaceholder('请选择发证时间').inputValue()).toBe('2025-06-17')
  await page.getByPlaceholder('请选择发证时间').fill('2025-06-18')
  await page.keyboard.press('Enter')
  await button('添加').click()
  await button('施工总承包').click()
  await button('建筑工程施工总承包').click()
  for (const level of ['特级', '一级']) await page.getByRole('checkbox', { name: level, exact: true }).click()
  // The dialog for the levels lies over the one for the certificate, so it has to be confirmed
  // first.
  for (const name of ['请选择资质类别及等级', '新增资质证书']) await page.getByRole('dialog', { name }).getByRole('button', { name: '确定' }).click()
  await toast('添加成功')
  const row = rows.filter({ hasText: '总承包资质' })
  await row.getByTitle('展开').click()
  // The levels were picked as 特级, then 一级, but are listed the other way round, each behind the
  // name of its category.
  expect(await row.getByRole('listitem').allInnerTexts()).toEqual(['建筑工程施工总承包一级', '建筑工程施工总承包特级'])
})

it('a field whose choices failed to load offers to load them by a click only while it can be edited', async () => {
  const dictionaries = '/lh-comp/pws/dict/'
  await go(page, '/workbench/enterprise-info?type=baseInfo')
  // One refusal wouldn't do, since every request for choices during the reload has to fail.
  await answerNext(client, dictionaries, { code: 1001, times: 50 })
  await page.reload()
  const scale = page.locator('.el-form-item', { hasText: '企业规模' })
  // Exact, because the text offered during editing begins with the same words and would match as
  // well.
  await scale.getByText('加载失败', { exact: true }).waitFor()
  await button('编辑').click()
  await scale.getByText('加载失败，点击重试').waitFor()
  // Sets the number of prepared refusals to none, so that what is left of the 50 doesn't linger.
  await answerNext(client, dictionaries, { times: 0 })
})
