import type { Page } from 'playwright-core'
import { readWord } from '@/service/documents/word/read'
import { textOf } from '@/service/documents/word/text'
import type { Service } from '@/service/service'

export async function textOfFile({ files }: Service, fileId: number): Promise<string> {
  return textOf(await readWord(await files.read(fileId), '')).join('\n')
}

/** The document that is being written on the page. */
export const sheetOf = (page: Page) => page.getByRole('textbox', { name: '文档内容' })

/** Types at the end of the document on the page, and doesn't wait until it is saved. */
export async function write(page: Page, text: string): Promise<void> {
  await sheetOf(page).click()
  await page.keyboard.press('Control+End')
  await page.keyboard.type(text)
}

/** Pastes into the document on the page what another program has put on the clipboard. */
export async function paste(page: Page, html: string, text = '', rtf = ''): Promise<void> {
  await sheetOf(page).evaluate((sheet, [html, text, rtf]) => {
    const clipboardData = new DataTransfer()
    clipboardData.setData('text/html', html)
    if (text) clipboardData.setData('text/plain', text)
    if (rtf) clipboardData.setData('text/rtf', rtf)
    sheet.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  }, [html, text, rtf])
}
