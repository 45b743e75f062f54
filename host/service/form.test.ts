import { expect, it, vi } from 'vitest'
import { FormService } from './form'

const { displays, window } = vi.hoisted(() => ({
  displays: [] as object[],
  window: {
    size: [900, 568], least: [0, 0], heard: new Map<string, () => void>(),
    getSize: () => window.size, setSize: (...size: number[]) => { window.size = size },
    getMinimumSize: () => window.least, setMinimumSize: (...size: number[]) => { window.least = size },
    on: (event: string, handler: () => void) => window.heard.set(event, handler), center: () => undefined,
  },
}))
vi.mock('electron', () => ({ screen: { getAllDisplays: () => displays } }))
vi.mock('../framework/events', () => ({ send: () => undefined }))
vi.mock('../framework/windows', () => ({ windows: { main: window } }))

it.each([
  [[[2560, 1400]], [1600, 900]],
  [[[1920, 1040], [1366, 728]], [1366, 728]],
  [[[1280, 1400], [2560, 800]], [1280, 800]],
])('on displays of %j the window is at least %j', (areas, size) => {
  displays.splice(0, Infinity, ...areas.map(([width, height]) => ({ workArea: { width, height } })))
  new FormService().setMinimumResolution()
  expect(window.least).toEqual(size)
})

it('is never restored to less than that', () => {
  new FormService().monitorFullScreenStatus()
  window.heard.get('unmaximize')!()
  expect(window.size).toEqual([1280, 800])
})
