import { once } from 'node:events'
import { Worker } from 'node:worker_threads'
import script from './draw-pdf.js?raw'
import type { Scan } from './scans'

/** How long a PDF may take to be drawn. Few need as much as a second, but some would never come to an end. */
const LONGEST = 20_000

/** The pages of a PDF, each as large as `fits` allows. They are drawn in a thread of its own: all other requests would wait meanwhile. */
export async function drawPages(pdf: Buffer, fits: Pick<Scan, 'width' | 'height'>, most: number, longest = LONGEST): Promise<Scan[]> {
  const worker = new Worker(new URL(`data:text/javascript,${encodeURIComponent(script)}`), { workerData: { pdf, fits, most, home: import.meta.url } })
  // An error that comes once the time is over would otherwise end the service.
  worker.on('error', () => undefined)
  try {
    const [pages] = await once(worker, 'message', { signal: AbortSignal.timeout(longest) }) as [(Omit<Scan, 'jpeg'> & { jpeg: Uint8Array })[]]
    return pages.map(page => ({ ...page, jpeg: Buffer.from(page.jpeg) }))
  } finally {
    await worker.terminate()
  }
}
