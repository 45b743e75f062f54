/*
 * Edits one bid document in the browser and checks what happens when a save can't succeed: no
 * network, a file replaced meanwhile, a second page that saved first, or a project that has moved
 * on. The tests change the page through its buttons and the store through `service`, then compare
 * the screen with the stored text. They share one page and one project, and the last test
 * continues in the editor and with the text that the third one left behind.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { splitsOf } from '@/service/documents/splits'
import { answerNext } from '../support/answers'
import { forFile, openBeside, openClient } from '../support/client'
import { sheetOf, textOfFile, write } from '../support/documents'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'creator', settings: { joiningTime: 0 } }))
const { page, context, server: { service } } = client
const [{ instId }] = tasksOf(service, 'creator', 50)
const address = `/workbench/page/edit-bidding-documents-page?instId=${instId}&type=edit&pageCode=50`
/**
 * Looks up the split's file id at each call, because the split can be pointed to another file
 * while a test runs.
 */
const text = () => textOfFile(service, splitsOf(service, instId)[0].docFileId)
const tab = page.locator('[id="tab-/workbench/page/edit-bidding-documents-page"]')

/** Finds refused text in the version before the current one. */
async function findInHistory(page: Page, text: string) {
  await page.getByRole('button', { name: '历史版本', exact: true }).click()
  await page.getByRole('button', { name: /^版本/ }).nth(1).click()
  await page.getByText(text).waitFor()
}

it('keeps trying to save what was written, and asks before the client is closed until that has succeeded', async () => {
  await go(page, address)
  await page.getByRole('button', { name: '编辑', exact: true }).click()
  await page.getByText('本次编辑将会实时保存').waitFor()
  const saves = /\/office\/documents\//
  // Aborts the saving POSTs alone; requests with other methods under the same path go through.
  await context.route(saves, route => route.request().method() === 'POST' ? route.abort() : route.continue())
  await write(page, '没有网络')
  for (const name of ['保存', '返回']) {
    await page.getByRole('button', { name, exact: true }).click()
    await page.locator('.el-message').getByText('保存失败：网络异常').first().waitFor()
  }
  // Closing the tab must not drop the unsaved text: the reload button still asks for confirmation
  // afterwards, although the editor is gone.
  await tab.press('Delete')
  await tab.waitFor({ state: 'detached' })
  await page.getByTitle('刷新').click()
  await page.getByText('当前有正在编辑的内容').waitFor()
  await page.getByRole('button', { name: '取消', exact: true }).click()
  expect(await text()).not.toContain('没有网络')
  await context.unroute(saves)
  // Nobody presses a button after the network is back, so the text can reach the store only by a
  // retry that outlived the closed tab.
  await expect.poll(text).toContain('没有网络')
})

it('goes on reading if "保存" is pressed while a document whose text was refused is being opened again', async () => {
  await go(page, address)
  await sheetOf(page).waitFor()
  const [{ id, docFileId }] = splitsOf(service, instId)
  // Gives the split a copy under a new file id. The page still edits the former file, so its next
  // save is refused and the button for reopening appears.
  service.transaction(() => service.store.splitDocuments.patch(id, { docFileId: service.files.copy(docFileId, {}).fileId }))
  await write(page, '被拒的')
  const reopen = page.getByRole('button', { name: '重新打开' })
  await reopen.waitFor()
  const opening = '/lh-bidctr/uws/proj_bid_flow/inst_mgr/doc_build/doc_split_onlyoffice_edit'
  await answerNext(client, opening, { hold: 1000 })
  // Holds the `left=` request until the opening request has gone out, so that "保存" is pressed
  // while both are under way. `waitForRequest` sees later requests only, so the opening must not
  // be sent before `left=`.
  await page.route(/left=/, async (route) => {
    await page.waitForRequest(request => request.url().includes(opening))
    await route.continue()
  }, { times: 1 })
  await reopen.click()
  await page.getByRole('button', { name: '保存', exact: true }).click()
  await page.getByRole('button', { name: '编辑', exact: true }).waitFor()
})

it('keeps the user\'s text on the screen when the document was changed on another device, and lets them open the newer one', async () => {
  const other = await openBeside(client, 'creator')
  // Both pages must be editing before either writes. Otherwise the second would load the text of
  // the first, and there would be no conflict.
  for (const each of [page, other]) {
    await go(each, address)
    await each.getByRole('button', { name: '编辑', exact: true }).click()
    await each.getByText('本次编辑将会实时保存').waitFor()
    await each.getByRole('textbox', { name: '文档内容' }).waitFor()
  }
  await write(page, '这里的')
  // Once this save is done, the other page holds an outdated document, which decides whose text is
  // refused.
  await page.getByText('已保存').waitFor()
  await write(other, '那里的')
  await other.getByRole('alert').getByText('文档已在别处修改，请重新打开。您刚才写的内容会保留在「历史版本」中').waitFor()
  await other.getByText('那里的').waitFor()
  await other.getByRole('button', { name: '重新打开' }).click()
  await other.getByText('这里的').waitFor()
  expect(await text()).toMatch(/这里的$/)
  await findInHistory(other, '那里的')
})

it('no longer lets a document be edited after its project has gone on to the next step', async () => {
  // The page is still editing from the test before, so the project moves from step 50 to 60 under
  // an open editor.
  service.transaction(() => service.store.projects.patch(instId, { step: 60 }))
  await write(page, '太迟')
  await page.getByRole('alert').getByText('该文档已不能编辑，请重新打开查看').waitFor()
  await page.getByRole('button', { name: '重新打开' }).click()
  const edit = page.getByRole('button', { name: '编辑', exact: true })
  await edit.waitFor()
  await page.getByText('这里的').waitFor()
  expect(await sheetOf(page).getAttribute('contenteditable')).not.toBe('true')
  await findInHistory(page, '太迟')

  // Reopening still offers the edit button; pressing it brings the refusal, and then the button
  // goes away.
  await edit.click()
  await page.getByText('项目已进入「标书审核」环节，不能再编辑标书').waitFor()
  await edit.waitFor({ state: 'detached' })
})
