import type { StepCode } from '@/contract/projects/project'
import type { ServicePath } from '@/contract/services'
import type { Project } from '@/service/projects/records'
import type { SampleAccount } from '@/service/samples/people'
import type { Service } from '@/service/service'
import { answerNext } from '../support/answers'
import { openClient, type Client } from '../support/client'
import { tasksOf } from '../support/projects'
import { addressToSee, clickToSee, median, timeOfKey, timeOfTick } from './measure'

/** A screen to be measured. Each has a line in the file of its area, under ./screens. */
export interface Screen {
  address: string
  /** Selects what a user waits for; the first row of the table by default. */
  ready?: string
  /** Selects a field to type into. */
  field?: string
  /** Selects the button that opens the dialog with that field. */
  opener?: string
  /** Selects a checkbox in that dialog, to measure how soon it is there, and how long a tick takes. */
  tick?: string
  /** Selects what must be clicked before the `opener` button is there. */
  before?: string
  /** What the service has beforehand. */
  prepare?: (service: Service) => void
  /** What stands behind the "?" in the page's address, such as a record's id. */
  query?: (service: Service) => string
  /** For a page about a project: the step at which the project waits for the user who opens it. */
  step?: StepCode
  /** What that project has beforehand. */
  project?: Partial<Project>
  /** Who opens it; the creator of the main company by default. */
  as?: SampleAccount
  /** The path that the screen's list comes from: it then brings a page of 50 rows, the longest. */
  list?: ServicePath
  /** Another number of rows than 50. */
  rows?: number
  /** Selects two tabs within the page, the open one first, to measure how long it takes to come back to that. */
  inner?: [open: string, other: string]
}

const ROUNDS = 7
const wanted = { opened: 400, back: 50, inner: 50, dialog: 400, tick: 16, key: 16 }

const areas = import.meta.glob<{ screens: Screen[] }>('./screens/*.ts', { eager: true })

/** How long each screen takes to open, to come back when its tab is clicked, and to take a key. */
export async function benchScreens(part = ''): Promise<void> {
  const screens = Object.values(areas).flatMap(area => area.screens).filter(({ address }) => address.includes(part))
  for (const who of new Set(screens.map(ownerOf))) {
    const client = await openClient({ as: who })
    // With routes set, the test's driver would delay each request, and so falsify the times.
    await client.context.unrouteAll()
    await client.page.locator('.application').first().waitFor()
    for (const screen of screens.filter(screen => ownerOf(screen) === who)) console.log(`${screen.address}: ${await measure(client, screen)}`)
    await client.close()
  }
}

const ownerOf = ({ as = 'creator' }: Screen) => as

function addressOf(screen: Screen, { server: { service } }: Client): string {
  const { address, query, step, project } = screen
  if (query) return `${address}?${query(service)}`
  if (step === undefined) return address
  const { instId } = tasksOf(service, ownerOf(screen), step).at(-1)!
  if (project) service.transaction(() => service.store.projects.patch(instId, project))
  return `${address}?instId=${instId}&type=edit&pageCode=${step}`
}

async function measure(client: Client, screen: Screen): Promise<string> {
  const { page } = client
  const { ready = '.el-table__row', field, opener, tick, before, prepare, list, rows: count = 50, inner } = screen
  const address = addressOf(screen, client)
  prepare?.(client.server.service)
  const tab = `[id="tab-${address.split('?')[0]}"]`
  const close = async () => {
    await page.locator(tab).press('Delete')
    // A page that is a form asks before the typed letters are lost.
    const question = '.work-confirm'
    await page.waitForFunction(([tab, question]) => !document.querySelector(tab!) || document.querySelector(question!), [tab, question])
    if (await page.locator(question).count()) await page.getByRole('button', { name: '确认关闭' }).click()
    await page.locator(question).waitFor({ state: 'detached' })
    await page.locator(tab).waitFor({ state: 'detached' })
  }
  if (list) {
    const reply = page.waitForResponse(`**${list}`)
    await addressToSee(page, address, ready)
    const { data } = await (await reply).json()
    const ids = (at: number) => ({ instId: at, noticeId: at, prodId: at, infoId: at, paidResId: at, entUserId: at, entNoticeId: at })
    const rows = Array.from({ length: count }, (_, at) => ({ ...data.list[at % data.list.length], ...ids(at) }))
    // Some pages ask for their list again when one comes back to them.
    await answerNext(client, list, { data: { ...data, list: rows, total: count }, times: 2 * ROUNDS })
    await close()
  }
  const opened: number[] = []
  const back: number[] = []
  const keys: number[] = []
  const changes: number[] = []
  const dialogs: number[] = []
  const ticks: number[] = []
  while (opened.length < ROUNDS) {
    opened.push(await addressToSee(page, address, ready))
    await clickToSee(page, '[id="tab-/desktop"]', '.application')
    back.push(await clickToSee(page, tab, ready))
    if (inner) {
      await clickToSee(page, inner[1], ready)
      changes.push(await clickToSee(page, inner[0], ready))
    }
    if (before && opener) await clickToSee(page, before, opener)
    if (tick && opener) {
      dialogs.push(await clickToSee(page, opener, tick))
      ticks.push(await timeOfTick(page, tick))
    }
    if (field && opener) await clickToSee(page, opener, field)
    if (field) keys.push(await timeOfKey(page, field))
    if (opener) await page.keyboard.press('Escape')
    await close()
  }
  const times = { opened, back, ...inner && { inner: changes }, ...tick && { dialog: dialogs, tick: ticks }, ...field && { key: keys } }
  return Object.entries(times).map(([name, all]) => `${name} ${median(all).toFixed()} ms (wanted: ${wanted[name as keyof typeof wanted]})`).join(', ')
}
