/*
 * Works the document editor in a browser page as a user would, and judges the outcome mainly by
 * the .docx that the service stores. A test may first swap a part's file by `put` or `putLines`;
 * then `open` shows it, the page receives keys and clicks, `close` ends the editor, and `stored`
 * is polled until text or XML are as expected. The client, the page and the project's parts are
 * shared, so what one test leaves in a part is there for the next, and many patterns look just at
 * the end of a text.
 */
import { resolve } from 'node:path'
import type { Locator } from 'playwright-core'
import sharp from 'sharp'
import { expect, it } from 'vitest'
import { writeDocx } from '@/service/documents/docx'
import { openEditor } from '@/service/documents/editor/sessions'
import { withOwnRuns } from '@/service/documents/join/fields'
import { splitsOf } from '@/service/documents/splits'
import { readWord, type WordParts } from '@/service/documents/word/read'
import { relationsOf } from '@/service/documents/word/relations'
import { textOf } from '@/service/documents/word/text'
import { writeWord } from '@/service/documents/word/write'
import { readSample } from '@/service/samples/files'
import { sampleUser } from '@/service/samples/people'
import { forFile, openClient } from './support/client'
import { paste, sheetOf, textOfFile, write } from './support/documents'
import { file, openFolder } from './support/uploads'

const client = await forFile(openClient({ as: 'alone' }))
const { page, server: { service } } = client
const { userId } = sampleUser(service, 'alone')
const viewer = service.store.tokens.find(token => token.userId === userId)!
const project = service.store.projects.find(each => each.userId === userId && each.state === 'running')!
/**
 * Looks the part up anew at each call, because `put` gives a part another `docFileId`. A part kept
 * from before would lead to the earlier file.
 */
const split = (place = 0) => splitsOf(service, project.instId)[place]

/** Opens a document as the client does: loads the editor's script once, then puts an editor into an element of the page. */
async function open(writing: boolean, fileId?: number, part = split()) {
  // With a `fileId`, that file itself is opened, and `writing` and `part` have no effect.
  const { docserviceApiUrl, model, fileHistory } = service.transaction(() =>
    fileId ? openEditor({ ...service, viewer }, fileId) : openEditor({ ...service, viewer }, part.docFileId, part, writing))
  // This function runs in the page, where nothing from this module is in reach, so what it needs
  // is handed over as plain data. `fileHistory` holds two JSON strings: the list of versions, and
  // the data to show each of them.
  await page.evaluate(async ({ address, model, history, versions }) => {
    // `DocsAPI` exists once the script has run. The first call therefore replaces the page's body
    // with the editor's element and waits for the script; later calls reuse that element without
    // loading anything again.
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
        // Versions are numbered from 1 and the array from 0: a request for version 1 gets
        // `versions[0]`.
        onRequestHistoryData: ({ data }: { data: number }) => editor.setHistoryData(versions[data - 1]),
      },
      ...model,
    })
    // The editor lives in the page and can't be returned to the test, so its closing function is
    // kept in a global for `close` to call.
    Object.assign(globalThis, { closeEditor: editor.destroyEditor })
  }, { address: docserviceApiUrl, model, history: JSON.parse(fileHistory[0]), versions: JSON.parse(fileHistory[1]) })
}
/**
 * `void` drops what `closeEditor` returns, so `evaluate` doesn't wait for a promise. Tests that
 * read the file afterwards must poll.
 */
const close = () => page.evaluate('void closeEditor()')

it('saves what is typed, also right before it closes, and shows earlier versions', async () => {
  await open(true)
  await write(page, '补充说明')
  await page.keyboard.press('Enter')
  // Waits until the first paragraph is stored, so that the second is the one still unsaved when
  // the editor closes right after the last key.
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

it('shows a PDF file, offers files of other types for download, and says so if the download fails', async () => {
  // Both files get the same few bytes and differ in name alone, so the name decides between the
  // frame and the download. An ending in capitals counts as PDF, too.
  const add = (name: string) => service.transaction(() => service.files.add(Buffer.from('%PDF-1.7'), name, { userId }))
  const tender = add('招标文件.PDF').fileId
  await open(false, tender)
  expect(await page.getByTitle('招标文件.PDF').and(page.locator('iframe')).getAttribute('src')).toMatch(new RegExp(`/files/${tender}\\?k=.+#toolbar=0$`))
  await close()
  const { fileId } = add('预算.xlsx')
  await open(false, fileId)
  await page.getByText('「预算.xlsx」不是 Word 文档（.docx）。可下载后查看').waitFor()
  const link = page.getByRole('link', { name: '下载文件' })
  expect(await link.getAttribute('href')).toContain(`/files/${fileId}?`)
  await service.files.remove(fileId)
  await link.click()
  await page.getByText('下载失败，请稍后重试').waitFor()
})

/** What is stored of a part: its text, with ▣ for a picture, and the file that holds it. */
async function stored(place: number) {
  const parts = await readWord(await service.files.read(split(place).docFileId), '')
  const xml = parts.get('word/document.xml')!.toString()
  // A drawing stands inside a run, so a `w:t` in its place keeps the picture's position among the
  // words: 前, a drawing and 后 give 前▣后. The `s` flag lets a drawing span several lines of XML, and
  // the lazy `.*?` keeps two neighbours apart, as ▣▣.
  const text = xml.replace(/<w:drawing.*?<\/w:drawing>/gs, '<w:t>▣</w:t>')
  // Hands over the main text alone, so words in a header don't show up in `text`. `xml` and
  // `parts` are returned without the ▣, and tests can alter them and pass them to `put`.
  return { parts, xml, text: textOf(new Map([['word/document.xml', Buffer.from(text)]])).join('\n') }
}

/** Puts another file in the place of a part. */
const put = (place: number, parts: WordParts) =>
  service.transaction(() => service.store.splitDocuments.patch(split(place).id, { docFileId: service.files.add(writeWord(parts), '甲.docx', { userId }).fileId }))

/** Puts a file of these paragraphs in the place of a part. */
async function putLines(place: number, ...lines: string[]) {
  const parts = await readWord(writeDocx(['甲']), '')
  // The greedy pattern takes in what lies from the first `<w:p>` to the last `</w:p>`, and a
  // paragraph for each line takes its place. As a line is raw XML, it may close its paragraph, add
  // a table and open a new paragraph, as `</w:p><w:tbl>…</w:tbl><w:p>` does in tests below. The
  // lines are the replacement text of `replace`, so a `$&` in them would be taken as a pattern.
  const xml = parts.get('word/document.xml')!.toString().replace(/<w:p>.*<\/w:p>/, lines.map(content => `<w:p>${content}</w:p>`).join(''))
  put(place, parts.set('word/document.xml', Buffer.from(xml)))
}

/**
 * Text and look go into the XML as they are, so `text` mustn't hold `<` or `&`.
 */
const run = (text: string, look = '') => `<w:r><w:rPr>${look}</w:rPr><w:t>${text}</w:t></w:r>`
/**
 * A field is a row of runs: begin, instruction, separate, content, end. With one run of content,
 * `officeField` makes five, a number that the test of page numbers counts on.
 */
const fieldMark = (type: string) => `<w:r><w:fldChar w:fldCharType="${type}"/></w:r>`
/** A field whose text office programs work out by themselves, such as a page number. */
const officeField = (instruction: string, content: string) =>
  `${fieldMark('begin')}<w:r><w:instrText>${instruction}</w:instrText></w:r>${fieldMark('separate')}${content}${fieldMark('end')}`

it('puts the caret behind pasted text or an inserted picture, and saves all in the order and fonts shown', async () => {
  const pictures = page.locator('#editor .docx-page img')
  const handles = page.locator('.docx-image-selection-overlay__handle')
  await open(true, undefined, split(1))
  await write(page, '前')
  await paste(page, `<p class=MsoNormal><span style='font-family:黑体'>甲</span></p>
    <p class=MsoNormal><span style='font-family:"Arial",sans-serif;mso-fareast-font-family:仿宋'>乙</span></p>`)
  await paste(page, '<b>丙</b>')
  // Waits for each picture before the next step, so that 一 is typed behind both.
  for (const count of [1, 2]) {
    await page.locator('#editor input[type=file]').setInputFiles(file('章.png', readSample('avatar1')))
    await expect.poll(() => pictures.count()).toBe(count)
  }
  await page.keyboard.type('一')
  // Clicks until the picture has its eight handles, the sign that it is selected. What is typed
  // after the resizing then goes right behind this picture and before 一, which gives ▣▣二一.
  await expect.poll(async () => {
    await pictures.last().click()
    return handles.count()
  }).toBe(8)
  await handles.nth(3).hover()
  await page.mouse.down()
  await page.mouse.move(0, 0, { steps: 4 })
  await page.mouse.up()
  await page.keyboard.type('二')
  await close()
  await expect.poll(async () => (await stored(1)).text).toMatch(/前甲\n乙丙▣▣二一$/)
  const { xml } = await stored(1)
  // Both pictures come from the same file, so two different sizes mean that the drag changed just
  // one of them.
  expect(new Set(xml.match(/<wp:extent [^>]*>/g)).size).toBe(2)
  expect(xml.match(/(?<=w:eastAsia=")[^"]*/g)).toEqual(['黑体', '仿宋'])
})

const devTools = await page.context().newCDPSession(page)
// A headless browser hides scroll bars, and `besidePage('bar')` needs one to click on.
await devTools.send('Emulation.setScrollbarsHidden', { hidden: false })

/** Clicks on the ground beside the document's pages, or on the scroll bar. */
async function besidePage(place?: 'bar') {
  const { x, y, width, height } = (await page.locator('.sheets').boundingBox())!
  // Five pixels from the right edge is on the scroll bar, forty is on the ground beside it. The
  // button stays down for 60 ms, as with a hand.
  await page.mouse.click(x + width - (place ? 5 : 40), y + height / 2, { delay: 60 })
}

/**
 * Types as an input method does: for each word the browser first shows `p`, then `pinyin` as a
 * composition that isn't final yet, and `insertText` then puts the word in its place.
 * `keyboard.insertText` alone would skip the composition.
 */
async function compose(...words: string[]) {
  for (const text of words) {
    for (const letters of ['p', 'pinyin']) await devTools.send('Input.imeSetComposition', { text: letters, selectionStart: letters.length, selectionEnd: letters.length })
    await devTools.send('Input.insertText', { text })
  }
}

it('takes Chinese typing in an empty line, beside a picture, over selected words, and before a character equal to the first one typed', async () => {
  const picture = page.locator('#editor .docx-page img')
  await open(true, undefined, split(5))
  await write(page, '')
  for (const key of ['Control+a', 'Delete']) await page.keyboard.press(key)
  await compose('空', '白')
  await page.locator('#editor input[type=file]').setInputFiles(file('章.png', readSample('avatar1')))
  await picture.waitFor()
  await compose('图', '后')
  await page.keyboard.press('Enter')
  // In a justified line, unlike others, each character is an element of its own.
  await page.keyboard.insertText(`${'承诺、通知书后，'.repeat(12)}期限`)
  await page.keyboard.press('Control+j')
  // The double click selects 承诺, which 按约 replaces. ArrowRight passes 、, so 通告 is typed right
  // before the 通 of 通知书, and the line begins with 按约、通告通知书后.
  await sheetOf(page).getByText('诺', { exact: true }).first().dblclick()
  await compose('按', '约')
  await page.keyboard.press('ArrowRight')
  await compose('通', '告')
  await picture.dblclick()
  await compose('选', '中')
  // Deleting the empty line above leaves the caret between two lines.
  for (const key of ['Control+End', 'Enter', 'Enter']) await page.keyboard.press(key)
  await page.keyboard.insertText('末')
  for (const key of ['Home', 'Backspace']) await page.keyboard.press(key)
  // Backspace at the start of 末 has removed the empty line above it. 期 must now land before 末, and
  // not at the end of the long line above.
  await compose('期')
  await close()
  await expect.poll(async () => (await stored(5)).text).toMatch(/^空白▣选中图后\n按约、通告通知书后，承诺、.*\n期末$/)
})

it('keeps the caret in its place after 撤销 and 恢复 of Chinese typing', async () => {
  await open(true, undefined, split(5))
  await write(page, '')
  // Each composed word is one step to undo. In both rounds the caret stands in the middle of 召开例会
  // when 安全 and 月度 are typed. Undoing and redoing once leaves both words, and 1 goes behind 月度;
  // undoing twice and redoing once leaves 安全, and 2 goes behind that. A caret that strayed would
  // put the digit elsewhere in the line.
  for (const keys of [['Control+z', 'Control+y', '1'], ['Control+z', 'Control+z', 'Control+y', '2']]) {
    await page.keyboard.press('Enter')
    await page.keyboard.insertText('召开例会')
    for (const key of ['ArrowLeft', 'ArrowLeft']) await page.keyboard.press(key)
    await compose('安全', '月度')
    for (const key of [...keys, 'End']) await page.keyboard.press(key)
  }
  await close()
  await expect.poll(async () => (await stored(5)).text).toMatch(/\n召开安全月度1例会\n召开安全2例会$/)
})

it('moves the caret by the arrow keys right after quick typing, also on a slow computer', async () => {
  await open(true, undefined, split(5))
  await write(page, '')
  // Feigns quick typing on a slow computer: the browser says that more keys are waiting, and sends `selectionchange` late.
  await page.evaluate(`{
    navigator.scheduling.isInputPending = () => true
    globalThis.tell = () => document.dispatchEvent(new Event('selectionchange'))
    addEventListener('keyup', tell)
  }`)
  for (let line = 0; line < 12; line++) {
    await page.keyboard.press('Enter')
    // The keys are sent without waiting for each other. The two arrows must start from behind 4,
    // so that 5 lands between 2 and 3 and 1234 becomes 12534. Starting from an outdated caret
    // would put 5 elsewhere.
    await Promise.all([...'1234', 'ArrowLeft', 'ArrowLeft', '5', 'End'].map(key => page.keyboard.press(key)))
  }
  // Removes the property set above, so that the browser's own method shows again. The page is
  // shared, and later tests would otherwise still be told that keys are waiting.
  await page.evaluate('delete navigator.scheduling.isInputPending; removeEventListener("keyup", tell)')
  await close()
  await expect.poll(async () => (await stored(5)).text).toMatch(/[^\d](\n12534){12}$/)
})

it('pastes a copied word, sum or picture among the words of a cell, and fits a pasted table into its width', async () => {
  await open(true, undefined, split(2))
  const cell = sheetOf(page).getByText('法定代表人身份证复印件')
  await cell.click()
  await page.keyboard.press('End')
  await paste(page, '<table width=1000><tr><td>乙</td><td>丙</td></tr></table>')
  await cell.click()
  for (const key of ['Home', 'ArrowRight', 'ArrowRight']) await page.keyboard.press(key)
  await paste(page, '<html><body>\r\n<!--StartFragment--><span>甲</span><!--EndFragment-->\r\n</body></html>')
  // Here the marks enclose a lone cell, as when one cell is copied from a spreadsheet. It must
  // come out as words in the line and not as a table: the widths checked below have room for just
  // the one table pasted before.
  await paste(page, '<table><tr><!--StartFragment--><td class=xl66>8,888.00</td><!--EndFragment--></tr></table>')
  await page.locator('#editor input[type=file]').setInputFiles(file('章.png', readSample('avatar1')))
  await expect.poll(() => page.locator('#editor .docx-page img').count()).toBe(1)
  await close()
  await expect.poll(async () => (await stored(2)).text).toContain('\n法定甲8,888.00▣代表人身份证复印件\n乙\n丙\n')
  // The cell's column is 5600 wide, in twentieths of a point. The pasted table asked for 1000
  // pixels, but gets two columns of 2692, together 5384, which stays 216 below the width of the
  // column.
  expect((await stored(2)).xml.match(/(?<=<w:gridCol w:w=")\d+/g)).toEqual(['5600', '2692', '2692'])
})

it('pastes a picture by the context menu, too', async () => {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await open(true, undefined, split(6))
  await sheetOf(page).click()
  await page.evaluate(async () => {
    const sheet = Object.assign(document.createElement('canvas'), { width: 2400, height: 1800 })
    const picture = await new Promise<Blob | null>(drawn => sheet.toBlob(drawn))
    await navigator.clipboard.write([new ClipboardItem({ 'image/png': picture! })])
  })
  await sheetOf(page).click({ button: 'right' })
  // A double click must paste the picture only once, though such a large one takes its time.
  await page.getByRole('menuitem', { name: /^粘贴/ }).first().click({ clickCount: 2, delay: 50 })
  await page.locator('#editor .docx-page img').waitFor()
  await close()
  await expect.poll(async () => (await stored(6)).text.match(/▣/g)).toHaveLength(1)
})

it('inserts a table below the caret\'s sentence, pastes a column of sums into selected cells, and moves down a column by the arrow key', async () => {
  await open(true, undefined, split(6))
  const words = (text: string) => sheetOf(page).getByText(text, { exact: true })
  const mark = async (first: string, last: string) => {
    await words(first).hover()
    await page.mouse.down()
    await words(last).hover()
    await page.mouse.up()
  }
  const pasteSums = () => paste(page, '<table><tr><td>1,100.00</td></tr><tr><td>2,200.00</td></tr></table>', '1,100.00\r\n2,200.00\r\n')
  await sheetOf(page).getByText('并保有备用。').click()
  await page.keyboard.press('End')
  await page.getByRole('button', { name: '表格', exact: true }).click()
  await page.locator('[data-cell="1x1"]').click()
  await page.keyboard.type('附表')
  // Home and Shift+ArrowLeft reach from the first letter back past the start of 附表. The Backspace
  // must leave both 附表 and the sentence above whole.
  for (const key of ['Home', 'Shift+ArrowLeft', 'Backspace']) await page.keyboard.press(key)
  await mark('挖掘机', '压路机')
  // Three cells are marked but two sums are pasted: rows 1 and 2 take them, and 压路机 in row 3
  // stays. ArrowDown then leads from 2,200.00 into that third cell, which becomes 压路机3.
  await pasteSums()
  await page.keyboard.press('Control+z')
  await pasteSums()
  for (const key of ['ArrowDown', 'End', '3']) await page.keyboard.press(key)
  await words('钢筋加工设备').click()
  for (const key of ['Shift+ArrowDown', 'Delete', 'Backspace', 'Backspace']) await page.keyboard.press(key)
  // These cells lie side by side, so a column of two sums doesn't fit them. It goes in as text
  // before 25 t, while 2 and 构件吊装 stay as they are.
  await mark('25 t', '构件吊装')
  await pasteSums()
  await words('汽车起重机').click({ button: 'right' })
  await page.getByRole('menuitem', { name: '在下方插入行' }).click()
  await page.keyboard.type('铲车')
  const pictures = page.locator('#editor .docx-page img')
  const before = await pictures.count()
  await page.locator('#editor input[type=file]').setInputFiles(file('章.png', readSample('avatar1')))
  await expect.poll(() => pictures.count()).toBe(before + 1)
  await pictures.last().click()
  await page.keyboard.press('Control+c')
  await mark('土方外运', '基层、回填')
  await page.keyboard.press('Control+v')
  await expect.poll(() => pictures.count()).toBe(before + 2)
  await close()
  await expect.poll(async () => (await stored(6)).text).toMatch(/并保有备用。\n附表\n.*\n1\n1,100.00\n.*\n2\n2,200.00\n.*\n3\n压路机3\n.*\n1,100.00\s2,200.00\s25 t\n2\n构件吊装\n铲车▣\n.*5\n\n成套\n.*6\n\n37 m\n/s)
  expect((await stored(6)).xml).toMatch(/<w:sz w:val="21"\/>(?:(?!<w:t>).)*<w:t>铲车/)
})

it('lets the user click into the words right above a table, and insert a column from there', async () => {
  const cell = `<w:tc><w:tcPr><w:tcW w:w="2400" w:type="dxa"/></w:tcPr><w:p>${run('格')}</w:p></w:tc>`
  await putLines(2, `<w:pPr><w:spacing w:after="120"/><w:jc w:val="center"/></w:pPr>${run('主要机械设备一览表')}`, run('后'))
  const { parts, xml } = await stored(2)
  const table = `<w:tbl><w:tblPr/><w:tblGrid>${'<w:gridCol w:w="2400"/>'.repeat(3)}</w:tblGrid><w:tr>${cell.repeat(3)}</w:tr></w:tbl>`
  // A string pattern matches just the first occurrence, so the table follows the heading at once,
  // with no empty line between them. `$&` puts the matched tag back.
  put(2, parts.set('word/document.xml', Buffer.from(xml.replace('</w:p>', `$&${table}`))))
  await open(true, undefined, split(2))
  await sheetOf(page).getByText('一览表').click()
  const words = (await sheetOf(page).getByText('主要').boundingBox())!
  await page.keyboard.press('End')
  await page.keyboard.type('1')
  await page.mouse.move(words.x + 16, words.y + words.height + 20)
  // Comes from inside the table up to the last pixels of the words, sixteen pixels from their left
  // end. The click must reach the text and nothing that belongs to the table, so that 3 goes
  // behind 主.
  await page.mouse.move(words.x + 16, words.y + words.height - 1, { steps: 8 })
  await page.mouse.down()
  await page.mouse.up()
  await page.keyboard.type('3')
  await sheetOf(page).getByText('格').first().hover()
  const { x, y } = (await sheetOf(page).getByText('格').first().boundingBox())!
  // The mouse moves from a cell's word to eight pixels above it, where the button for a new column
  // is offered. The 2 typed afterwards stands in the new column, between the first 格 and the
  // second.
  await page.mouse.move(x + 60, y - 8, { steps: 4 })
  await page.getByRole('button', { name: '在右侧插入列' }).click()
  await page.keyboard.type('2')
  await close()
  await expect.poll(async () => (await stored(2)).text).toBe('主3要机械设备一览表1\n格\n2\n格\n格\n后')
})

it('lets the user click and select text right at a table\'s lines, and moves a line only when it is dragged', async () => {
  const rows = [['甲', '乙'], ['丙', '丁']].map(texts => `<w:tr>${texts.map(text => `<w:tc><w:tcPr><w:tcW w:w="2400" w:type="dxa"/></w:tcPr><w:p>${run(text)}</w:p></w:tc>`).join('')}</w:tr>`)
  await putLines(2, run('前'), `</w:p><w:tbl><w:tblPr><w:tblCellMar><w:top w:w="80" w:type="dxa"/><w:bottom w:w="80" w:type="dxa"/></w:tblCellMar></w:tblPr>
    <w:tblGrid>${'<w:gridCol w:w="2400"/>'.repeat(2)}</w:tblGrid>${rows.join('')}</w:tbl><w:p>`, run('后'))
  await open(true, undefined, split(2))
  /** The place at this distance to the right of a crossing of the table's lines, and below it. */
  const at = async (right: number, down: number) => {
    // The fourth cell is that of 丁, so its upper left corner is where the line between the rows
    // crosses the one between the columns. It is measured at each call, since the drags below move
    // it.
    const { x, y } = (await page.locator('#editor .docx-table-cell').nth(3).boundingBox())!
    return [x + right, y + down] as const
  }
  const drag = async (from: [right: number, down: number], to: [right: number, down: number]) => {
    await page.mouse.move(...await at(...from))
    // After each letter, the table's lines are drawn anew. That takes less time than a hand needs from the keys to the mouse.
    await page.waitForTimeout(300)
    await page.mouse.down()
    await page.mouse.move(...await at(...to), { steps: 5 })
    await page.mouse.up()
  }
  // The five clicks land in the cells of 甲, 丁, 丙, 乙 and again 乙, each two pixels from a line, and
  // 0 to 4 are typed there. The last is a double click to the right of 乙, so that cell ends up as
  // 3乙4.
  const clicks: [right: number, down: number, count: number][] = [[-60, -2, 1], [60, 2, 1], [-2, 12, 1], [2, -12, 1], [60, -2, 2]]
  for (const [place, [right, down, clickCount]] of clicks.entries()) {
    await page.mouse.click(...await at(right, down), { clickCount, delay: 60 })
    await page.keyboard.type(String(place))
  }
  // This drag begins two pixels below the line, so it has to select the text of 丙's cell and move
  // no line. 5 then replaces what stood there.
  await drag([-60, 2], [-159, 3])
  await page.keyboard.type('5')
  await page.mouse.click(...await at(-60, -2), { button: 'right' })
  await page.keyboard.press('Escape')
  await page.keyboard.type('6')
  // Moves the line between the columns 20 pixels to the right. A pixel is 15 of the file's units,
  // so 300 pass from one column to the other: 2400 and 2400 become 2700 and 2100.
  await drag([0, 12], [20, 16])
  const [, line] = await at(0, 0)
  await drag([60, 0], [64, 30])
  // `line` is where the line between the rows was before the drag. It was pulled down by 30
  // pixels, so the point 30 above the new crossing must be the former place, give or take three
  // pixels.
  await expect.poll(async () => Math.abs((await at(0, -30))[1] - line)).toBeLessThan(3)
  const look = async () => {
    const { text, xml } = await stored(2)
    return [text, ...xml.match(/(?<=<w:gridCol w:w=")\d+|(?<=hRule=")\w+/g)!]
  }
  await expect.poll(look).toEqual(['前\n甲06\n3乙4\n5\n丁1\n后', '2700', '2100', 'atLeast'])
  await close()
})

it('moves only the table line that is dragged, whatever widths the file names, and removes all lines of the selected cells by 无框线', async () => {
  const cells = [['姓名', 1], ['350102198803074215', 2], ['市政公用工程', 1]].map(([text, span]) =>
    `<w:tc><w:tcPr><w:gridSpan w:val="${span}"/></w:tcPr><w:p>${run(`${text}`)}</w:p></w:tc>`)
  await putLines(2, run('前'), `</w:p><w:tbl><w:tblPr/><w:tblGrid>${'<w:gridCol w:w="1200"/>'.repeat(4)}</w:tblGrid><w:tr>${cells.join('')}</w:tr></w:tbl><w:p>`, run('后'))
  await open(true, undefined, split(2))
  const shown = page.locator('#editor .docx-table-cell')
  await shown.first().waitFor()
  const ends = () => shown.evaluateAll(cells => cells.map(cell => cell.getBoundingClientRect().right))
  const before = await ends()
  const moved = async () => (await ends()).map((end, place) => Math.round(end - before[place]))
  // The ends are compared with those from before the first drag, and the cells are dragged in the
  // order 1, 2, 0. If a drag pushed other lines along, their numbers would change too, and -5, 23
  // and 40 wouldn't come out.
  for (const [place, distance] of [[1, 23], [2, 40], [0, -5]]) {
    const { x, y, width, height } = (await shown.nth(place).boundingBox())!
    await page.mouse.move(x + width, y + height / 2)
    await page.waitForTimeout(300)
    await page.mouse.down()
    await page.mouse.move(x + width + distance, y + height / 2, { steps: 5 })
    await page.mouse.up()
  }
  await expect.poll(moved).toEqual([-5, 23, 40])

  await sheetOf(page).getByText('姓名').hover()
  await page.mouse.down()
  await sheetOf(page).getByText('3501').hover()
  await page.mouse.up()
  for (const lines of ['下框线', '无框线']) {
    await page.getByRole('button', { name: '边框', exact: true }).click()
    await page.getByLabel(lines).click()
  }
  await close()
  // Two selected cells with four sides each make eight lines stored as `none`, including the lower
  // ones for which 下框线 was chosen just before.
  await expect.poll(async () => (await stored(2)).xml.match(/<w:\w+ w:val="none"\/>/g)).toHaveLength(8)
  await open(true, undefined, split(2))
  await expect.poll(moved).toEqual([-5, 23, 40])
  await close()
})

it('pastes copied rows into a table\'s empty ones, and adds rows if a copied list needs more', async () => {
  await open(true, undefined, split(6))
  const words = (text: string) => sheetOf(page).getByText(text, { exact: true })
  for (let row = 0; row < 3; row++) {
    // Scrolls there first: if the click did, that would close its menu.
    await words('37 m').hover()
    await words('37 m').click({ button: 'right' })
    await page.getByRole('menuitem', { name: '在下方插入行' }).click()
  }
  // Word also copies the table as plain text, where the lines of a cell look like rows.
  const pasteRow = () => paste(page, '<table><tr><td><p>吊篮</p>\n<p>电动</p></td><td>&nbsp;ZLP630</td></tr></table><p>&nbsp;</p>', '吊篮\r\n电动\tZLP630\r\n')
  await pasteRow()
  await page.keyboard.press('Control+z')
  await pasteRow()
  await page.keyboard.type('型')
  await page.locator('#editor input[type=file]').setInputFiles(file('章.png', readSample('avatar1')))
  await words('吊篮').hover()
  await page.mouse.down()
  await words('ZLP630型').hover()
  await page.mouse.up()
  for (const key of ['Control+c', 'ArrowDown', 'ArrowLeft', 'Control+v', 'ArrowDown']) await page.keyboard.press(key)
  // One of the three added rows is still empty and takes 甲. 乙 needs a fourth, which the paste has
  // to add.
  await paste(page, '<table><tr><td>甲</td></tr><tr><td>乙</td></tr></table>', '甲\r\n乙\r\n')
  await close()
  await expect.poll(async () => (await stored(6)).text).toMatch(/\n吊篮\s电动\nZLP630型▣\n{4}吊篮\s电动\nZLP630型\n+甲\n{5}乙\n/)
})

it('adds the rows for a pasted list above a table\'s row of sums, in the table\'s format, and removes them when undone', async () => {
  // An empty text leaves the paragraph without a run, so its size is named by the paragraph mark
  // alone. 丙, which comes into an added row, must still get this size of 18.
  const cell = (text: string) => `<w:tc><w:p><w:pPr><w:rPr><w:sz w:val="18"/></w:rPr></w:pPr>${text && run(text)}</w:p></w:tc>`
  const rows = [['序号', '设备', '数量'], ['1', '', ''], ['2', '', ''], ['合计', '', ''], ['', '', '']].map(row => `<w:tr>${row.map(cell).join('')}</w:tr>`)
  rows[3] = `<w:sdt><w:sdtPr><w:id w:val="7"/></w:sdtPr><w:sdtContent>${rows[3]}</w:sdtContent></w:sdt>`
  await putLines(2, run('后'))
  const { parts, xml } = await stored(2)
  const table = `<w:tbl><w:tblPr/><w:tblGrid>${'<w:gridCol w:w="2400"/>'.repeat(3)}</w:tblGrid>${rows.join('')}</w:tbl>`
  put(2, parts.set('word/document.xml', Buffer.from(xml.replace('<w:body>', `$&${table}`))))
  await open(true, undefined, split(2))
  const sumPlace = async () => (await sheetOf(page).getByText('合计').boundingBox())!.y
  const list = [...'甲乙丙'].map(name => [name, '8'])
  const pasteList = (copied = list) => paste(page, `<table>${copied.map(row => `<tr><td>${row.join('</td><td>')}</td></tr>`).join('')}</table>`,
    copied.map(row => `${row.join('\t')}\r\n`).join(''))
  // A list that is pasted onto the number of a row goes into the columns beside the number.
  await sheetOf(page).getByText('序号').click()
  await page.keyboard.press('ArrowDown')
  const before = await sumPlace()
  await pasteList()
  // Two rows are empty and the list has three, so one is added above the sum, which thereby moves
  // down.
  await expect.poll(sumPlace).toBeGreaterThan(before)
  for (const key of ['Control+z', 'Control+z']) await page.keyboard.press(key)
  await expect.poll(sumPlace).toBe(before)
  // With numbers, the list is as wide as the table, so it begins in the first column wherever the caret stands. Its empty last row adds no row.
  await page.keyboard.press('ArrowRight')
  await pasteList([...list.map((row, place) => [`${place + 1}`, ...row]), ['', '', '']])
  await page.keyboard.type('台')
  // The row of the sum isn't empty, so a list that is pasted there doesn't fill it.
  await page.keyboard.press('ArrowDown')
  // The caret is in the third cell of this row and the list goes in there as a whole: the stored
  // text has 合计, the empty second cell, and then the list.
  await pasteList()
  await close()
  await expect.poll(async () => (await stored(2)).text).toBe('序号\n设备\n数量\n1\n甲\n8\n2\n乙\n8\n3\n丙\n8台\n合计\n\n甲\n8\n乙\n8\n丙\n8\n\n\n\n\n后')
  expect((await stored(2)).xml).toMatch(/<w:sz w:val="18"\/><\/w:rPr><w:t>丙/)
})

it('lists whose text has 首行缩进 begin their further lines at the margin; a heading loses this indent, but not the text below it', async () => {
  await open(true, undefined, split(6))
  const choose = async (text: string, ...buttons: string[]) => {
    await sheetOf(page).getByText(text).first().click()
    for (const name of buttons) await page.getByRole('button', { name, exact: true }).click()
  }
  await choose('以总进度计划为纲', '编号')
  await choose('关键工序实行', '项目符号')
  await choose('施工现场封闭管理', '编号', '增加缩进')
  await choose('主要道路硬化', '项目符号')
  await page.getByTitle('选择段落样式').click()
  await page.getByRole('option', { name: '标题 2' }).click()
  for (const key of ['Control+End', 'Enter', '.', 'Enter']) await page.keyboard.press(key)
  // The heading copied from Word brings its indent along: 21pt is 420 in the file's twentieths of
  // a point, once to the left and once hanging. The line typed below it has 480 again.
  await paste(page, `<h2 style='margin-left:21pt;text-indent:-21pt;mso-list:l0 level1 lfo1'>附则</h2>`)
  for (const key of ['Enter', '.']) await page.keyboard.press(key)
  await close()
  // Of the four changed lines, two go on at the margin and two have no indent of their own left. The text below a heading is indented like the texts above.
  const [atMargin, below] = ['<w:ind w:firstLine="480" w:left="0"/>', '<w:ind w:firstLine="480"/>']
  await expect.poll(async () => (await stored(6)).xml.split('进度保证措施')[1].match(/<w:ind [^>]*>/g)).toEqual([atMargin, atMargin, below, '<w:ind w:hanging="420" w:left="420"/>', below])
})

it('copies a selected picture, leaves the header at a click in the text, numbers pages in Chinese, and indents by two characters', async () => {
  await open(true, undefined, split(4))
  await write(page, '甲'.repeat(28))
  await page.locator('#editor input[type=file]').setInputFiles(file('章.png', readSample('avatar1')))
  const pictures = page.locator('#editor .docx-page img')
  await pictures.click()
  // The picture is copied while it is selected. Ctrl+Home and End then lead to the end of the
  // first line, where the copy goes, so that line ends in ▣ as the last one does.
  for (const key of ['Control+c', 'Control+Home', 'End', 'Control+v']) await page.keyboard.press(key)
  await expect.poll(() => pictures.count()).toBe(2)

  await page.locator('[data-docx-hf]').first().dblclick()
  await page.getByRole('button', { name: '选项' }).click()
  await page.getByRole('menuitem', { name: '插入第 X 页，共 Y 页' }).click()
  await paste(page, '<p class=MsoNormal>止</p>', '止\r\n')
  // `(?!\n)` makes sure that the pasted 止 stays in the line of the page number and brings no empty
  // line with it.
  await expect.poll(() => page.locator('[data-docx-hf]').first().innerText()).toMatch(/第 1 页 共 1 页止(?!\n)/)
  const { x, y, height } = (await sheetOf(page).getByText('甲').boundingBox())!
  await page.mouse.click(x + 1, y + height - 4)
  await page.keyboard.type('乙')
  // The first line is a heading in letters of 16 points, where an indent by two characters is wider.
  await page.keyboard.press('Control+Home')
  await page.getByRole('button', { name: '行距' }).click()
  await page.getByRole('menuitem', { name: '行距选项' }).click()
  // An indent by two characters of 16 points is 32 points, stored as 640. For letters of 12 points
  // it would be 480.
  await page.getByLabel('特殊格式').selectOption('首行缩进')
  await page.getByRole('button', { name: '确定' }).click()
  await page.keyboard.type('丙')
  await close()
  await expect.poll(async () => (await stored(4)).text).toMatch(/^丙.*▣\n.*乙.*▣$/s)
  const { xml, parts } = await stored(4)
  expect(xml).toMatch(/<w:ind w:firstLine="640"\/>/)
  const header = parts.get('word/header1.xml')!.toString()
  expect(header).toMatch(/ PAGE .* NUMPAGES /)
  expect(withOwnRuns(header)).toBe(header)
})

it('draws the lines of a table pasted from a spreadsheet, and fits it on the page, also when a column is added', async () => {
  await open(true, undefined, split(4))
  await write(page, '')
  // The table asks for 750pt, which is 15000 in the file's units, and one cell says
  // `border-right:none`. With the column added, the three must share 8964 evenly, and the table
  // must have inner lines in both directions whatever that cell says.
  await paste(page, `<table width=1000 style='width:750pt'><tr><td class=xl65 style='border-right:none'>数量</td><td class=xl65>金额</td></tr></table>`)
  await page.getByText('金额', { exact: true }).click({ button: 'right' })
  expect(await page.getByRole('menuitem', { name: '剪切' }).innerText()).toContain('请先选择内容')
  await page.getByRole('menuitem', { name: '在右侧插入列' }).click()
  await close()
  const widths = async () => (await stored(4)).xml.match(/(?<=<w:gridCol w:w=")\d+/g)
  await expect.poll(widths).toEqual(['2988', '2988', '2988'])
  const { xml } = await stored(4)
  expect([xml.includes('w:val="nil"'), xml.match(/<w:inside[^>]*w:val="single"/g)?.length]).toEqual([false, 2])
})

it('ends a heading at Enter, and pastes a copied word or line without an extra line behind it', async () => {
  await open(true, undefined, split(3))
  await sheetOf(page).getByText('授权委托书').first().click()
  await page.keyboard.press('End')
  await page.keyboard.press('Enter')
  await page.keyboard.type('说明 工程')
  for (const key of ['Control+Shift+ArrowLeft', 'Control+c', 'Home', 'ArrowRight', 'Control+v']) await page.keyboard.press(key)
  // Copies the first line and pastes it into a new line below. The caret must end up behind the
  // pasted words, so that （续） goes on in the same line.
  for (const key of ['Control+Home', 'Shift+End', 'Control+c', 'End', 'Enter', 'Control+v']) await page.keyboard.press(key)
  await page.keyboard.type('（续）')
  await close()
  await expect.poll(async () => (await stored(3)).text).toContain('授权委托书\n三、授权委托书（续）\n说工程明 工程\n')
  // The two headings are the first line and its copy. The line with 说明 was typed after Enter and
  // is none.
  expect((await stored(3)).xml.match(/"Heading1"/g)).toHaveLength(2)
})

it('a line that moves up into an emptied heading keeps its own format', async () => {
  const headings = async () => (await stored(3)).xml.match(/"Heading1"/g)?.length ?? 0
  const before = await headings()
  await open(true, undefined, split(3))
  await sheetOf(page).getByText('授权委托书').last().click()
  // The first Delete empties the heading, the second pulls the next line up into it. If that line
  // took on the heading's style, the number of headings would stay the same.
  for (const key of ['Home', 'Shift+End', 'Delete', 'Delete']) await page.keyboard.press(key)
  await close()
  await expect.poll(headings).toBe(before - 1)
})

it('treats a rare character, as in some people\'s names, as one character', async () => {
  await open(true, undefined, split(3))
  await write(page, '')
  await page.keyboard.press('Enter')
  await page.keyboard.insertText('葛\u{E0100}王𠮷𬭎')
  // Backspace removes 𬭎, ArrowLeft passes 𠮷, x is typed before it and Delete removes it, which
  // leaves 葛王x. Home and Ctrl+ArrowRight then lead behind 葛 and its variant mark, where y goes.
  // Half a character left over would break the pattern.
  for (const key of ['Backspace', 'ArrowLeft', 'x', 'Delete', 'Home', 'Control+ArrowRight', 'y']) await page.keyboard.press(key)
  await close()
  await expect.poll(async () => (await stored(3)).text).toMatch(/\n葛\u{E0100}y王x$/u)
})

it('goes through the matches of a search by Enter, by buttons and by the list, and then back into the text', async () => {
  await open(true, undefined, split(1))
  await write(page, '')
  await page.keyboard.insertText('锚杆，锚杆，锚杆；围檩，围檩')
  await page.keyboard.press('Control+f')
  const isAt = (place: number) => expect.poll(() => page.locator('.docx-nav__count').textContent()).toContain(`第 ${place} 个`)
  for (const word of ['围檩', '锚杆']) {
    await page.keyboard.press('Control+a')
    await compose(word)
    for (const place of [1, 2]) {
      await page.keyboard.press('Enter')
      await isAt(place)
    }
  }
  await page.locator('.docx-nav__result').first().click()
  await isAt(1)
  await page.keyboard.press('Enter')
  await isAt(2)
  await page.getByRole('button', { name: '下一个结果' }).click()
  await besidePage()
  await isAt(3)
  // Enter on the button for the previous match leads back to 2, but the next Enter goes forward to
  // 3. So the button mustn't go on taking the key.
  await page.getByRole('button', { name: '上一个结果' }).press('Enter')
  await isAt(2)
  await page.keyboard.press('Enter')
  await isAt(3)
  await page.keyboard.press('Escape')
  // Escape leaves the search with the third 锚杆 selected, so 土钉 replaces it.
  await compose('土钉')
  await close()
  await expect.poll(async () => (await stored(1)).text).toMatch(/锚杆，锚杆，土钉；围檩，围檩$/)
})

it('lets the user go on typing at the caret after pressing any button', async () => {
  const button = (name: string | RegExp) => page.locator('#editor').getByRole('button', { name }).last()
  const item = (name: string) => page.getByRole('menuitem', { name })
  const paragraph = async (end: string) => {
    await button('行距').click()
    await item('行距选项').click()
    await button(end).click()
  }
  // After each entry its own number is typed. 0 to 11 must follow each other at the end of the
  // text as 01234567891011, so a caret or a focus that is lost shows by which number is missing or
  // misplaced.
  const presses = [
    () => besidePage(),
    () => besidePage('bar'),
    async () => {
      await sheetOf(page).getByText('投标').last().hover()
      await sheetOf(page).getByText('投标').last().click({ button: 'right' })
      await page.getByRole('menu').waitFor()
      await page.mouse.wheel(0, -100)
      await sheetOf(page).and(page.locator(':focus')).waitFor()
      // The right click was made on 投标, so the caret is brought back to the end, where the next
      // number belongs.
      await page.keyboard.press('Control+End')
    },
    () => button('恢复').click({ force: true }),
    () => paragraph('确定'),
    () => paragraph('取消'),
    async () => {
      await button('缩放级别').click()
      await page.getByRole('option', { name: '75%' }).click()
    },
    async () => {
      await button('历史版本').click()
      await button('关闭').waitFor()
      await page.locator('.document-editor > main > aside').click({ position: { x: 5, y: 5 } })
    },
    async () => {
      await button(/版本 1/).click()
      await page.locator('section[hidden] + section:not([hidden])').waitFor()
      await button('关闭').click()
      await page.locator('.document-editor > header').click()
    },
    async () => {
      const name = page.locator('.document-editor > header b')
      await name.dblclick()
      await name.click()
    },
    async () => {
      await button('打开导航').click()
      await button('关闭导航').click()
    },
    async () => {
      await button('表格').click()
      await page.locator('[data-cell="1x1"]:focus').press('Escape')
    },
  ]
  await open(true, undefined, split(1))
  await write(page, '')
  for (const [place, press] of presses.entries()) {
    await press()
    // The document has the focus again a moment later, before any user would type.
    await sheetOf(page).and(page.locator(':focus')).waitFor()
    await page.keyboard.type(String(place))
  }
  await close()
  await expect.poll(async () => (await stored(1)).text).toMatch(/01234567891011$/)
})

it('a table of contents leads to a chapter by Ctrl and a click while writing, and by a click alone while reading', async () => {
  const contents = officeField('TOC \\h', `<w:hyperlink w:anchor="_Toc1">${run('目录')}</w:hyperlink>`)
  // The chapter starts on a new page, so a jump to it has to scroll. The bookmark `_Toc1` is what
  // the link in the contents names.
  const chapter = `<w:pPr><w:pageBreakBefore/></w:pPr><w:bookmarkStart w:id="1" w:name="_Toc1"/>${run('第一章')}<w:bookmarkEnd w:id="1"/>`
  await putLines(2, run('前言'), contents, chapter)
  const line = sheetOf(page).getByText('目录')
  await open(true, undefined, split(2))
  await sheetOf(page).getByText('前言').click()
  await page.keyboard.type('1')
  await line.click()
  await page.keyboard.type('2')
  await besidePage()
  await page.keyboard.type('3')
  await line.click({ modifiers: ['Control'] })
  await page.keyboard.type('4')
  await line.hover()
  await line.click({ button: 'right' })
  await page.getByRole('menuitem', { name: '仅更新页码' }).click()
  await page.keyboard.type('5')
  await close()
  // Where 1 stands depends on the spot in 前言 that the click hits. 4 is at the start of the
  // chapter, where Ctrl and the click led, and 5 is right behind it, so updating the page numbers
  // left the caret in its place. 2 and 3, typed after the plain click on the contents, aren't in
  // the stored text.
  await expect.poll(async () => (await stored(2)).text).toMatch(/^(1前言|前1言|前言1)\n目录\n45第一章$/)
  await open(false, undefined, split(2))
  await line.click()
  await expect.poll(() => page.locator('.sheets').evaluate(({ scrollTop }) => scrollTop)).toBeGreaterThan(0)
  await close()
})

it('changes the format of a whole page number at once, but in a form\'s field only that of the selected word', async () => {
  await putLines(2, run('第') + officeField('PAGE', run('1')) + run('页'), run('单位') + officeField('FORMTEXT', run('鹿溪 建工')))
  await open(true, undefined, split(2))
  await sheetOf(page).getByText('第').click()
  for (const key of ['Home', 'Shift+End']) await page.keyboard.press(key)
  const chooseSize = async (size: string, ...keys: string[]) => {
    await page.getByRole('combobox', { name: '字号' }).click()
    await page.keyboard.type(size)
    for (const key of keys) await page.keyboard.press(key)
  }
  await chooseSize('22', 'Enter')
  await chooseSize('30', 'Enter', 'Control+z')
  await chooseSize('36', 'Escape')
  await page.getByRole('button', { name: '字体颜色' }).last().click()
  await page.getByTitle('着色 1, 深色 25%').click()
  await sheetOf(page).getByText('鹿溪').dblclick({ position: { x: 8, y: 8 } })
  await page.keyboard.press('Control+b')
  await close()
  const looks = async () => (await stored(2)).xml.split('</w:p>', 2).map(line => line.split('<w:r>').slice(1).map(each => /<w:rPr>(.*)<\/w:rPr>/.exec(each)?.[1] ?? ''))
  // The first line has seven runs: 第, the five of the field, and 页. Each has the colour and the
  // size 22, stored as 44 half points. In the second line 单位 and the field make six, and bold
  // splits 鹿溪 from 建工, so the fifth of seven is bold.
  await expect.poll(looks).toEqual([Array(7).fill('<w:color w:val="335693"/><w:sz w:val="44"/>'), ['', '', '', '', '<w:b/>', '', '']])
})

it('moves by whole Chinese words with Ctrl, and gives typed words the format of those that they replace', async () => {
  await open(true, undefined, split(6))
  await write(page, '')
  await page.keyboard.press('Enter')
  await page.keyboard.insertText('我方投标800万元，投标')
  // Six steps left from the end is inside 800, where underlining is switched on. Ctrl+ArrowRight
  // goes behind the number, and Ctrl+Shift+ArrowLeft selects it without 万元. 9 then replaces 800,
  // 九百 replaces 9, and the underline passes on to both.
  for (const key of [...Array<string>(6).fill('ArrowLeft'), 'Control+u', 'Control+ArrowRight', 'Control+Shift+ArrowLeft']) await page.keyboard.press(key)
  await page.keyboard.type('9')
  await page.keyboard.press('Shift+ArrowLeft')
  await compose('九百')
  for (const key of ['End', 'Control+Backspace']) await page.keyboard.press(key)
  await page.keyboard.insertText('计12,000.00元')
  // A number with its comma and point counts as one word, so a single Ctrl+Backspace takes
  // 12,000.00 away and leaves 计元.
  for (const key of ['ArrowLeft', 'Control+Backspace']) await page.keyboard.press(key)
  await close()
  await expect.poll(async () => (await stored(6)).text).toMatch(/\n我方投标九百万元，计元$/)
  expect((await stored(6)).xml).toMatch(/<w:u w:val="single"\/><\/w:rPr><w:t[^>]*>九百<\/w:t>/)
})

it('a double click on a word selects it, and one in the empty room beside or below a text puts the caret there', async () => {
  const cell = (text: string) => `<w:tc><w:tcPr><w:tcW w:w="4000" w:type="dxa"/></w:tcPr><w:p>${run(text)}</w:p></w:tc>`
  await putLines(2, run('投标 报价'), '</w:p><w:tbl><w:tr><w:trPr><w:trHeight w:val="1500"/></w:trPr>' + cell('单位') + cell('数量') + '</w:tr></w:tbl><w:p>', run('施工 工期'))
  await open(true, undefined, split(2))
  const doubleClick = async (text: string, right: number, down: number) => {
    const { x, y, width, height } = (await sheetOf(page).locator('.docx-line', { hasText: text }).boundingBox())!
    await page.mouse.dblclick(x + width + right, y + height / 2 + down)
  }
  // `right` counts from the end of the line and `down` from its middle. The first three clicks hit
  // empty room and put the caret at the end of the text beside or above. The last is four pixels
  // inside 数量, so the word is selected and 3 replaces it.
  const cases: [text: string, right: number, down: number][] = [['投标 报价', 90, 0], ['单位', 20, 40], ['施工 工期', 60, 200], ['数量', -4, 0]]
  for (const [place, each] of cases.entries()) {
    await doubleClick(...each)
    await page.keyboard.type(String(place))
  }
  await close()
  await expect.poll(async () => (await stored(2)).text).toBe('投标 报价0\n单位1\n3\n施工 工期2')
})

it('types a phrase of several lines from an input method as lines, and two blanks as blanks where macOS makes a full stop of them', async () => {
  const prompt = `<w:sdt><w:sdtPr><w:showingPlcHdr/><w:text/></w:sdtPr><w:sdtContent>${run('单击此处')}</w:sdtContent></w:sdt>`
  await putLines(2, run('账户'), run('名称') + prompt + run('。'))
  await open(true, undefined, split(2))
  await sheetOf(page).getByText('账户').click()
  await page.keyboard.press('End')
  await compose('开户行\n账', '号')
  await page.keyboard.insertText('1\r\n地址')
  // The first `. ` follows a letter and is kept as a full stop and a blank. Then a blank is typed,
  // and from there on `. ` and `。 ` come after a blank, so each adds just one blank: .␣ grows to a
  // full stop with four blanks before 止.
  for (const text of ['. ', ' ', '. ', '。 ', '止']) await page.keyboard.insertText(text)
  await sheetOf(page).getByText('单击此处').click()
  await compose('鹿溪\n建工')
  await close()
  await expect.poll(async () => (await stored(2)).text).toBe('账户开户行\n账号1\n地址.    止\n名称鹿溪\n建工。')
})

it('obeys the keyboard shortcuts of WPS for formats, lines and cutting, and leaves those of the system alone', async () => {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await putLines(2, run('粗体', '<w:b/>'), run('单位'), run('数量'), run('报价'))
  await open(true, undefined, split(2))
  const press = async (text: string, ...keys: string[]) => {
    await sheetOf(page).getByText(text, { exact: true }).dblclick()
    for (const key of keys) await page.keyboard.press(key)
  }
  await press('粗体', 'Control+Shift+C')
  await press('单位', 'Control+Shift+V', 'Meta+m')
  await press('报价', 'Control+Shift+V')
  await press('数量', 'Shift+Delete')
  // After text was cut, Ctrl+Shift+V pastes that as plain text, and no longer the copied format.
  await press('报价', 'End', 'Control+Shift+V', 'Control+ArrowUp')
  await page.keyboard.type('1')
  await close()
  await expect.poll(async () => (await stored(2)).text).toBe('粗体\n单位\n1\n报价数量')
  const { xml } = await stored(2)
  // The split first gives what stands before the first paragraph, then the four lines: 粗体, 单位 and
  // 报价数量 are bold, 1 isn't. No `w:ind` means that Meta+M indented nothing.
  expect([xml.split('<w:p ').map(line => /<w:b( w:val="1")?\/>/.test(line)), xml.includes('<w:ind ')]).toEqual([[false, true, true, false, true], false])
})

it('keeps all that is typed in a form\'s fields, in the format of the form\'s text', async () => {
  const field = (text: string, look: string, properties = '') =>
    `<w:sdt><w:sdtPr>${properties}<w:text/></w:sdtPr><w:sdtContent>${run(text, look)}</w:sdtContent></w:sdt>${run('。')}`
  const prompt = (text: string) => field(text, '<w:rStyle w:val="a3"/><w:i/>', '<w:showingPlcHdr/>')
  await putLines(2, run('投标人') + prompt('单击此处'), run('职务') + field('工程师', '<w:b/>'), run('项目') + prompt('输入文字'), run('工期') + prompt('点击输入'))
  await open(true, undefined, split(2))
  const choose = (text: string) => sheetOf(page).getByText(text, { exact: true }).click()
  await choose('单击此处')
  await compose('鹿溪', '建工')
  await choose('职务')
  for (const key of ['End', 'ArrowLeft', ...Array<string>(3).fill('Shift+ArrowLeft')]) await page.keyboard.press(key)
  await page.keyboard.type('经理')
  // The two Backspaces empty the field. What is typed next must still go into it, and in bold.
  for (const key of ['Backspace', 'Backspace']) await page.keyboard.press(key)
  await page.keyboard.type('总工')
  await choose('输入文字')
  await paste(page, '<p class=MsoNormal><b>云岭路</b></p>', '云岭路\r\n')
  await choose('点击输入')
  await page.keyboard.press('ArrowRight')
  await page.keyboard.type('90')
  await close()
  await expect.poll(async () => (await stored(2)).text).toBe('投标人鹿溪建工。\n职务总工。\n项目云岭路。\n工期90。')
  const { xml } = await stored(2)
  // Strips the tags except those for bold, italics and style, so a field reads like `<w:i/>鹿溪建工`.
  // The prompt's style `a3` has to be gone while its italics stay, and the bold of the pasted 云岭路
  // isn't taken over.
  const looks = xml.match(/(?<=<w:sdtContent>).*?(?=<\/w:sdtContent>)/g)!.map(each => each.replace(/<(?!w:(?:b|i|rStyle)\b)[^>]*>/g, ''))
  expect([looks, xml.includes('showingPlcHdr')]).toEqual([['<w:i/>鹿溪建工', '<w:b/>总工', '<w:i/>云岭路', '<w:i/>90'], false])
})

it('puts the caret behind a date or an entry that was chosen in a form\'s field', async () => {
  const field = (prompt: string, kind: string) =>
    `<w:p><w:sdt><w:sdtPr><w:showingPlcHdr/>${kind}</w:sdtPr><w:sdtContent>${run(prompt)}</w:sdtContent></w:sdt>${run('。')}</w:p>`
  const fields = field('单击此处输入日期', '<w:date><w:dateFormat w:val="yyyy-MM-dd"/></w:date>')
    + field('选择一项资质', '<w:dropDownList><w:listItem w:displayText="一级" w:value="1"/></w:dropDownList>')
  const { parts, xml } = await stored(4)
  put(4, parts.set('word/document.xml', Buffer.from(xml.replace('<w:body>', `$&${fields}`))))
  await open(true, undefined, split(4))
  const choose = async (prompt: string, choice: Locator) => {
    await sheetOf(page).getByText(prompt).click()
    await choice.click()
  }
  // Chooses today's date, so the pattern below asks for the form of a date and not for a certain
  // day.
  await choose('单击此处输入日期', page.locator('[role=gridcell][aria-current=date]'))
  await page.keyboard.type('前')
  await choose('选择一项资质', page.getByRole('option', { name: '一级' }))
  await compose('以上')
  await close()
  await expect.poll(async () => (await stored(4)).text).toMatch(/^\d{4}-\d\d-\d\d前。\n一级以上。\n/)
})

it('says what a file\'s protection forbids when it is opened for editing, and never calls refused text saved', async () => {
  const status = page.locator('.document-editor').getByRole('status')
  const note = page.getByText('本文件设有“限制编辑”')
  const cases = { readOnly: '不能在这里填写', comments: '不能在这里填写', forms: '这里只能填写其中的空格', trackedChanges: undefined }
  for (const [edit, restriction] of Object.entries(cases)) {
    const parts = await readWord(await service.files.read(split(3).docFileId), '')
    // From the second round on, the part holds the file of the round before, so that protection is
    // taken out first. The new element goes before `w:defaultTabStop`, as the format fixes the
    // order of the settings.
    const settings = parts.get('word/settings.xml')!.toString().replace(/<w:documentProtection[^>]*>/, '')
    parts.set('word/settings.xml', Buffer.from(settings.replace('<w:defaultTabStop', `<w:documentProtection w:edit="${edit}" w:enforcement="1"/>$&`)))
    put(3, parts)
    await open(true, undefined, split(3))
    await write(page, '改')
    // Under the first three kinds the text is refused, so the status must stay empty while one
    // note says what is possible. Under `trackedChanges` the status has a text and there is no
    // note.
    expect([await status.textContent() === '', await note.allTextContents()]).toEqual(restriction ? [true, [expect.stringContaining(restriction)]] : [false, []])
    await close()
  }
  await open(false, undefined, split(3))
  await sheetOf(page).getByText('授权委托书').first().waitFor()
  expect(await note.count()).toBe(0)
  await close()
})

it('puts dropped pictures where they are dropped, and enlarges the page by Ctrl and the mouse wheel', async () => {
  await open(true, undefined, split(4))
  await write(page, '')
  const { x, y } = (await sheetOf(page).getByText('投标').first().boundingBox())!
  const pictures = page.locator('#editor .docx-page img')
  const before = await pictures.count()
  const files = ['avatar-1', 'avatar-2'].map(name => resolve(`service/samples/files/pictures/${name}.png`))
  // The point is two pixels right of the word's left edge, so the pictures go before 投标.
  for (const type of ['dragEnter', 'dragOver', 'drop'] as const) await devTools.send('Input.dispatchDragEvent', { type, x: x + 2, y: y + 8, data: { items: [], files, dragOperationsMask: 1 } })
  await expect.poll(() => pictures.count()).toBe(before + 2)
  await page.keyboard.down('Control')
  await page.mouse.wheel(0, -100)
  await page.keyboard.up('Control')
  await page.getByRole('button', { name: '110%' }).waitFor()
  await close()
  await expect.poll(async () => (await stored(4)).text).toMatch(/▣▣.*投标/)
})

it('inserts dropped photographs upright and in the order of their names, even if the user types on and leaves', async () => {
  // Orientation 6 tells viewers to turn the picture by 90 degrees: 4000 × 3000 is seen as 3000 ×
  // 4000.
  const photograph = (width: number, height: number) =>
    sharp({ create: { width, height, channels: 3, background: '#08f' } }).jpeg().withMetadata({ orientation: 6 }).toBuffer()
  const add = await openFolder()
  // Windows hands over dragged files beginning with the one that was clicked last.
  const files = [await add('现场 3.png', readSample('avatar1')), await add('现场 1.jpg', await photograph(4000, 3000)), await add('现场 2.jpg', await photograph(40, 20))]
  await open(true, undefined, split(5))
  await write(page, '前')
  const { x, y, width, height } = (await sheetOf(page).getByText('前').last().boundingBox())!
  for (const type of ['dragEnter', 'dragOver', 'drop'] as const) {
    await devTools.send('Input.dispatchDragEvent', { type, x: x + width - 1, y: y + height / 2, data: { items: [], files, dragOperationsMask: 1 } })
  }
  await page.keyboard.type('后')
  await close()
  await expect.poll(async () => (await stored(5)).text).toMatch(/前▣▣▣后$/)
  const { xml, parts } = await stored(5)
  const media = relationsOf(parts, 'word/document.xml')
  // The part already holds a picture from an earlier test, hence the last three. The id in
  // `r:embed` leads through the relations to a file below `word/`.
  const pictures = xml.match(/(?<=r:embed=")\w+/g)!.slice(-3).map(id => parts.get(`word/${media.find(each => each.id === id)!.target}`)!)
  const shapes = await Promise.all(pictures.map(async picture => sharp(picture).metadata()))
  // The sides have changed places and no orientation is left, so the pixels themselves were
  // turned. The third picture had nothing to turn and is stored byte for byte.
  expect(shapes.slice(0, 2).map(({ width, height, orientation }) => [width, height, orientation])).toEqual([[3000, 4000, undefined], [20, 40, undefined]])
  expect(pictures[2]).toEqual(readSample('avatar1'))
})

it('gives a picture enough room in a text of fixed line height, and the text typed below it the same height and font', async () => {
  const fixed = (height: number) => `<w:spacing w:line="${height}" w:lineRule="exact"/>`
  const line = (text: string, look = '') => `<w:p><w:pPr>${look}</w:pPr>${run(text, '<w:rFonts w:eastAsia="仿宋"/>')}</w:p>`
  const { parts, xml } = await stored(5)
  // 一般 takes its fixed height of 500 from the `Normal` style, while 另行 names 400 itself, so both
  // sources of a height are tried.
  parts.set('word/styles.xml', Buffer.from(parts.get('word/styles.xml')!.toString().replace(/w:styleId="Normal".*?(?=<\/w:style>)/s, `$&<w:pPr>${fixed(500)}</w:pPr>`)))
  put(5, parts.set('word/document.xml', Buffer.from(xml.replace(/(?<=<w:body>).*(?=<w:sectPr)/s, line('一般') + line('另行', fixed(400))))))
  await open(true, undefined, split(5))
  const pictures = page.locator('#editor .docx-page img')
  for (const [place, text] of ['一般', '另行'].entries()) {
    await sheetOf(page).getByText(text).click()
    for (const key of ['End', 'Enter']) await page.keyboard.press(key)
    await page.locator('#editor input[type=file]').setInputFiles(file('章.png', readSample('avatar1')))
    await expect.poll(() => pictures.count()).toBe(place + 1)
    await compose('图')
    await page.keyboard.press('Enter')
    await compose('文')
  }
  const heights = async () => (await stored(5)).xml.split('</w:p>').slice(0, -1).map(each => /w:line="(\d+)" w:lineRule="(\w+)"/.exec(each)?.slice(1).join(' '))
  // Each text has three lines. The one with the picture changes from `exact`, which would cut the
  // picture off, to `atLeast`. The one after it goes back to what its text had: no height of its
  // own under the style, or its own 400.
  await expect.poll(heights).toEqual([undefined, '500 atLeast', undefined, '400 exact', '400 atLeast', '400 exact'])
  expect((await stored(5)).xml.match(/仿宋"\/><\/w:rPr><w:t>./g)).toHaveLength(6)

  // One picture moves up into the line above, the other is deleted.
  await sheetOf(page).getByText('另行').click()
  // End and Delete pull the second picture up into the line of 另行, which then needs `atLeast`. The
  // other keys go to the first picture and delete it, and its line returns to the height of the
  // style.
  for (const key of ['End', 'Delete', 'Control+Home', 'ArrowDown', 'Home', 'Delete']) await page.keyboard.press(key)
  await close()
  await expect.poll(heights).toEqual([undefined, undefined, undefined, '400 atLeast', '400 exact'])
})

it('keeps what was typed on the screen when the sign-in has expired', async () => {
  await open(true)
  await sheetOf(page).waitFor()
  const { sessionId } = viewer
  service.transaction(() => service.store.tokens.removeWhere(token => token.sessionId === sessionId))
  await write(page, '过夜的')
  const warning = page.locator('#editor').getByRole('alert').filter({ hasText: '登录过期，请重新登录' })
  await warning.waitFor()
  expect([await page.getByText('过夜的').isVisible(), await warning.getByRole('button').count()]).toEqual([true, 0])
  // Puts the same sign-in back before closing, as the test after this one opens a document with
  // it.
  service.transaction(() => service.store.tokens.put(viewer))
  await close()
})

it('says that a document which can\'t be shown will still be in the bid as a whole', async () => {
  const parts = await readWord(writeDocx(['甲']), '')
  // Without its content types, a .docx package can't be read as a document. Part 0 stays in this
  // state, so a test that needs it whole must run earlier.
  parts.set('[Content_Types].xml', Buffer.from('<Types/>'))
  put(0, parts)
  await open(true)
  await page.getByText('该文档无法在这里查看和编辑，但会完整保留在标书中').waitFor()
  expect(await page.getByRole('link', { name: '下载文件' }).count()).toBe(1)
})
