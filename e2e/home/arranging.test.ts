import { expect, it } from 'vitest'
import { forFile } from '../support/client'
import { openDesktop } from '../support/desktop'
import { signIn } from '../support/sign-in'

const desktop = await forFile(openDesktop())

const tile = (name: string) => desktop.page.locator('.application', { hasText: name })
/** The names on each page, in reading order. */
const pages = () => desktop.page.locator('.drag-grid ul').evaluateAll(pages =>
  pages.map(page => [...page.querySelectorAll('.application b')].map(name => name.textContent)))

/** Waits for the tiles and for the window's full size: it still grows when the first tiles are drawn. */
async function stands() {
  await tile('资源库').waitFor()
  await desktop.page.waitForFunction(() => innerWidth === 1920)
}

async function drag(name: string, target: () => Promise<{ x: number, y: number } | null>) {
  const { mouse } = desktop.page
  // `hover` waits until the tile stands still. In a window that has just grown it still moves, and another tile would be pressed.
  await tile(name).hover({ position: { x: 40, y: 40 } })
  const from = (await tile(name).boundingBox())!
  await mouse.down()
  await mouse.move(from.x + 50, from.y + 50, { steps: 3 })
  const to = (await target())!
  await mouse.move(to.x, to.y, { steps: 12 })
  // The other tiles make room only while the mouse moves, so it goes on until they have.
  await expect.poll(async () => {
    to.x += 1
    await mouse.move(to.x, to.y)
    const { x, y, width, height } = (await desktop.page.locator('.drag-place').boundingBox())!
    return to.x >= x && to.x < x + width && to.y >= y && to.y < y + height
  }).toBe(true)
  await mouse.up()
}

it('keeps the desktop\'s tiles as the user has arranged them', async () => {
  const { page } = desktop
  await signIn(page, 'alone')
  await stands()
  const [[first, ...others]] = await pages()
  expect([first, others.length]).toEqual(['制标工作台', 14])

  await drag('制标工作台', async () => {
    const box = (await tile('我的足迹').boundingBox())!
    return { x: box.x + 60, y: box.y + 40 }
  })
  await page.getByRole('button', { name: '皮肤' }).waitFor({ state: 'detached' })
  await page.getByTitle('在后面添加一页').click()
  await drag('鹿禾头条', async () => {
    const box = (await page.locator('.drag-grid ul').last().boundingBox())!
    return { x: box.x + 60, y: box.y + 60 }
  })
  await page.getByRole('button', { name: '退出编辑' }).click()
  await page.getByRole('button', { name: '皮肤' }).waitFor()
  const arranged = await pages()
  expect(arranged.map(names => names.length)).toEqual([14, 1])
  expect(arranged[0].indexOf('制标工作台')).toBeGreaterThan(5)

  await desktop.restart()
  await stands()
  expect(await pages()).toEqual(arranged)

  // A moved tile keeps its place, even if the client ends before its user has finished arranging.
  await drag('收标机器人', async () => {
    const box = (await tile('我的足迹').boundingBox())!
    return { x: box.x + 60, y: box.y + 40 }
  })
  const moved = await pages()
  expect(moved).not.toEqual(arranged)
  await desktop.page.getByRole('button', { name: '刷新' }).click()
  await expect.poll(pages).toEqual(moved)
  await desktop.restart()
  await stands()
  expect(await pages()).toEqual(moved)
}, 300_000)
