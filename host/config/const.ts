/** The main window's minimum size, before a smaller display lowers it. */
export const MINIMUM_SCREEN_WIDTH = 1600
export const MINIMUM_SCREEN_HEIGHT = 900
