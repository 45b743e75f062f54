/*
 * The channels between the interface and the desktop host. A call carries one argument and answers
 * what the host's method returns; events go the other way.
 */

export type OperatingSystem = 'windows' | 'macos' | 'linux'

export interface WindowSize {
  width: number
  height: number
}

/** -1 failed, 1 downloading, 2 done. */
export type DownloadStatus = -1 | 1 | 2

export interface DownloadRecord {
  /** Start of the download in seconds since 1970, with its fraction. */
  taskId: number
  fileName: string
  totalBytes: number
  bytesReceived: number
  originalUrl: string
  path: string
  /** Percent, 0 to 100. */
  downloadRatio: number
  /** Bytes a second since the last report; absent from the first one. */
  speed?: number
  isPaused: boolean
  /** What has broken the download off: it waits as if it was paused, and goes on by itself. */
  broken?: 'connection' | 'disk'
  status: DownloadStatus
}

export interface DownloadListing<Result> {
  action: string
  result: Result
  /** Newest first. */
  all_list: DownloadRecord[]
}

export interface SearchKeyword {
  word: string
  type?: string
  /** The time of the search in milliseconds, by which it can be deleted. */
  id: number
}

export interface UserDataAnswer<Data> {
  /** 0 done, -1 refused. */
  status: 0 | -1
  data: Data
  message: string
}

/** What a page may choose of a window that it opens. */
export interface SubWindowOptions {
  title?: string
  width?: number
  height?: number
  x?: number
  y?: number
  frame?: boolean
  center?: boolean
  resizable?: boolean
  show?: boolean
  backgroundColor?: string
}

interface Call<Argument, Answer> {
  argument: Argument
  answer: Answer
}

type Plain<Answer = void> = Call<void, Answer>

export interface HostCalls {
  'controller.forms.minimizeWindow': Plain<'minimize'>
  'controller.forms.maximizeWindow': Plain<'maximize' | 'unmaximize'>
  'controller.forms.closeWindow': Plain
  /** The page's answer to 'app.exit': true ends the client, false shows its window, where the page asks the user first. */
  'controller.forms.answerExit': Call<boolean, void>
  'controller.forms.closeSubWindow': Call<string, void>
  'controller.forms.loginWindow': Call<WindowSize, void>
  'controller.forms.restoreWindow': Call<Partial<WindowSize> | void, void>
  'controller.forms.loginDesk': Plain
  'controller.forms.macosTest': Plain
  'controller.forms.openConsole': Plain
  'controller.forms.openNewWindow': Call<{ content: string, windowName: string, windowConfig?: SubWindowOptions }, number | undefined>
  'controller.forms.replaceMainWindow': Plain
  'controller.forms.addSonWindow': Plain
  'controller.forms.getCurrentWindow': Call<{ windowName?: string } | void, void>

  /** `fileName` counts where the server's answer names none. */
  'controller.download.createTask': Call<{ url: string, fileName?: string }, void>
  'controller.download.pauseTask': Call<{ id: number }, void>
  'controller.download.getDownloadLibraryList': Call<{ word: string }, DownloadRecord[]>

  'controller.database.addDownloadItem': Call<{ item: DownloadRecord }, DownloadListing<DownloadRecord[]>>
  'controller.database.getAllDownloadRecords': Plain<DownloadListing<null>>
  'controller.database.updateDownloadRecords': Call<
    { item: Partial<DownloadRecord> & Pick<DownloadRecord, 'taskId'> },
    DownloadListing<DownloadRecord | undefined>
  >

  'controller.os.getMacAddress': Plain<string>
  'controller.os.openDirectory': Call<{ id: string }, boolean>
  'controller.os.setJsonOsData': Call<{ key: string, value: unknown }, void>
  'controller.os.getWCid': Call<string, number | undefined>
  'controller.os.getWid': Call<string | void, number | undefined>
  'controller.system.getOperatingSystem': Plain<OperatingSystem | false>

  'controller.userData.addSearchKeywords': Call<{ key: string, value: SearchKeyword }, UserDataAnswer<SearchKeyword[]>>
  'controller.userData.findSearchKeywordList': Call<{ key: string }, UserDataAnswer<SearchKeyword[]>>
  'controller.userData.deleteAllHistory': Call<{ key: string }, UserDataAnswer<SearchKeyword[]>>
  'controller.userData.deleteItem': Call<{ key: string, id: number }, UserDataAnswer<SearchKeyword[]>>
  'controller.userData.getJsonValue': Call<{ key: string }, UserDataAnswer<unknown>>
  'controller.userData.setJsonData': Call<{ key: string, value: unknown }, void>

  'controller.framework.openSoftware': Call<string, boolean>
  'controller.framework.checkForUpdater': Plain
  'controller.framework.downloadApp': Plain
  'controller.framework.ipcInvokeMsg': Call<string, string>
  'controller.framework.ipcSendSyncMsg': Call<string, string>

  'controller.example.test': Plain<'mini'>
}

export interface HostEvents {
  /** The main window was maximised (true) or restored (false). */
  'controller.forms.monitorScreenStatus': boolean
  /** The records of this run's downloads. */
  'controller.download.monitoringDownloadStatus': DownloadRecord[]
  'controller.login.weixinLogin': { url: string }
  /** JSON text of an `UpdateState`, or of a plain text while the check runs. */
  'app.updater': string
  /** The user wants to end the client. Without an answer it ends by itself. */
  'app.exit': void
  'subWindow': { type: 'close', params: { id: number } }
}

export interface UpdateState {
  /** -1 error, 1 available, 2 none, 3 downloading, 4 downloaded. */
  status: -1 | 1 | 2 | 3 | 4
  desc: string
  percentNumber?: number
  totalSize?: string
  transferredSize?: string
}

export type HostChannel = keyof HostCalls
export type HostEvent = keyof HostEvents

/** The only way from the page to the host, published as `window.host`; in a browser there is none. */
export interface HostBridge {
  invoke<Channel extends HostChannel>(
    channel: Channel,
    ...argument: void extends HostCalls[Channel]['argument']
      ? [argument?: HostCalls[Channel]['argument']]
      : [argument: HostCalls[Channel]['argument']]
  ): Promise<HostCalls[Channel]['answer']>
  on<Event extends HostEvent>(event: Event, handler: (event: unknown, payload: HostEvents[Event]) => void): void
  removeAllListeners(event: HostEvent): void
  /** Opens a web address in the system's browser. */
  openExternal(url: string): void
}
