import { posix } from 'node:path'
import type { WordParts } from './read'
import { attribute, escape, HEAD } from './xml'

/** What a part of a Word file refers to: another part, by a path from its own folder, or something outside. */
export interface Relation {
  id: string
  /** An address whose last word tells the kind, such as "image". */
  type: string
  target: string
  external: boolean
}

export const RELATION = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships/'

/** What the part at this path refers to, or the whole file with the path "". */
export function relationsOf(parts: WordParts, path: string): Relation[] {
  const tags = parts.get(relationsPath(path))?.toString().match(/<(?:\w+:)?Relationship\s[^>]*>/g) ?? []
  return tags.map(tag => ({
    id: attribute(tag, 'Id'), type: attribute(tag, 'Type'), target: attribute(tag, 'Target'), external: attribute(tag, 'TargetMode') === 'External',
  }))
}

export function setRelations(parts: WordParts, path: string, relations: readonly Relation[]): void {
  const tags = relations.map(({ id, type, target, external }) =>
    `<Relationship Id="${escape(id)}" Type="${escape(type)}" Target="${escape(target)}"${external ? ' TargetMode="External"' : ''}/>`)
  parts.set(relationsPath(path), Buffer.from(
    `${HEAD}<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships">${tags.join('')}</Relationships>`))
}

/** The path of a relation's target within the file. */
export function targetPath(path: string, { target }: Relation): string {
  return posix.resolve('/', posix.dirname(path), target).slice(1)
}

function relationsPath(path: string): string {
  return posix.join(posix.dirname(path), '_rels', `${posix.basename(path)}.rels`)
}
