/*
 * Finishes two bids in the browser and reads the text of the joined documents. One starts without
 * fill data, gets records from the pickers, is filled and then corrected by hand; the other
 * already has data and is finished without being filled. They are separate projects because
 * finishing moves a bid on to the review step.
 */
import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { textOfFile, write } from '../support/documents'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

const { page, server: { service } } = await forFile(openClient({ as: 'creator', settings: { joiningTime: 0 } }))
const dataOf = ({ instId }: { instId: number }) => service.store.bidDocuments.get(instId)?.fill
const tasks = tasksOf(service, 'creator', 50)
const { instId } = tasks.find(project => !dataOf(project))!
const withData = tasks.find(dataOf)!

const button = (name: string) => page.getByRole('button', { name, exact: true })
const dialog = page.getByRole('dialog')

/** Picks the first record that the picker offers, and tells its name. */
async function pick(add: string, column: number): Promise<string> {
  // The double click must open one picker, not two: the strict wait for the dialog at the end
  // fails if several match.
  await button(add).first().dblclick()
  const row = dialog.locator('tbody tr').first()
  await row.locator('.el-checkbox').click()
  const name = (await row.locator('td').nth(column).textContent())!.trim()
  await dialog.getByRole('button', { name: '选择', exact: true }).click()
  await dialog.waitFor({ state: 'hidden' })
  return name
}

/** Finishes the bid, and tells the text of its joined document. */
async function finish(instId: number): Promise<string> {
  await button('完成编辑标书').click()
  await button('确定').click()
  await page.getByText('投标项目已进入标书审核环节').waitFor()
  await button('返回工作台').click()
  await button('完成编辑标书').waitFor({ state: 'hidden' })
  // The file is the first attachment kept under step 50, read after the page has announced the
  // review step.
  return textOfFile(service, service.store.projects.get(instId)!.attachments[50]![0])
}

it('the finished bid has all records that were chosen for it, and what was corrected by hand', async () => {
  await go(page, `/workbench/page/edit-bidding-documents-page?instId=${instId}&type=edit&pageCode=50`)
  await button('管理填充信息').click()
  // The awaits in this array run one after the other, so a picker has closed before the next
  // opens. The name is in the fourth column for certificates and in the third for the others.
  const picked = [await pick('添加成员', 2), await pick('添加业绩', 2), await pick('添加证书', 3), await pick('添加资料', 2)]

  await button('开始填充').click()
  await dialog.getByRole('button', { name: '开始填充' }).click()
  await button('确定').click()
  await button('继续编辑标书').click()

  await button('编辑').click()
  // Written after the filling, so the finished text must contain both the filled records and this
  // correction.
  await write(page, '手工更正')
  await button('保存').click()
  const text = await finish(instId)
  for (const part of ['手工更正', ...picked]) expect(text).toContain(part)
})

it('a finished bid has no placeholders left, even if its data were saved but never filled in', async () => {
  await go(page, `/workbench/page/edit-bidding-documents-page?instId=${withData.instId}&type=edit&pageCode=50`)
  const text = await finish(withData.instId)
  expect(text).toContain(`致：${withData.ownerName}`)
  expect(text).toContain(`日期：${dataOf(withData)!.docTime.slice(0, 10)}`)
  // One brace left anywhere in the joined text fails the test.
  expect(text).not.toMatch(/[{}]/)
})
