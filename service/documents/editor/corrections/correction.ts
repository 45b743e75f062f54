export interface Correction {
  /** Code that the library has once: `$word` stands for any name, the same one throughout, and "…" for a short piece. Line ends don't count. */
  place: string
  /**
   * The code that replaces `place`. May use the `$words` there, each "…" in its order, and the names in library.ts.
   * May call any function that is exported in this folder, as `corrected.name`.
   */
  instead: string
}

/** By each fault of the editor's library, all that is replaced there to mend it. */
export type Corrections = Record<string, Correction[]>
