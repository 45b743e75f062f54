import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'
import { packagedIcon } from './icon-files.ts'

const NAME = 'virtual:icon-masks.css'
const sources = join(import.meta.dirname, '../ui')

const common = `[class^="ri-"]::before, [class*=" ri-"]::before {
  content: "";
  display: inline-block;
  width: 1em;
  height: 1em;
  background: currentColor;
  mask: var(--icon) center / contain no-repeat;
  vertical-align: -0.125em;
}`

/** Makes the classes "ri-…" that the interface uses show their drawings in the colour and size of the text around them. */
export function iconMasks(): Plugin {
  let known = new Set<string>()
  return {
    name: 'icon-masks',
    resolveId: source => source === NAME ? `\0${NAME}` : undefined,
    load(id) {
      if (id !== `\0${NAME}`) return
      known = new Set(sourceFiles().flatMap(path => classesIn(readFileSync(path, 'utf8'))))
      return [common, ...[...known].sort().map(rule)].join('\n')
    },
    // While the interface is being worked on, a file may use an icon that none has used before.
    async hotUpdate({ type, read }) {
      const masks = this.environment.moduleGraph.getModuleById(`\0${NAME}`)
      if (!masks || type === 'delete' || classesIn(await read()).every(name => known.has(name))) return
      this.environment.moduleGraph.invalidateModule(masks)
      this.environment.hot.send({ type: 'full-reload' })
    },
  }
}

const sourceFiles = () => readdirSync(sources, { recursive: true, encoding: 'utf8' }).filter(path => /\.(vue|ts)$/.test(path)).map(path => join(sources, path))

const classesIn = (text: string) => text.match(/(?<![\w-])ri-[a-z0-9-]+/g) ?? []

function rule(name: string): string {
  const drawing = packagedIcon(name.slice('ri-'.length))
  if (!drawing) throw new Error(`The icon package has no drawing for the class "${name}".`)
  return `.${name} { --icon: url("data:image/svg+xml,${encodeURIComponent(drawing)}") }`
}
