import { expect, it } from 'vitest'
import { openEditor } from '@/service/documents/editor/sessions'
import { splitsOf } from '@/service/documents/splits'
import { sampleUser } from '@/service/samples/people'
import { forFile, openClient } from './support/client'
import { sheetOf, textOfFile, write } from './support/documents'

const client = await forFile(openClient({ as: 'alone' }))
const { page, server: { service } } = client
const { userId } = sampleUser(service, 'alone')
const viewer = service.store.tokens.find(token => token.userId === userId)!
const project = service.store.projects.find(each => each.userId === userId && each.state === 'running')!
const split = () => splitsOf(service, project.instId)[0]

/** As the client does it: the script once, then an editor in an element of the page. */
async function open(writing: boolean, fileId?: number) {
  const { docserviceApiUrl, model, fileHistory } = service.transaction(() =>
    fileId ? openEditor({ ...service, viewer }, fileId) : openEditor({ ...service, viewer }, split().docFileId, split(), writing))
  await page.evaluate(async ({ address, model, history, versions }) => {
    if (!('DocsAPI' in globalThis)) {
      document.body.innerHTML = '<div id="editor" style="height: 800px"></div>'
      await new Promise((loaded) => {
        document.head.append(Object.assign(document.createElement('script'), { src: address, onload: loaded }))
      })
    }
    interface Editor { destroyEditor: () => void, refreshHistory: (history: unknown) => void, setHistoryData: (version: unknown) => void }
    const { DocsAPI } = globalThis as unknown as { DocsAPI: { DocEditor: (id: string, configuration: object) => Editor } }
    const editor = DocsAPI.DocEditor('editor', {
      events: {
        onRequestHistory: () => editor.refreshHistory(history),
        onRequestHistoryData: ({ data }: { data: number }) => editor.setHistoryData(versions[data - 1]),
      },
      ...model,
    })
    Object.assign(globalThis, { closeEditor: editor.destroyEditor })
  }, { address: docserviceApiUrl, model, history: JSON.parse(fileHistory[0]), versions: JSON.parse(fileHistory[1]) })
}
const close = () => page.evaluate('void closeEditor()')

it('saves what is typed, also right before it closes, and shows earlier versions', async () => {
  await open(true)
  await write(page, '补充说明')
  await page.keyboard.press('Enter')
  await page.getByText('已保存').waitFor()
  await page.keyboard.type('第二段')
  await close()

  await open(false)
  await page.getByText('第二段').waitFor()
  await page.keyboard.type('改')
  expect(await sheetOf(page).getAttribute('contenteditable')).not.toBe('true')
  expect(await textOfFile(service, split().docFileId)).toMatch(/补充说明\n第二段$/)

  await page.getByRole('button', { name: '历史版本' }).click()
  await page.getByRole('button', { name: /版本 1/ }).click()
  await page.getByText('投 标 文 件').last().waitFor()
  await expect.poll(() => page.getByText('第二段').isVisible()).toBe(false)
  await close()
})

it('offers a file of another type for download', async () => {
  const { fileId } = service.transaction(() => service.files.add(Buffer.from('%PDF-1.7'), '预算.pdf', { userId }))
  await open(false, fileId)
  await page.getByText('「预算.pdf」不是 Word 文档（.docx），请下载后查看').waitFor()
  expect(await page.getByRole('link', { name: '下载文件' }).getAttribute('href')).toContain(`/files/${fileId}?`)
})
