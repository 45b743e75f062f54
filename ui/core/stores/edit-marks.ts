import { tryOnScopeDispose } from '@vueuse/core'
import { computed, reactive, type WritableComputedRef } from 'vue'

/** The pages with unsaved edits, by route path. Several parts of a page may hold some, each with a mark of its own. */
export const isEditMap = reactive(new Map<string, Set<symbol>>())

/** A new mark for one part of a page, removed with the component that has asked for it. */
export function editMark(path: string): WritableComputedRef<boolean> {
  const mine = Symbol(path)

  function set(edited: boolean) {
    const marks = new Set(isEditMap.get(path))
    if (edited) marks.add(mine)
    else marks.delete(mine)
    if (marks.size) isEditMap.set(path, marks)
    else isEditMap.delete(path)
  }

  tryOnScopeDispose(() => set(false))
  return computed({ get: () => isEditMap.get(path)?.has(mine) ?? false, set })
}
