/** The value of a colour in tokens.css, for drawings that take no variables. */
export const colourOf = (token: `--${string}`): string => getComputedStyle(document.documentElement).getPropertyValue(token).trim()
