/** A page that was picked once, whatever has become of it. */
interface Page<Id> {
  file: File
  /** All files that were picked in one go with this one: the pages of one paper. */
  selection: File[]
  /** The page's id in the list. A page that failed has none, and that of a deleted page is no longer in the list. */
  id?: Id
  /** Whether the file was refused, such as for its size. */
  refused?: boolean
}

/** A file to be sent. `page` is set if the same page was picked before. */
export interface WantedPage<Id> extends Pick<Page<Id>, 'file' | 'selection'> {
  page?: Page<Id>
}

/** Whether somebody has picked the same file again. */
export const isSameFile = (one: File, other: File): boolean =>
  one.name === other.name && one.size === other.size && one.lastModified === other.lastModified

/**
 * Remembers the pages that were picked for a list: whoever picks a paper again after a failure gets what is missing,
 * each page at its place. `placeOf` returns a page's place in the list, or -1.
 */
export function pickedPages<Id extends string | number>(placeOf: (id: Id) => number) {
  let pages: Page<Id>[] = []

  const isThere = ({ id }: Page<Id>) => id !== undefined && placeOf(id) >= 0

  /** Not compared by name alone: scanners name the pages of every paper alike. */
  const known = (file: File) => pages.filter(page => isSameFile(page.file, file))

  /** The files of a selection that the list doesn't have yet. A file that is picked alone is always sent. */
  function lacking(selection: File[]): WantedPage<Id>[] {
    const wanted = selection.length > 1 ? selection.filter(file => !known(file).some(isThere)) : selection
    const papers = selection.flatMap(known).map(page => page.selection)
    /** The refused page that a file replaces: a new file with its name is taken for a smaller copy of it. */
    const corrected = (file: File) => {
      const refused = known(file).length ? [] : pages.filter(page => page.refused && page.file.name === file.name)
      return refused.find(page => papers.includes(page.selection)) ?? refused[0]
    }
    const isAnother = wanted.some(file => !known(file).length && !corrected(file))
    return wanted.map(file => ({
      file, selection, page: known(file).find(({ id }) => id === undefined) ?? (isAnother ? undefined : corrected(file)),
    }))
  }

  /** Remembers a page, and returns its place in the list. Without an id it counts as refused. */
  function put({ file, selection, page = { file, selection } }: WantedPage<Id>, id?: Id): number {
    // This page may have got the id of a deleted one.
    if (id !== undefined) pages = pages.filter(other => other.id !== id)
    if (!pages.includes(page)) pages.push(page)
    Object.assign(page, { file, id, refused: id === undefined })
    const next = pages.slice(pages.indexOf(page) + 1).find(isThere)
    return next ? placeOf(next.id!) : Infinity
  }

  /** Remembers that a page has failed; to be called before it leaves the list. A page that the user deleted meanwhile isn't missing. */
  function lose(id: Id, refused = false): void {
    const page = pages.find(page => page.id === id)
    if (page && isThere(page)) Object.assign(page, { id: undefined, refused })
  }

  return { lacking, put, lose, forget: () => { pages = [] } }
}
