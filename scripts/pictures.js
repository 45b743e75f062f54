/*
 * Renders SVG drawings in a headless Chromium and saves screenshots of them as PNG files in the
 * public, service and sample folders. The tables pair each file name with a drawing and a colour;
 * drawIcon turns such a pair into layers, and draw puts layers on the page and takes the picture.
 * One page serves all pictures, each replacing the size and content of the one before.
 */
import { mkdirSync, readdirSync, readFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { chromium } from 'playwright-core'
import { chromium as installed } from './system.js'

/*
 * Draws the pictures that have to be PNG files: `node scripts/pictures.js` after a change here or of the drawings in
 * ui/core/assets/brand.
 */

const blue = '#3450ff'
const sky = '#007aff'
const teal = '#00a9ac'
const leaf = '#17a355'
const orange = '#ee7d00'

/** The icons of tabs and of the desktop's tiles, with the drawing in the icon package. */
const icons = {
  'default': ['window', blue],
  'homepage': ['home-5', blue],
  'bid-workbench-tab': ['dashboard', blue],
  'headlines-tab': ['newspaper', blue],
  'resource-library-tab': ['book-shelf', blue],
  'project-export-tab': ['folder-download', blue],
  'purchase-records-tab': ['bill', blue],
  'bidding-team-tab': ['team', blue],

  'app-dev': ['terminal-box', blue],
  'application-center': ['apps-2', blue],
  'bid-ghostwriting': ['quill-pen', orange],
  'bid-opening-calendar1': ['calendar-event', blue],
  'bid-receiving-robot': ['robot-2', teal],
  'bidding-team': ['team', sky],
  'deer-grain-community': ['chat-smile-2', teal],
  'engineering-legal-affairs': ['scales-3', leaf],
  'enterprise-center': ['building', blue],
  'enterprise-information': ['folder-shield-2', sky],
  'enterprise-resource-library': ['archive-drawer', sky],
  'grain-toutiao': ['newspaper', orange],
  'indicator-workbench': ['pencil-ruler-2', blue],
  'instant-messaging': ['message-3', teal],
  'memorandum1': ['sticky-note', orange],
  'my-favorites': ['star', orange],
  'my-tracks': ['footprint', leaf],
  'national-bidding-information': ['focus-2', blue],
  'online-service1': ['customer-service-2', leaf],
  'process-configuration': ['flow-chart', blue],
  'project-export': ['folder-download', leaf],
  'project-management': ['folder-chart', sky],
  'purchase-records': ['bill', orange],
  'resource-library': ['book-shelf', teal],
  'statistics-bidding-projects': ['bar-chart-box', blue],
}

/** The icons of the help's topics in the sample data. */
const help = {
  account: ['shield-user', blue],
  search: ['search-eye', teal],
  documents: ['draft', orange],
  team: ['team', sky],
  bills: ['bill', leaf],
}

const packaged = 'node_modules/remixicon/icons'
/**
 * The package sorts its drawings into subfolders, while the tables above give bare names. Indexing
 * by file name spares them the folder.
 */
const drawings = new Map(readdirSync(packaged, { recursive: true, encoding: 'utf8' }).map(path => [basename(path, '.svg'), join(packaged, path)]))
/**
 * The numeral brings its own fill, so the colour that draw sets doesn't change it. Its 48-unit box
 * is drawn at 96 pixels, which doubles the 44-unit font.
 */
const figure = text => `<svg viewBox="0 0 48 48" fill="#e6e9f2" opacity="0.7"><text x="24" y="40" text-anchor="middle" style="font: 600 44px Noto Sans CJK SC, sans-serif">${text}</text></svg>`
const brand = name => readFileSync(`ui/core/assets/brand/${name}.svg`, 'utf8')

const browser = await chromium.launch({ executablePath: installed() })
const page = await browser.newPage()

// Each picture is awaited before the next begins: two at once would overwrite each other's size
// and content in the shared page.
for (const [name, icon] of Object.entries(icons)) await drawIcon(`service/assets/windows/assets/icon/${name}.png`, icon)
for (const [name, icon] of Object.entries(help)) await drawIcon(`service/samples/files/pictures/help-${name}.png`, icon)
await draw('public/images/logo-32.png', [brand('program')], 32, 32)
await draw('public/images/logo.png', [brand('program')], 512, 512)
await draw('public/images/tray.png', [brand('program')], 32, 32)
for (let step = 1; step <= 8; step++) await draw(`service/assets/windows/assets/workbench/flow-num-${step}.png`, [figure(step)], 96, 96)
await draw('service/assets/windows/assets/workbench/bid-logo.png', [brand('mark-blue')], 96, 96)
await draw('service/assets/windows/assets/bg.png', [brand('wallpaper')], 2560, 1440)
await browser.close()

async function drawIcon(path, [drawing, colour]) {
  // Fill comes before line, so the pale area lies under the sharp outline. The bare name serves
  // drawings that have no such variants; whichever of the three don't exist are skipped.
  const layers = [`${drawing}-fill`, `${drawing}-line`, drawing].filter(layer => drawings.has(layer)).map(layer => readFileSync(drawings.get(layer), 'utf8'))
  await draw(path, layers, 96, 96, colour)
}

/** Draws SVG layers over one another into a PNG file. All but the last are drawn pale. */
async function draw(path, layers, width, height, colour = blue) {
  mkdirSync(dirname(path), { recursive: true })
  // The screenshot covers just the viewport, so this size is also the size of the PNG: 2560 by
  // 1440 for the wallpaper, 96 by 96 for an icon.
  await page.setViewportSize({ width, height })
  // The colour on body reaches a drawing only where that uses currentColor. Absolute positions
  // stack the layers in their order, and a single layer is also the last child, so it keeps its
  // full strength.
  await page.setContent(`<style>
    body { margin: 0; color: ${colour} }
    svg { position: absolute; width: 100%; height: 100% }
    svg:not(:last-child) { opacity: 0.18 }
  </style>${layers.join('')}`)
  // Without omitBackground the browser's white page would fill the transparent parts of the icons.
  await page.screenshot({ path, omitBackground: true })
  console.log(path)
}
