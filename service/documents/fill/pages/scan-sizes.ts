import type { Room } from '../../word/page'
import type { Scan } from '../scans'

const TWIPS_PER_INCH = 1440

/** The coarsest that a scan is shown, in dots per inch. A small picture would otherwise be blown up to a whole page. */
const COARSEST = 100

/** 10 cm, in twentieths of a point: on a narrower scan, the small print of an upright paper can't be read. */
export const READABLE = 5670

/** As wide as an identity card is. */
export const CARD = 4850

/** Room below a scan. */
export const BELOW = 120

/** Papers that stand right below each other. */
interface Papers {
  pages: readonly Scan[]
  /** Whether they are both sides of a card. */
  areSides: boolean
  width: number
}

/** How high the room is for the first paper, for the others, and for what stands below the last one, in twentieths of a point. */
interface Heights {
  first: number
  others: number
  below: number
}

/** The sizes of scans: as large as their pages allow. Two scans share a page if they are a card's sides, or can be read there. */
export function sizesOf({ pages, areSides, width }: Papers, { first, others, below }: Heights): Room[] {
  if (pages.length === 2) {
    const halves = pages.map(page => fitted(page, { width, height: (first - below) / 2 - BELOW }))
    if (areSides || halves.every(half => half.width >= READABLE)) return halves
  }
  return pages.map((page, index) => fitted(page, { width, height: (index ? others : first) - (index === pages.length - 1 ? below : 0) - BELOW }))
}

function fitted({ width, height }: Scan, room: Room): Room {
  const scale = Math.max(0, Math.min(TWIPS_PER_INCH / COARSEST, room.width / width, room.height / height))
  return { width: Math.floor(width * scale), height: Math.floor(height * scale) }
}
