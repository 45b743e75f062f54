import type { HostChannel, HostEvent } from '@/contract/host'

/** Channels by the short names that screens use. */
export const ipcApiRoute = {
  closeWindow: 'controller.forms.closeWindow',
  answerExit: 'controller.forms.answerExit',
  minimizeWindow: 'controller.forms.minimizeWindow',
  maximizeWindow: 'controller.forms.maximizeWindow',
  loginWindow: 'controller.forms.loginWindow',
  loginDesk: 'controller.forms.loginDesk',
  openNewWindow: 'controller.forms.openNewWindow',
  getCurrentWindow: 'controller.forms.getCurrentWindow',
  monitorScreenStatus: 'controller.forms.monitorScreenStatus',
  openConsole: 'controller.forms.openConsole',
  downloadFile: 'controller.download.createTask',
  monitoringDownloadStatus: 'controller.download.monitoringDownloadStatus',
  pauseTask: 'controller.download.pauseTask',
  getDownloadLibraryList: 'controller.download.getDownloadLibraryList',
  weixinLogin: 'controller.login.weixinLogin',
  getOperatingSystem: 'controller.system.getOperatingSystem',
  addDownloadItem: 'controller.database.addDownloadItem',
  getAllDownloadRecords: 'controller.database.getAllDownloadRecords',
  updateDownloadRecords: 'controller.database.updateDownloadRecords',
  checkForUpdater: 'controller.framework.checkForUpdater',
  downloadApp: 'controller.framework.downloadApp',
  openDirectory: 'controller.os.openDirectory',
} as const satisfies Record<string, HostChannel | HostEvent>

/** Host events whose names don't follow the pattern of the others. */
export const specialIpcRoute = {
  appUpdater: 'app.updater',
  appExit: 'app.exit',
} as const satisfies Record<string, HostEvent>
