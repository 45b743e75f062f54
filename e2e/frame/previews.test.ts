import { expect, it } from 'vitest'
import { mainCompany } from '@/service/samples/people'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'creator' }))
const { page } = client

const tab = (name: string) => page.locator('.tags-view').getByRole('tab', { name })
const passed = (text: string) => encodeURIComponent(encodeURIComponent(text))

it('shows one web page after the other in the same tab', async () => {
  const open = (url: string, title: string) => go(page, `/web-view?url=${passed(url)}&title=${passed(title)}`)
  const frame = page.locator('iframe')
  await open(`${client.server.address}/site/?a=1&b=2`, '公告/100%')
  await tab('公告/100%').waitFor()
  expect(await frame.getAttribute('src')).toBe(`${client.server.address}/site/?a=1&b=2`)
  expect(await frame.getAttribute('sandbox')).toContain('allow-scripts')

  await open('files.example.cn/notice.PDF', '招标文件')
  await tab('招标文件').waitFor()
  expect(await tab('公告').count()).toBe(0)
  expect(await frame.getAttribute('src')).toBe('https://files.example.cn/notice.PDF')
  expect(await frame.getAttribute('sandbox')).toBeNull()

  await open('javascript:alert(1)', '无效')
  await page.getByText('网页地址无效').waitFor()
  expect(await frame.count()).toBe(0)
})

it('shows a PDF file without a tool bar', async () => {
  await go(page, `/pdf?url=${passed('http://127.0.0.1:8170/files/1?k=a.pdf')}&title=${passed('招标文件.pdf')}`)
  await tab('招标文件.pdf').waitFor()
  expect(await page.locator('.pdf iframe').getAttribute('src')).toBe('http://127.0.0.1:8170/files/1?k=a.pdf#toolbar=0')
})

it('opens the files of a project, each with its own document', async () => {
  const { store, files } = client.server.service
  const { entId } = mainCompany(client.server.service)
  const documents = store.projects.filter(project => project.entId === entId)
    .flatMap(project => Object.values(project.attachments).flat())
    .map(fileId => files.show(fileId))
    .filter(({ fileName }) => fileName.endsWith('.docx'))
  const [first, second] = documents
  for (const { fileId, fileName } of [first, second]) {
    await go(page, `/workbench/page/preview-files?projName=${encodeURIComponent(fileName)}&type=${fileId}`)
    await page.getByRole('heading', { name: fileName }).waitFor()
    await page.locator('#tenderDocuments .editor b').getByText(fileName).waitFor()
  }
  await tab('预览').waitFor()
  await go(page, '/desktop')
  await tab('预览').click()
  await page.locator('#tenderDocuments .editor b').getByText(second.fileName).waitFor()
})

it('leads back from an address that leads nowhere', async () => {
  await page.evaluate('location.hash = "/nowhere"')
  await page.getByRole('heading', { name: '404' }).waitFor()
  await page.getByRole('button', { name: '返回' }).click()
  await page.waitForURL(/#\/workbench\/page\/preview-files/)
})
