import { existsSync, mkdirSync, readFileSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { join, parse } from 'node:path'
import { build } from 'vite'

/*
 * Builds what is missing, older than its sources or made for other settings. `--force` builds everything, `--gallery`
 * the page of the kit's components as well. Where the document editor's library can't be corrected any more,
 * `npm run build` fails, while a start of the client goes on without the corrections.
 */
const force = process.argv.includes('--force')
const isAskedFor = parse(process.argv[1]).name === 'build'

// Tests run this build, too, and have set a mode of their own, which must not get into what users get.
process.env.NODE_ENV = 'production'

// The installer would take along what earlier builds have left.
if (force) rmSync('dist', { recursive: true, force: true })

const parts = [
  { name: 'interface', config: 'vite.config.ts', result: 'public/dist/index.html', sources: ['ui', 'contract'] },
  ...process.argv.includes('--gallery')
    ? [{ name: 'gallery', config: 'vite.config.ts', mode: 'gallery', result: 'dist/gallery/kit/gallery/index.html', sources: ['ui', 'contract'] }]
    : [],
  { name: 'document editor', config: 'vite.editor.config.ts', result: 'dist/office/main.js', sources: ['service/documents/editor/page', 'service/documents/editor/corrections'] },
  { name: 'bridge', config: 'vite.node.config.ts', mode: 'preload', result: 'dist/host/bridge.cjs', sources: ['host/preload'] },
  { name: 'host and service', config: 'vite.node.config.ts', result: 'dist/service/main.js', sources: ['host', 'shell', 'service', 'contract'] },
]

/** Gateway, keys and the like, which are built in: after `npm run package` the next start needs its own again. */
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('VITE_')).map(setting => setting.join('=')).sort().join('\n')

/** Holds a file with the settings for each part that was built to its end: a build that was interrupted may leave a result, too. */
const marks = '.data/built'
mkdirSync(marks, { recursive: true })

for (const { name, config, mode, result, sources } of parts) {
  const mark = join(marks, name)
  const made = existsSync(result) && existsSync(mark) && readFileSync(mark, 'utf8') === settings ? statSync(result).mtimeMs : 0
  if (!force && newest([...sources, config, 'package.json', 'package-lock.json']) < made) continue
  console.log(`[build] ${name}`)
  rmSync(mark, { force: true })
  const make = () => build({ configFile: config, mode, logLevel: 'warn' })
  try {
    await make()
    writeFileSync(mark, settings)
  } catch (error) {
    const [fault] = error.errors ?? []
    if (isAskedFor || !fault?.misfits) throw error
    console.warn(`[build] ${fault.message}\n[build] The editor goes without these corrections.`)
    process.env.LEFT_OUT = fault.misfits.join('\n')
    await make()
  }
}

function newest(paths) {
  return Math.max(0, ...paths.map((path) => {
    const entry = statSync(path)
    return entry.isDirectory() ? Math.max(entry.mtimeMs, newest(readdirSync(path).map(name => join(path, name)))) : entry.mtimeMs
  }))
}
