import { mkdirSync, readdirSync, readFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { chromium } from 'playwright-core'
import { chromium as installed } from './system.js'

/*
 * Draws the pictures that have to be PNG files: `node scripts/pictures.js` after a change here or of the drawings in
 * ui/core/assets/brand.
 */

/** The icons that the route tables give to tabs, with the drawing in the icon package. */
const tabs = {
  'default': 'window',
  'homepage': 'home-5',
  'bid-workbench-tab': 'dashboard',
  'national-bidding-information': 'focus-2',
  'bid-receiving-robot': 'robot-2',
  'headlines-tab': 'newspaper',
  'resource-library-tab': 'book-shelf',
  'project-export-tab': 'folder-download',
  'purchase-records-tab': 'bill',
  'my-tracks': 'footprint',
  'my-favorites': 'star',
  'bidding-team-tab': 'team',
  'enterprise-center': 'building',
  'enterprise-information': 'folder-shield-2',
  'process-configuration': 'flow-chart',
}

const packaged = 'node_modules/remixicon/icons'
const icons = new Map(readdirSync(packaged, { recursive: true, encoding: 'utf8' }).map(path => [basename(path, '.svg'), join(packaged, path)]))
const brand = name => readFileSync(`ui/core/assets/brand/${name}.svg`, 'utf8')

const browser = await chromium.launch({ executablePath: installed() })
const page = await browser.newPage()

for (const [name, drawing] of Object.entries(tabs)) {
  const layers = [`${drawing}-fill`, `${drawing}-line`, drawing].filter(layer => icons.has(layer)).map(layer => readFileSync(icons.get(layer), 'utf8'))
  await draw(`service/assets/windows/assets/icon/${name}.png`, layers, 48, 48)
}
await draw('public/images/logo-32.png', [brand('program')], 32, 32)
await draw('public/images/logo.png', [brand('program')], 512, 512)
await draw('public/images/tray.png', [brand('program')], 32, 32)
await draw('service/assets/windows/assets/bg.png', [brand('wallpaper')], 2560, 1440)
await browser.close()

/** The layers lie on one another; with two, the first is a tint of the second. */
async function draw(path, layers, width, height) {
  mkdirSync(dirname(path), { recursive: true })
  await page.setViewportSize({ width, height })
  await page.setContent(`<style>
    body { margin: 0; color: #3450ff }
    svg { position: absolute; width: 100%; height: 100% }
    svg:not(:last-child) { opacity: 0.18 }
  </style>${layers.join('')}`)
  await page.screenshot({ path, omitBackground: true })
  console.log(path)
}
