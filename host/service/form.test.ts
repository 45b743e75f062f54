import { expect, it, vi } from 'vitest'
import { FormService } from './form'

const { displays, smallest } = vi.hoisted(() => ({ displays: [] as object[], smallest: [] as number[][] }))
vi.mock('electron', () => ({ screen: { getAllDisplays: () => displays } }))
vi.mock('../framework/events', () => ({}))
vi.mock('../framework/windows', () => ({ windows: { main: { setMinimumSize: (...size: number[]) => smallest.push(size) } } }))

it.each([
  [[[2560, 1400]], [1600, 900]],
  [[[1920, 1040], [1366, 728]], [1366, 728]],
  [[[1280, 1400], [2560, 800]], [1280, 800]],
])('on displays of %j the window is at least %j', (areas, size) => {
  displays.splice(0, Infinity, ...areas.map(([width, height]) => ({ workArea: { width, height } })))
  new FormService().setMinimumResolution()
  expect(smallest.at(-1)).toEqual(size)
})
