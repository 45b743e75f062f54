import { screen, type BrowserWindow, type Rectangle } from 'electron'
import { clamp, isEqual } from 'lodash-es'
import { MINIMUM_SCREEN_HEIGHT, MINIMUM_SCREEN_WIDTH } from '../config/const'
import { send } from '../framework/events'
import { Component } from '../framework/registry'
import { windows } from '../framework/windows'

const MONITOR_SCREEN_SIZE_CHANNEL = 'controller.forms.monitorScreenStatus'

/** Windows counts the frame of a maximised window, of which nothing is seen: 8 pixels on each side. */
const UNSEEN_FRAME = 16

/** Where a rectangle begins, and how long it is, across or down. */
type Span = [start: number, length: number]

export class FormService extends Component {
  /** The displays' work areas when the window was last fitted to them. */
  private areas: Rectangle[] = []

  setMinimumResolution(): void {
    this.areas = workAreas()
    windows.main.setMinimumSize(...leastSize(this.areas))
  }

  /** Fits the window anew when the displays change, as with docks, projectors and remote sessions. */
  followDisplays(): void {
    const follow = () => this.follow()
    screen.on('display-added', follow)
    screen.on('display-removed', follow)
    screen.on('display-metrics-changed', follow)
    // Fitting a window brings it to the front, so one that is hidden or behind other programs is fitted once its user returns to it.
    windows.main.on('focus', follow)
  }

  private follow() {
    const window = windows.main
    // The sign-in window keeps a size of its own, and a film that fills the screen isn't interrupted.
    if (!window.isFocused() || !window.isResizable() || window.isFullScreen() || isEqual(this.areas, workAreas())) return
    const before = this.areas
    this.setMinimumResolution()
    if (!window.isMaximized()) return fit(window, before)
    const { width, height } = window.getBounds()
    const area = areaOf(window)
    if (width <= area.width + UNSEEN_FRAME && height <= area.height + UNSEEN_FRAME) return
    window.unmaximize()
    fit(window, before)
    window.maximize()
  }

  monitorFullScreenStatus(): void {
    const window = windows.main
    window.on('maximize', () => send(MONITOR_SCREEN_SIZE_CHANNEL, true))
    window.on('unmaximize', () => {
      send(MONITOR_SCREEN_SIZE_CHANNEL, false)
      // macOS may go back to the size that the window had while its user signed in, which is too small now.
      const [width, height] = window.getSize()
      const [leastWidth, leastHeight] = window.getMinimumSize()
      if (width < leastWidth || height < leastHeight) window.setSize(Math.max(width, leastWidth), Math.max(height, leastHeight))
      window.center()
    })
  }
}

const workAreas = () => screen.getAllDisplays().map(display => display.workArea)

const areaOf = (window: BrowserWindow) => screen.getDisplayMatching(window.getBounds()).workArea

/** The least size that the window may have. Width and height are each lowered to the smallest work area, on whichever display that is. */
function leastSize(areas: Rectangle[]): [width: number, height: number] {
  return [
    Math.min(MINIMUM_SCREEN_WIDTH, ...areas.map(area => area.width)),
    Math.min(MINIMUM_SCREEN_HEIGHT, ...areas.map(area => area.height)),
  ]
}

const across = ({ x, width }: Rectangle): Span => [x, width]
const down = ({ y, height }: Rectangle): Span => [y, height]

/** Moves and sizes a window only as far as its display and its least size demand. */
function fit(window: BrowserWindow, before: Rectangle[]) {
  const bounds = window.getBounds()
  const area = areaOf(window)
  const [leastWidth, leastHeight] = window.getMinimumSize()
  const isDisplayGone = screen.getAllDisplays().length < before.length

  function fitAlong(side: typeof across, least: number): Span {
    const [start, length] = side(bounds)
    const [from, room] = side(area)
    const stoodWithin = before.map(side).some(([from, room]) => start >= from && start + length <= from + room)
    // A window stays where its user has pushed it, over an edge or across two displays, and where Windows has snapped it, with its unseen frame.
    if (!stoodWithin && !isDisplayGone && length <= room + UNSEEN_FRAME) return [start, length]
    const fitting = clamp(length, least, room)
    return [clamp(start, from, from + room - fitting), fitting]
  }

  const [x, width] = fitAlong(across, leastWidth)
  const [y, height] = fitAlong(down, leastHeight)
  const fitting = { x, y, width, height }
  if (!isEqual(fitting, bounds)) window.setBounds(fitting)
}
