import { readFileSync } from 'node:fs'
import { createConnection, type Socket } from 'node:net'
import { homedir, hostname } from 'node:os'
import { join } from 'node:path'

const PROPERTY_CHANGES = 1 << 22
const SUBSTRUCTURE = (1 << 19) | (1 << 20)

/**
 * The few things about a window that the browser's own protocol has no word for: no border, hidden until it has
 * painted, a minimum size that holds. Speaks the X11 protocol itself.
 */
export class X11 {
  private readonly atoms = new Map<string, Promise<number>>()
  private readonly waiting = new Map<number, (reply: Buffer | undefined) => void>()
  private sequence = 0
  private received = Buffer.alloc(0)
  private root = 0
  /** Called with the window and the name of each property that changes. */
  onProperty: (window: number, property: number) => void = () => undefined

  private constructor(private readonly socket: Socket) {}

  static async connect(display = process.env.DISPLAY ?? ''): Promise<X11> {
    const [, host, number] = /^([^:]*):(\d+)/.exec(display) ?? []
    if (number === undefined) throw new Error('there is no display')
    const socket = host ? createConnection(6000 + Number(number), host) : createConnection(`/tmp/.X11-unix/X${number}`)
    const x11 = new X11(socket)
    await x11.greet(cookieFor(number))
    // Without a window manager nobody lists the windows, or makes them keep to the sizes and states that they are given.
    if (!(await x11.property(x11.root, '_NET_SUPPORTING_WM_CHECK')).length) throw new Error('there is no window manager')
    return x11
  }

  private greet(cookie: Buffer): Promise<void> {
    const name = cookie.length ? Buffer.from('MIT-MAGIC-COOKIE-1') : Buffer.alloc(0)
    const hello = Buffer.alloc(12)
    hello.write('l', 0)
    hello.writeUInt16LE(11, 2)
    hello.writeUInt16LE(name.length, 6)
    hello.writeUInt16LE(cookie.length, 8)
    this.socket.write(Buffer.concat([hello, padded(name), padded(cookie)]))

    return new Promise((resolve, reject) => {
      this.socket.on('error', reject)
      this.socket.on('data', (chunk) => {
        this.received = Buffer.concat([this.received, chunk])
        if (this.root) return this.read()
        if (this.received.length < 8) return
        const length = 8 + 4 * this.received.readUInt16LE(6)
        if (this.received.length < length) return
        if (this.received[0] !== 1) return reject(new Error('the display refuses the connection'))
        const vendor = this.received.readUInt16LE(24)
        const formats = this.received[29]
        this.root = this.received.readUInt32LE(40 + 4 * Math.ceil(vendor / 4) + 8 * formats)
        this.received = this.received.subarray(length)
        this.watch(this.root)
        resolve()
      })
    })
  }

  private read() {
    while (this.received.length >= 32) {
      const [kind] = this.received
      const length = kind === 1 ? 32 + 4 * this.received.readUInt32LE(4) : 32
      if (this.received.length < length) return
      const message = this.received.subarray(0, length)
      this.received = this.received.subarray(length)
      if (kind === 28) this.onProperty(message.readUInt32LE(4), message.readUInt32LE(8))
      if (kind > 1) continue
      // An error counts as an answer, too: the window may just have been closed.
      const sequence = message.readUInt16LE(2)
      this.waiting.get(sequence)?.(kind === 1 ? message : undefined)
      this.waiting.delete(sequence)
    }
  }

  private request(opcode: number, data: number, body: Buffer): number {
    const head = Buffer.from([opcode, data, 0, 0])
    head.writeUInt16LE(1 + body.length / 4, 2)
    this.socket.write(Buffer.concat([head, body]))
    this.sequence = (this.sequence + 1) & 0xffff
    return this.sequence
  }

  private ask(opcode: number, data: number, body: Buffer): Promise<Buffer | undefined> {
    const sequence = this.request(opcode, data, body)
    return new Promise(resolve => this.waiting.set(sequence, resolve))
  }

  atom(name: string): Promise<number> {
    const known = this.atoms.get(name) ?? this.ask(16, 0, Buffer.concat([words16(name.length, 0), padded(Buffer.from(name))]))
      .then(reply => reply?.readUInt32LE(8) ?? 0)
    this.atoms.set(name, known)
    return known
  }

  async property(window: number, name: string): Promise<Buffer> {
    const reply = await this.ask(20, 0, words(window, await this.atom(name), 0, 0, 0xffff))
    if (!reply) return Buffer.alloc(0)
    return reply.subarray(32, 32 + reply.readUInt32LE(16) * reply[1] / 8)
  }

  async setProperty(window: number, name: string, type: string, ...values: number[]): Promise<void> {
    const [property, kind] = await Promise.all([this.atom(name), this.atom(type)])
    this.request(18, 0, words(window, property, kind, 32, values.length, ...values))
    await this.done()
  }

  /** Whether the window is in each of these states, as its manager sees it. */
  async hasState(window: number, ...names: string[]): Promise<boolean[]> {
    const [state, ...atoms] = await Promise.all([this.property(window, '_NET_WM_STATE'), ...names.map(name => this.atom(name))])
    const listed = Array.from({ length: state.length / 4 }, (_, index) => state.readUInt32LE(4 * index))
    return atoms.map(atom => listed.includes(atom))
  }

  /** Tells the window manager how to show a window that is about to be shown. */
  async setState(window: number, ...names: string[]): Promise<void> {
    await this.setProperty(window, '_NET_WM_STATE', 'ATOM', ...await Promise.all(names.map(name => this.atom(name))))
  }

  watch(window: number): void {
    this.request(2, 0, words(window, 0x800, PROPERTY_CHANGES))
  }

  async show(window: number): Promise<void> {
    this.request(8, 0, words(window))
    await this.done()
  }

  /** Hides the window, and tells the window manager, as X11 demands. */
  async hide(window: number): Promise<void> {
    this.request(10, 0, words(window))
    await this.tellManager(Buffer.concat([Buffer.from([18, 0, 0, 0]), words(this.root, window, 0, 0, 0, 0, 0)]))
  }

  async activate(window: number): Promise<void> {
    const type = await this.atom('_NET_ACTIVE_WINDOW')
    await this.tellManager(Buffer.concat([Buffer.from([33, 32, 0, 0]), words(window, type, 2, 0, 0, 0, 0)]))
  }

  async active(): Promise<number> {
    const value = await this.property(this.root, '_NET_ACTIVE_WINDOW')
    return value.length >= 4 ? value.readUInt32LE(0) : 0
  }

  isRoot(window: number): boolean {
    return window === this.root
  }

  /** Finds a window by its title, in the window manager's list. */
  async find(title: string): Promise<number | undefined> {
    const list = await this.property(this.root, '_NET_CLIENT_LIST')
    for (let at = 0; at < list.length; at += 4) {
      const window = list.readUInt32LE(at)
      if ((await this.property(window, '_NET_WM_NAME')).toString().includes(title)) return window
    }
    return undefined
  }

  private async tellManager(event: Buffer) {
    this.request(25, 0, Buffer.concat([words(this.root, SUBSTRUCTURE), event]))
    await this.done()
  }

  /** Waits until the display has done all that it was asked on this connection, or a request of the browser, on another one, might overtake it. */
  private async done() {
    await this.ask(43, 0, Buffer.alloc(0))
  }
}

function words(...values: number[]): Buffer {
  const buffer = Buffer.alloc(4 * values.length)
  values.forEach((value, index) => buffer.writeUInt32LE(value >>> 0, 4 * index))
  return buffer
}

function words16(...values: number[]): Buffer {
  const buffer = Buffer.alloc(2 * values.length)
  values.forEach((value, index) => buffer.writeUInt16LE(value, 2 * index))
  return buffer
}

function padded(buffer: Buffer): Buffer {
  return Buffer.concat([buffer, Buffer.alloc((4 - buffer.length % 4) % 4)])
}

/** The key with which a program may use the display; empty where there is none. */
function cookieFor(display: string): Buffer {
  let file: Buffer
  try {
    file = readFileSync(process.env.XAUTHORITY ?? join(homedir(), '.Xauthority'))
  } catch {
    return Buffer.alloc(0)
  }
  let at = 0
  const next = () => {
    const length = file.readUInt16BE(at)
    at += 2 + length
    return file.subarray(at - length, at)
  }
  while (at < file.length) {
    at += 2
    const [address, number, name, cookie] = [next().toString(), next().toString(), next().toString(), next()]
    if ((number === display || !number) && name === 'MIT-MAGIC-COOKIE-1' && (!address || address === hostname())) return cookie
  }
  return Buffer.alloc(0)
}
