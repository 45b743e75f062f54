/*
 * Answers the page's question about the operating system with the system service's result.
 */
import { Controller, type ChannelsOf } from '../framework/controllers'
import { services } from '../service/services'

export class SystemController extends Controller implements ChannelsOf<'system'> {
  getOperatingSystem() {
    return services('system').getOperatingSystem()
  }
}
