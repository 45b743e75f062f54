import { mkdtemp, rm, truncate, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Locator } from 'playwright-core'
import { onTestFinished } from 'vitest'

export const uploadPath = '/lh-comp/uws/ent/upload/img/single'

export const file = (name: string, content: number | Buffer = 10) =>
  ({ name, mimeType: '', buffer: typeof content === 'number' ? Buffer.alloc(content) : content })

/** Makes a folder for the running test. The returned function writes a file there, which may be large, and tells its path. */
export async function openFolder(): Promise<(name: string, content: number | Buffer) => Promise<string>> {
  const folder = await mkdtemp(join(tmpdir(), 'vuru-files-'))
  onTestFinished(() => rm(folder, { recursive: true }))
  return async (name, content) => {
    const path = join(folder, name)
    await writeFile(path, typeof content === 'number' ? '' : content)
    if (typeof content === 'number') await truncate(path, content)
    return path
  }
}

/** Drops files of the disk, as from a folder's window. */
export async function drop(place: Locator, files: string[]): Promise<void> {
  await place.scrollIntoViewIfNeeded()
  const { x, y, width, height } = (await place.boundingBox())!
  const session = await place.page().context().newCDPSession(place.page())
  for (const type of ['dragEnter', 'dragOver', 'drop'] as const) {
    await session.send('Input.dispatchDragEvent', { type, x: x + width / 2, y: y + height / 2, data: { items: [], files, dragOperationsMask: 1 } })
  }
  await session.detach()
}

/** Pastes files as a Mac has copied them, with the text that it adds to the clipboard. */
export async function pasteFiles(place: Locator, text: string, names: readonly string[]): Promise<void> {
  await place.evaluate(async (place, [text, names]) => {
    const picture = await new Promise<Blob | null>(drawn => document.createElement('canvas').toBlob(drawn))
    const clipboardData = new DataTransfer()
    clipboardData.setData('text/plain', text)
    for (const name of names) clipboardData.items.add(new File([picture!], name, { type: name.endsWith('.png') ? 'image/png' : 'application/pdf' }))
    place.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  }, [text, names] as const)
}
