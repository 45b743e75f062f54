/*
 * Drives the rich text editor of a gallery page as a user would, with keys, clicks and pastes, and
 * compares the markup that the page prints in its `output` element. All tests share one page,
 * which is loaded anew before each of them, so that text, caret and undo history don't carry over.
 * Most steps go through `press` for a named button, `write` for text at the end, `paste` or `show`
 * for markup, and then `value` for the result. Where the page answers with a delay, the checks
 * poll; a plain `expect` demands the result at once.
 */
import type { IJodit } from 'jodit/types/types'
import { beforeEach, expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'
import { file, pasteFiles } from '../support/uploads'

const client = await forFile(openGallery('rich-text'))
client.page.setDefaultTimeout(15_000)
beforeEach(() => client.page.reload())

/**
 * The page holds a second editor under `#bare`, hence `first()`. A locator is looked up again at
 * each use, so these helpers stay valid after a reload or after a change of record.
 */
const field = () => client.page.locator('.jodit-wysiwyg').first()
const value = () => client.page.locator('output').innerText()
/**
 * The match is exact because a button's name can be part of another's, and the first hit belongs
 * to the first editor.
 */
const press = (name: string) => client.page.getByRole('button', { name, exact: true }).first().click()

async function write(words: string) {
  // The click gives the focus, and Control+End then moves the caret behind the last letter,
  // wherever the click landed. So `write('')` adds nothing and just puts the caret at the end,
  // which many tests use before they press a button.
  await field().click()
  await client.page.keyboard.press('Control+End')
  await client.page.keyboard.insertText(words)
}

/** Pastes what another program has copied: HTML, and maybe pictures as files beside it. */
async function paste(html: string, pictures = 0) {
  // The event is made in the page and leaves the real clipboard alone. A browser inserts nothing
  // by itself for a dispatched paste, so whatever appears in the text was put there by the
  // editor's own handler. The files hold no real image data; their count, name and type are what
  // matters.
  await field().evaluate((element, [html, pictures]) => {
    const clipboardData = new DataTransfer()
    clipboardData.setData('text/html', html)
    for (let count = 0; count < pictures; count++) clipboardData.items.add(new File(['…'], 'image.png', { type: 'image/png' }))
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  }, [html, pictures] as const)
}

it('returns the text as it is typed and styled, and can\'t undo into a former record', async () => {
  await write('请周知')
  // The value has each letter at once, so that who saves right after typing saves everything.
  expect(await value()).toContain('值班表见附件。请周知</li>')

  await press('换一条公告')
  await expect.poll(() => field().innerText()).toBe('第二条公告')
  // An undo history kept from the former record would let undo bring its text into the new one, so
  // the button has to be disabled after the switch.
  await expect.poll(() => client.page.locator('.jodit-toolbar-button_undo button').first().isDisabled()).toBe(true)

  await write('')
  await press('样式')
  await press('首行缩进')
  // The final semicolon of the style is optional in the pattern, so either way of writing the
  // attribute passes.
  await expect.poll(value).toMatch(/^<p style="text-indent: 2em;?">第二条/)
  await press('样式')
  await press('标题3')
  await expect.poll(value).toMatch(/^<h3.*<\/h3>$/)

  await press('清空')
  await expect.poll(value).toBe('')
  // A blank and an empty line leave markup in the editor, but the value must still count as empty,
  // as a check for a required text would expect.
  await write(' ')
  await client.page.keyboard.press('Enter')
  // The value was empty before as well, so polling would succeed at once and prove nothing. The
  // pause gives a late update the time to show up.
  await client.page.waitForTimeout(300)
  expect(await value()).toBe('')
})

it('lets the user go on typing after a click on a disabled button or beside the buttons', async () => {
  await press('换一条公告')
  await write('a')
  // Nothing has been undone, so redo is disabled. The click goes to the element around the button,
  // since Playwright would wait for a disabled button to become enabled.
  await client.page.locator('.jodit-toolbar-button_redo').first().click()
  await client.page.keyboard.type('b')
  const { x, y, width, height } = (await client.page.locator('.jodit-toolbar__box').first().boundingBox())!
  // The point lies 10 pixels from the right edge and 5 from the bottom: in a box of 800 by 40 at
  // the origin this is 790, 35, beside the buttons. A click there must not take the focus from the
  // text, or the "c" would be lost.
  await client.page.mouse.click(x + width - 10, y + height - 5)
  await client.page.keyboard.type('c')
  expect(await field().innerText()).toBe('第二条公告abc')
})

it('a button acts where the caret was last, or else at the text\'s end, when another field has the focus', async () => {
  const elsewhere = () => client.page.locator('#bare .jodit-wysiwyg').click()
  // The first editor hasn't been clicked since the reload and has no caret to return to, so
  // centring falls on its last block, the second list item.
  await elsewhere()
  await press('居中')
  await expect.poll(value).toMatch(/<li style="text-align: center;">值班表见附件。<\/li><\/ol>$/)
  // Playwright clicks the middle of the paragraph, which is right of its short text, so the caret
  // ends up behind the colon. That is where the size has to apply later, although the other editor
  // has the focus by then.
  await field().locator('p').click()
  await elsewhere()
  await press('字号')
  await client.page.locator('.jodit-popup').getByText('24').click()
  await client.page.keyboard.type('甲')
  await expect.poll(value).toMatch(/<p>各部门：<span style="font-size: 24px;">甲<\/span><\/p>/)
  await elsewhere()
  // The preview changes no text, so it must not pull the focus over: after it closes, the next
  // letter still belongs to the other editor.
  await press('预览')
  await client.page.locator('.preview').waitFor()
  await client.page.keyboard.press('Escape')
  await client.page.locator('.preview').waitFor({ state: 'hidden' })
  await client.page.keyboard.type('乙')
  await client.page.locator('#bare .jodit-wysiwyg', { hasText: '乙' }).waitFor()
  // A caret remembered in the former record means nothing in the new one, so the button acts at
  // the end again. After the undo, typing goes on at that end, within the bold words.
  await press('换一条公告')
  await press('居中')
  await expect.poll(value).toBe('<p style="text-align: center;">第二条<strong>公告</strong></p>')
  await client.page.keyboard.press('Control+z')
  await client.page.keyboard.type('丙')
  await expect.poll(value).toBe('<p>第二条<strong>公告丙</strong></p>')
})

it('takes what is typed after a click on the link button as the link\'s address, and then goes on with the text', async () => {
  const { keyboard } = client.page
  const link = client.page.locator('.jodit-toolbar-button_link button').first()
  await press('换一条公告')
  await write('')
  // The second click of a double click must not close the form again, or the address would be
  // typed into the text. Escape then drops the address, and the expected value has no trace of it.
  await link.dblclick()
  await keyboard.type('a.cn')
  await keyboard.press('Escape')
  await keyboard.type('甲')
  await expect.poll(value).toBe('<p>第二条<strong>公告甲</strong></p>')
  await client.page.locator('.jodit-toolbar-button_fullsize button').first().click()
  // Three clicks select the whole paragraph, so its words become the link's text. Enter confirms
  // the address, and the caret must then stand behind the link: the last letter comes after the
  // closing tag.
  await field().click({ clickCount: 3 })
  await link.click()
  await keyboard.type('www.a.cn')
  await keyboard.press('Enter')
  await keyboard.type('乙')
  await expect.poll(value).toMatch(/^<p><a href="www.a.cn">第二条.*公告甲.*<\/a>乙<\/p>$/)
})

it('shows markup from outside without running it', async () => {
  await press('源代码')
  // The picture's address leads nowhere, so loading it fails, and a handler left in place would
  // change the page's title. The title is checked at the end, after the source view, the preview
  // and the paste have all dealt with such markup.
  await client.page.locator('.jodit-source textarea').first().fill('<p>a&lt;b c</p><p>d</p><img src="x" onerror="document.title = \'hurt\'"><a href="www.a.cn/b">e</a><a href="b.html">f</a>')
  await expect.poll(value).toContain('<p>d</p>')
  await press('取文字')
  // Tags and blanks are dropped but entities aren't decoded: "a&lt;b c", "d", "e" and "f" become
  // "a&lt;bcdef".
  expect(await client.page.locator('samp').innerText()).toBe('a&lt;bcdef')
  await press('预览')
  // A broken picture may take up no room and so never count as visible, hence the wait for its
  // mere presence.
  await client.page.locator('.preview img').waitFor({ state: 'attached' })
  expect(await client.page.locator('.preview a').evaluateAll(links => links.map(link => link.getAttribute('href')))).toEqual(['http://www.a.cn/b', 'b.html'])
  await client.page.keyboard.press('Escape')

  await press('源代码')
  await paste('<p>贴<b>入</b><img src="x" onerror="document.title = \'hurt\'"></p>')
  await expect.poll(value).toContain('贴<b>入</b><img src="x">')
  expect(await client.page.title()).not.toBe('hurt')
})

it('lets the user write in a table, add rows by Tab at its end, and write below it', async () => {
  await press('清空')
  await write('')
  await press('表格')
  // The first square makes a table of a single cell. Tab in that last cell has to add a row, which
  // then takes the second word.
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

  // Splitting gives one part more than there are rows, so 4 parts mean 3 rows: the first, the
  // inserted one and the one added by Tab.
  await expect.poll(async () => (await value()).split('<tr').length).toBe(4)
  const written = await value()
  const { x, y, height } = (await field().locator('table').boundingBox())!
  await client.page.keyboard.press('Escape')
  // The click lands 40 pixels below the table, where there is no paragraph yet. It must not change
  // the value by itself, since a mere click is no edit; the paragraph appears with the first words
  // typed there.
  await client.page.mouse.click(x + 40, y + height + 40)
  expect(await value()).toBe(written)
  await client.page.keyboard.type('以上')
  await expect.poll(value).toBe(`${written}<p>以上</p>`)
})

/** Puts markup in through the view of the source, as people paste it. */
async function show(markup: string) {
  // The first press opens the source and the second returns to the text. The click then puts the
  // caret into the first paragraph, so the markup needs at least one `p`, or the click waits until
  // it times out.
  await press('源代码')
  await client.page.locator('.jodit-source textarea').first().fill(markup)
  await press('源代码')
  await field().locator('p').first().click()
}

async function style(name: string) {
  await press('样式')
  await press(name)
}

it('lets the user write in any table cell that is clicked, also where the tools for the former cell cover it', async () => {
  const { keyboard, mouse } = client.page
  await show(`<p>首段</p><table><tbody>${'<tr><td><br></td></tr>'.repeat(4)}</tbody></table>`)
  const cells = field().locator('td')
  // Each row tries another way of input: a key, text without key events as from an input method,
  // Enter, and a key again. Within the loop, `write` is this action and not the helper above.
  for (const [row, write] of [() => keyboard.type('1'), () => keyboard.insertText('甲'), () => keyboard.press('Enter'), () => keyboard.type('2')].entries()) {
    const { x, y } = (await cells.nth(row).boundingBox())!
    // The mouse clicks at bare coordinates, on whatever lies on top. A click on the locator would
    // wait until nothing covers the cell, and so would hide the very case that is tested.
    await mouse.click(x + 5, y + 5)
    await client.page.locator('.jodit-popup').waitFor()
    await write()
    await client.page.locator('.jodit-popup').waitFor({ state: 'detached' })
  }
  expect((await cells.allInnerTexts()).map(text => text.trim())).toEqual(['1', '甲', '', '2'])
})

it.each(['样式', '字号', '表格'])('typing while the menu %s is open closes the menu, and no letter is lost', async (name) => {
  const popup = client.page.locator('.jodit-popup')
  await press('换一条公告')
  await write('甲')
  await press(name)
  await popup.waitFor()
  // `insertText` sends no key events, so a menu that listened for keys alone would stay open here.
  await client.page.keyboard.insertText('乙')
  await popup.waitFor({ state: 'detached' })
  await expect.poll(value).toBe('<p>第二条<strong>公告甲乙</strong></p>')
})

it('gives each selected paragraph the chosen style, and doesn\'t join the paragraphs', async () => {
  await show('<p>甲</p><p>乙</p><p>丙</p>')
  // The paragraphs are selected once for the whole loop, so each command also has to leave the
  // selection as it was.
  await client.page.keyboard.press('Control+a')
  const each = (start: string, end: string) => ['甲', '乙', '丙'].map(word => `${start}${word}${end}`).join('')
  // Choosing a heading twice keeps it, while choosing the indent twice takes it away again. For
  // the second row, `each` expects "<h1>甲</h1><h1>乙</h1><h1>丙</h1>": three headings, not a single
  // joined one.
  for (const [name, start, end] of [
    ['正文', '<p>', '</p>'],
    ['标题1', '<h1>', '</h1>'],
    ['标题1', '<h1>', '</h1>'],
    ['首行缩进', '<p style="text-indent: 2em;">', '</p>'],
    ['首行缩进', '<p>', '</p>'],
  ]) {
    await style(name)
    await expect.poll(value).toBe(each(start, end))
  }
  // In an empty list item the heading has to go inside the item, rather than take its place or
  // break up the list.
  await show('<p>甲</p><ul><li>乙</li><li><br></li></ul>')
  await field().locator('li').last().click()
  await style('标题1')
  await expect.poll(value).toBe('<p>甲</p><ul><li>乙</li><li><h1><br></h1></li></ul>')
})

it('returns a chosen style also if the editor tidies the text up right after it', async () => {
  await press('换一条公告')
  await write('')
  for (const [name, tag] of [['标题1', 'h1'], ['标题2', 'h2'], ['正文', 'p']]) {
    await press('样式')
    // Both steps run in one call within the page, so no timer of the editor can fire between the
    // click and `internalChange`. Two separate calls would leave a gap in which the new style
    // could already be returned.
    await client.page.getByRole('button', { name, exact: true }).evaluate((entry: HTMLElement) => {
      entry.click()
      const button = document.querySelector('.jodit-toolbar-button') as unknown as { component: { j: IJodit } }
      button.component.j.e.fire('internalChange')
    })
    await expect.poll(value).toMatch(new RegExp(`^<${tag}>第二条`))
  }
})

it('styles all selected cells, and puts what is typed into the first', async () => {
  const { keyboard, mouse } = client.page
  await show('<p>首段</p><table><tbody><tr><td>甲</td><td>乙</td><td>丙</td></tr><tr><td>丁</td><td>戊</td><td>己</td></tr></tbody></table><p>末段</p>')
  const cells = field().locator('td')
  // Cells count row by row, three to a row: 0 is 甲 and 4 is 戊. Dragging between them marks the
  // rectangle 甲, 乙, 丁, 戊 and leaves out 丙 and 己.
  const [from, to] = [(await cells.nth(0).boundingBox())!, (await cells.nth(4).boundingBox())!]
  const border = () => cells.nth(4).evaluate(cell => getComputedStyle(cell).borderTopStyle)
  // The caret is first left in a cell outside the later selection. If the commands went by this
  // caret instead of the marked cells, 己 would be styled as well.
  await cells.nth(5).click()
  await keyboard.press('End')
  await keyboard.type('方')
  await mouse.move(from.x + 5, from.y + 5)
  await mouse.down()
  // A double border is the sign of a marked cell. The button stays down while the move is repeated
  // until the mark shows.
  await expect.poll(async () => {
    await mouse.move(to.x + 5, to.y + 5, { steps: 3 })
    return border()
  }).toBe('double')
  await mouse.up()
  // Cells that aren't marked keep their look, and the marked ones stay marked after each command, also when it is undone.
  await press('粗体')
  await press('居中')
  await style('下划线')
  expect(await field().locator('u > strong').allTextContents()).toEqual(['甲', '乙', '丁', '戊'])
  await keyboard.press('Control+z')
  expect(await border()).toBe('double')
  await press('斜体')
  expect(await field().locator('em').allTextContents()).toEqual(['甲', '乙', '丁', '戊'])
  // The right click must keep the cells marked, for Control+c has to copy all four. The copy is
  // made before 新 replaces 甲, so the pasted part at the end still reads 甲乙丁戊, while the table
  // starts with 新.
  await cells.nth(1).click({ button: 'right' })
  await keyboard.press('Control+c')
  await keyboard.type('新')
  await field().locator('p').last().click()
  await keyboard.press('Control+v')
  await expect.poll(async () => (await value()).replace(/<[^>]+>/g, '')).toBe('首段新乙丙丁戊己方末段甲乙丁戊')
})

it('aligns or deletes a clicked picture, and puts what is typed next behind it', async () => {
  const { keyboard } = client.page
  // The picture's data is in the address itself, so nothing has to be loaded, and the fixed size
  // gives the mouse something to hit.
  const picture = '<img src="data:image/gif;base64,R0lGODlhAQABAAAAACw=" width="60" height="40">'
  await show(`<p>首段</p><p>前${picture}后</p>`)
  await field().locator('img').click()
  await press('居中')
  await keyboard.type('新')
  await expect.poll(value).toMatch(/^<p>首段<\/p><p style="text-align: center;">前<img[^>]+>新后<\/p>$/)
  await field().locator('img').click()
  // Backspace takes away the selected picture alone: the letters around it and the paragraph's
  // alignment stay.
  await keyboard.press('Backspace')
  await expect.poll(value).toBe('<p>首段</p><p style="text-align: center;">前新后</p>')
})

it('inserts a table within a list', async () => {
  await write('')
  await press('表格')
  await client.page.locator('.jodit-form__container span').nth(1).click()
  await client.page.keyboard.type('甲')
  await client.page.keyboard.press('Tab')
  await client.page.keyboard.type('乙')
  expect(await field().locator('li td').allTextContents()).toEqual(['甲', '乙'])
})

it('has only Chinese words in its menus', async () => {
  await write('')
  // Each entry completes a class name, so the first becomes ".jodit-toolbar-button_ul
  // .jodit-toolbar-button__trigger". The pattern below refuses any Latin letter and, through its
  // plus sign, an empty menu too.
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
  // Confirming has to wait until the second picture is there as well.
  await client.page.locator('.work-dialog .there').nth(1).waitFor()
  await press('确定')
  await expect.poll(value).toMatch(/公告.*(<img src="http[^>]+ style="max-width: 100%;?">){2}/)

  await press('图片')
  expect(await client.page.locator('.work-dialog .row').count()).toBe(0)
})

it('offers to upload a pasted screenshot, and puts it where the cursor was', async () => {
  const { keyboard } = client.page
  const dialog = client.page.locator('.work-dialog')
  // The permission belongs to the browser context, so it outlasts the reload before the next test.
  await client.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await client.page.evaluate(async () => {
    const picture = await new Promise<Blob | null>(drawn => document.createElement('canvas').toBlob(drawn))
    await navigator.clipboard.write([new ClipboardItem({ 'image/png': picture! })])
  })
  await press('换一条公告')
  await write('')
  // Home and one step to the right put the caret behind 第. After cancelling, 甲 must appear there;
  // after the second paste the picture follows 甲, and 乙 follows the picture.
  for (const key of ['Home', 'ArrowRight', 'Control+v']) await keyboard.press(key)
  await dialog.locator('.there').waitFor()
  await press('取消')
  await dialog.waitFor({ state: 'hidden' })
  await keyboard.type('甲')
  expect(await value()).toBe('<p>第甲二条<strong>公告</strong></p>')
  await keyboard.press('Control+v')
  await dialog.locator('.there').waitFor()
  // A single row shows that the cancelled picture hasn't stayed in the dialog.
  expect(await dialog.locator('.row').count()).toBe(1)
  await press('确定')
  await dialog.waitFor({ state: 'hidden' })
  await keyboard.type('乙')
  await expect.poll(value).toMatch(/^<p>第甲<img src="http[^>]+>乙二条/)
})

it('offers to upload pictures that a Mac has copied with their names, and pastes the names of other files', async () => {
  const dialog = client.page.locator('.work-dialog')
  // Pictures are offered for upload when each line of the text names one of them, with or without
  // its ending. NFD splits é into a letter and an accent, so names must be compared in one common
  // form. In the third case the file's name differs from the text, and in the fourth one file is a
  // PDF, so the text is pasted instead.
  for (const [text, files, uploaded, written] of [
    ['执照é.png\r资质 2.png'.normalize('NFD'), ['执照é.png', '资质 2.png'], 2, ''],
    ['执照\n资质 2\n', ['执照.png', '资质 2.png'], 2, ''],
    ['执照', ['image.png'], 0, '执照'],
    ['执照\n执照', ['执照.png', '执照.pdf'], 0, '执照执照'],
  ] as const) {
    await press('清空')
    await write('')
    await pasteFiles(field(), text, files)
    if (uploaded) {
      await expect.poll(() => dialog.locator('.there').count()).toBe(uploaded)
      await press('取消')
      await dialog.waitFor({ state: 'hidden' })
    }
    await expect.poll(async () => (await value()).replace(/<[^>]+>|\s/g, '')).toBe(written)
  }
})

it('pastes text and pictures from other programs, and says which pictures can\'t be pasted', async () => {
  // Both addresses point to files on the disk of the computer that copied them, which a web page
  // can't load. The picture can be saved only if it also comes as a file.
  const lost = '<!--[if gte vml 1]><v:imagedata src="file:///C:/1.png"/><![endif]--><![if !vml]><img width=60 src="file:///C:/2.png"><![endif]>'
  const fromOffice = (body: string) => `<html xmlns:o="urn:schemas-microsoft-com:office:office"><body>\r\n<!--StartFragment-->\r\n${body}\r\n<!--EndFragment-->\r\n</body></html>`
  const cells = '<table><tbody><tr><td><br></td></tr> </tbody></table>'
  // Exactly one picture in the markup with one file beside it is uploaded. For a table without
  // pictures, the file is ignored. Two pictures with no file, or with one that could be either,
  // are left out with a single message, while the words around them are kept.
  for (const [copied, pictures, written, messages] of [
    [fromOffice(cells), 1, `<p>前</p>${cells}<p>新后</p>`, 0],
    [fromOffice(`<p>${lost}<o:p>&nbsp;</o:p></p>`), 1, '<p>前[图]新后</p>', 0],
    ['<img src="https://www.example.com/1.png" alt="图">', 1, '<p>前[图]新后</p>', 0],
    [fromOffice(`<p>甲${lost}<o:p></o:p></p>\r\n<p><span>${lost}</span></p>`), 0, '<p>前</p><p>甲新</p><p>后</p>', 1],
    [fromOffice(`<p>${lost}</p><p>${lost}</p>`), 1, '<p>前新后</p>', 1],
  ] as const) {
    await press('清空')
    await write('前后')
    await client.page.keyboard.press('ArrowLeft')
    await paste(copied, pictures)
    if (written.includes('[图]')) {
      await client.page.locator('.work-dialog .there').waitFor()
      await press('确定')
      await client.page.locator('.work-dialog').waitFor({ state: 'hidden' })
    }
    await expect.poll(() => client.page.getByText('有图片粘贴失败，请逐张选中复制后再粘贴').count()).toBe(messages)
    await client.page.keyboard.type('新')
    // The address of a stored picture differs from run to run, so the tag is replaced by a fixed
    // mark before comparing.
    await expect.poll(async () => (await value()).replace(/<img src="http[^>]+>/, '[图]')).toBe(written)
  }
})

it('keeps pasted lines in one paragraph when they take the place of the whole text', async () => {
  await write('')
  await client.page.keyboard.press('Control+a')
  await paste('甲<br>乙<br><br>丙')
  await expect.poll(value).toBe('<p>甲<br>乙<br><br>丙</p>')
})

it('keeps the words when the same ones are pasted over them', async () => {
  const { keyboard } = client.page
  await field().locator('li').first().click()
  await keyboard.press('Home')
  // Three steps with Shift select 端午节. Replaced by itself, the text must look the same, with the
  // caret behind the third letter, where 甲 then appears. The second round does this with the whole
  // text, whose list items must survive.
  for (const key of ['Shift+ArrowRight', 'Shift+ArrowRight', 'Shift+ArrowRight', 'Control+c', 'Control+v']) await keyboard.press(key)
  await keyboard.type('甲')
  for (const key of ['Control+a', 'Control+c', 'Control+v']) await keyboard.press(key)
  await keyboard.type('乙')
  await expect.poll(value).toMatch(/<li>端午节甲放假三天。<\/li><li>值班表见附件。乙<\/li>/)
})

it('links selected words to an address that is pasted over them, and puts the caret behind them', async () => {
  await press('换一条公告')
  await field().click({ clickCount: 3 })
  await field().evaluate((element) => {
    const clipboardData = new DataTransfer()
    // The clipboard holds plain text only, and the selected words stay as the link's text instead
    // of being replaced by the address.
    clipboardData.setData('text/plain', 'https://a.cn')
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  })
  await client.page.keyboard.type('甲')
  await expect.poll(value).toMatch(/^<p><a href="https:\/\/a.cn">第二条.*公告.*<\/a>.*甲.*<\/p>$/)
})

it('lets the user go on typing below a pasted table', async () => {
  await press('清空')
  await write('')
  // Not every program puts blanks between the tags.
  const tables = ['', ' '].map(blank => `<table><tbody><tr><td>甲</td></tr>${blank}</tbody></table>`)
  // The second table is pasted where the first one left the caret, so it must land below it and
  // not within its cell.
  for (const table of tables) await paste(table)
  await client.page.keyboard.press('Enter')
  await client.page.keyboard.type('乙')
  await expect.poll(value).toBe(`${tables.join('')}<p><br></p><p>乙</p>`)
})

it('can\'t be typed in while it is read-only, and takes no pictures on a page that can\'t store them', async () => {
  await press('只读')
  // The helper still clicks and sends the text, so this tests the editor's refusal and not a
  // missing attempt.
  await write('请周知')
  expect(await value()).not.toContain('请周知')
  await client.page.locator('#bare').getByRole('button', { name: '图片' }).click()
  await client.page.getByText('此页面不支持上传图片').waitFor()
})

it('Escape closes first an open menu, then the full screen', async () => {
  await press('全屏')
  await field().click()
  // The menu has to stay open after a double click.
  await client.page.getByRole('button', { name: '样式', exact: true }).first().dblclick()
  // The second round finds the full screen still on after the first Escape, which proves that one
  // key press closes just one of them.
  for (const part of ['.t-editor-styles', '.jodit_fullsize']) {
    await client.page.locator(part).waitFor()
    await client.page.keyboard.press('Escape')
    await client.page.locator(part).waitFor({ state: 'detached' })
  }
})
