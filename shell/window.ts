import type { BrowserWindowConstructorOptions } from 'electron'
import { randomBytes } from 'node:crypto'
import { EventEmitter } from 'node:events'
import { app } from './app'
import type { Protocol } from './browser/cdp'
import { until } from './browser/until'
import type { X11 } from './browser/x11'
import { WebContents } from './contents'
import { screen } from './screen'

type Bounds = Protocol.Browser.Bounds
interface Size { width: number, height: number }

/** The window manager's names for a maximised window. */
const MAXIMIZED = ['_NET_WM_STATE_MAXIMIZED_HORZ', '_NET_WM_STATE_MAXIMIZED_VERT']

const open = new Set<BrowserWindow>()
let focused: BrowserWindow | undefined
const setFocused = (window: BrowserWindow) => { focused = window }

/**
 * A window without tabs or address bar. Electron's methods act at once; here each waits its turn behind those
 * before it, while the answers come from what the window was last told or seen to be.
 */
export class BrowserWindow extends EventEmitter {
  readonly webContents: WebContents
  private steps: Promise<unknown>
  private windowId = 0
  /** Absent where no window manager answers; the window then keeps the system's frame. */
  private x11: X11 | undefined
  private xWindow = 0
  private visible = false
  private maximized = false
  private minimized = false
  /** Whether the window was maximised when the window manager last told: an event is sent only when that changes. */
  private seenMaximized = false
  private destroyed = false
  private resizable: boolean
  private size: Size
  private minimum: Size
  private position: { left: number, top: number } | undefined

  static getAllWindows = () => [...open]
  static getFocusedWindow = () => focused && !focused.destroyed ? focused : null

  constructor(private readonly options: BrowserWindowConstructorOptions = {}) {
    super()
    const { width = 800, height = 600, minWidth = 0, minHeight = 0, resizable = true, show = true, x, y, webPreferences = {} } = options
    this.size = { width, height }
    this.minimum = { width: minWidth, height: minHeight }
    this.resizable = resizable
    this.position = x === undefined || y === undefined ? undefined : { left: x, top: y }
    this.webContents = new WebContents(webPreferences)
    this.webContents.mayClose = () => this.askToClose()
    this.webContents.moveTo = (left, top) => {
      if (this.maximized) return
      this.position = { left, top }
      this.step(() => this.setBounds({ left, top }))
    }
    this.webContents.once('painted', () => this.emit('ready-to-show'))
    open.add(this)
    this.steps = this.create()
    if (show) this.show()
  }

  private async create() {
    const chromium = await app.chromium
    const { width, height } = screen.getPrimaryDisplay().bounds
    // Tells this page, and the window around it, from all others.
    const mark = `about:blank#${randomBytes(8).toString('hex')}`
    // Born as a speck in the corner, since a window can't be born hidden.
    this.windowId = await chromium.extension.evaluate<number>(`chrome.windows.create({
      url: '${mark}', type: 'popup', focused: false, left: ${width - 2}, top: ${height - 2}, width: 2, height: 2 }).then(({ id }) => id)`)
    const { browser } = chromium.connection
    const targetId = await until(async () => {
      const { targetInfos } = await browser.send('Target.getTargets', {})
      return targetInfos.find(target => target.url === mark)?.targetId
    })
    browser.on('Target.targetDestroyed', gone => gone.targetId === targetId && this.gone())
    browser.on('Target.targetCrashed', gone => gone.targetId === targetId && app.emit('render-process-gone', {}, this.webContents, { reason: 'crashed' }))
    await Promise.all([this.webContents.attach(chromium, targetId), chromium.x11 && this.withdraw(chromium.x11, mark)])
    // The page is drawn for this size before anybody sees it.
    await this.setBounds(this.size)
    app.emit('browser-window-created', {}, this)
  }

  private async withdraw(x11: X11, title: string) {
    x11.onProperty = window => void BrowserWindow.changed(x11, window)
    this.xWindow = await until(() => x11.find(title))
    this.x11 = x11
    x11.watch(this.xWindow)
    await x11.hide(this.xWindow)
    if (this.options.frame === false) await x11.setProperty(this.xWindow, '_MOTIF_WM_HINTS', '_MOTIF_WM_HINTS', 2, 0, 0, 0, 0)
  }

  private step(work: () => Promise<unknown> | void) {
    this.steps = this.steps.then(() => this.destroyed ? undefined : work()).catch((error: Error) => console.error('[shell] window', error.message))
  }

  private async setBounds(bounds: Bounds) {
    const { connection } = await app.chromium
    await connection.browser.send('Browser.setWindowBounds', { windowId: this.windowId, bounds })
  }

  private async limit() {
    const least = this.resizable ? this.minimum : this.size
    const most = this.resizable ? { width: 32767, height: 32767 } : this.size
    await this.x11?.setProperty(this.xWindow, 'WM_NORMAL_HINTS', 'WM_SIZE_HINTS',
      (1 << 4) | (1 << 5), 0, 0, 0, 0, least.width, least.height, most.width, most.height, 0, 0, 0, 0, 0, 0, 0, 0, 0)
  }

  async loadURL(url: string): Promise<void> {
    await this.steps
    await this.webContents.loadURL(url)
  }

  show(): void {
    const hidden = !this.visible
    this.visible = true
    this.step(async () => {
      const { maximized } = this
      if (hidden) await this.limit()
      // This also ends the minimised state, or the window would come back in it.
      if (hidden) await this.x11?.setState(this.xWindow, ...maximized ? MAXIMIZED : [])
      await this.x11?.show(this.xWindow)
      await this.x11?.activate(this.xWindow)
      if (!hidden) return
      // A window that was hidden has lost its place.
      await this.place()
      if (maximized) await this.setBounds({ windowState: 'maximized' })
    })
  }

  hide(): void {
    this.visible = false
    this.step(() => this.x11 ? this.x11.hide(this.xWindow) : this.setBounds({ windowState: 'minimized' }))
  }

  focus(): void {
    setFocused(this)
    this.step(() => this.x11?.activate(this.xWindow))
  }

  maximize(): void {
    this.maximized = true
    this.step(() => this.changeState('maximized'))
  }

  unmaximize(): void {
    this.maximized = false
    this.step(() => this.changeState('normal'))
  }

  minimize(): void {
    this.minimized = true
    this.step(() => this.setBounds({ windowState: 'minimized' }))
  }

  restore(): void {
    this.minimized = false
    this.step(() => this.setBounds({ windowState: 'normal' }))
  }

  center(): void {
    this.position = undefined
    this.step(() => this.place())
  }

  setSize(width: number, height: number): void {
    this.size = { width, height }
    this.step(async () => {
      await this.limit()
      await this.place()
    })
  }

  setMinimumSize(width: number, height: number): void {
    this.minimum = { width, height }
    this.size = { width: Math.max(width, this.size.width), height: Math.max(height, this.size.height) }
    this.step(() => this.limit())
  }

  setResizable(resizable: boolean): void {
    this.resizable = resizable
    this.step(() => this.limit())
  }

  getSize = () => [this.size.width, this.size.height]
  getMinimumSize = () => [this.minimum.width, this.minimum.height]
  isFocused = () => BrowserWindow.getFocusedWindow() === this
  isMaximized = () => this.maximized
  isMinimized = () => this.minimized
  isDestroyed = () => this.destroyed
  /** The task bar has no progress here. */
  setProgressBar = () => undefined

  destroy(): void {
    void this.steps.then(() => this.webContents.close())
    this.gone()
  }

  /** Told by the system: the state of this window, or the focus, has changed. */
  private static async changed(x11: X11, xWindow: number) {
    if (x11.isRoot(xWindow)) {
      const active = await x11.active()
      focused = [...open].find(window => window.xWindow === active) ?? focused
      return
    }
    const window = [...open].find(each => each.xWindow === xWindow)
    if (!window?.visible) return
    const [minimized, ...maximized] = await x11.hasState(xWindow, '_NET_WM_STATE_HIDDEN', ...MAXIMIZED)
    window.minimized = minimized
    window.seeMaximized(maximized.every(Boolean))
  }

  private async changeState(windowState: 'maximized' | 'normal') {
    await this.setBounds({ windowState })
    // Without a window manager, nobody reports that the window has changed.
    if (!this.x11) this.seeMaximized(windowState === 'maximized')
  }

  private seeMaximized(maximized: boolean) {
    if (this.seenMaximized === maximized) return
    this.seenMaximized = this.maximized = maximized
    this.emit(maximized ? 'maximize' : 'unmaximize')
  }

  private async place() {
    if (this.maximized) return
    const { workArea } = screen.getPrimaryDisplay()
    const { width, height } = this.size
    const centre = { left: workArea.x + Math.round((workArea.width - width) / 2), top: workArea.y + Math.round((workArea.height - height) / 2) }
    await this.setBounds({ ...this.position ?? centre, width, height })
  }

  /** The host may refuse the close, and hides the window then. */
  private askToClose(): boolean {
    let prevented = false
    this.emit('close', { preventDefault: () => { prevented = true } })
    return !prevented
  }

  private gone() {
    if (this.destroyed) return
    this.destroyed = true
    open.delete(this)
    if (focused === this) focused = undefined
    this.emit('closed')
    if (!open.size) app.emit('window-all-closed')
  }
}
