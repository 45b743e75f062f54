import Module, { register } from 'node:module'
import { fileURLToPath } from 'node:url'

/*
 * Loaded before the host (`node --import`): from here on "electron" is the stand-in, for `import` and for
 * `require`, and the same one for both.
 */
const standIn = new URL('./electron.js', import.meta.url)

const hooks = `export const resolve = (name, context, next) =>
  name === 'electron' ? { url: ${JSON.stringify(standIn.href)}, shortCircuit: true } : next(name, context)`
register(`data:text/javascript,${encodeURIComponent(hooks)}`)

const modules = Module as unknown as { _resolveFilename: (name: string, ...rest: unknown[]) => string }
const resolveFilename = modules._resolveFilename
modules._resolveFilename = (name, ...rest) => name === 'electron' ? fileURLToPath(standIn) : resolveFilename.call(Module, name, ...rest)

Object.assign(process, { resourcesPath: import.meta.dirname })
// The update client downloads only for a program that it could replace.
process.env.APPIMAGE ??= fileURLToPath(standIn)
