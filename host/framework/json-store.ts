import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { coreLog } from './logger'
import { dataDir } from './paths'

/**
 * A JSON object in a file. Every write goes to a second file that then takes the first one's place, so that a
 * crash leaves the old content or the new, never half of one.
 */
export class JsonStore<Content extends object> {
  private readonly path: string
  private content: Content

  constructor(name: string, empty: Content) {
    mkdirSync(dataDir(), { recursive: true })
    this.path = join(dataDir(), `${name}.json`)
    this.content = { ...empty, ...this.read() }
  }

  get<Key extends keyof Content>(key: Key): Content[Key] {
    return structuredClone(this.content[key])
  }

  set<Key extends keyof Content>(key: Key, value: Content[Key]): void {
    this.content = { ...this.content, [key]: structuredClone(value) }
    const next = `${this.path}.new`
    writeFileSync(next, JSON.stringify(this.content), { flush: true })
    renameSync(next, this.path)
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
