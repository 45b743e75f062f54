import { setTimeout as wait } from 'node:timers/promises'
import { Answer, Code } from '../engine/answers'

export interface NextAnswer {
  code?: number
  message?: string
  data?: unknown
  /** How many milliseconds the answer is held back; `true`: until it is released. */
  hold?: number | true
  /** For how many answers this counts: 1 unless told otherwise; 0 takes it back. */
  times?: number
}

/** Answers that were ordered in place of a path's next ones. A path that ends in "/" stands for all below it. */
export class NextAnswers {
  private readonly ordered = new Map<string, NextAnswer>()
  private held: { path: string, release: () => void }[] = []

  order(path: string, next: NextAnswer): void {
    if (next.times === 0) this.ordered.delete(path)
    else this.ordered.set(path, next)
  }

  /** If the ordered answer has a code or data, the request isn't carried out. If the true answer is only held back, it is. */
  async give(path: string, answer: () => Promise<Answer>): Promise<Answer> {
    const { code, message, data, hold } = this.take(path) ?? {}
    // It may be released while the request is still being carried out.
    const released = hold === true ? new Promise<void>(release => this.held.push({ path, release })) : undefined
    const given = code === undefined && data === undefined ? await answer() : new Answer(code ?? Code.DONE, message, data)
    await released
    if (typeof hold === 'number') await wait(hold)
    return given
  }

  /** Lets go what is held back. What is still to come is held back no more either, but gets the answer that was ordered for it. */
  release(path: string): void {
    const next = this.ordered.get(path)
    if (next) this.order(path, { ...next, hold: undefined })
    const held = this.held
    this.held = held.filter(each => !covers(path, each.path))
    for (const each of held) if (covers(path, each.path)) each.release()
  }

  private take(path: string): NextAnswer | undefined {
    const key = [path, ...this.ordered.keys()].find(each => this.ordered.has(each) && covers(each, path))
    if (key === undefined) return undefined
    const next = this.ordered.get(key)!
    this.order(key, { ...next, times: (next.times ?? 1) - 1 })
    return next
  }
}

function covers(ordered: string, path: string): boolean {
  return ordered === path || (ordered.endsWith('/') && path.startsWith(ordered))
}
