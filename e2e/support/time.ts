import type { Page } from 'playwright-core'

/** Sets the page's clock ahead. Playwright's own clock begins in 1970 and is set a moment later: a request that leaves in between may end the sign-in. */
export async function letPass(page: Page, milliseconds: number): Promise<void> {
  await page.evaluate((ahead) => {
    const now = Date.now
    Date.now = () => now() + ahead
  }, milliseconds)
}
