import { readFileSync } from 'node:fs'
import { loadavg } from 'node:os'
import { openDesktop } from '../support/desktop'

const STARTS = 7

/** How soon the window shows its page, from the host's own start, and how much memory the host then keeps. */
export async function bench() {
  const paints: number[] = []
  const sizes: number[] = []
  while (paints.length < STARTS) {
    const desktop = await openDesktop()
    const painted = await desktop.page.evaluate(() => new Promise<number>((resolve) => {
      new PerformanceObserver(list => list.getEntriesByName('first-contentful-paint').forEach(({ startTime }) => resolve(performance.timeOrigin + startTime)))
        .observe({ type: 'paint', buffered: true })
    }))
    paints.push(painted - desktop.started)
    // After two seconds the host has given back the memory that only its start needed.
    await desktop.page.waitForTimeout(2000)
    sizes.push(residentSize(desktop.host.pid!))
    await desktop.close()
  }
  console.log(`first painted page    ${summary(paints)} ms (wanted: 1500)`)
  console.log(`memory of the host    ${summary(sizes)} MB (wanted: under 150)`)
  console.log(`load of the machine   ${loadavg()[0].toFixed(1)}`)
}

const residentSize = (pid: number) => Number(/VmRSS:\s+(\d+)/.exec(readFileSync(`/proc/${pid}/status`, 'utf8'))?.[1]) / 1024

function summary(values: number[]): string {
  const sorted = values.map(Math.round).sort((one, other) => one - other)
  return `median ${sorted[sorted.length >> 1]}, worst ${sorted.at(-1)}`
}
