/*
 * Builds the component gallery, opens two of its pages from the disk in Chromium and prints
 * timings for a table and a form. Both measurements share one browser but run one after the other,
 * each in a page of its own, so neither slows the other down.
 */
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { chromium as browsers } from 'playwright-core'
import { build } from 'vite'
import { chromium } from './system.js'

/* How soon the largest table stands, how it scrolls, and what a key costs in the longest form. It only prints. */
await build({ configFile: 'vite.config.ts', mode: 'gallery', logLevel: 'warn' })
const gallery = pathToFileURL(resolve('dist/gallery/kit/gallery/index.html')).href
const browser = await browsers.launch({ executablePath: chromium(), args: ['--allow-file-access-from-files'] })

async function open(name) {
  const page = await browser.newPage({ viewport: { width: 1600, height: 900 } })
  await page.goto(`${gallery}?as=#${name}`)
  return page
}

const summary = (times) => {
  const sorted = times.toSorted((one, other) => one - other)
  // Of an even number of times this takes the upper middle one: index 45 of 90 frames, index 2 of
  // 5 page loads.
  return `median ${sorted[sorted.length >> 1].toFixed(1)} ms, worst ${sorted.at(-1).toFixed(1)} ms`
}

async function loadTable() {
  const page = await open('table-50')
  const times = []
  while (times.length < 6) {
    await page.getByText('载入').click()
    // The output gathers one word per load. Waiting for more words than times read so far keeps
    // the last load's number from being read twice.
    await page.waitForFunction(done => document.querySelector('output').textContent.split(' ').filter(Boolean).length > done, times.length)
    times.push(Number((await page.locator('output').textContent()).split(' ').at(-1)))
  }
  console.log(`table, 50 rows by 12 columns: first page ${times[0]} ms, later pages ${summary(times.slice(1))} (wanted: 400 ms)`)

  const frames = await page.evaluate(async () => {
    const body = document.querySelector('.el-scrollbar__wrap')
    const frame = () => new Promise(requestAnimationFrame)
    const times = []
    // One frame passes before the first measurement, so that each entry is a full interval between
    // two frames. Scrolling by 20 pixels after each gives the next frame something to draw.
    for (let before = await frame(); times.length < 90; body.scrollTop += 20) {
      const now = await frame()
      times.push(now - before)
      before = now
    }
    return times
  })
  console.log(`its frames while it scrolls: ${summary(frames)}`)
}

async function typeInForm() {
  const page = await open('form-60')
  await page.locator('input').first().waitFor()
  const times = await page.evaluate(async () => {
    const input = document.querySelector('input')
    const times = []
    for (let at = 0; at < 60; at++) {
      await new Promise(requestAnimationFrame)
      const start = performance.now()
      input.value += 'a'
      // A value set by script fires no event, so the page learns of the key only through this one.
      input.dispatchEvent(new InputEvent('input', { bubbles: true }))
      await new Promise(resolve => setTimeout(resolve))
      // Asking for a size forces the pending layout, which makes its cost part of the measured
      // time.
      document.body.getBoundingClientRect()
      times.push(performance.now() - start)
    }
    return times
  })
  console.log(`a key in a form of 60 fields: ${summary(times)} (wanted: 16 ms)`)
}

await loadTable()
await typeInForm()
await browser.close()
