/** The symbols of the icon sprite as markup, made by scripts/icon-sprite.ts. */
declare module 'virtual:icon-sprite' {
  const symbols: string
  export default symbols
}

declare module 'virtual:icon-sprite/first' {
  const symbols: string
  export default symbols
}

/** The drawings behind the classes "ri-…", made by scripts/icon-masks.ts. They come with the frame; what shows them outside it imports them. */
declare module 'virtual:icon-masks.css' {}
