import type { Page } from 'playwright-core'

/** Runs in the page: the time from now until `selector` is there and nothing lies over it. */
function timeToSee(selector: string): Promise<number> {
  const start = performance.now()
  return new Promise((resolve, reject) => requestAnimationFrame(function look() {
    const time = performance.now() - start
    const element = document.querySelector(selector)
    const { left = 0, right = 0, top = 0, height = 0 } = element?.getBoundingClientRect() ?? {}
    // The middle of a wide table's row may lie outside the window.
    if (element?.contains(document.elementFromPoint((left + Math.min(right, innerWidth)) / 2, top + height / 2))) resolve(time)
    else if (time > 20_000) reject(new Error(`${selector} is not to be seen`))
    else requestAnimationFrame(look)
  }))
}

/** Milliseconds from a click on `target` until `selector` can be used. */
export function clickToSee(page: Page, target: string, selector: string): Promise<number> {
  return page.evaluate(`(document.querySelector(${JSON.stringify(target)}).click(), (${timeToSee})(${JSON.stringify(selector)}))`)
}

/** Milliseconds from a change of the address until `selector` can be used. */
export function addressToSee(page: Page, address: string, selector: string): Promise<number> {
  return page.evaluate(`(location.hash = ${JSON.stringify(address)}, (${timeToSee})(${JSON.stringify(selector)}))`)
}

/** How long it takes from a typed letter until the page is laid out again. */
export function timeOfKey(page: Page, selector: string): Promise<number> {
  return page.evaluate(async (selector) => {
    const input = document.querySelector<HTMLInputElement>(selector)!
    const times: number[] = []
    while (times.length < 20) {
      await new Promise(requestAnimationFrame)
      const start = performance.now()
      input.value += 'a'
      input.dispatchEvent(new InputEvent('input', { bubbles: true }))
      await new Promise(resolve => setTimeout(resolve))
      document.body.getBoundingClientRect()
      times.push(performance.now() - start)
    }
    return times.sort((one, other) => one - other)[times.length >> 1]!
  }, selector)
}

/** How long it takes from a tick in a box until the page is laid out again. */
export function timeOfTick(page: Page, selector: string): Promise<number> {
  return page.evaluate(async (selector) => {
    const box = document.querySelector<HTMLElement>(selector)!
    const times: number[] = []
    while (times.length < 20) {
      await new Promise(requestAnimationFrame)
      const start = performance.now()
      box.click()
      await new Promise(resolve => setTimeout(resolve))
      document.body.getBoundingClientRect()
      times.push(performance.now() - start)
    }
    return times.sort((one, other) => one - other)[times.length >> 1]!
  }, selector)
}

export const median = (times: number[]) => times.toSorted((one, other) => one - other)[times.length >> 1]!
