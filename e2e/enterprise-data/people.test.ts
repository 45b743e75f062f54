/*
 * Maintains the people of an enterprise in the browser: adding a person, uploading their papers,
 * searching by name and correcting a name. The tests work through the visible table rows and the
 * open dialog, and use held, aborted or made-up answers to reach states that depend on timing.
 * They build on each other: the contract test opens the person added by the first test and expects
 * the two pictures saved there.
 */
import { expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'
import { drop, openFolder } from '../support/uploads'

const PEOPLE = '/lh-bidctr/uws/ent/user/mgr'

const client = await forFile(openClient({ as: 'specialist' }))
const { page } = client

const dialog = page.getByRole('dialog')
const button = (name: string) => dialog.getByRole('button', { name, exact: true })
const field = (label: string) => dialog.getByRole('textbox', { name: label })
const rows = page.locator('.el-table__body tr').filter({ visible: true })
const picture = 'service/samples/files/pictures/licence.jpg'

async function choose(label: string, option: string) {
  // The select is found in the dialog but its options on the whole page, because Element renders
  // the dropdown outside the dialog.
  await dialog.locator('.el-form-item', { hasText: label }).locator('.el-select').click()
  await page.locator('.el-select-dropdown__item').filter({ visible: true, hasText: option }).first().click()
}

it('adds a person only once, and saves each kind of their papers without changing the others', async () => {
  await go(page, '/workbench/enterprise-info?type=projectPersonnel')
  await rows.first().waitFor()
  await page.getByRole('button', { name: '新增人员' }).click()
  await field('姓名').fill('沈听澜')
  await dialog.getByText('岗位类人员').click()
  await choose('职务', '安全员')
  // A double click could send the form twice; the count below must still be 1.
  await button('确定').dblclick()
  const added = rows.filter({ hasText: '沈听澜' })
  await added.waitFor()
  expect(await added.count()).toBe(1)

  await added.getByTitle('添加劳动合同').click()
  // The date is entered and emptied again, so the form equals its start and closes without a
  // question. A real change, as at the end of this test, has to be confirmed.
  for (const day of ['2027-01-15', '']) await dialog.getByPlaceholder('开始时间').fill(day)
  await dialog.getByRole('heading').click()
  await dialog.getByRole('button', { name: '关闭此对话框' }).click()
  await dialog.first().waitFor({ state: 'hidden' })

  for (const papers of ['劳动合同', '社保资料']) {
    await added.getByTitle(`添加${papers}`).click()
    // What is handed to the file input would get past the loading overlay.
    await dialog.locator('.drop-area').click({ trial: true })
    // The same picture is uploaded twice and the second gets the name "licence(2).jpg". Waiting
    // for each name keeps the order certain.
    for (const name of ['licence.jpg', 'licence(2).jpg']) {
      await dialog.locator('input[type=file]').setInputFiles(picture)
      await expect.poll(() => dialog.locator('.lh-upload li').last().innerText()).toBe(name)
    }
    const sent = page.waitForRequest(request => request.url().includes(PEOPLE) && request.url().endsWith('_mdf'))
    await button('确认').click()
    // The request may name one image list only, such as `socialSecImgList` for social security. A
    // second list in it could overwrite papers that this dialog didn't change.
    expect((await sent).postData()!.match(/\w+ImgList/g)).toHaveLength(1)
    await added.getByRole('button', { name: papers, exact: true }).waitFor()
  }

  // Since the list was loaded, a colleague has changed the papers.
  await answerNext(client, `${PEOPLE}/do_user_getdtl`, { data: { projectUserInf: { socialSecImgList: [{ fileId: 1, fileName: 'colleague.jpg' }] } } })
  await added.getByRole('button', { name: '社保资料', exact: true }).click()
  await dialog.getByText('colleague.jpg').waitFor()
  // The removal stays unsaved: Escape asks first, and confirming discards it.
  await dialog.getByTitle('删除').click()
  await page.keyboard.press('Escape')
  await button('确认关闭').click()
  await dialog.first().waitFor({ state: 'hidden' })
})

it('keeps each page of a contract once and in order, also if some are uploaded only later', async () => {
  const scan = await openFolder()
  // Windows hands over dragged files beginning with the one under the mouse, and saves pictures from web pages as ".jfif".
  const pages = await Promise.all([6, 1, 2, 3, 4, 5].map(page => scan(`${page}.${page === 5 ? 'jfif' : 'jpg'}`, page === 4 ? 4_000_000 : page)))
  // Skips the two licence pictures from the first test, so what remains are the pages of this one.
  const names = async () => (await dialog.locator('.lh-upload li').allInnerTexts()).slice(2).join(' ')
  await rows.filter({ hasText: '沈听澜' }).getByRole('button', { name: '劳动合同', exact: true }).click()
  await dialog.getByText('licence(2).jpg').waitFor()

  // Of six pages, 4.jpg is refused for its size and two uploads are aborted, which leaves three
  // names, whichever two are lost.
  await page.route('**/contract/upload', route => route.abort(), { times: 2 })
  const refused = page.getByText('「4.jpg」未上传：上传的文件大小不能超过 3 M!').waitFor()
  await Promise.all([refused, drop(dialog.locator('.drop-area'), pages)])
  // All pages are sent at the same time, so any two may be the lost ones.
  await expect.poll(names).toMatch(/^\S+ \S+ \S+$/)
  await dialog.locator('.lh-upload > .el-loading-mask').waitFor({ state: 'hidden' })
  // Puts a small file in the place of the one that was too large, so the second drop can bring
  // page 4.
  await scan('4.jpg', 40)
  // The pages now come as 3, 4, 5, 6, 1, 2. Those already uploaded must not appear twice, the
  // missing ones must fill their gaps, and "5.jfif" is listed as "5.jpg".
  await drop(dialog.locator('.drop-area'), [...pages.slice(3), ...pages.slice(0, 3)])
  await expect.poll(names).toBe('1.jpg 2.jpg 3.jpg 4.jpg 5.jpg 6.jpg')
  await button('取消').click()
})

it('shows the specialties of a certificate by name even before their list has loaded', async () => {
  const certificate = rows.getByRole('button', { name: '注册执业证书', exact: true }).first()
  const release = await holdNext(client, '/lh-bidctr/pws/dict/query/person_ctf_level_do_query')
  await certificate.click()
  // The list of specialties is still held back here, so a tag that depended on it would have no
  // name to match.
  await expect.poll(() => dialog.locator('.el-form-item', { hasText: '证书专业' }).locator('.el-tag').first().innerText()).toMatch(/工程/)
  await release()
  await button('取消').click()
})

it('choosing another kind of people ends a search by name, but keeps a name that wasn\'t searched for yet', async () => {
  await go(page, '/workbench/enterprise-info?type=projectPersonnel')
  await rows.first().waitFor()
  const name = page.getByPlaceholder('请输入姓名').filter({ visible: true })
  await name.fill('顾长风')
  await name.press('Enter')
  await expect.poll(() => rows.count()).toBe(1)
  await page.getByRole('tab', { name: '注册类人员' }).click()
  // The row count is awaited before the field is read, because the field could still have its
  // former text right after the click.
  await expect.poll(() => rows.count()).toBeGreaterThan(1)
  expect(await name.inputValue()).toBe('')

  // Without Enter this name is no search yet. The new tab must show its people unfiltered and
  // leave the text in the field.
  await name.fill('还没查')
  await page.getByRole('tab', { name: '岗位类人员' }).click()
  await expect.poll(() => rows.filter({ hasText: '顾长风' }).count()).toBe(0)
  expect(await name.inputValue()).toBe('还没查')
})

it('shows a person\'s corrected name at once in the list of former projects', async () => {
  const records = (type: string) => go(page, `/workbench/enterprise-info?type=${type}`)
  await records('achievement')
  // A locator is resolved anew at each use, so after the return to this list it reads the cell as
  // it is then.
  const manager = rows.first().locator('td').nth(6)
  const name = (await manager.textContent())!.trim()
  await records('projectPersonnel')
  const search = page.getByPlaceholder('请输入姓名').filter({ visible: true })
  // Searches among all people, since the manager's kind isn't known here.
  await page.getByRole('tab', { name: '全部人员' }).click()
  await search.fill(name)
  await search.press('Enter')
  await rows.filter({ hasText: name }).getByRole('button', { name: '编辑' }).click()
  // Waits until the form has its data; a name typed earlier could be overwritten when they arrive.
  await expect.poll(() => field('姓名').inputValue()).toBe(name)
  await field('姓名').fill(`${name}改`)
  await button('确定').click()
  await page.getByText('保存成功').waitFor()
  await records('achievement')
  await expect.poll(() => manager.innerText()).toBe(`${name}改`)
})
