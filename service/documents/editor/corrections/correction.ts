export interface Correction {
  /** Stands once in the library, with the names that its replacement uses. */
  place: string
  /** May call any function that is exported in this folder, as `corrected.…`. */
  instead: string
  /** Also stands in that file, and says what else the names mean. */
  given?: string
}

/** What would be wrong in the editor's library, and all that is replaced there to mend it. */
export type Corrections = Record<string, Correction[]>
