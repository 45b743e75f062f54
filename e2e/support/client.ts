import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { chromium, type BrowserContext, type Page } from 'playwright-core'
import type { Settings } from '@/service/engine/settings'
import { startServer, type Running } from '@/service/server'

/** Built into the interface; the browser is told where that really is. */
const GATEWAY = '127.0.0.1:8170'

const startPage = pathToFileURL(resolve('public/dist/index.html')).href
const galleryPage = pathToFileURL(resolve('dist/gallery/kit/gallery/index.html')).href

export interface Client {
  server: Running
  context: BrowserContext
  page: Page
  close: () => Promise<void>
}

/** The built interface in a browser of its own, against a service of its own with fresh sample data. */
export function openClient({ settings, path = '' }: { settings?: Partial<Settings>, path?: string } = {}): Promise<Client> {
  return open(`${startPage}#${path}`, settings)
}

/** One of the kit's components alone, as ui/kit/gallery/cases/ sets it up. */
export function openGallery(name: string, settings?: Partial<Settings>): Promise<Client> {
  return open(`${galleryPage}#${name}`, settings)
}

async function open(address: string, settings?: Partial<Settings>): Promise<Client> {
  const folder = await mkdtemp(join(tmpdir(), 'vuru-e2e-'))
  const server = await startServer({ folder, port: 0, settings })
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM,
    args: ['--allow-file-access-from-files', `--host-resolver-rules=MAP ${GATEWAY} ${new URL(server.address).host}, MAP 127.0.0.1 127.0.0.1, MAP * ^NOTFOUND`],
  })
  const context = await browser.newContext({ viewport: { width: 1600, height: 900 }, locale: 'zh-CN' })
  const page = await context.newPage()
  await page.goto(address)
  return {
    server, context, page,
    close: async () => {
      await browser.close()
      await server.close()
      await rm(folder, { recursive: true, force: true })
    },
  }
}
