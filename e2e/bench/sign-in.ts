import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import type { Page } from 'playwright-core'
import { sampleAccounts } from '@/service/samples/people'
import { openClient } from '../support/client'
import { clickToSee, median } from './measure'

const VISITS = 7

/** How much the sign-in page loads, and how long a user waits from the click on "登录" for a desktop to work on. */
export async function benchSignIn(): Promise<void> {
  const times: number[] = []
  let size = 0
  while (times.length < VISITS) {
    const { page, server, context, close } = await openClient()
    // With routes set, the test's driver would delay each request, and so falsify the times.
    await context.unrouteAll()
    size = await sizeOf(page)
    await page.getByPlaceholder('请输入手机号').pressSequentially(sampleAccounts.alone.mobile, { delay: 40 })
    await page.getByPlaceholder('请输入密码').pressSequentially(server.service.settings.samplePassword, { delay: 40 })
    times.push(await clickToSee(page, 'form button[type=submit]', '.application'))
    await close()
  }
  console.log(`sign-in page: script and style ${size} KB compressed (wanted: 170)`)
  console.log(`from "登录" to the desktop: median ${Math.round(median(times))} ms, worst ${Math.round(Math.max(...times))} ms (wanted: 120)`)
}

/** The size, in kB, of all code that loads before anybody types. */
async function sizeOf(page: Page): Promise<number> {
  const files = new Set<string>()
  page.on('request', request => files.add(request.url()))
  await page.reload({ waitUntil: 'networkidle' })
  const code = [...files].filter(url => /^file:.*\.(js|css)$/.test(url))
  return Math.round(code.reduce((sum, url) => sum + gzipSync(readFileSync(fileURLToPath(url))).length, 0) / 1024)
}
