import { Controller, type ChannelsOf } from '../framework/controllers'
import { windows } from '../framework/windows'
import { services } from '../service/services'

export class DownloadController extends Controller implements ChannelsOf<'download'> {
  createTask({ url }: { url: string }) {
    windows.main.webContents.downloadURL(url)
  }

  pauseTask({ id }: { id: number }) {
    services('download').pauseOrStartById(id)
  }

  getDownloadLibraryList() {
    return services('download').getAllTask()
  }
}
