/*
 * Scrolls a long document, leaves it or loads it anew, and expects the same offset afterwards. The
 * setup stores 400 equal paragraphs as one file and assigns it to the project's first split, so
 * the preview and the bid page open the same file. The rounds run in order on one page, because a
 * later one builds on the offset left before; the check with another user comes last.
 */
import { expect, it } from 'vitest'
import { writeDocx } from '@/service/documents/docx'
import { splitsOf } from '@/service/documents/splits'
import { sampleUser } from '@/service/samples/people'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go, signIn } from '../support/sign-in'

const { page, server: { service } } = await forFile(openClient({ as: 'creator' }))
const [project] = tasksOf(service, 'creator', 50)
const { userId } = sampleUser(service, 'creator')
const lines = Array<string>(400).fill('投标人应当按照招标文件的要求编制投标文件，并对招标文件提出的实质性要求和条件作出响应。')
const { fileId } = service.transaction(() => {
  const file = service.files.add(writeDocx(lines), '招标文件.docx', { userId, entId: project.entId })
  service.store.splitDocuments.patch(splitsOf(service, project.instId)[0].id, { docFileId: file.fileId })
  return file
})

const preview = `/workbench/page/preview-files?projName=${encodeURIComponent('招标文件')}&type=${fileId}`
const bid = `/workbench/page/edit-bidding-documents-page?instId=${project.instId}&type=edit&pageCode=50`
const sheets = page.locator('.sheets').filter({ visible: true })
const button = (name: string) => page.getByRole('button', { name, exact: true })

const place = () => sheets.evaluate(sheets => sheets.scrollTop)

async function opened() {
  // Text is awaited first because the pending marker is also absent before anything has rendered,
  // so waiting for its removal alone could pass at once.
  await sheets.locator('.layout-run-text').first().waitFor()
  await sheets.locator('[data-docx-layout-pending]').waitFor({ state: 'detached' })
}

async function readOn(distance: number) {
  await opened()
  await sheets.hover()
  // `mouse.wheel` returns without waiting for the scrolling, so the offset is polled until it
  // differs from this one. A distance that can't move the sheets therefore fails.
  const before = await place()
  await page.mouse.wheel(0, distance)
  await expect.poll(place).not.toBe(before)
  return place()
}

it('opens a document where its reader has left it, and at its beginning for another user', async () => {
  const leave = () => go(page, '/workbench/home')
  /** Clicks a button that loads the document anew, and waits until it has come. */
  const reopenBy = async (label: string) => Promise.all([page.waitForResponse('**/office/documents/*'), button(label).click()])
  // Scrolling up by 3000 moves nothing at offset 0, so the third row relies on the preview opening
  // where the second row left it.
  const ways: [address: string, distance: number, ...comeBack: (() => unknown)[]][] = [
    [preview, 9000, leave, () => page.locator('.tags-view').getByRole('tab', { name: '预览' }).click()],
    [preview, 90_000, leave, () => page.goBack()],
    [preview, -3000, () => reopenBy('刷新')],
    [bid, 9000, () => reopenBy('编辑')],
    [bid, 900, () => reopenBy('保存')],
  ]
  for (const [address, distance, ...comeBack] of ways) {
    await go(page, address)
    const left = await readOn(distance)
    for (const step of comeBack) await step()
    await expect.poll(place, { timeout: 20_000 }).toBe(left)
  }

  await leave()
  await page.getByTitle('个人设置').click()
  await button('退出登录').click()
  await button('确定').click()
  await signIn(page, 'administrator', preview)
  await opened()
  expect(await place()).toBe(0)
})
