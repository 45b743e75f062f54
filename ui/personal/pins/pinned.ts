/** The sort numbers of pinned entries, and of those that were unpinned. */
export const PINNED = 999
export const UNPINNED = 100

export const isPinned = (sortNum?: number): boolean => sortNum === PINNED
