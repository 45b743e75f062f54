/** Fields that open something as they get the focus, and close it as they lose it. */
export const OPENS_WITH_FOCUS = '.date-control *, .search-words *'
