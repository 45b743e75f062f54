import { screen } from 'electron'
import { MINIMUM_SCREEN_HEIGHT, MINIMUM_SCREEN_WIDTH } from '../config/const'
import { send } from '../framework/events'
import { Component } from '../framework/registry'
import { windows } from '../framework/windows'

const MONITOR_SCREEN_SIZE_CHANNEL = 'controller.forms.monitorScreenStatus'

export class FormService extends Component {
  /** Width and height are each lowered to the smallest work area, on whichever display that is. */
  setMinimumResolution(): void {
    const areas = screen.getAllDisplays().map(display => display.workArea)
    windows.main.setMinimumSize(
      Math.min(MINIMUM_SCREEN_WIDTH, ...areas.map(area => area.width)),
      Math.min(MINIMUM_SCREEN_HEIGHT, ...areas.map(area => area.height)),
    )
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
