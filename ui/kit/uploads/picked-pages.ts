/** A page that was picked once, whatever has become of it. */
interface Page<Id> {
  file: File
  /** All files that were picked in one go with this one: the pages of one paper. */
  selection: File[]
  /** What the page goes by in the list. One that failed has no id; a deleted one has one that is in the list no more. */
  id?: Id
  /** The page could not be sent as it was. */
  refused?: boolean
}

/** A file to be sent, with the page that it is where that was picked before. */
export interface WantedPage<Id> extends Pick<Page<Id>, 'file' | 'selection'> {
  page?: Page<Id>
}

/** Whether somebody has picked the same file again. */
export const isSameFile = (one: File, other: File): boolean =>
  one.name === other.name && one.size === other.size && one.lastModified === other.lastModified

/**
 * Remembers the pages that were picked for a list: whoever picks a paper again after a failure gets what is missing,
 * each page at its place. `placeOf` tells where in the list one stands, or -1.
 */
export function pickedPages<Id extends string | number>(placeOf: (id: Id) => number) {
  let pages: Page<Id>[] = []

  const isThere = ({ id }: Page<Id>) => id !== undefined && placeOf(id) >= 0

  /** A name alone doesn't tell the page: scanners give those of each paper the same ones. */
  const known = (file: File) => pages.filter(page => isSameFile(page.file, file))

  /** What the list lacks of a selection. A single file is wanted in any case. */
  function lacking(selection: File[]): WantedPage<Id>[] {
    const wanted = selection.length > 1 ? selection.filter(file => !known(file).some(isThere)) : selection
    const papers = selection.flatMap(known).map(page => page.selection)
    /** Where a file of the same name was too large, one that passes now is a smaller copy. */
    const corrected = (file: File) => {
      const refused = known(file).length ? [] : pages.filter(page => page.refused && page.file.name === file.name)
      return refused.find(page => papers.includes(page.selection)) ?? refused[0]
    }
    const isAnother = wanted.some(file => !known(file).length && !corrected(file))
    return wanted.map(file => ({
      file, selection, page: known(file).find(({ id }) => id === undefined) ?? (isAnother ? undefined : corrected(file)),
    }))
  }

  /** Takes note of a page, and answers where in the list it belongs. Without an id it is refused. */
  function put({ file, selection, page = { file, selection } }: WantedPage<Id>, id?: Id): number {
    // A deleted page may have left its id to this one.
    if (id !== undefined) pages = pages.filter(other => other.id !== id)
    if (!pages.includes(page)) pages.push(page)
    Object.assign(page, { file, id, refused: id === undefined })
    const next = pages.slice(pages.indexOf(page) + 1).find(isThere)
    return next ? placeOf(next.id!) : Infinity
  }

  /** Notes that a page has failed, before it leaves the list. One that was deleted on its way isn't missing. */
  function lose(id: Id, refused = false): void {
    const page = pages.find(page => page.id === id)
    if (page && isThere(page)) Object.assign(page, { id: undefined, refused })
  }

  return { lacking, put, lose, forget: () => { pages = [] } }
}
