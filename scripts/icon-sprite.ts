import { readdirSync, readFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import type { Plugin } from 'vite'
import { drawings } from '../ui/core/icons/drawings.ts'

const NAME = 'virtual:icon-sprite'
const packaged = join(import.meta.dirname, '../node_modules/remixicon/icons')
const own = join(import.meta.dirname, '../ui/core/assets')

/** Gives the interface the drawings that its table of icons names, as the symbols of one sprite. */
export function iconSprite(): Plugin {
  return {
    name: 'icon-sprite',
    resolveId: source => source === NAME ? `\0${NAME}` : undefined,
    load: id => id === `\0${NAME}` ? `export default ${JSON.stringify(symbols())}` : undefined,
  }
}

function symbols(): string {
  const files = new Map(readdirSync(packaged, { recursive: true, encoding: 'utf8' }).map(path => [basename(path, '.svg'), join(packaged, path)]))

  return Object.entries(drawings).map(([name, drawing]) => {
    const layers = drawing.split(' ').map((layer) => {
      const path = layer.includes('/') ? join(own, `${layer}.svg`) : files.get(layer)
      if (!path) throw new Error(`The icon package has no drawing "${layer}" for "${name}".`)
      return readFileSync(path, 'utf8')
    })
    const [, viewBox] = /viewBox="([^"]+)"/.exec(layers[0])!
    const [front, tint] = layers.map(content).reverse()
    return `<symbol id="${name}" viewBox="${viewBox}">${tint ? `<g opacity=".18">${tint}</g>` : ''}${front}</symbol>`
  }).join('')
}

function content(svg: string): string {
  return svg.slice(svg.indexOf('>') + 1, svg.lastIndexOf('</svg>')).replace(/\s*\n\s*/g, '')
}
