/*
 * A Vite plugin that serves the icon drawings as a virtual module, whose default export is a
 * string of SVG symbols. Importing the plain name gives all icons, and the name with "/first"
 * those in firstIcons. A drawing that can't be found stops the build.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'
import { drawings, firstIcons, type IconName } from '../ui/core/icons/drawings.ts'
import { packagedIcon } from './icon-files.ts'

const NAME = 'virtual:icon-sprite'
const own = join(import.meta.dirname, '../ui/core/assets')

/** Gives the interface the drawings that its table of icons names, as the symbols of one sprite. Those of the sign-in page are a sprite of their own, too. */
export function iconSprite(): Plugin {
  return {
    name: 'icon-sprite',
    // The suffix stays in the resolved id, because load tells the two sprites apart by it.
    resolveId: source => source.startsWith(NAME) ? `\0${source}` : undefined,
    load(id) {
      if (!id.startsWith(`\0${NAME}`)) return
      return `export default ${JSON.stringify(id.endsWith('/first') ? symbols(name => firstIcons.includes(name)) : symbols())}`
    },
  }
}

function symbols(wanted = (_name: IconName) => true): string {
  return (Object.keys(drawings) as IconName[]).filter(wanted).map((name) => {
    const layers = drawings[name].split(' ').map((layer) => {
      const drawing = layer.includes('/') ? readFileSync(join(own, `${layer}.svg`), 'utf8') : packagedIcon(layer)
      if (!drawing) throw new Error(`The icon package has no drawing "${layer}" for "${name}".`)
      return drawing
    })
    const [, viewBox] = /viewBox="([^"]+)"/.exec(layers[0])!
    // Layers are named from back to front, so reversing them puts the last in front. With a single
    // layer tint is undefined, and the pale group is left out.
    const [front, tint] = layers.map(content).reverse()
    return `<symbol id="${name}" viewBox="${viewBox}">${tint ? `<g opacity=".18">${tint}</g>` : ''}${front}</symbol>`
  }).join('')
}

function content(svg: string): string {
  return svg.slice(svg.indexOf('>') + 1, svg.lastIndexOf('</svg>')).replace(/\s*\n\s*/g, '')
}
