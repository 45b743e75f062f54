/*
 * Prints timings for a table and a form of the gallery. The two parts run one after the other, and
 * each closes its page before it returns, so they don't compete for the machine.
 */
import { openGallery } from '../support/client'
import { median, timeOfKey } from './measure'

/** How soon the largest table is shown, how it scrolls, and how long the longest form takes for a typed letter. */
export async function bench(): Promise<void> {
  await benchTable()
  await benchForm()
}

async function benchTable() {
  const { page, close } = await openGallery('table-50')
  const times = async () => (await page.locator('output').textContent())!.split(' ').filter(Boolean).map(Number)
  for (let loads = 1; loads <= 6; loads++) {
    await page.getByText('载入').click()
    // The page's `output` holds the load times separated by spaces; waiting until it has `loads`
    // of them keeps a click from overlapping the load before it.
    await page.waitForFunction(loads => document.querySelector('output')!.textContent.split(' ').filter(Boolean).length >= loads, loads)
  }
  const [first, ...later] = await times()
  console.log(`table, 50 rows by 12 columns: first page ${first} ms, later pages ${summary(later)} (wanted: 400 ms)`)

  const frames = await page.evaluate(async () => {
    const body = document.querySelector('.el-scrollbar__wrap')!
    const frame = () => new Promise<number>(requestAnimationFrame)
    const times: number[] = []
    // The scroll comes after each sample, so the first of the 90 intervals is measured at rest and
    // the others each follow a step of 20 pixels.
    for (let before = await frame(); times.length < 90; body.scrollTop += 20) {
      const now = await frame()
      times.push(now - before)
      before = now
    }
    return times
  })
  console.log(`its frames while it scrolls: ${summary(frames)}`)
  await close()
}

async function benchForm() {
  const { page, close } = await openGallery('form-60')
  await page.locator('input').first().waitFor()
  console.log(`a key in a form of 60 fields: ${(await timeOfKey(page, 'input')).toFixed(1)} ms (wanted: 16 ms)`)
  await close()
}

const summary = (times: number[]) => `median ${median(times).toFixed(1)} ms, worst ${Math.max(...times).toFixed(1)} ms`
