import { once } from 'node:events'
import { Worker } from 'node:worker_threads'
import script from './lay-out.js?raw'

/** How long laying out a file may take, in milliseconds: ten times what long ones need, so that a busy or slow computer sizes scans like any other. */
const LONGEST = 60_000

/** How long the thread waits for another file, in milliseconds. Templates are filled one after the other, and starting a thread takes longer than laying out most of them. */
const IDLE = 5000

/** What was measured of paragraphs and rows, by their place in the text, such as "0.0.3": the fourth child of the first child of the root. */
export type Measured = ReadonlyMap<string, {
  /** In twentieths of a point, as all heights. */
  height: number
  /** The height of the room on its page. */
  page: number
  /** Whether a paragraph stands on top of a page, where the library leaves out the room above a heading. Office programs do so only if the page before was full. */
  isOnTop: boolean
  /** How high the letters are in each line of a paragraph. */
  letters: readonly number[]
}>

let thread: Worker | undefined
let turn: Promise<Measured | undefined> = Promise.resolve(undefined)
let end: NodeJS.Timeout | undefined

/** Measures a Word file, or gives nothing where it can't be laid out. This is done in a thread of its own, since all other requests would wait meanwhile. */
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
  // An error that comes after the wait for its file has ended would otherwise end the service.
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
