/*
 * Drives the document editor in a browser and checks what copying and pasting leave in the stored
 * Word file. Keys and clipboard events go in through the page, and the result is read back from
 * the service as the text of word/document.xml. Pasted content reaches the store some time later,
 * so the first check after a paste polls. The tests share one client and one task and run in order
 * on the same documents, so what one test pastes is still there for the next.
 */
import { expect, it } from 'vitest'
import { splitsOf } from '@/service/documents/splits'
import { readWord } from '@/service/documents/word/read'
import { writeWord } from '@/service/documents/word/write'
import { readSample } from '@/service/samples/files'
import { forFile, openClient } from '../support/client'
import { paste, sheetOf } from '../support/documents'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'
import { pasteFiles } from '../support/uploads'

const { page, server: { service } } = await forFile(openClient({ as: 'creator' }))
const [{ instId }] = tasksOf(service, 'creator', 50)
/**
 * Looks the document up anew on each call, because its docFileId changes when a new file is stored
 * for it, as rename does. The name only has to be a part of docBsiName.
 */
const documentOf = (name: string) => splitsOf(service, instId).find(({ docBsiName }) => docBsiName.includes(name))!
const xmlOf = async (name: string) => (await readWord(await service.files.read(documentOf(name).docFileId), '')).get('word/document.xml')!.toString()

/** Gives the style of headings the id that Chinese Word gives it. */
async function rename(name: string) {
  // The id is replaced in both parts, since paragraphs name their style by the id that styles.xml
  // declares; changing one alone would leave headings without a style. The quotes in the pattern
  // keep longer ids that merely begin with Heading1 untouched.
  const { id, docFileId, docBsiName } = documentOf(name)
  const parts = await readWord(await service.files.read(docFileId), '')
  for (const path of ['word/styles.xml', 'word/document.xml']) parts.set(path, Buffer.from(parts.get(path)!.toString().replaceAll('"Heading1"', '"1"')))
  service.transaction(() => service.store.splitDocuments.patch(id, { docFileId: service.files.add(writeWord(parts), docBsiName, { userId: 0 }).fileId }))
}

// Has to run before the page opens the document. The patterns below that look for a paragraph
// style of "1" depend on it.
await rename('投标函')
await go(page, `/workbench/page/edit-bidding-documents-page?instId=${instId}&type=edit&pageCode=50`)
await page.getByRole('button', { name: '编辑', exact: true }).click()

/** Opens the document of that name, and puts the caret at its end. */
async function write(name: string) {
  // The header is awaited before the click into the sheet, as otherwise the caret and the keys
  // that follow could land in the document that was open before.
  await page.locator('.outline li', { hasText: name }).click()
  await page.locator('.document-editor header', { hasText: name }).waitFor()
  await sheetOf(page).click()
  await page.keyboard.press('Control+End')
}

it('copies a whole table with its format into another document', async () => {
  await write('施工组织设计')
  await sheetOf(page).getByText('挖掘机').hover()
  await page.getByTitle('选择整个表格').click()
  await page.keyboard.press('Control+c')
  await write('投标函')
  await page.keyboard.press('Control+v')
  // Reduces a table to its widths, fills and Chinese words in order, so that two tables can be
  // compared without their other markup. The lookahead forbids a second table start before 挖掘机,
  // which makes the match begin at the table that holds the word and not at an earlier one.
  const look = async (name: string) => /<w:tbl>(?:(?!<w:tbl>).)*挖掘机.*?<\/w:tbl>/.exec(await xmlOf(name))?.[0].match(/w:(?:w|fill)="\w+"|\p{Script=Han}+/gu)
  await expect.poll(() => look('投标函')).toEqual(await look('施工组织设计'))
})

const item = (tag: string, place: string, number: string, text: string) => `<${tag} style='margin-left:0cm;mso-list:${place}'><![if !supportLists]><span
style='mso-list:Ignore'>${number}<span style='font:7.0pt "Times New Roman"'>&nbsp; </span></span><![endif]>${text}</${tag}>`
/**
 * The 7000 rules for l9, which no item uses, add about 287,000 characters before the rules that
 * matter. The picture appears twice, as VML in a comment and as an img, both for the same shape,
 * and has to arrive once.
 */
const chapter = `<html xmlns:w="urn:schemas-microsoft-com:office:word"><head><style><!--
${'@list l9:level1 {mso-level-text:"%1\\.";}\n'.repeat(7000)}
@list l0:level1 {mso-level-number-format:chinese-counting; mso-level-text:第%1章;}
@list l1:level1 {mso-level-number-format:chinese-counting; mso-level-text:%1、;}
--></style></head><body><!--StartFragment-->
${item('h1', 'l0 level1 lfo1', '第三章', '投标报价')}
<p class=MsoNormal>总价<span style='display:none;mso-hide:all'>（成本600万）</span>800万元</p>
${item('p', 'l1 level1 lfo2', '十二、', '措施费')}${item('p', 'l1 level1 lfo2', '十三、', '规费')}
<p class=MsoNormal><!--[if gte vml 1]><v:shape id="图片_x0020_1"><v:imagedata src="file:///C:/clip_image001.png"/></v:shape><![endif]--><![if !vml]><img width=60
src="file:///C:/Users/li/AppData/Local/Temp/msohtmlclip1/01/clip_image002.png" v:shapes="图片_x0020_1"><![endif]></p>
<!--EndFragment--></body></html>`

/**
 * Carries the bytes of the picture, which the HTML names only by a local path. A crop of 250 from
 * a width of 1000 is a quarter, hence l="25000" below, and the 60 pixels in the HTML give 60 ×
 * 9525 = 571500 for the extent.
 */
const rtf = `{\\rtf1 {\\*\\shppict{\\pict\\piccropl250\\picwgoal1000\\pichgoal1000\\pngblip\\bliptag7{\\*\\blipuid 00}${readSample('avatar1').toString('hex')}}}{\\nonshppict{\\pict\\wmetafile8 0100}}}`

it('pastes a chapter from Word with its headings, numbers and pictures, but without hidden words, and copies it on with its numbers', async () => {
  await write('投标函')
  await paste(page, chapter, '投标报价', rtf)
  const sheet = sheetOf(page)
  // The items start at three and twelve, so numbers counted afresh from one wouldn't match.
  for (const number of ['第三章', '十二、', '十三、']) await sheet.getByText(number, { exact: true }).waitFor()
  const pictures = sheet.locator('.docx-page img')
  await pictures.waitFor()
  // The heading's style and its words must lie in one paragraph, which the lookahead for the
  // closing tag ensures; the price and the drawing may follow in later ones.
  await expect.poll(() => xmlOf('投标函')).toMatch(/<w:pStyle w:val="1"\/>(?:(?!<\/w:p>).)*投标报价.*总价.*800万元.*<w:drawing>/)
  expect(await xmlOf('投标函')).not.toContain('成本')
  // The picture is as wide as in Word, and cropped as there.
  expect(await xmlOf('投标函')).toMatch(/<wp:extent cx="571500".*<a:srcRect[^>]* l="25000"/)

  // Word also names a drawn line as an image. The user is told that it is missing, and the real picture is pasted all the same.
  await paste(page, chapter.replace('<!--End', '<img src="file:///C:/clip_image003.gif" v:shapes="直线">$&'), '投标报价', rtf)
  await page.getByRole('alertdialog').getByText('有图片粘贴失败，请逐张选中复制后再粘贴').waitFor()
  // One picture from each of the two pastes; the drawn line adds none.
  await expect.poll(() => pictures.count()).toBe(2)
  await page.getByRole('button', { name: '关闭' }).click()

  await page.keyboard.press('Control+a')
  // A copy event with its own DataTransfer shows what the editor writes to the clipboard, without
  // reading that of the system.
  const copied = await sheet.evaluate((sheet) => {
    const clipboardData = new DataTransfer()
    sheet.dispatchEvent(new ClipboardEvent('copy', { clipboardData, bubbles: true }))
    return ['text/plain', 'text/html'].map(type => clipboardData.getData(type).replace(/<[^>]*>/g, ''))
  })
  for (const text of copied) expect(text).toMatch(/第三章 投标报价.*十二、措施费\s*十三、规费/s)
})

it('text from Word that is pasted before a heading doesn\'t run into the heading', async () => {
  await write('投标函')
  await page.keyboard.press('Control+Home')
  await paste(page, '<!--StartFragment--><p class=MsoNormal>工期说明</p><p class=MsoNormal>详见附表</p><!--EndFragment-->')
  // The words must end their own paragraph directly before the heading's. The "[ >]" after "<w:p"
  // keeps "<w:pPr" from passing as a paragraph.
  await expect.poll(() => xmlOf('投标函')).toMatch(/详见附表<\/w:t><\/w:r><\/w:p><w:p[ >](?:(?!<\/w:p>).)*<w:pStyle w:val="1"\/>/)
})

it('pastes tables with merged cells with all their lines and the widths of their columns', async () => {
  const tableOf = async (text: string) => (await xmlOf('投标函')).split(/<w:tbl>|<\/w:tbl>/).find(each => each.includes(text))
  await write('投标函')
  await paste(page, `<table width=320><col width=40><col width=200><col width=80><tr><td colspan=3 class=xl66 width=320 style='border-right:.5pt solid black'>报价汇总</td></tr>
<tr><td class=xl65 style='border-top:none'>序号</td><td class=xl65>名称</td><td class=xl65>金额</td></tr></table>`)
  // Columns of 40, 200 and 80 pixels become 600, 3000 and 1200, at 15 twips a pixel. The first row
  // is a single merged cell, so only the col elements tell these widths.
  await expect.poll(() => tableOf('报价汇总')).toMatch(/<w:insideV .*w="600"\/>.*w="3000"\/>.*w="1200"\/>.*报价汇总/)
  // The merged cell spans three rows of the spreadsheet, one of which is hidden there and not pasted.
  await paste(page, `<table><tr><td class=xl65 rowspan=3>路基</td><td>挖方</td></tr><tr height=0 style='display:none'><td>成本</td></tr>
<tr><td>填方</td></tr><tr><td>路面</td><td>沥青</td></tr></table>`)
  // Without the hidden row the span of three shrinks to two, which leaves one continuing cell,
  // before 填方. A span still counted as three would reach into the row of 路面.
  await expect.poll(async () => (await tableOf('路基'))?.match(/\p{Script=Han}+|<w:vMerge\/>/gu)).toEqual(['路基', '挖方', '<w:vMerge/>', '填方', '路面', '沥青'])

  const cell = (text: string, look = '') => `<td width=100 style='border:solid windowtext 1.0pt' ${look}><p class=MsoNormal>${text}</p></td>`
  await paste(page, `<table class=MsoNormalTable><tr>${cell('土建', 'rowspan=2')}${cell('道路')}</tr><tr>${cell('桥梁')}</tr><tr height=0><td width=100></td><td width=100></td></tr></table>`)
  // The last row of height 0 holds only empty cells and must not become a row, so none may follow
  // 桥梁. The continuing cell keeps its borders.
  await expect.poll(() => tableOf('桥梁')).toMatch(/<w:vMerge\/><w:tcBorders>.*桥梁(?!.*<w:tr>)/)
})

it('pastes a single picture from Word only once', async () => {
  const sheet = sheetOf(page)
  const pictures = sheet.locator('.docx-page img')
  const before = await pictures.count()
  await page.keyboard.press('Control+End')
  // The clipboard offers a picture in three forms at once: as an img in the HTML, as bytes in the
  // RTF and as a file. Only one may be inserted.
  await sheet.evaluate(async (sheet, rtf) => {
    const clipboardData = new DataTransfer()
    clipboardData.setData('text/html', '<p><img src="file:///C:/clip_image002.png"></p>')
    clipboardData.setData('text/rtf', rtf)
    const picture = await new Promise<Blob | null>(drawn => document.createElement('canvas').toBlob(drawn))
    clipboardData.items.add(new File([picture!], 'image.png', { type: 'image/png' }))
    sheet.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  }, rtf)
  await expect.poll(() => pictures.count()).toBe(before + 1)
  // Typing and waiting until the words are stored gives a second copy time to turn up before the
  // pictures are counted again.
  await page.keyboard.type('图后')
  await expect.poll(() => xmlOf('投标函')).toContain('图后')
  expect(await pictures.count()).toBe(before + 1)
})

it('files copied on a Mac are pasted as pictures if all of them are pictures, and otherwise as their names', async () => {
  await write('投标函')
  const pictures = sheetOf(page).locator('.docx-page img')
  const before = await pictures.count()
  // The names are in decomposed form, with é as two characters, are parted by a carriage return,
  // and one lacks its extension. They still have to be recognised as the names of the files, not
  // as text to paste.
  await pasteFiles(sheetOf(page), '执照é.png\r资质 2'.normalize('NFD'), ['执照é.png', '资质 2.png'])
  await expect.poll(() => pictures.count()).toBe(before + 2)
  await pasteFiles(sheetOf(page), '图纸\n说明', ['图纸.png', '说明.pdf'])
  await expect.poll(() => xmlOf('投标函')).toMatch(/图纸.*说明/)
  expect(await xmlOf('投标函')).not.toContain('资质 2')
  expect(await pictures.count()).toBe(before + 2)
})
