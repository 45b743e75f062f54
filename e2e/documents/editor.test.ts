/*
 * Drives the editing page for bidding documents in a real browser and compares what it shows with
 * what the service has stored. One client, one page and two projects at step 50 serve all tests,
 * which run in order and build on each other: text typed, imported or deleted by one is still
 * there for the next, and the last test looks for some of it in the joined bid. Changes made by
 * others are played by writing straight to the store, and slow or refused answers by holding or
 * replacing the answer to a single path. Most tests begin by loading the page anew, so that no
 * state of the client is left over.
 */
import { expect, it } from 'vitest'
import { writeDocx } from '@/service/documents/docx'
import { splitsOf } from '@/service/documents/splits'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openClient } from '../support/client'
import { textOfFile, write } from '../support/documents'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'
import { file, openFolder } from '../support/uploads'

const STEP = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build'
const OPEN = `${STEP}/doc_split_onlyoffice_edit`
const IMPORT = `${STEP}/doc_split_file_change`
const DATA = `${STEP}/doc_data_get`
const FILL = `${STEP}/do_all_split_doc_fill_by_tplt`
const FINISH = `${STEP}/doc_build_finish`
const INTERRUPT = `${STEP}/doc_build_finish_interrupt_apply`

const client = await forFile(openClient({ as: 'creator', settings: { joiningTime: 0 } }))
const { page, server: { service } } = client
const [first, second] = tasksOf(service, 'creator', 50)

/**
 * The name must match exactly, since “编辑” is also a part of “完成编辑标书” and “继续编辑标书”.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true })
/**
 * Several messages can show the same text at once, and waiting on more than one match would throw,
 * hence the first.
 */
const toast = (text: string) => page.locator('.el-message').filter({ hasText: text }).first().waitFor()
const entry = (place: number) => page.locator('.outline li').nth(place)
const choose = async (place: number, action: string) => {
  await entry(place).hover()
  await entry(place).getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: action }).click()
}
/**
 * The type is “edit” for writing or “watch” for viewing only. The page code is the same 50 by
 * which the tasks were picked above.
 */
const address = ({ instId }: { instId: number }, type = 'edit') => `/workbench/page/edit-bidding-documents-page?instId=${instId}&type=${type}&pageCode=50`

const type = (text: string) => write(page, text)
/**
 * Looks the file up at each call, so it follows a document whose file has been replaced since.
 */
const textOf = (place: number) => textOfFile(service, splitsOf(service, first.instId)[place].docFileId)

/** Loads the page anew, as after a start of the client. */
async function open(type = 'edit') {
  // The route stands behind the #, so going there directly would change only the hash and keep the
  // running client. The blank page in between forces a real load, and the full address has to be
  // worked out before it, while the page still has its own URL.
  const { href } = new URL(`#${address(first, type)}`, page.url())
  await page.goto('about:blank')
  await page.goto(href)
  // Text matches by substring, so this waits for any save time that begins with 20, which means
  // that the project's data has arrived.
  await page.getByText('最近保存：20').waitFor()
}

it('saves all that was typed right before a change of document, tab, mode or project', async () => {
  await open()
  await button('编辑').click()
  await type('换文档')
  await entry(1).click()
  // This sentence belongs to the second document. Typing before it appears could go to the former
  // one.
  await page.getByText('不修改、不撤销投标文件').waitFor()
  await type('换标签')
  await go(page, '/desktop')
  await go(page, address(first))
  // The second document is still the chosen one after the visit to the other page, so “换项目” lands
  // behind “换标签” in the same text.
  await page.getByText('换标签').waitFor()
  await type('换项目')
  await go(page, address(second))
  await button('编辑').waitFor()
  await go(page, address(first))
  // After a change of project the first document is shown again, and typing goes on without a new
  // click on “编辑”. Its text thus becomes “换文档换模式”.
  await page.getByText('换文档').waitFor()
  await type('换模式')
  await button('保存').click()
  await toast('保存成功')
  await page.getByText('换文档换模式').waitFor()
  await expect.poll(() => textOf(1)).toContain('换标签换项目')
  await page.getByText(`最近保存：${splitsOf(service, first.instId)[0].updateTime}`).waitFor()
})

it('takes no typing while another document is being opened, and goes back to the former one if that fails', async () => {
  await open()
  await button('编辑').click()
  await type('之前')
  // The answer stays back until release is called, which keeps the page between two documents for
  // as long as the test needs.
  const release = await holdNext(client, OPEN)
  await entry(1).click()
  // The list marks the new entry before its document has arrived. Only from then on do the next
  // keys fall into the gap.
  await expect.poll(() => entry(1).getAttribute('class')).toContain('on')
  await page.keyboard.type('之间')
  await release()
  await page.getByText('不修改、不撤销投标文件').waitFor()
  // The end of the text is matched, so “之间” would be noticed if it had been added to the former
  // document.
  expect(await textOf(0)).toMatch(/之前$/)
  await answerNext(client, OPEN, { code: 2001, message: '暂时打不开' })
  await entry(2).click()
  await toast('暂时打不开')
  // Entry 2 was clicked, but its opening was refused, so the mark has to return to entry 1.
  await expect.poll(() => entry(1).getAttribute('class')).toContain('on')
  await page.getByText('不修改、不撤销投标文件').waitFor()
})

it('an imported file replaces only the document from whose menu it was imported', async () => {
  await open()
  await button('编辑').click()
  await type('不会丢失')
  const before = await textOf(3)
  const submit = button('确定提交')
  // Aborts only the POST requests to these paths and lets the others through, so that typed text
  // stays unsaved while documents can still be read.
  const cutSaving = () => client.context.route('**/office/documents/**', route => route.request().method() === 'POST' ? route.abort() : route.continue())
  // With routes set, the test's driver would read the whole upload, too: half a minute for this file on a busy machine.
  await client.context.unrouteAll()
  const large = await (await openFolder())('资格审查资料.docx', 21 * 1024 ** 2)
  // The first round has the import of a large file refused. The second lets a small one succeed
  // while the open document holds text that could not be saved.
  for (const code of [2001, undefined]) {
    if (code) await answerNext(client, IMPORT, { code, message: '暂时不能导入' })
    else await cutSaving().then(() => type('还没有保存'))
    await choose(2, '导入文档')
    await button('确定').click()
    // Without a chosen file there is nothing to submit.
    expect(await submit.isDisabled()).toBe(true)
    await page.getByRole('dialog').locator('input[type=file]').setInputFiles(code ? large : file('资格审查资料.docx', writeDocx(['导入的内容'])))
    await client.context.unrouteAll()
    await submit.click()
    await toast(code ? '暂时不能导入' : '导入成功')
    if (code) await page.getByText('特此证明').waitFor()
  }
  await page.getByText('导入的内容').waitFor()
  await page.getByText(`最近保存：${splitsOf(service, first.instId)[2].updateTime}`).waitFor()
  // “还没有保存” may turn up in none of the three: the first must still end as typed, the third must
  // hold the imported text alone, and the fourth must equal its earlier copy.
  expect([await textOf(0), await textOf(2), await textOf(3)]).toEqual([expect.stringMatching(/不会丢失$/), '导入的内容', before])
})

it('removes a document from the list that a colleague has already deleted', async () => {
  const { id, docBsiName } = splitsOf(service, first.instId).at(-1)!
  const last = page.locator('.outline li', { hasText: docBsiName })
  await last.waitFor()
  // Deletes behind the page's back, so its list still shows the entry.
  service.transaction(() => service.store.splitDocuments.remove(id))
  // The store now has one document fewer than the list, so its length is the place of the stale
  // entry: with five listed and four stored, that is place 4.
  await choose(splitsOf(service, first.instId).length, '标记为已完成')
  await last.waitFor({ state: 'detached' })
})

it('locks the documents while they are being filled, even after the dialog is closed, and then shows them filled', async () => {
  const shown = page.locator('#EditBiddingDocumentsPage .docx-page').first()
  await go(page, address(second))
  await shown.waitFor()

  const releaseData = await holdNext(client, DATA)
  // Has to listen before the answer is released, or the response could pass unnoticed.
  const answered = page.waitForResponse(`**${DATA}`)
  await button('一键填充标书').click()
  await button('编辑').click()
  await button('保存').waitFor()
  await releaseData()
  await answered
  // The data arrived only after editing had begun. This click succeeds only if nothing that came
  // with the late answer covers the button.
  await button('保存').click()

  const release = await holdNext(client, FILL)
  await button('一键填充标书').click()
  await button('开始填充').click()
  await button('确定').click()
  await page.getByRole('dialog').getByText('正在为您填充投标文件，请稍后').waitFor()
  await page.getByRole('dialog').getByRole('button', { name: '关闭' }).click()
  await page.locator('.editor').getByText('正在为您填充投标文件，请稍后').waitFor()
  // Leaving and coming back must not lift the lock, as the filling is still held.
  await go(page, '/desktop')
  await go(page, address(second))
  for (const name of ['编辑', '更换模板', '管理填充信息', '一键填充标书', '完成编辑标书']) expect(await button(name).isDisabled()).toBe(true)
  expect(await shown.count()).toBe(0)
  await release()
  await shown.waitFor()
  expect(await button('编辑').isEnabled()).toBe(true)
})

it('stops editing when the last document is deleted, so that another template can be chosen', async () => {
  const [last] = splitsOf(service, second.instId)
  // Leaves the second project a single document, so that the deletion below removes its last one.
  service.transaction(() => service.store.splitDocuments.removeWhere(({ instId, id }) => instId === second.instId && id !== last.id))
  await open()
  await go(page, address(second))
  await button('编辑').click()
  await choose(0, '删除')
  // Waiting alone would be content with a visible button, so the enabled state is made part of the
  // locator.
  await button('更换模板').and(page.locator(':enabled')).waitFor()
})

it('keeps an unsent comment while the project is opened only for viewing, and asks before it is lost', async () => {
  await open()
  await button('项目动态').click()
  const comment = page.getByPlaceholder('请输入留言')
  await comment.fill('封面还缺公章')
  await go(page, address(first, 'watch'))
  await comment.waitFor({ state: 'hidden' })
  await go(page, address(first))
  // Each of these ways would close the comment. Cancelling the question must leave its text
  // untouched every time.
  for (const way of [page.locator('aside').getByTitle('关闭', { exact: true }), button('完成编辑标书'), button('管理填充信息')]) {
    await way.click()
    await page.getByText('当前有正在编辑的内容').waitFor()
    await button('取消').click()
    expect(await comment.inputValue()).toBe('封面还缺公章')
  }
  // The comment stays, too, when the project has gone on to its next step meanwhile.
  const standAt = (step: 50 | 60) => service.transaction(() => service.store.projects.patch(first.instId, { step }))
  standAt(60)
  await button('编辑').click()
  await toast('不能再编辑标书')
  expect(await comment.isVisible()).toBe(true)
  // Back to step 50, since the actions below and the later tests need a project that can be
  // edited.
  standAt(50)
  await button('管理填充信息').click()
  await button('确认关闭').click()
  await button('跳过填充').click()
  // This time the loss was confirmed, so the field is empty, and closing it below raises no
  // question.
  await expect.poll(() => comment.inputValue()).toBe('')
  await page.locator('aside').getByTitle('关闭', { exact: true }).click()
  await comment.waitFor({ state: 'detached' })
})

it('keeps unsaved choices for the filling while the project is opened only for viewing', async () => {
  await open()
  await button('管理填充信息').click()
  const deposit = page.getByRole('radio', { name: '投标保证金' })
  await deposit.locator('..').click()
  await go(page, address(first, 'watch'))
  await deposit.waitFor({ state: 'hidden' })
  await entry(0).hover()
  await entry(0).getByRole('button', { name: '更多' }).click()
  // In viewing mode the menu offers the export and nothing that would change the document.
  await expect.poll(() => page.getByRole('menuitem').allInnerTexts()).toEqual(['导出文档'])
  expect(await button('更换模板').count()).toBe(0)
  await page.keyboard.press('Escape')
  await go(page, address(first))
  await expect.poll(() => deposit.isChecked()).toBe(true)
  await button('跳过填充').click()
  await button('确认关闭').click()
  await button('管理填充信息').waitFor()
})

it('calls a bid finished only if finishing it was neither refused nor cancelled', async () => {
  await open()
  const joining = page.getByText('正在为您整合一份完整标书，请稍后')
  const result = page.getByText('投标项目已进入标书审核环节')
  // Returns while the joining is still announced, so a caller that wants to act during it must
  // hold the answer first.
  const finish = async () => {
    await button('完成编辑标书').click()
    await page.getByText('还有文件是“未完成”的状态，确认已完成编辑吗？').waitFor()
    await button('确定').click()
    await joining.waitFor()
  }
  for (const code of [1001, 2001]) {
    const refuse = await holdNext(client, FINISH, { code, message: '暂时不能整合' })
    await finish()
    await refuse()
    await joining.waitFor({ state: 'hidden' })
  }

  // The cancelled attempt answers first, like a success.
  const releaseCancel = await holdNext(client, INTERRUPT)
  const releaseFinish = await holdNext(client, FINISH, { code: 0 })
  await finish()
  await page.getByRole('dialog').filter({ has: joining }).getByRole('button', { name: '取消' }).click()
  // The order matters: the finishing reports success before the cancelling is answered, and the
  // page must still not show the result.
  await releaseFinish()
  await releaseCancel()
  await toast('终止成功')
  await joining.waitFor({ state: 'hidden' })
  expect(await result.count()).toBe(0)

  await finish()
  await result.waitFor()
  const [whole] = service.store.projects.get(first.instId)!.attachments[50]!
  // The s flag lets the dots run across line breaks. The pattern also proves the order: text of
  // the first, second and third document, as the earlier tests left them.
  expect(await textOfFile(service, whole)).toMatch(/换模式.*换项目.*导入的内容/s)
})
