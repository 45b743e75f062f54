import { expect, it, vi } from 'vitest'
import { FormService } from './form'

/** As on Windows, where also a maximised window is never smaller than its least size. */
const { displays, screen, window } = vi.hoisted(() => ({
  displays: [] as { workArea: { width: number, height: number } }[],
  screen: {
    heard: new Map<string, () => void>(),
    getAllDisplays: () => displays, getDisplayMatching: () => displays[0],
    on: (event: string, handler: () => void) => screen.heard.set(event, handler),
  },
  window: {
    size: [900, 568], least: [0, 0], heard: new Map<string, () => void>(), focused: true, resizable: true, maximised: false, full: false,
    isFocused: () => window.focused, isResizable: () => window.resizable, isMaximized: () => window.maximised, isFullScreen: () => window.full, getBounds: () => ({}),
    maximize: () => {
      window.maximised = true
      window.size = [Math.max(displays[0].workArea.width, window.least[0]), Math.max(displays[0].workArea.height, window.least[1])]
    },
    unmaximize: () => { window.maximised = false },
    getSize: () => window.size, setSize: (...size: number[]) => { window.size = size },
    getMinimumSize: () => window.least, setMinimumSize: (...size: number[]) => { window.least = size },
    on: (event: string, handler: () => void) => window.heard.set(event, handler), center: () => undefined,
  },
}))
vi.mock('electron', () => ({ screen }))
vi.mock('../framework/events', () => ({ send: () => undefined }))
vi.mock('../framework/windows', () => ({ windows: { main: window } }))

const connect = (...areas: number[][]) => displays.splice(0, Infinity, ...areas.map(([width, height]) => ({ workArea: { width, height } })))

it.each([
  [[[2560, 1400]], [1600, 900]],
  [[[1920, 1040], [1366, 728]], [1366, 728]],
  [[[1280, 1400], [2560, 800]], [1280, 800]],
])('on displays of %j the window is at least %j', (areas, size) => {
  connect(...areas)
  new FormService().setMinimumResolution()
  expect(window.least).toEqual(size)
})

it('is never restored to less than that', () => {
  new FormService().monitorFullScreenStatus()
  window.heard.get('unmaximize')!()
  expect(window.size).toEqual([1280, 800])
})

it('fits the window to other displays as soon as it is in front, but for the one to sign in', () => {
  const service = new FormService()
  service.followDisplays()
  const change = (width: number, height: number) => {
    connect([width, height])
    screen.heard.get('display-metrics-changed')!()
    return window.size
  }
  connect([1920, 1040])
  service.setMinimumResolution()
  window.maximize()
  expect(change(1366, 728)).toEqual([1366, 728])
  expect(window.maximised).toBe(true)

  window.focused = false
  expect(change(1280, 680)).toEqual([1366, 728])
  Object.assign(window, { focused: true, full: true })
  expect(change(1280, 680)).toEqual([1366, 728])
  window.full = false
  window.heard.get('focus')!()
  expect(window.size).toEqual([1280, 680])

  window.unmaximize()
  expect(change(1024, 728)).toEqual([1024, 680])

  Object.assign(window, { resizable: false, size: [900, 568], least: [900, 568] })
  change(1920, 1040)
  expect([window.size, window.least]).toEqual([[900, 568], [900, 568]])
})
