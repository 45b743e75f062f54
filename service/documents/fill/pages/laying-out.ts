import { once } from 'node:events'
import { Worker } from 'node:worker_threads'
import script from './lay-out.js?raw'

/** How long laying out a file may take, in milliseconds: ten times what long ones need, since a busy or slow computer would size their scans otherwise. */
const LONGEST = 60_000

/** Templates are filled one after the other, and starting anew for each would take longer than most of them. */
const IDLE = 5000

/** By the place of a paragraph or a row in the text. */
export type Measured = ReadonlyMap<string, {
  /** In twentieths of a point, and what its page has room for. */
  height: number
  page: number
  /** On top of a page, the library leaves out the room above a heading. Office programs do so only where the page before was full. */
  isOnTop: boolean
  /** How high the letters are in each line of a paragraph. */
  letters: readonly number[]
}>

let thread: Worker | undefined
let turn: Promise<Measured | undefined> = Promise.resolve(undefined)
let end: NodeJS.Timeout | undefined

/** Gives nothing where a file can't be laid out. It has a thread of its own: all other requests would wait meanwhile. */
export function layOut(file: Buffer): Promise<Measured | undefined> {
  turn = turn.then(() => ask(file)).catch(stop)
  return turn
}

async function ask(file: Buffer): Promise<Measured | undefined> {
  clearTimeout(end)
  thread ??= start()
  thread.postMessage(file)
  const [heights] = await once(thread, 'message', { signal: AbortSignal.timeout(LONGEST) }) as [Measured | undefined]
  end = setTimeout(() => void stop(), IDLE).unref()
  return heights
}

function start(): Worker {
  const worker = new Worker(new URL(`data:text/javascript,${encodeURIComponent(script)}`), { workerData: { home: import.meta.url } })
  // One that comes after its time would end the service.
  worker.on('error', () => undefined)
  worker.unref()
  return worker
}

async function stop(): Promise<undefined> {
  const worker = thread
  thread = undefined
  await worker?.terminate()
  return undefined
}
