import { screen } from 'electron'
import { isEqual } from 'lodash-es'
import { MINIMUM_SCREEN_HEIGHT, MINIMUM_SCREEN_WIDTH } from '../config/const'
import { send } from '../framework/events'
import { Component } from '../framework/registry'
import { windows } from '../framework/windows'

const MONITOR_SCREEN_SIZE_CHANNEL = 'controller.forms.monitorScreenStatus'

export class FormService extends Component {
  private least: [width: number, height: number] = [0, 0]

  setMinimumResolution(): void {
    this.least = leastSize()
    windows.main.setMinimumSize(...this.least)
  }

  /** Docks, projectors and remote sessions change them. */
  followDisplays(): void {
    const follow = () => this.follow()
    screen.on('display-added', follow)
    screen.on('display-removed', follow)
    screen.on('display-metrics-changed', follow)
    // Fitting it brings a window to the front: one that is hidden or behind other programs waits until it is there.
    windows.main.on('focus', follow)
  }

  private follow() {
    const window = windows.main
    // The sign-in window has a size of its own, and a film that fills the screen goes on.
    if (!window.isFocused() || !window.isResizable() || window.isFullScreen() || isEqual(this.least, leastSize())) return
    this.setMinimumResolution()
    const isMaximized = window.isMaximized()
    if (isMaximized) window.unmaximize()
    const [width, height] = window.getSize()
    const { workArea } = screen.getDisplayMatching(window.getBounds())
    window.setSize(Math.min(width, workArea.width), Math.min(height, workArea.height))
    window.center()
    if (isMaximized) window.maximize()
  }

  monitorFullScreenStatus(): void {
    const window = windows.main
    window.on('maximize', () => send(MONITOR_SCREEN_SIZE_CHANNEL, true))
    window.on('unmaximize', () => {
      send(MONITOR_SCREEN_SIZE_CHANNEL, false)
      // macOS goes back to the size of the sign-in window, however small that is now.
      const [width, height] = window.getSize()
      const [leastWidth, leastHeight] = window.getMinimumSize()
      if (width < leastWidth || height < leastHeight) window.setSize(Math.max(width, leastWidth), Math.max(height, leastHeight))
      window.center()
    })
  }
}

/** Width and height are each lowered to the smallest work area, on whichever display that is. */
function leastSize(): [width: number, height: number] {
  const areas = screen.getAllDisplays().map(display => display.workArea)
  return [
    Math.min(MINIMUM_SCREEN_WIDTH, ...areas.map(area => area.width)),
    Math.min(MINIMUM_SCREEN_HEIGHT, ...areas.map(area => area.height)),
  ]
}
