/** The places in a list's order that are given by hand. */
export const PINNED = 999
export const UNPINNED = 100

export const isPinned = (sortNum?: number): boolean => sortNum === PINNED
