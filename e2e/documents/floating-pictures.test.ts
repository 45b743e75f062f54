/*
 * Checks that editing beside floating pictures changes the selected letters and nothing else. The
 * test stores a document in which every line carries a seal, edits each line in another way by
 * mouse, keyboard or input method, and then compares the stored file with the expected lines.
 * Lines are found on the page by their original text, so each has to be used before an edit
 * changes it.
 */
import { expect, it } from 'vitest'
import { writeDocx } from '@/service/documents/docx'
import { splitsOf } from '@/service/documents/splits'
import { readWord } from '@/service/documents/word/read'
import { RELATION, setRelations } from '@/service/documents/word/relations'
import { writeWord } from '@/service/documents/word/write'
import { readSample } from '@/service/samples/files'
import { forFile, openClient } from '../support/client'
import { sheetOf } from '../support/documents'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

const { page, context, server: { service } } = await forFile(openClient({ as: 'creator' }))
const [{ instId }] = tasksOf(service, 'creator', 50)
/**
 * Read from the store at each use, because putting in the lines gives the document another file.
 */
const split = () => splitsOf(service, instId)[0]

const DRAWING = 'http://schemas.openxmlformats.org/drawingml/2006'
/**
 * Word measures drawings in units of 360000 to the centimetre, so the seal is 1 cm wide and 0.5 cm
 * high. Its offset of 3600000 puts it 10 cm to the right, well clear of the five letters.
 */
const size = 'cx="360000" cy="180000"'

/** A seal that floats to the right of its line. Word writes it into the file before the line's first letter. */
const seal = `<w:r><w:drawing><wp:anchor xmlns:wp="${DRAWING}/wordprocessingDrawing" simplePos="0" relativeHeight="1" behindDoc="0" locked="0" layoutInCell="1" allowOverlap="1"
distT="0" distB="0" distL="0" distR="0"><wp:simplePos x="0" y="0"/><wp:positionH relativeFrom="column"><wp:posOffset>3600000</wp:posOffset></wp:positionH>
<wp:positionV relativeFrom="paragraph"><wp:posOffset>0</wp:posOffset></wp:positionV><wp:extent ${size}/><wp:wrapNone/><wp:docPr id="1" name="章"/>
<a:graphic xmlns:a="${DRAWING}/main"><a:graphicData uri="${DRAWING}/picture"><pic:pic xmlns:pic="${DRAWING}/picture"><pic:nvPicPr><pic:cNvPr id="1" name="章"/><pic:cNvPicPr/></pic:nvPicPr>
<pic:blipFill><a:blip xmlns:r="${RELATION.slice(0, -1)}" r:embed="seal"/><a:stretch><a:fillRect/></a:stretch></pic:blipFill>
<pic:spPr><a:xfrm><a:off x="0" y="0"/><a:ext ${size}/></a:xfrm><a:prstGeom prst="rect"><a:avLst/></a:prstGeom></pic:spPr></pic:pic></a:graphicData></a:graphic></wp:anchor></w:drawing></w:r>`

async function putLines(lines: readonly string[]) {
  const parts = await readWord(writeDocx(lines), '')
  // In the replacement text, $& stands for what was matched, so callers insert beside it instead
  // of losing it.
  const replace = (path: string, ...change: [RegExp, string]) => parts.set(path, Buffer.from(parts.get(path)!.toString().replace(...change)))
  // The g flag gives every paragraph its own seal, right behind the opening tag and so before the
  // first letter.
  replace('word/document.xml', /<w:p>/g, `$&${seal}`)
  // Without a declared content type for png the package would be invalid. One entry is enough, so
  // this pattern has no g flag.
  replace('[Content_Types].xml', /<Default/, '<Default Extension="png" ContentType="image/png"/>$&')
  parts.set('word/media/seal.png', readSample('avatar1'))
  // The id must equal the r:embed of the seal. All lines share this one relation and one image.
  setRelations(parts, 'word/document.xml', [{ id: 'seal', type: `${RELATION}image`, target: 'media/seal.png', external: false }])
  service.transaction(() => service.store.splitDocuments.patch(split().id, { docFileId: service.files.add(writeWord(parts), '甲.docx', { userId: 0 }).fileId }))
}

/** The lines that are stored, with ▣ for a seal. */
async function stored() {
  const xml = (await readWord(await service.files.read(split().docFileId), '')).get('word/document.xml')!.toString()
  // The piece behind the last paragraph is dropped. Drawings are replaced before the other tags
  // are stripped, or they would vanish with them. An untouched first line reads “▣甲公司名称”.
  return xml.split('</w:p>').slice(0, -1).map(line => line.replace(/<w:drawing.*?<\/w:drawing>/gs, '▣').replace(/<[^>]*>/g, ''))
}

it('replaces or deletes exactly the selected letters beside a floating picture, and keeps the picture', async () => {
  const lines = ['甲公司名称', '乙公司名称', '丙公司名称', '丁公司名称', '戊公司名称', '己公司名称', '庚公司名称']
  await putLines(lines)
  await go(page, `/workbench/page/edit-bidding-documents-page?instId=${instId}&type=edit&pageCode=50`)
  await page.getByRole('button', { name: '编辑', exact: true }).click()
  const pictures = sheetOf(page).locator('.docx-page img')
  await expect.poll(() => pictures.count()).toBe(lines.length)
  const driver = await context.newCDPSession(page)

  /** The place between the third and the fourth letter of a line. */
  async function middle(line: number) {
    const { x, y, width, height } = (await sheetOf(page).getByText(lines[line]).boundingBox())!
    // Each line has five letters of equal width, so three of them end at 3/5, or 0.6, of the
    // width.
    return [x + width * 0.6, y + height / 2] as const
  }
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key)
  }
  const marked = () => page.evaluate(() => getSelection()!.toString())

  await page.mouse.move(...await middle(0))
  await page.mouse.down()
  // Drags from the middle of the line onto its picture at the far right. The selection must end
  // with the line's text and take in “名称” only.
  await pictures.nth(0).hover({ force: true })
  await page.mouse.up()
  expect(await marked()).toBe('名称')
  await page.keyboard.type('1')
  await page.mouse.click(...await middle(1), { clickCount: 3 })
  expect(await marked()).toBe(lines[1])
  await page.keyboard.type('2')
  await page.mouse.click(...await middle(2))
  await press('Shift+Home')
  expect(await marked()).toBe('丙公司')
  await press('Delete')
  // An input method writes where the browser's own caret stands.
  await page.mouse.click(...await middle(3))
  await press('Home')
  // Begins a composition with the letters “xin” and then commits “新” in their place. The expected
  // “新▣丁公司名称” shows that the caret at the start stands before the seal.
  await driver.send('Input.imeSetComposition', { text: 'xin', selectionStart: 3, selectionEnd: 3 })
  await driver.send('Input.insertText', { text: '新' })
  await page.mouse.click(...await middle(4))
  await press('Home', 'Delete')
  // A line that is cut and pasted keeps its picture.
  await page.mouse.click(...await middle(6), { clickCount: 3 })
  await press('Control+x', 'Control+v', 'Control+v')
  await page.mouse.click(...await middle(5))
  // Joins this line to the one above, which has already lost its “戊”. Both seals survive in
  // “▣公司名称▣己公司名称”.
  await press('Home', 'Backspace')
  // Seven lines have become six by the joining. The last one holds its text and seal twice, as it
  // was cut once and pasted twice. Polling gives the editor time to save by itself.
  await expect.poll(stored).toEqual(['▣甲公司1', '▣2', '▣名称', '新▣丁公司名称', '▣公司名称▣己公司名称', '▣庚公司名称▣庚公司名称'])

  // When everything is selected, the pictures are part of the selection and go with the text.
  await press('Control+a')
  await page.keyboard.type('3')
  await expect.poll(stored).toEqual(['3'])
})
