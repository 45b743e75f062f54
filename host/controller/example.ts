/*
 * Minimizes the main window, whichever window the call came from, and answers "mini".
 */
import { Controller, type ChannelsOf } from '../framework/controllers'
import { windows } from '../framework/windows'

export class ExampleController extends Controller implements ChannelsOf<'example'> {
  test() {
    windows.main.minimize()
    return 'mini' as const
  }
}
