import { onActivated, watch, type Ref } from 'vue'

/**
 * A page that waits behind other tabs is out of the document, where its blocks forget how far they were scrolled, and
 * cards out of sight how high they were. Both are restored with the page. The returned function is to get the page's
 * scroll events.
 */
export function useScrollPlaces(shown: Readonly<Ref<boolean>>): (event: Event) => void {
  const places = new Map<Element, { top: number, left: number }>()

  // At once, while the page is still there.
  watch(shown, (isShown) => {
    if (!isShown) for (const [block, { top }] of places) if (top) keepHeights(block)
  }, { flush: 'sync' })

  onActivated(() => {
    for (const [block, place] of places) {
      if (block.isConnected) block.scrollTo(place)
      else places.delete(block)
    }
  })

  return ({ target }) => {
    if (target instanceof Element) places.set(target, { top: target.scrollTop, left: target.scrollLeft })
  }
}

function keepHeights(block: Element): void {
  const card = cardInSight(block)
  if (!card) return
  const { paddingTop, paddingBottom, borderTopWidth, borderBottomWidth } = getComputedStyle(card)
  const edges = [paddingTop, paddingBottom, borderTopWidth, borderBottomWidth].reduce((sum, edge) => sum + Number.parseFloat(edge), 0)
  // A row is as high as its highest cell.
  const cards = [...card.matches('td > *') ? block.querySelectorAll('td > *') : card.parentElement!.children].filter(each => each instanceof HTMLElement)
  const heights = cards.map(each => each.getBoundingClientRect().height - edges)
  cards.forEach((each, at) => each.style.containIntrinsicHeight = `auto ${heights[at]}px`)
}

/** The first card or table cell in sight. The browser draws only cards and cells in sight, and guesses the height of all others. Blocks of other kinds may stand before them. */
function cardInSight(block: Element): Element | undefined {
  const sight = block.getBoundingClientRect()
  const cardIn = (element: Element): Element | undefined => {
    if (getComputedStyle(element).contentVisibility === 'auto') return element
    for (const child of element.children) {
      const { top, bottom } = child.getBoundingClientRect()
      const card = bottom > sight.top && top < sight.bottom && cardIn(child)
      if (card) return card
    }
  }
  return cardIn(block)
}
