import { createRequire } from 'node:module'
import { parentPort, workerData } from 'node:worker_threads'

/* Lays out Word files, in a thread of its own. The thread gets this script as a text, not as a file, so modules are looked for from `home`, a file of the service. */
const { openDocumentForExport } = createRequire(workerData.home)('@docx-editor.dev/core/export')

const TWIPS = 20

/**
 * As 宋体 is printed: Chinese signs are as wide as high, figures and Latin letters half as wide. A line is 1.3 times as high as its letters; here a little
 * less, since 小四 would otherwise need two lines of the usual grid by a hair.
 */
const measurer = {
  measure: (text, { fontSizePt, characterSpacingPt = 0, horizontalScalePercent = 100 }) => {
    let width = 0
    for (const sign of text) width += (sign < '\u2000' ? 0.5 : 1) * fontSizePt * horizontalScalePercent / 100 + characterSpacingPt
    return width
  },
  lineMetrics: ({ fontSizePt }) => ({ height: 1.299 * fontSizePt, baseline: 1.1 * fontSizePt }),
}

parentPort.on('message', async file => parentPort.postMessage(await heightsIn(file).catch(() => undefined)))

/** Of each paragraph and row, by its place in the text: how high it is, and how much its page holds, in twentieths of a point. */
async function heightsIn(file) {
  const opened = openDocumentForExport(file, { measurer })
  if (!opened.ok) return undefined
  const heights = new Map()
  const add = (id, { height }, page, isOnTop = false, lines = []) => {
    const place = id.slice(id.indexOf('#') + 1)
    const former = heights.get(place)
    const letters = lines.map(({ spans }) => Math.max(0, ...spans.map(({ box }) => box.height * TWIPS)))
    heights.set(place, { height: (former?.height ?? 0) + height * TWIPS, page, isOnTop: former?.isOnTop ?? isOnTop, letters: [...former?.letters ?? [], ...letters] })
  }
  const read = (fragments, page) => {
    for (const { paragraphId, fragmentIndex, spacing, box, lines, rows = [] } of fragments) {
      if (paragraphId) add(paragraphId, box, page, !fragmentIndex && !box.y && !spacing.before, lines)
      for (const row of rows.filter(({ isHeaderRepeat }) => !isHeaderRepeat)) {
        add(row.id, row.box, page)
        for (const cell of row.cells) read(cell.blocks, page)
      }
    }
  }
  const { pages } = await opened.session.layout()
  for (const { fragments, contentBox } of pages) read(fragments, contentBox.height * TWIPS)
  opened.session.dispose()
  return heights
}
