/*
 * Drives the editing page of the personal edition with two bids of one user, comparing page and
 * store. The tests share one client and run in order, so each leaves the page in a state from
 * which the next can start, mostly by saving and waiting until “编辑” is offered again. The last
 * ones spoil the templates, the folder and finally the documents of the second bid, so a test that
 * needs it whole has to come before them.
 */
import { expect, it } from 'vitest'
import { splitsOf } from '@/service/documents/splits'
import { answerNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { sheetOf, textOfFile, write } from '../support/documents'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'alone' }))
const { page, server: { service } } = client
const own = tasksOf(service, 'alone', 50)
const [one] = own
/**
 * The second bid must lie in another folder than the first. The test data has to contain such a
 * pair, or the tests fail at their first use of it.
 */
const other = own.find(({ folder }) => folder?.folderId !== one.folder?.folderId)!

const button = (name: string) => page.getByRole('button', { name, exact: true })
const address = ({ instId }: typeof one) => `/person-workbench/editBiDocPage?instId=${instId}&type=edit&pageCode=50`
const textOf = ({ instId }: typeof one) => textOfFile(service, splitsOf(service, instId)[0].docFileId)

it('saves what is typed into the right one of two bids, even if answers come late and another tab is opened', async () => {
  // Holds back the answers under this path, so that those for one bid can still be under way when
  // the page already shows the other. The call with times 0 below ends this.
  await answerNext(client, '/lh-bidctr/uws/pe/', { hold: 100, times: 1000 })
  for (const project of [one, other]) {
    // Visits the other bid first and leaves without waiting, so that its late answers compete with
    // those of the bid under test.
    await go(page, address(project === one ? other : one))
    await go(page, address(project))
    await button('编辑').click()
    // Leaves right after the click, before the document can have been opened. On return the page
    // must be in writing mode without a second click.
    await go(page, '/desktop')
    await go(page, address(project))
    await page.getByText('本次编辑将会实时保存').waitFor()
    await write(page, `只属于${project.projName}`)
    await button('保存').click()
    await button('编辑').waitFor()
    expect(await page.getByRole('heading', { level: 1 }).textContent()).toBe(project.projName)
    await page.getByText(`只属于${project.projName}`).waitFor()
  }
  await answerNext(client, '/lh-bidctr/uws/pe/', { times: 0 })
  // The match runs to the end of the line, so the other bid's name behind the right one, or the
  // sentence typed twice, would make the comparison fail.
  for (const project of [one, other]) expect((await textOf(project)).match(/只属于.*/)?.[0]).toBe(`只属于${project.projName}`)
})

it('keeps the title and the line that is being written in sight in a small window', async () => {
  await page.setViewportSize({ width: 1280, height: 720 })
  await go(page, address(one))
  await button('编辑').click()
  const top = async () => (await page.getByRole('heading', { level: 1 }).boundingBox())!.y
  // Waits for the folded state, since the title's place is measured next and serves as the measure
  // for both rounds.
  await button('展开项目详情').waitFor()
  const before = await top()
  const sheet = sheetOf(page)
  // The first round types with the details folded and then unfolds them. The second types with
  // them unfolded and folds them again.
  for (const fold of ['展开项目详情', '收起项目详情']) {
    await sheet.click({ position: { x: 200, y: 100 } })
    await page.keyboard.press('Control+End')
    // Twelve new lines at the end of the document, to push the caret beyond the small window
    // unless the sheet scrolls along.
    await page.keyboard.type('\n末行'.repeat(12))
    const end = async () => {
      const { y, height } = (await page.locator('[data-docx-caret]').boundingBox())!
      return y + height
    }
    // The lower edge of the caret has to stay above the upper edge of the save button.
    await expect.poll(end).toBeLessThan((await button('保存').boundingBox())!.y)
    expect(await top()).toBe(before)
    await button(fold).click()
  }
  await button('保存').click()
  await button('编辑').waitFor()
})

it('keeps a document open for writing while the user visits another page, with all that can be undone', async () => {
  await go(page, address(one))
  await button('编辑').click()
  await page.getByText('本次编辑将会实时保存').waitFor()
  const before = await sheetOf(page).textContent()
  await write(page, '写错了')
  await go(page, '/desktop')
  await go(page, address(one))
  await sheetOf(page).press('Control+Z')
  // One undo must bring back the exact text from before the visit, which needs the history of
  // changes to have survived it.
  await expect.poll(() => sheetOf(page).textContent()).toBe(before)
  await button('保存').click()
  await button('编辑').waitFor()
})

it('asks before the tab is closed only while a document is being written', async () => {
  await go(page, address(one))
  // The id contains slashes, which a # selector would need escaped, so it is matched as an
  // attribute.
  const tab = page.locator('[id="tab-/person-workbench/editBiDocPage"]')
  const question = page.getByText('当前有正在编辑的内容，是否离开当前页面')
  await button('编辑').click()
  await button('保存').waitFor()
  await tab.press('Delete')
  await question.waitFor()
  await button('确认关闭').click()
  await tab.waitFor({ state: 'detached' })
  await question.waitFor({ state: 'hidden' })

  await go(page, address(one))
  // Closing the tab has not ended the writing: the reopened page shows the notice without a click
  // on “编辑”.
  await page.getByText('本次编辑将会实时保存').waitFor()
  await tab.press('Delete')
  await question.waitFor()
  await button('取消').click()
  // Ends the writing, so the next Delete has to close the tab at once. A question would keep the
  // tab attached and let the wait run out.
  await button('返回').click()
  await button('编辑').waitFor()
  await tab.press('Delete')
  await tab.waitFor({ state: 'detached' })
})

it('names the documents that an old template can\'t fill, and reports a failure if it can fill none', async () => {
  const splits = splitsOf(service, other.instId)
  // A few bytes under the name of an old .doc file, which the filling can't use as a template.
  const { fileId } = service.files.add(Buffer.from('d0cf11e0a1b11ae1', 'hex'), '旧模板.doc')
  const fill = async (left: typeof splits) => {
    service.transaction(() => left.forEach(({ id }) => service.store.splitDocuments.patch(id, { templateFileId: fileId })))
    await button('一键填充标书').click()
    await button('开始填充').click()
    await button('确定').click()
  }
  const dialog = page.getByRole('dialog')
  await go(page, address(other))
  // All but the first document get the old template, so one can still be filled and the others are
  // listed by name, in their order.
  await fill(splits.slice(1))
  await dialog.getByText(`以下文档未填充，请在「自定义模板」中换成未加密的 .docx 文件后重新填充：${splits.slice(1).map(({ docBsiName }) => `「${docBsiName}」`).join('、')}`).waitFor()
  await button('继续编辑标书').click()
  // Now the first one gets it too, while the others keep theirs, so nothing is left to fill and
  // the whole filling fails.
  await fill(splits.slice(0, 1))
  await page.getByText(/^填充失败，/).waitFor()
  // Another dialog may still be closing, so the right one is found by its text.
  await dialog.filter({ hasText: '即将为您填充以下' }).getByRole('button', { name: '取消' }).click()
})

it('no longer offers the finished bid on its project’s open page once a document was corrected', async () => {
  const { instId } = one
  const whole = page.locator('aside').getByText(/-投标文件\.docx$/)
  const detail = `/person-workbench/projectDetail?instId=${instId}`
  await go(page, address(one))
  await button('完成编辑标书').click()
  await button('确定').click()
  await button('返回工作台').click()
  await go(page, detail)
  // The finished bid must have been on the page once, or its absence at the end would prove
  // nothing.
  await whole.waitFor()

  await go(page, address(one))
  await button('编辑').click()
  await page.getByText('本次编辑将会实时保存').waitFor()
  await write(page, '更正')
  await button('保存').click()
  await button('编辑').waitFor()
  await go(page, detail)
  await whole.waitFor({ state: 'detached' })
})

it('offers no filling and no other template if the bid\'s data folder was deleted, and no finishing if it has no documents', async () => {
  // Only the link to the folder is taken away. The documents remain, so finishing is still offered
  // below.
  service.transaction(() => service.store.projects.patch(other.instId, { folder: undefined }))
  await go(page, address(other))
  await button('完成编辑标书').click()
  // The question mentions no review, as there is none in the personal edition.
  await page.getByText(/将为您整合一份完整标书。$/).waitFor()
  await button('取消').click()
  for (const name of ['管理填充信息', '一键填充标书', '更换模板']) await expect.poll(() => button(name).isDisabled()).toBe(true)
  service.transaction(() => service.store.splitDocuments.removeWhere(({ instId }) => instId === other.instId))
  // Goes by way of another page, because the address of the bid stays the same and the page has to
  // be entered again to notice the deletion.
  await go(page, '/desktop')
  await go(page, address(other))
  await expect.poll(() => button('完成编辑标书').isDisabled()).toBe(true)
})
