/** The symbols of the icon sprite as markup, made by scripts/icon-sprite.ts. */
declare module 'virtual:icon-sprite' {
  const symbols: string
  export default symbols
}

declare module 'virtual:icon-sprite/first' {
  const symbols: string
  export default symbols
}

/** The drawings behind the classes "ri-…", made by scripts/icon-masks.ts. The frame imports them for its pages; whatever shows them outside of it has to import them, too. */
declare module 'virtual:icon-masks.css' {}
