import { expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'

const { page } = await forFile(openGallery('filters'))

it('a filter\'s list stays open until something is chosen or the user clicks elsewhere', async () => {
  const heading = (name: string) => page.getByRole('button', { name })
  const open = () => page.locator('.heading[aria-expanded=true]').allTextContents()

  await heading('开标时间').click()
  await heading('项目金额').dblclick()
  await page.getByPlaceholder('开始日期').click()
  await page.locator('.el-date-table td.available').first().click()
  await page.locator('.el-date-table td.available').last().click()
  expect(await open()).toEqual(['项目金额', '开标时间'])
  await page.getByRole('button', { name: '10-50万' }).press('Enter')
  expect(await open()).toEqual(['开标时间'])
  // The focus is back on the heading.
  await page.keyboard.press('Enter')
  expect(await page.locator('.panel [aria-pressed=true]').textContent()).toBe('10-50万')
  await page.locator('.case').click({ position: { x: 800, y: 400 } })
  expect(await open()).toEqual([])
})
