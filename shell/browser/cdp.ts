import type { Protocol } from 'devtools-protocol'
import type { ProtocolMapping } from 'devtools-protocol/types/protocol-mapping'
import { EventEmitter } from 'node:events'
import type { Readable, Writable } from 'node:stream'

export type { Protocol }

type Commands = ProtocolMapping.Commands
type Events = ProtocolMapping.Events

/** The message about an upload from memory holds its content several times. Of a message above this size, only both ends are kept. */
const LARGEST_MESSAGE = 32 * 1024 * 1024
const END_KEPT = 64 * 1024

/**
 * The browser's DevTools protocol over a pipe: no port that another program could connect to, and a browser that
 * ends with the host.
 */
export class Connection {
  private readonly pending = new Map<number, { resolve: (result: never) => void, reject: (error: Error) => void }>()
  private readonly sessions = new Map<string, Session>()
  private lastId = 0
  private chunks: Buffer[] = []
  private size = 0
  readonly browser = new Session(this, undefined)

  constructor(private readonly writer: Writable, reader: Readable) {
    reader.on('data', (chunk: Buffer) => this.read(chunk))
    writer.on('error', () => undefined)
  }

  session(id: string): Session {
    const session = this.sessions.get(id) ?? new Session(this, id)
    this.sessions.set(id, session)
    return session
  }

  send<Name extends keyof Commands>(method: Name, params: unknown, sessionId?: string): Promise<Commands[Name]['returnType']> {
    const id = ++this.lastId
    return new Promise((resolve, reject) => {
      this.pending.set(id, { resolve, reject })
      this.writer.write(`${JSON.stringify({ id, method, params, sessionId })}\0`)
    })
  }

  private read(chunk: Buffer) {
    for (let end = chunk.indexOf(0); end >= 0; end = chunk.indexOf(0)) {
      this.keep(chunk.subarray(0, end))
      const message = Buffer.concat(this.chunks)
      const whole = this.size === message.length
      this.chunks = []
      this.size = 0
      this.receive(whole ? JSON.parse(message.toString()) : endsOf(message.toString()))
      chunk = chunk.subarray(end + 1)
    }
    this.keep(chunk)
  }

  private keep(chunk: Buffer) {
    this.size += chunk.length
    this.chunks.push(chunk)
    if (this.size <= LARGEST_MESSAGE) return
    const kept = Buffer.concat(this.chunks)
    if (kept.length > 2 * END_KEPT) this.chunks = [kept.subarray(0, END_KEPT), kept.subarray(-END_KEPT)]
  }

  private receive({ id, result, error, method, params, sessionId }: Message) {
    if (id !== undefined) {
      const waiting = this.pending.get(id)
      this.pending.delete(id)
      if (error) waiting?.reject(new Error(error.message))
      else waiting?.resolve(result as never)
      return
    }
    const session = sessionId ? this.session(sessionId) : this.browser
    session.events.emit(method ?? '', params)
    if (method === 'Target.detachedFromTarget') this.sessions.delete((params as Protocol.Target.DetachedFromTargetEvent).sessionId)
  }
}

interface Message {
  id?: number
  result?: unknown
  error?: { message: string }
  method?: string
  params?: unknown
  sessionId?: string
}

/** A paused request too large to read: its id stands at the head, its session at the tail. It can only go on unchanged. */
function endsOf(text: string): Message {
  const value = (name: string, part: string) => new RegExp(`"${name}":"([^"]+)"`).exec(part)?.[1]
  return {
    method: 'Fetch.requestPaused',
    params: { requestId: value('requestId', text), oversized: true },
    sessionId: value('sessionId', text.slice(-END_KEPT)),
  }
}

/** One page, frame or worker of the browser; or the browser itself. */
export class Session {
  readonly events = new EventEmitter().setMaxListeners(0)

  constructor(private readonly connection: Connection, readonly id: string | undefined) {}

  send<Name extends keyof Commands>(method: Name, ...[params]: Commands[Name]['paramsType']): Promise<Commands[Name]['returnType']> {
    return this.connection.send(method, params, this.id)
  }

  on<Name extends keyof Events>(event: Name, handler: (...payload: Events[Name]) => void): void {
    this.events.on(event, handler)
  }

  once<Name extends keyof Events>(event: Name): Promise<Events[Name][0]> {
    return new Promise(resolve => this.events.once(event, resolve))
  }

  /** Evaluates in the page or worker and answers the value. */
  async evaluate<Value = void>(expression: string, options: Partial<Protocol.Runtime.EvaluateRequest> = {}): Promise<Value> {
    const { result, exceptionDetails } = await this.send('Runtime.evaluate', {
      expression, awaitPromise: true, returnByValue: true, ...options,
    })
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text)
    return result.value as Value
  }
}
