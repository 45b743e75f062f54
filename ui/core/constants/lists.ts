/** The most entries of a local search history. */
export const MAX_LENGTH = 10

export const DEFAULT_PAGE_SIZE = 10
