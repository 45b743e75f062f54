/*
 * Moves two carousels by mouse and by buttons, and reads their positions and clicks from one line
 * of text. The third number staying 0 proves that a drag isn't taken for a click.
 */
import { expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'

const { page } = await forFile(openGallery('carousel'))
const press = (name: string) => page.getByRole('button', { name }).click()
/** A line of the page that names the slide of the one carousel, the left card of the other, and the clicks on either. */
const state = () => page.locator('output').textContent()

/**
 * `rest` holds the mouse still before letting go, so the drag ends without speed; with 0 it ends
 * in a swing.
 */
async function drag(text: string, by: number, rest = 0) {
  const { x, y } = (await page.getByText(text).boundingBox())!
  await page.mouse.move(x + 20, y + 60)
  await page.mouse.down()
  await page.mouse.move(x + 20 + by, y + 60, { steps: 10 })
  await page.waitForTimeout(rest)
  await page.mouse.up()
}

it('moves by dragging, without clicking what is dragged, and by page number, and never past its last slide', async () => {
  await drag('城北保障性住房三期', -150)
  await expect.poll(state).toBe('1 0 0')
  await press('第3页')
  await expect.poll(state).toBe('2 0 0')
  await press('只剩一页')
  await expect.poll(state).toBe('0 0 0')

  await drag('资料 3', -150, 400)
  await expect.poll(state).toMatch(/^0 \d 0$/)
  await drag('资料 4', -200)
  await expect.poll(state).toMatch(/^0 [1-8] 0$/)
  // Nine presses are more than there are steps left, so it stops at 8. One more card then makes 9
  // reachable.
  for (let times = 0; times < 9; times++) await press('下一张')
  await expect.poll(state).toBe('0 8 0')
  await press('再来一张')
  await press('下一张')
  await expect.poll(state).toBe('0 9 0')
})
