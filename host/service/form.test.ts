/*
 * Runs FormService against a mocked screen and one mocked window, to see which least size, place
 * and size the window gets when displays come, go or change. `connect` replaces the displays and
 * then calls the service's listener, if there is one. The mocked window fires no events of its
 * own, so the tests call the handlers that it has kept by hand.
 */
import type { Rectangle } from 'electron'
import { beforeEach, expect, it, vi } from 'vitest'
import { FormService } from './form'

/** A window as on Windows: maximised, it has an unseen frame of 8 pixels on each side, and still is never smaller than its least size. */
const { displays, screen, window } = vi.hoisted(() => ({
  displays: [] as { workArea: Rectangle }[],
  screen: {
    heard: new Map<string, () => void>(),
    getAllDisplays: () => displays,
    // Goes by the window's horizontal middle alone, and falls back on the first display, as when
    // the one that the window stood on is gone.
    getDisplayMatching: ({ x, width }: Rectangle) => displays.find(({ workArea }) => x + width / 2 >= workArea.x && x + width / 2 < workArea.x + workArea.width) ?? displays[0],
    on: (event: string, handler: () => void) => screen.heard.set(event, handler),
  },
  window: {
    bounds: { x: 0, y: 0, width: 0, height: 0 }, normal: { x: 0, y: 0, width: 0, height: 0 }, least: [0, 0],
    heard: new Map<string, () => void>(), focused: true, resizable: true, maximised: false, full: false,
    isFocused: () => window.focused, isResizable: () => window.resizable, isMaximized: () => window.maximised, isFullScreen: () => window.full,
    maximize: vi.fn(() => {
      const { workArea } = screen.getDisplayMatching(window.bounds)
      // The bounds from before are kept for `unmaximize`, so a test has to set them before it
      // calls `maximize`.
      window.normal = window.bounds
      window.maximised = true
      window.bounds = {
        x: workArea.x - 8, y: workArea.y - 8,
        width: Math.max(workArea.width + 16, window.least[0]), height: Math.max(workArea.height + 16, window.least[1]),
      }
    }),
    unmaximize: () => {
      window.maximised = false
      window.bounds = window.normal
    },
    getBounds: () => window.bounds, setBounds: (bounds: Rectangle) => { window.bounds = bounds },
    getSize: () => [window.bounds.width, window.bounds.height], setSize: (width: number, height: number) => { window.bounds = { ...window.bounds, width, height } },
    getMinimumSize: () => window.least, setMinimumSize: (...size: number[]) => { window.least = size },
    on: (event: string, handler: () => void) => window.heard.set(event, handler),
    center: () => {
      const { workArea } = screen.getDisplayMatching(window.bounds)
      const { width, height } = window.bounds
      window.bounds = { x: workArea.x + (workArea.width - width) / 2, y: workArea.y + (workArea.height - height) / 2, width, height }
    },
  },
}))
vi.mock('electron', () => ({ screen }))
vi.mock('../framework/events', () => ({ send: () => undefined }))
vi.mock('../framework/windows', () => ({ windows: { main: window } }))

type Area = [width: number, height: number, x?: number, y?: number]
const rectangle = ([width, height, x = 0, y = 0]: Area): Rectangle => ({ x, y, width, height })

function connect(...areas: Area[]) {
  displays.splice(0, Infinity, ...areas.map(area => ({ workArea: rectangle(area) })))
  // Nobody listens yet when `follow` connects its first displays; they are only the state that the
  // service starts from.
  screen.heard.get('display-metrics-changed')?.()
}

beforeEach(() => {
  // Otherwise the service of an earlier test would still react to `connect` and move the same
  // window.
  screen.heard.clear()
  Object.assign(window, { bounds: rectangle([900, 568]), least: [0, 0], focused: true, resizable: true, maximised: false, full: false })
})

// In the third case the width of 1280 comes from one display and the height of 800 from the other,
// so that the window fits on both.
it.each<[Area[], number[]]>([
  [[[2560, 1400]], [1600, 900]],
  [[[1920, 1040], [1366, 728]], [1366, 728]],
  [[[1280, 1400], [2560, 800]], [1280, 800]],
])('on displays of %j the window is at least %j', (areas, size) => {
  connect(...areas)
  new FormService().setMinimumResolution()
  expect(window.least).toEqual(size)
})

it('never restores a maximised window to less than its least size', () => {
  connect([1280, 800])
  const service = new FormService()
  service.setMinimumResolution()
  service.monitorFullScreenStatus()
  // The window still measures 900 by 568, less than the least size, and this handler has to
  // enlarge it.
  window.heard.get('unmaximize')!()
  expect(window.getSize()).toEqual([1280, 800])
})

function follow(...areas: Area[]) {
  connect(...areas)
  const service = new FormService()
  service.setMinimumResolution()
  service.followDisplays()
}

// Each side is fitted by itself: with the window at x 400, the growing Dock lowers the height from
// 795 to 775, but x stays, as the window already stood over the right edge. A window at y 120 and
// 900 high would end at 1020, below the new edge at 985, so it moves up to 985 - 900 = 85. Once a
// display is gone, standing over an edge is no longer respected: x 1100 becomes 1920 - 1600 = 320.
it.each<[string, Area[], Area, Area[], Area]>([
  ['a small display is plugged in', [[1920, 1040]], [1600, 900, 300, 100], [[1920, 1040], [1366, 728, 1920]], [1600, 900, 300, 100]],
  ['a small display is unplugged', [[1920, 1040], [1366, 728, 1920]], [1400, 800, 300, 100], [[1920, 1040]], [1600, 900, 300, 100]],
  ['the Dock grows over the foot of a window that is lower than the display', [[1920, 1000, 0, 25]], [1600, 900, 100, 120], [[1920, 960, 0, 25]], [1600, 900, 100, 85]],
  ['the Dock grows over a window as high as the display', [[1440, 795, 0, 25]], [1440, 795, 0, 25], [[1440, 775, 0, 25]], [1440, 775, 0, 25]],
  ['a task bar appears at the left edge of the left display', [[1920, 1040], [1920, 1040, -1920]], [1600, 900, -1900, 20], [[1920, 1040], [1860, 1040, -1860]], [1600, 900, -1860, 20]],
  ['the Dock grows below a window that stands partly beyond the right edge', [[1440, 795, 0, 25]], [1440, 795, 400, 25], [[1440, 775, 0, 25]], [1440, 775, 400, 25]],
  ['a task bar hides while the window stands across two displays', [[1920, 1040], [1920, 1040, 1920]], [1600, 900, 1200, 50], [[1920, 1080], [1920, 1040, 1920]], [1600, 900, 1200, 50]],
  ['one of the two displays that the window stands across is unplugged', [[1920, 1040], [1920, 1040, 1920]], [1600, 900, 1100, 50], [[1920, 1040]], [1600, 900, 320, 50]],
  ['the large display is unplugged from a laptop', [[1366, 728], [1920, 1040, 1366]], [1800, 1000, 1400, 20], [[1366, 728]], [1366, 728]],
])('moves and resizes a window no more than the displays require: %s', (_change, before, bounds, after, fitting) => {
  // This stores the old work areas in the service, which needs them to tell whether the window
  // stood within a display before the change.
  follow(...before)
  window.bounds = rectangle(bounds)
  connect(...after)
  expect(window.bounds).toEqual(rectangle(fitting))
})

it.each<[string, Area[], number]>([
  ['a small display is plugged in', [[1920, 1040], [1366, 728, 1920]], 0],
  ['the display becomes smaller than the window\'s least size', [[1366, 728]], 1],
])('maximises a maximised window anew only if its display has become too small for it: %s', (_change, after, times) => {
  follow([1920, 1040])
  window.bounds = rectangle([1600, 900, 100, 50])
  window.maximize()
  // Forgets the call above, so that only the service's own calls are counted; what the mock does
  // stays.
  window.maximize.mockClear()
  connect(...after)
  expect(window.maximize).toHaveBeenCalledTimes(times)
  const [[width, height]] = after
  // The maximised window of 1936 by 1056 exceeds 1366 by 728 plus 16 pixels of frame, so it is
  // restored, fitted and maximised again, to 1382 by 744. The least size must be lowered before
  // that, or the window would stay at least 1600 by 900.
  expect([window.maximised, window.bounds]).toEqual([true, rectangle([width + 16, height + 16, -8, -8])])
})

it('fits the window to a changed display once the window is in front, but leaves the sign-in window as it is', () => {
  follow([1600, 900])
  window.bounds = rectangle([1600, 900])
  window.focused = false
  connect([1280, 680])
  expect(window.getSize()).toEqual([1600, 900])
  Object.assign(window, { focused: true, full: true })
  // A skipped fitting leaves the stored areas as they were, so the change is still noticed at a
  // later focus.
  window.heard.get('focus')!()
  expect(window.getSize()).toEqual([1600, 900])
  window.full = false
  window.heard.get('focus')!()
  expect(window.getSize()).toEqual([1280, 680])

  // The service knows the sign-in window by its not being resizable, and then changes neither its
  // bounds nor its least size.
  Object.assign(window, { resizable: false, bounds: rectangle([900, 568]), least: [900, 568] })
  connect([1920, 1040])
  expect([window.getSize(), window.least]).toEqual([[900, 568], [900, 568]])
})
