import { expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'

const { page } = await forFile(openGallery('chart'))

it('draws a chart anew when its numbers or its size change, also if it was hidden then', async () => {
  const ring = page.locator('.lh-chart').first()
  const widths = () => ring.evaluate(({ clientWidth, firstElementChild }) => [clientWidth, firstElementChild?.querySelector('svg')?.clientWidth])
  await ring.getByText('28 %').waitFor()
  await page.locator('input[type=range]').fill('50')
  await expect.poll(() => ring.getByText('50 %').count()).toBe(2)

  await page.locator('main').evaluate(main => main.style.display = 'none')
  await page.getByLabel('宽').dispatchEvent('click')
  await page.locator('main').evaluate(main => main.style.display = '')
  await expect.poll(widths).toEqual([700, 700])
})
