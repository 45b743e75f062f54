/*
 * Opens web pages, PDF files and project documents in the client's tabs and checks what their
 * frames hold. Routes in the browser answer for the web sites, while the project documents come
 * from the service's store. The tests share one page with its tabs and history, so a later one
 * starts from what the earlier ones left open. One test opens a second page beside it, for another
 * user.
 */
import { expect, it } from 'vitest'
import { mainCompany } from '@/service/samples/people'
import { forFile, openBeside, openClient } from '../support/client'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'creator' }))
const { page } = client

const tab = (name: string) => page.locator('.tags-view').getByRole('tab', { name })
/**
 * Encodes twice, as the text is decoded twice before it is shown: 100% becomes 100%25 and then
 * 100%2525. Encoded once, the % in a title would be taken for the start of an escape.
 */
const passed = (text: string) => encodeURIComponent(encodeURIComponent(text))

/** A tender site with a form on it, and a file beside it. */
await client.context.route('https://tenders.example.cn/**', route => route.fulfill({ contentType: 'text/html; charset=utf-8', body: '<input aria-label="报名单位">' }))

it('shows web pages one after the other in the same tab, and keeps what was typed in a page while its user is elsewhere', async () => {
  const open = (url: string, title: string) => go(page, `/web-view?url=${passed(url)}&title=${passed(title)}`)
  const frame = page.locator('iframe')
  // An address without a scheme, with its ending in capitals, must still count as a PDF file. Its
  // frame has no sandbox, in which the browser's PDF viewer wouldn't run; the web page below gets
  // one.
  await open('tenders.example.cn/notice.PDF', '招标文件')
  expect(await frame.getAttribute('sandbox')).toBeNull()

  await open('https://tenders.example.cn/?a=1&b=2', '公告/100%')
  await tab('公告/100%').waitFor()
  expect(await tab('招标文件').count()).toBe(0)
  expect(await frame.getAttribute('src')).toBe('https://tenders.example.cn/?a=1&b=2')
  expect(await frame.getAttribute('sandbox')).toContain('allow-scripts')

  const company = page.frameLocator('iframe').getByLabel('报名单位')
  // These words exist only in the frame's document. They would be lost if the frame were loaded
  // again or taken out of the page during the detour that follows.
  await company.fill('鹿溪建工')
  await go(page, '/workbench/home')
  await frame.waitFor({ state: 'hidden' })
  await go(page, '/workbench')
  await page.evaluate('location.hash = "/nowhere"')
  await page.getByRole('button', { name: '返回' }).click()
  await tab('公告/100%').click()
  expect(await company.inputValue()).toBe('鹿溪建工')
  // The frame has to cover exactly the main area again, in place and size.
  expect(await frame.boundingBox()).toEqual(await page.getByRole('main').boundingBox())

  // An address that is no web address gets a message and no frame at all. The empty title gives
  // way to a default one.
  await open('javascript:alert(1)', '')
  await page.getByText('没有可以打开的网页地址').waitFor()
  await tab('公告地址').waitFor()
  expect(await frame.count()).toBe(0)
})

it('says that a web site can\'t be reached, and loads it by "重新加载"', async () => {
  await go(page, `/workbench/page/external-website-page?bidNoticeSrcUrl=${encodeURIComponent(' away.example.cn')}`)
  await page.getByText('网页打不开').waitFor()
  await client.context.route('https://away.example.cn/**', route => route.fulfill({ contentType: 'text/html; charset=utf-8', body: '招标公告' }))
  await page.getByRole('button', { name: '重新加载' }).click()
  await page.frameLocator('iframe[src^="https://away"]').getByText('招标公告').waitFor()
})

it('shows a web site even if checking it beforehand is refused, and offers the browser for one that may not stand in a frame', async () => {
  // Without these headers a page of another origin couldn't read the answer, nor see the headers
  // that forbid a frame.
  const readable = { 'Access-Control-Allow-Origin': '*', 'Access-Control-Expose-Headers': '*' }
  const pages: Record<string, object> = {
    '/shy': { status: 403, headers: readable },
    '/alone': { headers: { ...readable, 'X-Frame-Options': 'SAMEORIGIN' } },
    '/policy': { headers: { ...readable, 'Content-Security-Policy': 'default-src *; frame-ancestors *' } },
  }
  // The entry for the path is spread last, so it adds to the defaults or overrides them: '/shy'
  // answers with 403 but has the same body.
  await client.context.route('https://strict.example.cn/**', route => route.fulfill({ body: '招标公告', contentType: 'text/html; charset=utf-8', ...pages[new URL(route.request().url()).pathname] }))
  const open = (path: string) => go(page, `/web-view?url=${passed(`https://strict.example.cn${path}`)}&title=${passed(path)}`)
  for (const path of ['/alone', '/policy']) {
    await open(path)
    await page.getByText('该网站不允许在客户端内显示').waitFor()
    expect(await page.getByRole('button', { name: '在浏览器中打开' }).count()).toBe(1)
    // Returning to '/shy' after each forbidden site shows that the message gives way to a frame
    // again, and that a 403 alone doesn't prevent one.
    await open('/shy')
    await page.frameLocator('iframe[src$="/shy"]').getByText('招标公告').waitFor()
  }
})

it('shows a PDF file without a tool bar', async () => {
  await go(page, `/pdf?url=${passed('https://tenders.example.cn/a.pdf')}&title=${passed('招标文件.pdf')}`)
  await tab('招标文件.pdf').waitFor()
  expect(await page.locator('iframe[src$="#toolbar=0"]').getAttribute('src')).toBe('https://tenders.example.cn/a.pdf#toolbar=0')
})

const { store, files } = client.server.service
const { entId } = mainCompany(client.server.service)
/**
 * Takes the first two Word files among the attachments of the company's projects. The samples must
 * hold at least two, or second would be undefined in the tests below.
 */
const [first, second] = store.projects.filter(project => project.entId === entId)
  .flatMap(project => Object.values(project.attachments).flat())
  .map(fileId => files.show(fileId))
  .filter(({ fileName }) => fileName.endsWith('.docx'))

it('opens the files of a project, each with its own document', async () => {
  for (const { fileId, fileName } of [first, second]) {
    // In this address, type carries the id of the file.
    await go(page, `/workbench/page/preview-files?projName=${encodeURIComponent(fileName)}&type=${fileId}`)
    await page.getByRole('heading', { name: fileName }).waitFor()
    await page.locator('#tenderDocuments header b').getByText(fileName).waitFor()
  }
  await tab('预览').waitFor()
  await go(page, '/desktop')
  await tab('预览').click()
  // Both files were opened in the same tab, which must come back with the later one.
  await page.locator('#tenderDocuments header b').getByText(second.fileName).waitFor()
})

it('loads a document again when its user comes back only if it had failed to load', async () => {
  const { fileId, fileName } = second
  const requests: string[] = []
  await page.route('**/office/documents/*', (route) => {
    requests.push(route.request().url())
    // The request is recorded before this choice, so the length is 1 for the first one, which
    // fails, and later ones go through.
    return requests.length === 1 ? route.abort() : route.continue()
  })
  await go(page, `/workbench/page/preview-files?projName=${encodeURIComponent(fileName)}&type=${fileId}`)
  // The document is still open from the test before, so it takes a refresh to request it again and
  // meet the failure.
  await page.getByRole('button', { name: '刷新' }).click()
  await page.getByRole('button', { name: '重新打开' }).waitFor()
  for (let visits = 0; visits < 2; visits++) {
    await go(page, '/desktop')
    // The preview is asked for at both visits, even when the document isn't. Waiting for that
    // answer gives the page its chance to load too much before the requests are counted.
    await Promise.all([page.waitForResponse('**/bidflow/file/preview'), tab('预览').click()])
    await page.locator('#tenderDocuments .layout-run-text').first().waitFor()
  }
  // One request failed and the first visit made the other. The second visit found the document
  // loaded and added none.
  expect(requests).toHaveLength(2)
})

it('lets the editor of a separate document server paste', async () => {
  const page = await openBeside(client, 'administrator')
  // This script puts a bare frame of another origin in place of the element, without any
  // permission on it.
  await page.route('**/office/editor.js', route => route.fulfill({ contentType: 'text/javascript', body: `window.DocsAPI = {
    DocEditor: function (id) { document.getElementById(id).replaceWith(Object.assign(document.createElement('iframe'), { src: 'https://docs.example.cn/' })) },
  }` }))
  // The framed document writes whether it may read the clipboard. A frame of another origin may do
  // so only if the page around it allows it, so 'true' shows that the client has added the
  // permission.
  await page.route('https://docs.example.cn/', route => route.fulfill({ contentType: 'text/html', body: '<script>document.write(document.featurePolicy.allowsFeature("clipboard-read"))</script>' }))
  await go(page, `/workbench/page/preview-files?projName=${encodeURIComponent(first.fileName)}&type=${first.fileId}`)
  expect(await page.frameLocator('iframe').locator('body').innerText()).toBe('true')
})

it('offers to download a file that can\'t be previewed', async () => {
  await go(page, '/workbench/page/preview-files?projName=list.xls&type=0')
  await page.getByText('该文件暂时无法预览').waitFor()
  expect(await page.getByRole('button', { name: '下载文件' }).isVisible()).toBe(true)
  // The next test goes back from an unknown address and expects the desktop, so this one has to
  // end there.
  await go(page, '/desktop')
})

it('shows 404 for an unknown address, and leads back to the desktop', async () => {
  await page.evaluate('location.hash = "/nowhere"')
  await page.getByRole('heading', { name: '404' }).waitFor()
  await page.getByRole('button', { name: '返回' }).click()
  await page.waitForURL(/#\/desktop$/)
})
