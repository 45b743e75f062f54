import { pause, Refused, request } from './requests'

const DELAY = 800
const RETRY = 3000

/** What was typed in one document, on its way to the service: one save after the other, each until it is answered. */
export class Saving {
  private typed = 0
  private stored = 0
  private timer = 0
  private running: Promise<void> | undefined
  private refusal: Refused | undefined
  private isLeft = false

  constructor(
    private readonly address: string,
    private readonly content: () => Promise<ArrayBuffer>,
    private readonly report: (text: string, fault?: Error) => void,
    /** Something is typed, or stored. */
    private readonly onProgress: () => void,
  ) {}

  get isDone(): boolean {
    return this.typed === this.stored
  }

  change(): void {
    this.typed += 1
    this.onProgress()
    this.storeIn(DELAY)
  }

  /** Rejects with the reason when something isn't stored. */
  async store(): Promise<void> {
    clearTimeout(this.timer)
    while (!this.isDone) {
      if (this.refusal) throw this.refusal
      await (this.running ??= this.send().finally(() => { this.running = undefined }))
    }
  }

  /** Nobody sees the document any more: what the service refuses as outdated becomes an earlier version of it. */
  async leave(): Promise<void> {
    this.isLeft = true
    await this.running?.catch(() => {})
    this.refusal = undefined
    while (!this.isDone && !this.refusal) await this.store().catch(() => this.refusal ?? pause(RETRY))
    clearTimeout(this.timer)
  }

  private storeIn(delay: number) {
    clearTimeout(this.timer)
    if (!this.refusal) this.timer = window.setTimeout(() => void this.store().catch(() => {}), delay)
  }

  private tell(text: string, fault?: Error) {
    if (!this.isLeft) this.report(text, fault)
  }

  private async send() {
    this.tell('正在保存…')
    try {
      const content = this.content()
      // What was typed just now counts only once the content has taken it in.
      const { typed } = this
      const body = await content
      const answer = await request(`${this.address}${this.isLeft ? '?left=1' : ''}`, { method: 'POST', headers: { 'Content-Type': 'application/octet-stream' }, body })
      const { saved } = await answer.json() as { saved: string }
      this.stored = typed
      this.onProgress()
      this.tell(`已保存 ${saved.slice(11, 16)}`)
    } catch (error) {
      if (error instanceof Refused) this.refusal = error
      else this.storeIn(RETRY)
      this.tell(`保存失败：${(error as Error).message}`, error as Error)
      throw error
    }
  }
}
