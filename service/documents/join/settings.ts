/** Chinese office programs write these into nearly each file: blanks to sign on are underlined, and lines that were ended by hand aren't stretched. */
const MARKS = '<w:ulTrailSpace/><w:doNotExpandShiftReturn/>'

/** What the format wants before them. */
const BEFORE = new RegExp(`^(?:\\s*<w:(?:${[
  'useSingleBorderforContiguousCells|wpJustification|noTabHangInd|noLeading|spaceForUL|noColumnBalance|balanceSingleByteDoubleByteWidth',
  'noExtraLineSpacing|doNotLeaveBackslashAlone',
].join('|')})(?: [^>]*)?/>)*`)

/** Those of the first part that change how text is laid out. */
export function joinedSettings(first: string, evenPages: boolean): string {
  const kept = (name: string) => new RegExp(`<w:${name}(?: [^>]*)?(?:/>|>[^]*?</w:${name}>)`).exec(first)?.[0] ?? ''
  const others = kept('compat').replace(/<\/?w:(?:compat|ulTrailSpace|doNotExpandShiftReturn)(?: [^>]*)?\/?>/g, '')
  return kept('defaultTabStop') + (evenPages ? '<w:evenAndOddHeaders/>' : '') + kept('characterSpacingControl')
    + `<w:compat>${others.replace(BEFORE, `$&${MARKS}`)}</w:compat>${kept('themeFontLang')}`
}
