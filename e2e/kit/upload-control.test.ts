/*
 * Puts files into the upload fields of a gallery page and checks the lists, values and messages
 * that follow. The helpers find a field by its id; `picture` draws test images in the browser, and
 * `look` reads a stored one back, so that size and watermark are judged by the pixels. Two tests
 * step into the upload request itself, to make it fail or to hold it back.
 */
import type { Route } from 'playwright-core'
import { beforeEach, expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'
import { file, uploadPath } from '../support/uploads'

const client = await forFile(openGallery('upload-control'))
client.page.setDefaultTimeout(15_000)
beforeEach(() => client.page.reload())

const part = (name: string) => client.page.locator(`#${name}`)
const pick = (field: string, ...files: ReturnType<typeof file>[]) => part(field).locator('input[type=file]').first().setInputFiles(files)
const toast = (text: string) => client.page.locator('.el-message', { hasText: text }).waitFor()
const names = (field: string) => part(field).locator('.name').allInnerTexts()

/** A black picture, drawn by the browser. */
async function picture(width: number, height: number): Promise<Buffer> {
  // Only plain data can leave the page, so the bytes travel as an array of numbers and become a
  // buffer here.
  const bytes = await client.page.evaluate(async ([width, height]) => {
    const canvas = new OffscreenCanvas(width!, height!)
    canvas.getContext('2d')!.fillRect(0, 0, width!, height!)
    return [...new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer())]
  }, [width, height])
  return Buffer.from(bytes)
}

/** Size of a stored picture, and whether anything white is in its lower right corner. */
function look(src: string) {
  return client.page.evaluate(async (src) => {
    const stored = await createImageBitmap(await (await fetch(src)).blob())
    const { width, height } = stored
    const pen = new OffscreenCanvas(width, height).getContext('2d')!
    pen.drawImage(stored, 0, 0)
    // Each pixel has four values, and every fourth from 0 on is its red part. The test pictures
    // are black, so a value above 200 must come from a mark. For 200 by 100, the area searched
    // starts at 100, 50.
    return { width, height, marked: pen.getImageData(width / 2, height / 2, width / 2, height / 2).data.some((part, at) => at % 4 === 0 && part > 200) }
  }, src)
}

it('adds, moves and deletes files in a list, refuses files of a wrong type, and returns the list as shown', async () => {
  await pick('drag', file('合同.pdf'))
  await toast('支持上传格式：.png,.jpg,.jpeg')
  await pick('drag', file('a.png'), file('b.png'))
  // The list starts with three files, so the fifth entry is the second of the new ones.
  await part('drag').locator('.there').nth(4).waitFor()

  const row = (name: string) => part('drag').locator('.row', { hasText: name })
  await row('b.png').hover()
  await row('b.png').getByTitle('上移').click()
  await row('审计报告').hover()
  await row('审计报告').getByTitle('删除').click()
  expect(await names('drag')).toEqual(['营业执照.png', '社保缴纳证明.pdf', 'b.png', 'a.png'])

  await part('drag').getByText('读取').click()
  const files: unknown = JSON.parse(await part('drag').locator('output').innerText())
  // The files that were there at first must come back with just a name and a data address.
  // Uploaded ones need an id and a web address, and may carry more.
  const [preset, stored] = [{ name: expect.any(String), url: expect.stringMatching(/^data:/) }, { fileId: expect.anything(), url: expect.stringMatching(/^http/) }]
  expect(files).toEqual([preset, preset, expect.objectContaining({ ...stored, name: 'b.png' }), expect.objectContaining({ ...stored, name: 'a.png' })])
})

it('keeps a picture when uploading another one fails, and replaces it by the next', async () => {
  const value = () => part('single').locator('output').innerText()
  // Only the next upload gets this answer; later ones reach the server again. The header lets the
  // page read an answer from another origin.
  await client.page.route(`**${uploadPath}`, route => route.fulfill({ json: { code: 1001, message: '图片已损坏' }, headers: { 'Access-Control-Allow-Origin': '*' } }), { times: 1 })
  await pick('single', file('a.png'))
  await toast('图片已损坏')
  expect(await value()).toMatch(/^data:/)

  await pick('single', file('a.png', await picture(60, 30)))
  await expect.poll(value).toMatch(/^http/)
  await part('single').locator('.picture-frame').first().hover()
  await part('single').getByTitle('删除').click()
  expect(await value()).toBe('')
})

it('keeps the picture that was picked last, even if the one before is stored later', async () => {
  // The route is handed to the promise instead of being answered, so the first upload hangs until
  // `continue` is called. The second passes, as the route applies once.
  const held = new Promise<Route>(resolve => client.page.route(`**${uploadPath}`, resolve, { times: 1 }))
  await pick('single', file('a.png', await picture(60, 30)))
  const slow = await held
  await pick('single', file('b.png', await picture(30, 60)))
  const shown = () => part('single').locator('output').innerText()
  await expect.poll(shown).toMatch(/^http/)
  const newest = await shown()
  // Waiting starts before the upload is released, or a quick answer could be missed.
  const answered = client.page.waitForResponse(`**${uploadPath}`)
  await slow.continue()
  await answered
  // The value should not change, so there is nothing to poll for; the pause gives the late answer
  // time to do harm.
  await client.page.waitForTimeout(100)
  expect(await shown()).toBe(newest)
})

it('names an uploaded file after the time', async () => {
  await pick('line', file('Scan.PDF'))
  // The given name is dropped for six groups of digits, and the ending turns to small letters.
  await expect.poll(() => part('line').locator('output').innerText()).toMatch(/"http", "\d{4}(-\d{1,2}){5}\.pdf"/)
})

it('makes a large picture smaller or puts a watermark on it before it is sent, where the field asks for that', async () => {
  await pick('several', file('a.jpg', await picture(100, 50)))
  const small = await part('several').locator('img').nth(1).getAttribute('src')
  // The picture shrinks from 100 by 50 to 40 by 20, so its proportions stay.
  expect(await look(small!)).toEqual({ width: 40, height: 20, marked: false })

  const answered = client.page.waitForResponse(`**${uploadPath}`)
  await pick('cards', file('b.png', await picture(200, 100)))
  const { data } = await (await answered).json() as { data: { url: string } }
  expect(await look(data.url)).toEqual({ width: 200, height: 100, marked: true })

  // This file holds no readable picture, so no watermark can be drawn on it: it is refused, and no
  // card is added.
  await pick('cards', file('c.png'))
  await toast('图片无法识别')
  expect(await part('cards').locator('.card').count()).toBe(2)
})
