/** The symbols of the icon sprite as markup, made by scripts/icon-sprite.ts. */
declare module 'virtual:icon-sprite' {
  const symbols: string
  export default symbols
}
