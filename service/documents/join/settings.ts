/**
 * Chinese office programs turn on three settings in nearly each file: blanks to sign on are underlined, lines that were ended by hand aren't stretched, and
 * lines in tables keep to the page's grid. The joined file has all three. Its format prescribes which other settings stand before them.
 */
const BEFORE_MARKS = new RegExp(`^(${runOf(
  'useSingleBorderforContiguousCells|wpJustification|noTabHangInd|noLeading|spaceForUL|noColumnBalance|balanceSingleByteDoubleByteWidth',
  'noExtraLineSpacing|doNotLeaveBackslashAlone',
)})(${runOf(
  'spacingInWholePoints|lineWrapLikeWord6|printBodyTextBeforeHeader|printColBlack|wpSpaceWidth|showBreaksInFrames|subFontBySize|suppressBottomSpacing',
  'suppressTopSpacing|suppressSpacingAtTopOfPage|suppressTopSpacingWP|suppressSpBfAfterPgBrk|swapBordersFacingPages|convMailMergeEsc',
  'truncateFontHeightsLikeWP6|mwSmallCaps|usePrinterMetrics|doNotSuppressParagraphBorders|wrapTrailSpaces|footnoteLayoutLikeWW8|shapeLayoutLikeWW8',
  'alignTablesRowByRow|forgetLastTabAlignment',
)})`)

function runOf(...names: string[]): string {
  return `(?:\\s*<w:(?:${names.join('|')})(?: [^>]*)?/>)*`
}

/** The settings of the first part that change how text is laid out. */
export function joinedSettings(first: string, evenPages: boolean): string {
  const kept = (name: string) => new RegExp(`<w:${name}(?: [^>]*)?(?:/>|>[^]*?</w:${name}>)`).exec(first)?.[0] ?? ''
  const others = kept('compat').replace(/<\/?w:(?:compat|ulTrailSpace|doNotExpandShiftReturn|adjustLineHeightInTable)(?: [^>]*)?\/?>/g, '')
  return kept('defaultTabStop') + (evenPages ? '<w:evenAndOddHeaders/>' : '') + kept('characterSpacingControl')
    + `<w:compat>${others.replace(BEFORE_MARKS, '$1<w:ulTrailSpace/><w:doNotExpandShiftReturn/>$2<w:adjustLineHeightInTable/>')}</w:compat>${kept('themeFontLang')}`
}
