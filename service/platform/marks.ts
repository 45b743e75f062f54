import type { Id } from '@/contract/envelope'
import type { Viewer } from '../accounts/tokens'
import type { Service } from '../service'
import type { Mark, MarkedThing } from './records'

/** A call from somebody who needn't be signed in. */
export type Asking = Service & { viewer: Viewer | undefined }

export const stars = marksOf('star')
export const footprints = marksOf('footprint')
export const follows = marksOf('follow')

/** The caller's own marks of one kind. A caller who isn't signed in has none and leaves none. */
function marksOf(kind: Mark['kind']) {
  const keyOf = (userId: number, thing: MarkedThing, itemId: Id) => [userId, kind, thing, itemId].join(':')

  return {
    has({ store, viewer }: Asking, thing: MarkedThing, itemId: Id): boolean {
      return viewer !== undefined && store.marks.get(keyOf(viewer.userId, thing, itemId)) !== undefined
    },

    /** Ids of the marked things, newest mark first. */
    items({ store, viewer }: Asking, thing: MarkedThing): string[] {
      return store.marks
        .filter(mark => mark.userId === viewer?.userId && mark.kind === kind && mark.thing === thing)
        .map(mark => mark.itemId)
        .reverse()
    },

    /** How many people have marked a thing. */
    count({ store }: Pick<Service, 'store'>, thing: MarkedThing, itemId: Id): number {
      return store.marks.filter(mark => mark.kind === kind && mark.thing === thing && mark.itemId === String(itemId)).length
    },

    /** Marking again renews the time. */
    add({ store, clock, viewer }: Asking, thing: MarkedThing, itemId: Id): void {
      if (!viewer) return
      const markId = keyOf(viewer.userId, thing, itemId)
      store.marks.remove(markId)
      store.marks.put({ markId, userId: viewer.userId, kind, thing, itemId: String(itemId), time: clock.text() })
    },

    remove({ store, viewer }: Asking, thing: MarkedThing, itemId: Id): void {
      if (viewer) store.marks.remove(keyOf(viewer.userId, thing, itemId))
    },
  }
}
