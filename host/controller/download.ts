/*
 * Hands the page's download requests to the download service. Starting and pausing answer nothing,
 * so a page that wants to see the tasks has to call `getDownloadLibraryList`.
 */
import { Controller, type ChannelsOf } from '../framework/controllers'
import { services } from '../service/services'

export class DownloadController extends Controller implements ChannelsOf<'download'> {
  createTask({ url, fileName }: { url: string, fileName?: string }) {
    services('download').start(url, fileName)
  }

  pauseTask({ id }: { id: number }) {
    services('download').pauseOrStartById(id)
  }

  getDownloadLibraryList() {
    return services('download').getAllTask()
  }
}
