/**
 * A path that the personal edition has too, under the same name below `pe/`. The enterprise one works on the
 * current company, the personal one on the signed-in user alone.
 */
export type PersonalPath<Path> = Path extends `/lh-bidctr/uws/${infer Name}` ? `/lh-bidctr/uws/pe/${Name}` : never

export type BothEditions<Services> = Services & {
  [Path in keyof Services as PersonalPath<Path>]: Services[Path]
}
