import { appendFileSync, mkdirSync } from 'node:fs'
import { join, parse } from 'node:path'
import { format } from 'node:util'
import { config } from './config'
import { logDir } from './paths'

const levels = ['DEBUG', 'INFO', 'WARN', 'ERROR'] as const
type Level = (typeof levels)[number]

const { encoding, level: lowest, appLogName, coreLogName, errorLogName } = config.get('logger')

mkdirSync(logDir(), { recursive: true })

/** A new file each day. The day stands in the name, by which old files are told from the one in use. */
function write(name: string, line: string) {
  const day = new Date()
  const date = [day.getFullYear(), day.getMonth() + 1, day.getDate()].map(part => String(part).padStart(2, '0')).join('')
  const file = parse(name)
  try {
    appendFileSync(join(logDir(), `${file.name}-${date}${file.ext}`), line, { encoding })
  } catch {
    // A full disk costs the log, not the host.
  }
}

function logger(name: string) {
  const at = (level: Level) => (...message: unknown[]) => {
    if (levels.indexOf(level) < levels.indexOf(lowest)) return
    const line = `${new Date().toISOString()} ${level} ${format(...message)}\n`
    write(name, line)
    if (level === 'ERROR') write(errorLogName, line)
  }
  return { info: at('INFO'), warn: at('WARN'), error: at('ERROR') }
}

/** What the host does; errors stand in a file of their own as well. */
export const log = logger(appLogName)
/** What the framework does on which the host is built. */
export const coreLog = logger(coreLogName)
