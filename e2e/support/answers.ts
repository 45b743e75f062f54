import { setTimeout } from 'node:timers/promises'
import type { BrowserContext, Request } from 'playwright-core'
import type { ServicePath } from '@/contract/services'
import type { NextAnswer } from '@/service/stand-in/answers'

interface Served {
  server: { address: string }
  context?: BrowserContext
}

const onTheirWay = new WeakMap<BrowserContext, Set<Request>>()

/** Notes which requests are on their way, so that `answerNext` can wait for them. */
export function followRequests(context: BrowserContext): void {
  const requests = new Set<Request>()
  onTheirWay.set(context, requests)
  context.on('request', request => requests.add(request))
  context.on('requestfinished', request => requests.delete(request))
  context.on('requestfailed', request => requests.delete(request))
}

/** Waits for earlier requests to the path, which might reach the service late and take the answer ordered for the next one. It waits a second at most, as the test may be holding them back. */
async function untilAnswered({ context }: Served, path: string): Promise<void> {
  const earlier = [...context && onTheirWay.get(context) || []].filter(request => request.url().includes(path))
  if (earlier.length) await Promise.race([Promise.allSettled(earlier.map(request => request.response())), setTimeout(1000)])
}

/** Gives the next answer of a path another code or other data, or holds it back for some time. */
export async function answerNext(client: Served, path: ServicePath | `${string}/`, next: NextAnswer): Promise<void> {
  await untilAnswered(client, path)
  await order(client, 'next', { path, ...next })
}

/** Holds back the next answer of a path, or the one given in its place, until the returned function is called. */
export async function holdNext(client: Served, path: ServicePath | `${string}/`, next?: Omit<NextAnswer, 'hold'>): Promise<() => Promise<void>> {
  await answerNext(client, path, { ...next, hold: true })
  return () => order(client, 'release', { path })
}

async function order({ server }: Served, name: string, body: object): Promise<void> {
  const response = await fetch(`${server.address}/stand-in/${name}`, {
    method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify(body),
  })
  if (!response.ok) throw new Error(`/stand-in/${name}: ${await response.text()}`)
}
