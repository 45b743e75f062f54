import { dirname, relative, resolve, sep } from 'node:path'

const root = resolve(import.meta.dirname, '..')

/** Each folder with what it may import beside itself (README, "Where what lives"). */
const allowed = {
  contract: [],
  ui: ['contract'],
  host: ['contract'],
  shell: ['contract'],
  service: ['contract'],
  e2e: ['contract', 'ui', 'host', 'shell', 'service', 'scripts'],
  scripts: ['contract', 'ui', 'host', 'shell', 'service', 'e2e'],
}

/** Both files are given by their paths below the root, with slashes. */
export function mayImport(from, to) {
  const [top] = from.split('/')
  const [other] = to.split('/')
  if (!(top in allowed) || !to.includes('/')) return true
  if (top !== other) return allowed[top].includes(other)
  return top !== 'ui' || mayImportInside(from, to)
}

/** Inside the interface: core, then the kit, then the areas, which see only what stands at a neighbour's top, then start-up, which brings everything together. */
function mayImportInside(from, to) {
  const area = areaOf(from)
  const other = areaOf(to)
  // What stands at the top of ui/ belongs to no area: the start page, and what the whole interface declares.
  if (area === undefined || other === undefined || area === other) return true
  if (area === 'start' || other === 'core') return true
  if (area === 'core' || other === 'start') return false
  if (other === 'kit') return true
  return area !== 'kit' && to.split('/').length === 3
}

const areaOf = path => path.split('/').length > 2 ? path.split('/')[1] : undefined

/** Reports each import from a folder that the importing file may not use, in whatever way it is written. */
export const boundaries = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const from = relative(root, context.filename).split(sep).join('/')

    function check(source) {
      if (typeof source?.value !== 'string') return
      const path = source.value.startsWith('@/')
        ? resolve(root, source.value.slice(2))
        : source.value.startsWith('.') && resolve(dirname(context.filename), source.value)
      if (!path) {
        if (from.startsWith('contract/')) context.report({ node: source, message: 'contract/ imports nothing from outside.' })
        return
      }
      const to = relative(root, path.split('?')[0]).split(sep).join('/')
      if (!mayImport(from, to)) context.report({ node: source, message: `${from} may not import ${to} (see README, "Where what lives").` })
      else if (source.value.startsWith('.') && leaves(from, to)) context.report({ node: source, message: 'Write "@/…" for another folder.' })
    }

    return {
      ImportDeclaration: node => check(node.source),
      ImportExpression: node => check(node.source),
      ExportNamedDeclaration: node => check(node.source),
      ExportAllDeclaration: node => check(node.source),
      TSImportType: node => check(node.source ?? node.argument?.literal),
    }
  },
}

/** Whether an import leads to another folder, and has to begin with "@/". The build's own files and those at the root can't use "@/". */
function leaves(from, to) {
  const [top] = from.split('/')
  const [other] = to.split('/')
  if (!(top in allowed) || !(other in allowed) || top === 'scripts' || other === 'scripts') return false
  return top !== other || top === 'ui' && areaOf(from) !== areaOf(to)
}
