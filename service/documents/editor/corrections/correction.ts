export interface Correction {
  /** Stands once in the library: `$word` is any name there, the same one throughout, and "…" a short piece. Line ends don't count. */
  place: string
  /**
   * Stands there afterwards. May use the names of its place, the place's pieces in their order, and the names in library.ts.
   * May call any function that is exported in this folder, as `corrected.name`.
   */
  instead: string
}

/** What would be wrong in the editor's library, and all that is replaced there to mend it. */
export type Corrections = Record<string, Correction[]>
