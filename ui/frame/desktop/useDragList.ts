import Sortable from 'sortablejs'
import { onBeforeUnmount, onMounted, type Ref } from 'vue'

/** What a drag did to a list. When an item moves to another list, that one hears of it first. */
export interface ListChange<Item> {
  added?: Item
  removed?: Item
}

interface Options<Item> {
  /** The items, each of which is drawn as one element, in this order. */
  list: () => Item[]
  /** Lists of one group exchange items. */
  group?: string
  animation?: number
  /** Elements that can't be dragged. */
  filter?: string
  start?: () => void
  change?: (change: ListChange<Item>) => void
}

let dragged: unknown
/** Where the dragged element stood. */
let place: { parent: Node, next: Node | null }

/** Lets the user sort a list by dragging. Only the list changes by it: the dragged element is put back, and Vue draws the new order. */
export function useDragList<Item>(root: Readonly<Ref<HTMLElement | null>>, { list, group, animation = 200, filter, start, change }: Options<Item>): void {
  let sortable: Sortable | undefined
  const putBack = (element: HTMLElement) => place.parent.insertBefore(element, place.next)

  onMounted(() => {
    if (!root.value) return
    sortable = Sortable.create(root.value, {
      group, animation, filter,
      preventOnFilter: false,
      forceFallback: true,
      fallbackOnBody: true,
      // A hand may move this far during a click, as elsewhere.
      fallbackTolerance: 8,
      ghostClass: 'drag-place',
      fallbackClass: 'dragged',
      onStart({ item, oldIndex = 0 }) {
        dragged = list()[oldIndex]
        place = { parent: item.parentNode!, next: item.nextSibling }
        start?.()
      },
      onUpdate({ item, oldIndex = 0, newIndex = 0 }) {
        putBack(item)
        list().splice(newIndex, 0, ...list().splice(oldIndex, 1))
        change?.({})
      },
      onAdd({ item, newIndex = 0 }) {
        item.remove()
        list().splice(newIndex, 0, dragged as Item)
        change?.({ added: dragged as Item })
      },
      onRemove({ item, oldIndex = 0 }) {
        putBack(item)
        list().splice(oldIndex, 1)
        change?.({ removed: dragged as Item })
      },
    })
  })
  onBeforeUnmount(() => sortable?.destroy())
}
