import type { ServicePath } from '@/contract/services'
import type { NextAnswer } from '@/service/stand-in/answers'

interface Served { server: { address: string } }

/** Gives the next answer of a path another code or other data, or holds it back for some time. */
export async function answerNext(client: Served, path: ServicePath | `${string}/`, next: NextAnswer): Promise<void> {
  await order(client, 'next', { path, ...next })
}

/** Holds the next answer of a path, or the one given in its place, back until the function that comes back is called. */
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
