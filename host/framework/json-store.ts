import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { coreLog } from './logger'
import { dataDir } from './paths'

/** What changes all the time is written once a second. */
const SOON = 1000

/** How long the end of the program waits for a file that another program holds. */
const LAST_TRIES = 20
const BETWEEN_TRIES = 50

/**
 * A JSON object in a file. Every write goes to a second file that then takes the first one's place, so that a
 * crash leaves the old content or the new, never half of one.
 */
export class JsonStore<Content extends object> {
  private readonly path: string
  private content: Content
  private saved = true
  private timer: NodeJS.Timeout | undefined

  constructor(name: string, empty: Content) {
    mkdirSync(dataDir(), { recursive: true })
    this.path = join(dataDir(), `${name}.json`)
    this.content = { ...empty, ...this.read() }
    process.once('exit', () => this.finish())
  }

  get<Key extends keyof Content>(key: Key): Content[Key] {
    return structuredClone(this.content[key])
  }

  set<Key extends keyof Content>(key: Key, value: Content[Key]): void {
    this.keep(key, value)
    this.save()
  }

  /** Known at once, written within a second. */
  setSoon<Key extends keyof Content>(key: Key, value: Content[Key]): void {
    this.keep(key, value)
    this.saveSoon()
  }

  private keep<Key extends keyof Content>(key: Key, value: Content[Key]) {
    this.content = { ...this.content, [key]: structuredClone(value) }
    this.saved = false
  }

  private save() {
    clearTimeout(this.timer)
    this.timer = undefined
    const next = `${this.path}.new`
    writeFileSync(next, JSON.stringify(this.content), { flush: true })
    try {
      renameSync(next, this.path)
      this.saved = true
    } catch (error) {
      // Virus scanners hold a file for a moment after it was written, and Windows then refuses to replace it.
      coreLog.warn('[store] %s can\'t be replaced yet', this.path, error)
      this.saveSoon()
    }
  }

  private saveSoon() {
    this.timer ??= setTimeout(() => this.tryToSave(), SOON).unref()
  }

  private tryToSave() {
    try {
      this.save()
    } catch (error) {
      coreLog.error('[store] %s could not be written', this.path, error)
    }
  }

  /** The program ends with this call, so it may wait. */
  private finish() {
    for (let tries = 0; !this.saved && tries < LAST_TRIES; tries++) {
      if (tries) Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, BETWEEN_TRIES)
      this.tryToSave()
    }
  }

  /** An unreadable file is set aside: it costs its content, not the start. */
  private read(): Partial<Content> {
    if (!existsSync(this.path)) return {}
    try {
      const content: unknown = JSON.parse(readFileSync(this.path, 'utf8'))
      if (typeof content === 'object' && content && !Array.isArray(content)) return content
      throw new Error('no JSON object')
    } catch (error) {
      const aside = `${this.path}.broken-${Date.now()}`
      renameSync(this.path, aside)
      coreLog.error('[store] %s is unreadable and was set aside as %s', this.path, aside, error)
      return {}
    }
  }
}
