import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { chromium, type Browser, type BrowserContext, type Page } from 'playwright-core'
import { afterAll, afterEach, onTestFinished, type TestContext } from 'vitest'
import type { Settings } from '@/service/engine/settings'
import { copySamples } from '@/service/samples/copies'
import { sampleAccounts, type SampleAccount } from '@/service/samples/people'
import { startServer, type Running } from '@/service/server'
import { answerNext, followRequests } from './answers'
import { signIn } from './sign-in'

/** The gateway's address that is built into the interface. The browser leads it to the test's own service. */
const GATEWAY = '127.0.0.1:8170'

const startPage = pathToFileURL(resolve('public/dist/index.html')).href
const galleryPage = pathToFileURL(resolve('dist/gallery/kit/gallery/index.html')).href

const likeUsers = { viewport: { width: 1600, height: 900 }, locale: 'zh-CN' }

export interface Client {
  server: Running
  context: BrowserContext
  page: Page
  close: () => Promise<void>
}

interface Options {
  /** Signs in, in the edition that the account used last. */
  as?: SampleAccount
  settings?: Partial<Settings>
  /** Gives the page a clock that the test can set. That has to be done before it opens, or it would be in 1970 for a moment, and might end its sign-in. */
  clock?: boolean
}

/** The built interface in a browser of its own, against a service of its own with fresh sample data. */
export async function openClient({ as, path = '', ...options }: Options & { path?: string } = {}): Promise<Client> {
  const client = await open(`${startPage}#${as ? '' : path}`, options)
  if (as) await signIn(client.page, as, path || undefined)
  return client
}

/** A component alone, as a case of the gallery (ui/kit/gallery/main.ts) sets it up for the creator or whom the test names. */
export function openGallery(name: string, { as = 'creator', ...options }: Options = {}): Promise<Client> {
  return open(`${galleryPage}?as=${sampleAccounts[as].mobile}#${name}`, options)
}

/** The page of another member, who is signed in at the same service. */
export async function openBeside({ context }: Client, as: SampleAccount, clock?: boolean): Promise<Page> {
  const page = await (await newContext(context.browser()!, clock)).newPage()
  await page.goto(startPage)
  await signIn(page, as)
  return page
}

async function newContext(browser: Browser, clock?: boolean): Promise<BrowserContext> {
  const context = await browser.newContext(likeUsers)
  if (clock) await context.clock.install()
  followRequests(context)
  // The first route that is set misses a request that leaves right after it, so this one, which stops nothing, comes before those of the tests.
  await context.route('http://nobody.invalid/', route => route.abort())
  return context
}

/** Closes a client after the last test of the file that uses it: `const { page } = await forFile(openClient({ as: 'creator' }))` */
export async function forFile<Opened extends Pick<Client, 'page' | 'close'>>(opening: Promise<Opened>): Promise<Opened> {
  const opened = await opening
  afterAll(opened.close)
  afterEach(context => keepPictures(opened.page, context))
  return opened
}

/** Closes a client at the end of the test that uses it. */
export async function forTest(opening: Promise<Client>): Promise<Client> {
  const opened = await opening
  onTestFinished(async (context) => {
    await keepPictures(opened.page, context)
    await opened.close()
  })
  return opened
}

/** Takes a picture of each page that was open when a test failed. */
async function keepPictures(page: Page, { task }: TestContext): Promise<void> {
  if (task.result?.state !== 'fail') return
  const test = `${task.file.name} ${task.name}`
  const pages = page.context().browser()!.contexts().flatMap(context => context.pages())
  for (const [place, each] of pages.entries()) {
    const path = `.data/failed/${test.replace(/[^\p{L}\d.]+/gu, '-').slice(0, 150)}-${place + 1}.png`
    await each.screenshot({ path, timeout: 10_000 }).then(() => console.log(`A picture of the page: ${path}`), () => undefined)
  }
}

async function open(address: string, { settings, clock }: Options): Promise<Client> {
  const folder = await mkdtemp(join(tmpdir(), 'vuru-e2e-'))
  if (process.env.SAMPLES) await copySamples(process.env.SAMPLES, folder)
  const server = await startServer({ folder, port: 0, settings })
  // On three days of each month, the list of members would open with a question about those who haven't joined yet.
  await answerNext({ server }, '/lh-comp/uws/ent_rbac/get_expir_user_list', { data: { list: [], total: 0 }, times: 999 })
  const browser = await chromium.launch({
    executablePath: process.env.HEADLESS ?? process.env.CHROMIUM,
    args: ['--allow-file-access-from-files', `--host-resolver-rules=MAP ${GATEWAY} ${new URL(server.address).host}, MAP 127.0.0.1 127.0.0.1, MAP * ^NOTFOUND`],
  })
  const context = await newContext(browser, clock)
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
