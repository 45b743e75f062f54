import type { Locator } from 'playwright-core'

/** Clicks four times a second, as quick people do. Each click bears its time, so that it counts as quick even if a busy machine handles it late. */
export async function clickQuickly(target: Locator, times = 2): Promise<void> {
  const page = target.page()
  await target.hover()
  const { x, y, width, height } = (await target.boundingBox())!
  const session = await page.context().newCDPSession(page)
  const began = Date.now() / 1000
  for (let clickCount = 1; clickCount <= times; clickCount++) {
    for (const type of ['mousePressed', 'mouseReleased'] as const) {
      await session.send('Input.dispatchMouseEvent', {
        type, clickCount, x: x + width / 2, y: y + height / 2, button: 'left', timestamp: began + (clickCount - 1) / 4,
      })
    }
    await page.waitForTimeout(250)
  }
}
