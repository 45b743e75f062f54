// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { goOnReading } from './readPlaces'

it.each([
  ['scrolls to where the document was left once its pages are there', [], 9000],
  ['doesn\'t scroll to where the document was left once its reader has turned the wheel', ['wheel'], 300],
])('%s', (_, events, end) => {
  localStorage.setItem('read-places', JSON.stringify([['1 2', { top: 9000, left: 0 }]]))
  let grow = () => {}
  vi.stubGlobal('ResizeObserver', class {
    constructor(follow: () => void) { grow = follow }
    /**
     * A real observer, too, reports once when observing begins.
     */
    observe() { grow() }
  })
  document.body.innerHTML = '<div class="sheets"><div class="docx-paginated-surface" data-docx-layout-pending></div></div>'
  const sheets = document.querySelector('.sheets')!
  let height = 4000
  // Without a layout, `clientHeight` would be 0, and `follow` would take the document for hidden.
  Object.defineProperties(sheets, { clientHeight: { value: 600 }, scrollHeight: { get: () => height } })
  goOnReading(document.body, { getZoom: () => 1, getZoomMode: () => ({ type: 'fixed' }) }, '1 2')

  sheets.scrollTop = 300
  for (const type of events) sheets.dispatchEvent(new Event(type, { bubbles: true }))
  // Before, 4000 - 600 = 3400 px fell short of 9000, so the place was still wanted. Now 20,000 -
  // 600 reaches it, unless the wheel has cleared it and 300 stays.
  height = 20_000
  grow()
  expect(sheets.scrollTop).toBe(end)
})
