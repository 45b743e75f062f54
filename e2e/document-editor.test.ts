import { expect, it } from 'vitest'
import { readDocx } from '@/service/documents/docx'
import { openEditor } from '@/service/documents/editor/sessions'
import { splitsOf } from '@/service/documents/splits'
import { sampleViewer } from '@/service/samples/people'
import { forFile, openClient } from './support/client'

const client = await forFile(openClient())

it('saves what is typed, also right before it closes, and shows earlier versions', async () => {
  const { page, server: { service } } = client
  const viewer = sampleViewer(service, 'alone')
  const project = service.store.projects.find(each => each.userId === viewer.userId && each.state === 'running')!
  const split = () => splitsOf(service, project.instId)[0]

  /** As the client does it: the script once, then an editor in an element of the page. */
  async function open(writing: boolean) {
    const { docserviceApiUrl, model, fileHistory } = service.transaction(() =>
      openEditor({ ...service, viewer }, split().docFileId, split(), writing))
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
  const close = () => page.evaluate('closeEditor()')

  await open(true)
  await page.getByRole('textbox').click()
  await page.keyboard.press('Control+End')
  await page.keyboard.type('补充说明')
  await page.keyboard.press('Enter')
  await page.getByText('已保存').waitFor()
  await page.keyboard.type('第二段')
  await close()

  await open(false)
  await page.getByText('第二段').waitFor()
  expect(await page.getByRole('textbox').count()).toBe(0)
  expect(readDocx(await service.files.read(split().docFileId))?.slice(-2)).toEqual([expect.stringMatching(/补充说明$/), '第二段'])

  await page.getByRole('button', { name: '历史版本' }).click()
  await page.getByRole('button', { name: /版本 1/ }).click()
  await page.getByText('致：{{ownerName}}').last().waitFor()
  expect(await page.getByText('第二段').isVisible()).toBe(false)
})
