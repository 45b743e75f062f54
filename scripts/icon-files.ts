import { readdirSync, readFileSync } from 'node:fs'
import { basename, join } from 'node:path'

const folder = join(import.meta.dirname, '../node_modules/remixicon/icons')
let paths: Map<string, string> | undefined

/** A drawing of the icon package as markup, by its file's name; undefined if it has none of that name. */
export function packagedIcon(name: string): string | undefined {
  paths ??= new Map(readdirSync(folder, { recursive: true, encoding: 'utf8' }).map(path => [basename(path, '.svg'), join(folder, path)]))
  const path = paths.get(name)
  return path && readFileSync(path, 'utf8')
}
