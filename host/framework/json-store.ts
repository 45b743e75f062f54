import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { coreLog } from './logger'
import { dataDir } from './paths'

/** Values that change all the time are written to the file only once in so many milliseconds. */
const SOON = 1000

/** How often, and with what pause, the start and the end of the program try a file that another program holds. */
const TRIES = 20
const BETWEEN_TRIES = 50

/**
 * A JSON object in a file. Every write goes to a second file that then takes the first one's place, so that a
 * crash leaves the old content or the new, never half of one.
 */
export class JsonStore<Content extends object> {
  private readonly path: string
  private content: Content
  private saved = true
  /** The file couldn't be read, but may be sound: this run does without its content, and writes nothing over it. */
  private unread = false
  private timer: NodeJS.Timeout | undefined

  constructor(name: string, empty: Content) {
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

  /** The value holds at once, and is written to the file within a second. */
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
    this.saved = this.unread
    if (this.unread) return
    const next = `${this.path}.new`
    mkdirSync(dataDir(), { recursive: true })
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

  /** Runs as the program ends, so it may block until the file is free. */
  private finish() {
    for (let tries = 0; !this.saved && tries < TRIES; tries++) {
      if (tries) pause()
      this.tryToSave()
    }
  }

  /** A broken file is set aside, and the client starts without its content. */
  private read(): Partial<Content> {
    if (!existsSync(this.path)) return {}
    try {
      const content = objectIn(readPatiently(this.path))
      if (content) return content
      const aside = `${this.path}.broken-${Date.now()}`
      renameSync(this.path, aside)
      coreLog.error('[store] %s holds no JSON object and was set aside as %s', this.path, aside)
    } catch (error) {
      this.unread = true
      coreLog.error('[store] %s can\'t be read now and stays as it is', this.path, error)
    }
    return {}
  }
}

const pause = () => void Atomics.wait(new Int32Array(new SharedArrayBuffer(4)), 0, 0, BETWEEN_TRIES)

function readPatiently(path: string): string {
  for (let tries = 1; ; tries++) {
    try {
      return readFileSync(path, 'utf8')
    } catch (error) {
      if (tries === TRIES) throw error
      pause()
    }
  }
}

function objectIn(text: string): object | undefined {
  try {
    const content: unknown = JSON.parse(text)
    return typeof content === 'object' && content && !Array.isArray(content) ? content : undefined
  } catch {
    return undefined
  }
}
