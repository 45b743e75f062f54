/*
 * Drives the upload fields of a gallery page in a browser, from choosing or dropping files to what
 * a field then holds. One client serves all tests and is reloaded before each, so that the fields
 * start from the same sample files. A test gives files to a field, waits for a message or a row,
 * and compares the value that the page prints as JSON in the field's output element. Where the
 * time between sending and answering matters, the request is held first, then the files are given,
 * and then the test decides how the request ends.
 */
import type { Route } from 'playwright-core'
import { beforeEach, expect, it } from 'vitest'
import { holdNext } from '../support/answers'
import { forFile, openGallery } from '../support/client'
import { drop, file, openFolder, uploadPath } from '../support/uploads'

const MB = 1024 * 1024

const client = await forFile(openGallery('uploads'))
client.page.setDefaultTimeout(15_000)
beforeEach(() => client.page.reload())

const pick = (field: string, ...files: ReturnType<typeof file>[]) => client.page.locator(`#${field} input[type=file]`).setInputFiles(files)
const toast = (text: string) => client.page.locator('.el-message', { hasText: text }).waitFor()
/**
 * Reads the value as it is now and doesn't wait for a change, so tests that expect one wrap it in
 * expect.poll.
 */
const value = async (field: string): Promise<object> => JSON.parse(await client.page.locator(`#${field} output`).innerText())

/** Holds the next upload back until it is told how to go on. */
function holdUpload(): Promise<Route> {
  // The promise resolves with the route of the first matching request, which hangs until the test
  // aborts, continues or fulfills it. Because of "times: 1", a second upload passes untouched.
  // Await the promise only after the files were given, or it never settles.
  return new Promise(resolve => client.page.route(`**${uploadPath}`, resolve, { times: 1 }))
}

// The second size is 3 * 1,048,576 + 1 = 3,145,729 bytes, one byte over the limit. The empty PDF
// has an allowed extension, so its size alone gets it refused.
it.each([
  ['image', '合同.pdf', 1, '支持上传格式：.png,.jpg,.jpeg'],
  ['image', '大图.png', 3 * MB + 1, '上传的文件大小不能超过 3 M!'],
  ['attachments', '照片.png', 1, '支持上传格式：.docx,.xlsx,.pdf'],
  ['licence', '许可证.pdf', 1, '支持上传格式：.jpg,.png,.jpeg'],
  ['attachments', '空白.pdf', 0, '「空白.pdf」是空文件，请重新选择'],
])('the field "%s" refuses the file %s of %i bytes', async (field, name, size, text) => {
  const before = await value(field)
  await pick(field, file(name, size))
  await toast(text)
  expect(await value(field)).toMatchObject(before)
})

// The name b.PNG also shows that the case of an extension doesn't matter: the file gets as far as
// being sent, though the field lists only ".png".
it.each([
  ['image', 'b.PNG', '.wall'],
  ['attachments', '现场踏勘记录 2025-06-16.pdf', 'ul'],
  ['tender', 'a.pdf', '.lh-upload'],
  ['licence', 'a.png', '.box'],
])('the field "%s" stays as it was when an upload fails', async (field, name, shown) => {
  const before = await value(field)
  const look = await client.page.locator(`#${field} ${shown}`).innerText()
  const held = holdUpload()
  await pick(field, file(name))
  await (await held).abort()
  await toast('上传失败')
  await expect.poll(() => value(field)).toMatchObject(before)
  await expect.poll(() => client.page.locator(`#${field} ${shown}`).innerText()).toBe(look)
})

it('lets no picture be dragged out of a field, since it would be uploaded as a new file, but lets files be sorted by dragging theirs', async () => {
  const { page } = client
  // Marks the element from which a drag starts. If the browser began to drag a picture by itself,
  // the class would be on an img and the count below wouldn't be 0.
  await page.evaluate(() => addEventListener('dragstart', ({ target }) => (target as Element).classList.add('dragged')))
  await page.locator('#image .picture-frame img').dragTo(page.locator('#image .add-tile'), { steps: 10 })
  await page.locator('#attachments li img').first().dragTo(page.locator('#tender .drop-area'), { steps: 10 })
  expect(await page.locator('img.dragged').count()).toBe(0)

  const rows = page.locator('#ordered li')
  // The last row is taken by its picture and dropped at the upper edge of the second row, so it
  // lands between the other two.
  await rows.last().locator('img').dragTo(rows.nth(1), { sourcePosition: { x: 4, y: 4 }, targetPosition: { x: 200, y: 5 }, steps: 10 })
  await expect.poll(() => value('ordered')).toEqual(['投标函及附录.docx', '施工现场.png', '报价汇总表.xlsx'])
})

it('uploads a file also if the sign-in has to be renewed first', async () => {
  await client.page.locator('#ordered').waitFor()
  const { service } = client.server
  // The service drops the access tokens and the page loses its stored expiry time, while tokens of
  // other kinds stay for the renewal. The wait for the field comes first, so that the upload is
  // what meets the lost sign-in.
  service.transaction(() => service.store.tokens.removeWhere(({ kind }) => kind === 'access'))
  await client.page.evaluate('localStorage.removeItem("luhe-vuru_tokenExpTime")')
  await pick('ordered', file('清单.pdf'))
  await expect.poll(() => value('ordered')).toContain('清单.pdf')
})

it('shows how much of a file has been sent, and counts it as stored only when the service says so', async () => {
  const answer = await holdNext(client, uploadPath)
  await pick('ordered', file('清单.pdf'))
  const row = client.page.locator('#ordered li').first()
  // Progress stays at 99% as long as the answer is held. The row is on the screen already, but the
  // value still has its three former files.
  await expect.poll(() => row.innerText()).toMatch(/清单\.pdf\s+10B 上传中\s+99%/)
  expect(await value('ordered')).toHaveLength(3)
  await answer()
  await row.getByText('上传成功').waitFor()
  expect(await value('ordered')).toEqual(['清单.pdf', '投标函及附录.docx', '报价汇总表.xlsx', '施工现场.png'])

  // A mouse that moves a little while this button is pressed doesn't drag the row. The second click hits the next row, which isn't deleted.
  const { x, y } = (await row.getByTitle('删除').boundingBox())!
  // With a clickCount of 2, the browser takes the second press as part of a double click and not
  // as a new click of its own.
  for (const clickCount of [1, 2]) {
    await client.page.mouse.move(x + 8, y + 8)
    await client.page.mouse.down({ clickCount })
    await client.page.mouse.move(x + 8, y + 13, { steps: 5 })
    await client.page.mouse.up({ clickCount })
  }
  const rows = client.page.locator('#ordered li')
  // Dropped on the lower part of the second row, the first file changes places with it. The three
  // names expected next also prove that just the new file was deleted and that the rows can still
  // be dragged.
  await rows.first().dragTo(rows.nth(1), { targetPosition: { x: 200, y: 50 }, steps: 10 })
  await expect.poll(() => value('ordered')).toEqual(['报价汇总表.xlsx', '投标函及附录.docx', '施工现场.png'])
  expect(await rows.locator('.name').allInnerTexts()).toEqual(await value('ordered'))
})

it('keeps the files in order when an upload fails while one is being dragged', async () => {
  const held = holdUpload()
  await pick('ordered', file('清单.pdf'))
  const route = await held
  const rows = client.page.locator('#ordered li')
  // Measures at each call, since rows shift during a drag and when the failed file goes.
  const middle = async (row: number) => {
    const { x, y, width, height } = (await rows.nth(row).boundingBox())!
    return [x + width / 2, y + height / 2] as const
  }
  // A new file is put first, so the row being dragged is the very one whose upload then fails.
  await client.page.mouse.move(...await middle(0))
  await client.page.mouse.down()
  await client.page.mouse.move(...await middle(1), { steps: 10 })
  await route.abort()
  await toast('上传失败')
  await client.page.mouse.move(...await middle(2), { steps: 10 })
  await client.page.mouse.up()
  await expect.poll(() => rows.count()).toBe(3)
  expect(await rows.locator('.name').allInnerTexts()).toEqual(await value('ordered'))
})

it('a picture that is still being sent isn\'t added to the record that is opened next', async () => {
  const held = holdUpload()
  await pick('image', file('a.png'))
  const route = await held
  await client.page.getByText('换一条记录').click()
  // Starts listening before the request goes on, since an answer that came earlier would be
  // missed.
  const answered = client.page.waitForResponse(`**${uploadPath}`)
  await route.continue()
  await answered
  // Nothing on the page tells that the answer was dealt with, so the pause gives a wrongly added
  // picture time to appear.
  await client.page.waitForTimeout(100)
  expect(await value('image')).toEqual([])
  expect(await client.page.locator('#image img').count()).toBe(0)
})

it('refuses more files than a field may hold', async () => {
  // The field has one picture and may hold four. 1 + 4 = 5 is too many, and none of the four is
  // taken; 1 + 3 = 4 fits, and then the tile for adding goes.
  await pick('image', file('a.png'), file('b.png'), file('c.png'), file('d.png'))
  await toast('最多上传4个文件，请重新选择')
  expect(await client.page.locator('#image img').count()).toBe(1)
  await pick('image', file('a.png'), file('b.png'), file('c.png'))
  await expect.poll(() => value('image')).toHaveLength(4)
  expect(await client.page.locator('#image .add').count()).toBe(0)
})

it('says only once why several files are refused, and takes none of several where only one is allowed', async () => {
  const scan = await openFolder()
  const scans = await Promise.all(Array.from({ length: 30 }, (_, at) => scan(`扫描_${at + 1}.docx`, 21 * MB)))
  await drop(client.page.locator('#attachments .drop-area'), scans)
  await toast('30个文件未上传：上传的文件大小不能超过 20 M!')
  expect(await client.page.locator('.el-message').allInnerTexts()).toEqual([expect.stringContaining('扫描_1.docx、扫描_2.docx')])

  for (const field of ['#tender .drop-area', '#licence .add']) {
    // Reloading removes the message of the round before, which has the same words and would end
    // the next wait at once.
    await client.page.reload()
    // These .docx files also have the wrong format for the licence field, yet the message is about
    // their number, so the count is checked first.
    await drop(client.page.locator(field), scans.slice(0, 2))
    await toast('最多上传1个文件，请重新选择')
  }
  expect([await value('tender'), await value('licence')]).toEqual([{}, {}])
})

it('accepts dropped files while others are being sent, and lets no file be deleted meanwhile', async () => {
  const { page } = client
  const scan = await openFolder()
  const held = holdUpload()
  await pick('attachments', file('a.pdf'))
  const route = await held
  const { x, y } = (await page.locator('#attachments li button').last().boundingBox())!
  // A click by coordinates doesn't wait until the button is enabled, as a locator's click would,
  // so the test can't hang on a disabled button.
  await page.mouse.click(x + 5, y + 5)
  await drop(page.locator('#attachments .drop-area'), [await scan('b.pdf', 10)])
  // Three files were there, and a.pdf and b.pdf make five; a deletion by the click above would
  // leave four. Unlike the field "ordered", this one has a file in its value while it is still
  // being sent.
  await expect.poll(() => value('attachments')).toHaveLength(5)
  await route.continue()
  await expect.poll(() => value('attachments')).toMatchObject([{ fileName: 'b.pdf', percent: 100 }, { fileName: 'a.pdf', percent: 100 }, {}, {}, {}])
})

it('a field that waits for its form uploads the files only when the form says so', async () => {
  await pick('waiting', file('a.pdf'), file('b.pdf'))
  expect(await value('waiting')).toMatchObject([{ fileName: 'b.pdf', url: '' }, { fileName: 'a.pdf', url: '' }])
  await client.page.getByText('开始上传').click()
  // toMatchObject doesn't test a string against a bare regular expression, so the mapping wraps
  // each one in stringMatching.
  await expect.poll(() => value('waiting')).toMatchObject([{ fileName: 'b.pdf', url: /^http/ }, { fileName: 'a.pdf', url: /^http/ }].map(
    ({ fileName, url }) => ({ fileName, url: expect.stringMatching(url) })))
})

it('uploads a project\'s file with the project\'s step, and a single picture under the time as its name', async () => {
  const held = holdUpload()
  await pick('tender', file('招标文件.pdf'))
  const route = await held
  // Lists the parts of the form in the order they are sent. A part with a filename gives that
  // filename, and another part gives its field name, such as instId.
  const names = [...route.request().postDataBuffer()!.toString().matchAll(/; name="(\w+)"(?:; filename="(.+)")?/g)].map(([, name, file]) => file ?? name)
  expect(names).toEqual(['instId', 'nodeIndex', '招标文件.pdf'])
  await route.continue()
  await expect.poll(() => value('tender')).toMatchObject({ fileName: '招标文件.pdf', percent: 100, url: expect.stringMatching(/^http/) })

  await pick('licence', file('Scan.PNG'))
  // The user's file name is dropped: 2025-1-2-3-4-5.png would fit this pattern, with the extension
  // in lower case.
  await expect.poll(() => value('licence')).toMatchObject({ fileName: expect.stringMatching(/^\d{4}(-\d{1,2}){5}\.png$/), fileId: expect.anything() })
  await client.page.locator('#licence .box').hover()
  await client.page.locator('#licence').getByTitle('删除').click()
  await expect.poll(() => value('licence')).toEqual({})
})

it('uploads a template to the storage host directly, with a permission from the service', async () => {
  await pick('template', file('投标函.docx'))
  await expect.poll(() => value('template')).toMatchObject([{ fileName: '投标函.docx', byteSize: 10, url: expect.stringMatching(/^http/) }])
})

it('doesn\'t count a file as stored if the answer has neither its id nor its address', async () => {
  const held = holdUpload()
  await pick('image', file('a.png'))
  // Code 0 reports no error, so the empty data has to be what makes the upload fail. The header is
  // needed because this answer replaces the service's own; without it the browser could block a
  // cross-origin answer, and the test would pass for the wrong reason.
  await (await held).fulfill({ json: { code: 0, data: null, message: '' }, headers: { 'Access-Control-Allow-Origin': '*' } })
  await toast('上传失败')
  expect(await value('image')).toHaveLength(1)
})

it('says which file of the same name a new one has replaced', async () => {
  await pick('attachments', file('青禾实验小学项目分析报告.docx'))
  await toast('原有的同名文件「青禾实验小学项目分析报告.docx」已被替换')
  expect(await value('attachments')).toHaveLength(3)
})

it('shows how much of several files has been sent', async () => {
  const held = holdUpload()
  await pick('attachments', file('a.pdf'), file('b.pdf'))
  const route = await held
  // One of the two uploads is held and the other goes through, which makes the half.
  await client.page.locator('#attachments').getByText('50%').waitFor()
  await route.continue()
  await expect.poll(() => value('attachments')).toHaveLength(5)
})

it('the message that an upload failed stays until it is closed if the user was at another window', async () => {
  const fail = async () => {
    const held = holdUpload()
    await pick('attachments', file('a.pdf'))
    await (await held).abort()
  }
  await fail()
  await toast('上传失败')
  // Makes the page believe that its window has no focus, until the next reload. The failure before
  // this line gives an ordinary message; the two after it must share one that stays.
  await client.page.evaluate(() => { document.hasFocus = () => false })
  for (let count = 0; count < 2; count++) await fail()
  await client.page.waitForTimeout(3500)
  const message = client.page.locator('.el-message', { hasText: '上传失败' })
  await expect.poll(() => message.count()).toBe(1)
  await message.locator('.el-message__closeBtn').click()
  await message.waitFor({ state: 'detached' })
})

it('says that the storage is full when an upload is refused for that', async () => {
  const held = holdUpload()
  await pick('attachments', file('a.pdf'))
  await (await held).fulfill({ json: { code: 22002, message: '空间不足' }, headers: { 'Access-Control-Allow-Origin': '*' } })
  // For code 22002 the page shows a sentence of its own, not the message from the answer.
  await client.page.getByText('云端存储空间已满').waitFor()
  expect(await value('attachments')).toHaveLength(3)
})
