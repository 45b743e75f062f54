import { expect, it } from 'vitest'
import { splitsOf } from '@/service/documents/splits'
import { readWord } from '@/service/documents/word/read'
import { forFile, openClient } from '../support/client'
import { sheetOf } from '../support/documents'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

const { page, server: { service } } = await forFile(openClient({ as: 'creator' }))
const [{ instId }] = tasksOf(service, 'creator', 50)
const documentOf = (name: string) => splitsOf(service, instId).find(({ docBsiName }) => docBsiName.includes(name))!
const xmlOf = async (name: string) => (await readWord(await service.files.read(documentOf(name).docFileId), '')).get('word/document.xml')!.toString()

await go(page, `/workbench/page/edit-bidding-documents-page?instId=${instId}&type=edit&pageCode=50`)
await page.getByRole('button', { name: '编辑', exact: true }).click()

/** At the end of that document. */
async function write(name: string) {
  await page.locator('.outline li', { hasText: name }).click()
  await page.locator('.document-editor header', { hasText: name }).waitFor()
  await sheetOf(page).click()
  await page.keyboard.press('Control+End')
}

it('copies a whole table with its look into another document', async () => {
  await write('施工组织设计')
  await sheetOf(page).getByText('挖掘机').hover()
  await page.getByTitle('选择整个表格').click()
  await page.keyboard.press('Control+c')
  await write('投标函')
  await page.keyboard.press('Control+v')
  const look = async (name: string) => /<w:tbl>(?:(?!<w:tbl>).)*挖掘机.*?<\/w:tbl>/.exec(await xmlOf(name))?.[0].match(/w:(?:w|fill)="\w+"|\p{Script=Han}+/gu)
  await expect.poll(() => look('投标函')).toEqual(await look('施工组织设计'))
})
