import { sumBy } from 'lodash-es'
import type { Room } from '../../word/page'
import type { Line } from './lines'
import type { Neighbours } from './neighbours'
import { sizesOf } from './scan-sizes'
import type { Stack } from './stacks'

/** Office programs may make lines a little higher than they were measured. */
const HIGHER = 1.04

/** Room that is left free on each page, in twentieths of a point: office programs may end a page up to a line early. */
export const SPARE = 400

/** To share a page with words, a scan may shrink to this part of the width that it has on a page of its own. */
const SMALLER = 0.75

export const heightOf = (lines: readonly Line[]) => HIGHER * sumBy(lines, 'height')

/** Chooses the lines that share a page with the scans: the first choice that leaves all scans enough room to be read, or else the last one. Also gives the scans' sizes beside them. */
export function bestOf(choices: readonly Neighbours[], stacks: readonly Stack[], page: Room): { neighbours: Neighbours, sizes: Room[][] } {
  const most = page.height - SPARE
  const others = Math.max(most / 2, most - heightOf(choices[0].head))
  const onOwnPage = (stack: Stack, width = stack.width) => sizesOf({ ...stack, width }, { first: others, others, below: 0 })
  const sizesBeside = ({ head, above, below }: Neighbours) => stacks.map(stack => sizesOf(stack, {
    first: most - stack.above - heightOf(stack.isFirst ? above : head), others, below: stack.below + heightOf(below),
  }))

  const last = choices.at(-1)!
  // Even with the last choice, the words in its cell may leave a scan less than half its width. It then goes to the cell's next page, in full size.
  const alone = sizesBeside(last).map((sizes, index) => {
    const largest = onOwnPage(stacks[index])
    return sizes.some(({ width }, at) => width < largest[at].width / 2) ? largest : sizes
  })
  for (const neighbours of choices.slice(0, -1)) {
    const sizes = sizesBeside(neighbours)
    const areReadable = stacks.every((stack, index) => {
      const largest = onOwnPage(stack, page.width)
      return sizes[index].every(({ width }, at) => width >= Math.min(stack.readable, alone[index][at].width, SMALLER * largest[at].width))
    })
    if (areReadable) return { neighbours, sizes }
  }
  return { neighbours: last, sizes: alone }
}
