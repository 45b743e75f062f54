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
      window.center()
    })
  }
}
