import { partition } from 'lodash-es'
import { componentConfigMap, SEAT, type WidgetKey } from './widgets'

/*
 * A desktop is a list of pages, a page a list of widgets in reading order. Free cells are widgets too.
 */

export const COLUMNS = 8
/** Cells of a page. */
export const DEFAULT_NUMBER_OF_GRILLES = 4 * COLUMNS

export const freeCells = (count: number): WidgetKey[] => Array(count).fill(SEAT)

export function cellsOf(key: WidgetKey): number {
  const { col, row } = componentConfigMap[key]
  return col * row
}

/** The pages as the user has arranged them, with the widgets that were added to the default order since. */
export function arrange(saved: unknown, order: readonly WidgetKey[], allowed: (key: WidgetKey) => boolean): WidgetKey[][] {
  const wanted = order.filter(allowed)
  const pages = savedPages(saved)
  if (!pages.length) return [filled(wanted)]
  for (const key of wanted) if (!pages.some(page => page.includes(key))) place(pages, key)
  return pages.map(page => filled(page.filter(allowed)))
}

/** The pages to be saved. Widgets that the user has only in another company keep their places, as long as there are free cells. */
export function withHidden(pages: WidgetKey[][], saved: unknown, allowed: (key: WidgetKey) => boolean): WidgetKey[][] {
  const before = savedPages(saved)
  return pages.map((page, at) => {
    const whole = [...page]
    before[at]?.forEach((key, place) => {
      const free = whole.lastIndexOf(SEAT)
      if (allowed(key) || free < 0) return
      whole.splice(free, 1)
      whole.splice(place, 0, key)
    })
    return whole
  })
}

/** Another release may have had other widgets: their cells stay free. */
function savedPages(saved: unknown): WidgetKey[][] {
  const pages: unknown[] = Array.isArray(saved) ? saved : []
  return pages.filter(Array.isArray).map(page => page.map(key => isWidget(key) ? key : SEAT))
}

function isWidget(key: unknown): key is WidgetKey {
  return typeof key === 'string' && Object.hasOwn(componentConfigMap, key)
}

/** Puts a widget into the first gap that is large enough for it, or on a new page in front. */
function place(pages: WidgetKey[][], key: WidgetKey) {
  const cells = cellsOf(key)
  for (const page of pages) {
    const start = page.findIndex((_, index) => page.slice(index, index + cells).filter(each => each === SEAT).length === cells)
    if (start < 0) continue
    page.splice(start, cells, key)
    return
  }
  pages.unshift(filled([key]))
}

function filled(page: WidgetKey[]): WidgetKey[] {
  const covered = page.reduce((sum, key) => sum + cellsOf(key), 0)
  return [...page, ...freeCells(Math.max(0, DEFAULT_NUMBER_OF_GRILLES - covered))]
}

/** What makes room for a new widget on a page: free cells first, then other widgets, both from the end and with exactly `cells` cells in all. */
export function makeRoom<Item extends { key: WidgetKey }>(page: Item[], cells: number): Item[] | undefined {
  const [free, taken] = partition(page, ({ key }) => key === SEAT)
  return lastOf([...taken, ...free], cells)
}

function lastOf<Item extends { key: WidgetKey }>(page: Item[], cells: number, end = page.length): Item[] | undefined {
  if (cells === 0) return []
  for (let index = end - 1; index >= 0; index--) {
    const rest = cells - cellsOf(page[index].key)
    const others = rest >= 0 ? lastOf(page, rest, index) : undefined
    if (others) return [...others, page[index]]
  }
}

/** How many rows a page takes: a wide widget that doesn't fit into its row leaves the rest of it empty. */
export function rowsOf(page: readonly WidgetKey[]): number {
  let cell = 0
  let rows = 0
  for (const key of page) {
    const { col } = componentConfigMap[key]
    if (cell % COLUMNS + col > COLUMNS) cell = Math.ceil(cell / COLUMNS) * COLUMNS
    cell += col
    if (key !== SEAT) rows = Math.ceil(cell / COLUMNS)
  }
  return Math.max(rows, DEFAULT_NUMBER_OF_GRILLES / COLUMNS)
}
