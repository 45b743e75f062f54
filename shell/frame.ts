import type { Session } from './browser/cdp'

const frames = new Map<string, Frame>()
let lastRoutingId = 0

/** A document's place in a page: the top one or a framed one, which may live in a session of its own. */
export class Frame {
  readonly processId = 1
  readonly routingId = ++lastRoutingId
  url = ''
  /** Where its scripts run, once it has a document. */
  context: string | undefined

  private constructor(readonly id: string, public session: Session, readonly parent: Frame | undefined) {}

  /** The same object for the same frame, whichever session speaks of it. */
  static of(id: string, session: Session, parentId?: string): Frame {
    const frame = frames.get(id) ?? new Frame(id, session, parentId === undefined ? undefined : frames.get(parentId))
    frames.set(id, frame)
    return frame
  }

  static find(id: string | undefined): Frame | undefined {
    return id === undefined ? undefined : frames.get(id)
  }

  static fromId(processId: number, routingId: number): Frame | undefined {
    return [...frames.values()].find(frame => frame.processId === processId && frame.routingId === routingId)
  }

  static forget(id: string): void {
    frames.delete(id)
  }

  get origin(): string {
    if (this.url.startsWith('file:')) return 'file://'
    return URL.canParse(this.url) ? new URL(this.url).origin : 'null'
  }

  executeJavaScript(code: string, userGesture = false): Promise<unknown> {
    return this.session.evaluate(code, { userGesture, uniqueContextId: this.context })
  }
}
