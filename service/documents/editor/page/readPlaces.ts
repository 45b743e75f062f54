/** Where a user has left a document: how far it was scrolled, in pixels of its full size. */
interface Place {
  top: number
  left: number
  /** Missing where the pages' size follows the window's. */
  zoom?: number
}

interface Zoomed {
  getZoom: () => number
  /** "fixed" where a user has chosen the size. */
  getZoomMode: () => { type: string }
}

const STORED = 'read-places'

/** How many documents are remembered, for all users of the computer together: those that were read last. */
const MOST = 300

function storedPlaces(): [reading: string, place: Place][] {
  try {
    return JSON.parse(localStorage.getItem(STORED) ?? '[]') as [string, Place][]
  } catch {
    return []
  }
}

export const placeOf = (reading: string) => storedPlaces().find(([name]) => name === reading)?.[1]

function store(reading: string, place: Place) {
  try {
    localStorage.setItem(STORED, JSON.stringify([...storedPlaces().filter(([name]) => name !== reading), [reading, place]].slice(-MOST)))
  } catch {
    // A browser that stores nothing shows each document from its beginning.
  }
}

/** Scrolls to where the document was left, and remembers from then on how far it is read. */
export function goOnReading(place: HTMLElement, editor: Zoomed, reading: string): void {
  const sheets = place.querySelector('.sheets')!
  const pages = sheets.querySelector('.docx-paginated-surface')!
  /** Where to scroll to, until that is reached. */
  let wanted = placeOf(reading)

  function follow() {
    // The document is hidden behind an earlier version, or closed.
    if (!sheets.clientHeight) return
    const zoom = editor.getZoom()
    if (wanted) {
      const top = wanted.top * zoom
      if (sheets.scrollHeight > top) sheets.scrollTo({ top, left: wanted.left * zoom, behavior: 'instant' })
      // The pages of a long document come one after the other.
      if (pages.matches('[data-docx-layout-pending]') && sheets.scrollHeight - sheets.clientHeight < top) return
      wanted = undefined
    }
    store(reading, { top: sheets.scrollTop / zoom, left: sheets.scrollLeft / zoom, zoom: editor.getZoomMode().type === 'fixed' ? zoom : undefined })
  }

  new ResizeObserver(follow).observe(pages)
  sheets.addEventListener('scrollend', follow)
  // Who clicks, types or turns the wheel before all pages are there stays where that leads.
  for (const type of ['pointerdown', 'keydown', 'wheel']) place.addEventListener(type, () => { wanted = undefined }, { capture: true, passive: true })
}
