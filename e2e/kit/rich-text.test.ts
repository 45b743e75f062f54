import { beforeEach, expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'
import { file } from '../support/uploads'

const client = await forFile(openGallery('rich-text'))
client.page.setDefaultTimeout(15_000)
beforeEach(() => client.page.reload())

const field = () => client.page.locator('.jodit-wysiwyg').first()
const value = () => client.page.locator('output').innerText()
const press = (name: string) => client.page.getByRole('button', { name, exact: true }).first().click()

async function write(words: string) {
  await field().click()
  await client.page.keyboard.press('Control+End')
  await client.page.keyboard.insertText(words)
}

it('reports what is typed and styled, and forgets it with the record', async () => {
  await write('请周知')
  // At once: whoever saves right after typing saves all of it.
  expect(await value()).toContain('值班表见附件。请周知</li>')

  await press('换一条公告')
  await expect.poll(() => field().innerText()).toBe('第二条公告')
  await expect.poll(() => client.page.locator('.jodit-toolbar-button_undo button').first().isDisabled()).toBe(true)

  await write('')
  await press('样式')
  await press('首行缩进')
  await expect.poll(value).toMatch(/^<p style="text-indent: 2em;?">第二条/)
  await press('样式')
  await press('标题3')
  await expect.poll(value).toMatch(/^<h3.*<\/h3>$/)

  await press('清空')
  await expect.poll(value).toBe('')
  await write(' ')
  await client.page.keyboard.press('Enter')
  await client.page.waitForTimeout(300)
  expect(await value()).toBe('')
})

it('shows markup from outside without running it', async () => {
  await press('源代码')
  await client.page.locator('.jodit-source textarea').first().fill('<p>a&lt;b c</p><p>d</p><img src="x" onerror="document.title = \'hurt\'"><a href="www.a.cn/b">e</a><a href="b.html">f</a>')
  await expect.poll(value).toContain('<p>d</p>')
  await press('取文字')
  expect(await client.page.locator('samp').innerText()).toBe('a&lt;bcdef')
  await press('预览')
  await client.page.locator('.preview img').waitFor({ state: 'attached' })
  expect(await client.page.locator('.preview a').evaluateAll(links => links.map(link => link.getAttribute('href')))).toEqual(['http://www.a.cn/b', 'b.html'])
  await client.page.keyboard.press('Escape')

  await press('源代码')
  await field().evaluate((element) => {
    const clipboardData = new DataTransfer()
    clipboardData.setData('text/html', '<p>贴<b>入</b><img src="x" onerror="document.title = \'hurt\'"></p>')
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  })
  await expect.poll(value).toContain('贴<b>入</b><img src="x">')
  expect(await client.page.title()).not.toBe('hurt')
})

it('writes into a table, whose end begins another row, and below it', async () => {
  await press('清空')
  await write('')
  await press('表格')
  await client.page.locator('.jodit-form__container span').first().click()
  await client.page.keyboard.type('甲')
  await client.page.keyboard.press('Tab')
  await client.page.keyboard.type('乙')
  const cells = () => field().locator('td').allTextContents()
  expect(await cells()).toEqual(['甲', '乙'])
  await field().locator('td').first().click()
  await client.page.locator('.jodit-popup .jodit-toolbar-button_addrow .jodit-toolbar-button__trigger').click()
  await press('在之后插入行')
  expect(await cells()).toEqual(['甲', '', '乙'])

  await expect.poll(async () => (await value()).split('<tr').length).toBe(4)
  const written = await value()
  const { x, y, height } = (await field().locator('table').boundingBox())!
  await client.page.keyboard.press('Escape')
  await client.page.mouse.click(x + 40, y + height + 40)
  expect(await value()).toBe(written)
  await client.page.keyboard.type('以上')
  await expect.poll(value).toBe(`${written}<p>以上</p>`)
})

it('takes a table into a list', async () => {
  await write('')
  await press('表格')
  await client.page.locator('.jodit-form__container span').nth(1).click()
  await client.page.keyboard.type('甲')
  await client.page.keyboard.press('Tab')
  await client.page.keyboard.type('乙')
  expect(await field().locator('li td').allTextContents()).toEqual(['甲', '乙'])
})

it('has no foreign words in its menus', async () => {
  await write('')
  for (const opener of ['ul .jodit-toolbar-button__trigger', 'ol .jodit-toolbar-button__trigger', 'link button']) {
    await client.page.locator(`.jodit-toolbar-button_${opener}`).first().click()
    expect(await client.page.locator('.jodit-popup').innerText()).toMatch(/^[^A-Za-z]+$/)
    await client.page.keyboard.press('Escape')
  }
})

it('inserts uploaded pictures where the cursor was, in their order', async () => {
  await press('换一条公告')
  await write('')
  await press('图片')
  await client.page.locator('.work-dialog input[type=file]').setInputFiles([file('b.png'), file('a.png')])
  await client.page.locator('.work-dialog .there').nth(1).waitFor()
  await press('确定')
  await expect.poll(value).toMatch(/公告.*(<img src="http[^>]+ style="max-width: 100%;?">){2}/)

  await press('图片')
  expect(await client.page.locator('.work-dialog .row').count()).toBe(0)
})

it('takes no input while it is locked, and no pictures without a place for them', async () => {
  await press('只读')
  await write('请周知')
  expect(await value()).not.toContain('请周知')
  await client.page.locator('#bare').getByRole('button', { name: '图片' }).click()
  await client.page.getByText('此页面不支持上传图片').waitFor()
})

it('leaves its menu, then its full size, with Escape', async () => {
  await press('全屏')
  await field().click()
  await press('样式')
  for (const part of ['.t-editor-styles', '.jodit_fullsize']) {
    await client.page.locator(part).waitFor()
    await client.page.keyboard.press('Escape')
    await client.page.locator(part).waitFor({ state: 'detached' })
  }
})
