import { pause, Refused, request, Unanswered } from './requests'

/** How long after the last letter a text is saved, and how long after the first one at the latest, for who types without a pause. */
const DELAY = 800
const LONGEST_DELAY = 5000
const RETRY = 3000

const WAITING = '正在保存…'

/** What was typed in one document, on its way to the service: one save after the other, each until it is answered. */
export class Saving {
  private typed = 0
  private stored = 0
  private timer = 0
  /** When what was typed since the last save is to be sent at the latest. */
  private due: number | undefined
  private running: Promise<void> | undefined
  private refusal: Refused | undefined
  private isLeft = false

  constructor(
    private readonly address: string,
    private readonly content: () => Promise<ArrayBuffer>,
    private readonly report: (text: string, fault?: Error) => void,
    /** Called when something is typed or stored. */
    private readonly onProgress: () => void,
  ) {}

  get isDone(): boolean {
    return this.typed === this.stored
  }

  change(): void {
    // The reason why something isn't stored stays in sight until it is.
    if (this.isDone) this.tell(WAITING)
    this.typed += 1
    this.onProgress()
    this.storeSoon()
  }

  /** Rejects with the reason when something isn't stored. */
  async store(): Promise<void> {
    clearTimeout(this.timer)
    while (!this.isDone) {
      if (this.refusal) throw this.refusal
      await this.sendOnce()
    }
  }

  /** Saves what is left once the document was closed. Text that is outdated by then becomes an earlier version. */
  async leave(): Promise<void> {
    this.isLeft = true
    await this.running?.catch(() => {})
    this.refusal = undefined
    while (!this.isDone && !this.refusal) await this.store().catch(() => this.refusal ?? pause(RETRY))
    clearTimeout(this.timer)
  }

  private storeSoon() {
    this.due ??= performance.now() + LONGEST_DELAY
    this.storeIn(Math.min(DELAY, this.due - performance.now()))
  }

  /** Saves once, not until all is stored: while somebody types faster than the service answers, that would go on without a pause. */
  private storeIn(delay: number) {
    clearTimeout(this.timer)
    if (!this.refusal) this.timer = window.setTimeout(() => void (this.isDone || this.sendOnce().catch(() => {})), delay)
  }

  private sendOnce(): Promise<void> {
    return this.running ??= this.send().finally(() => { this.running = undefined })
  }

  private tell(text: string, fault?: Error) {
    if (!this.isLeft) this.report(text, fault)
  }

  private async send() {
    try {
      const content = this.content()
      // Read only after calling `content()`, for which the editor takes in what was typed just before: that counts, too.
      const { typed } = this
      this.due = undefined
      const body = await content
      const answer = await request(`${this.address}${this.isLeft ? '?left=1' : ''}`, { method: 'POST', headers: { 'Content-Type': 'application/octet-stream' }, body })
      const { saved } = await answer.json() as { saved: string }
      this.stored = typed
      this.onProgress()
      if (this.isDone) return this.tell(`已保存 ${saved.slice(11, 16)}`)
      this.tell(WAITING)
      this.storeSoon()
    } catch (error) {
      if (error instanceof Refused) this.refusal = error
      else this.storeIn(RETRY)
      this.tell(error instanceof Unanswered ? '尚未保存，正在自动重试' : `保存失败：${(error as Error).message}`, error as Error)
      throw error
    }
  }
}
