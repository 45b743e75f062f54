/*
 * Drives the page of one browser window over the DevTools protocol and shows it to the host in the
 * manner of Electron. `attach` binds the object to a browser target and must come before
 * `loadURL`; `prepare` then subscribes and switches on the needed events, once for the page and
 * again for each framed site with a session of its own. Calls from page scripts come in through a
 * binding to `receive`, and answers and host events go back through `tell`. `navigating` and
 * `mover` live from the start of a navigation until `arrived` clears them, and decide whether the
 * host is asked.
 */
import { randomBytes } from 'node:crypto'
import { EventEmitter } from 'node:events'
import { readFileSync } from 'node:fs'
import type { Protocol, Session as Target } from './browser/cdp'
import type { Chromium } from './browser/chromium'
import { followConsole } from './console'
import { rememberAsker } from './downloads'
import { Frame } from './frame'
import { ipcMain } from './ipc'
import { pageScript, type PageAnswer, type PageMessage, type PageNames } from './page-script'
import { defaultSession } from './session'

let lastId = 0

export interface PageOptions {
  preload?: string
  additionalArguments?: string[]
}

/**
 * The only possible answer is to deny: the host acts on the address itself, while `refuseTab`
 * closes the tab that the browser has opened.
 */
type OpenHandler = (details: { url: string }) => { action: 'deny' }

/** A window's page with all its frames. */
export class WebContents extends EventEmitter {
  readonly id = ++lastId
  readonly session = defaultSession
  /** Asked before the window closes; answers whether it may. */
  mayClose: () => boolean = () => true
  moveTo: (x: number, y: number) => void = () => undefined

  /**
   * The page script is built with these names, and `prepare` and `tell` use them again for the
   * binding and the event. Both ends must agree, so they stay fixed for the life of the object.
   */
  private readonly names: PageNames = { binding: randomName(), answer: randomName() }
  /** Where scripts run, by the browser's number. Each of its processes counts from the start, so `context` also holds a name that is unique. */
  private readonly contexts = new Map<string, { frame: Frame, context: string }>()
  private readonly script: string
  private chromium: Chromium | undefined
  private target: Target | undefined
  /**
   * A page's main frame has the same id as its target, so comparing a `frameId` with this one
   * tells the window's own page from the frames within it.
   */
  private targetId = ''
  private top: Frame | undefined
  private openHandler: OpenHandler = () => ({ action: 'deny' })
  /** Whether the window is on its way to another page. The browser then asks as it does before a close, and may always go on. */
  private navigating = false
  /** Whether the window still has the empty page with which it began. */
  private empty = true
  /** Who leads the window to another page. */
  private mover: 'host' | 'page' | undefined

  constructor({ preload, additionalArguments = [] }: PageOptions) {
    super()
    // The preload is read once, here: a file that can't be read makes the constructor throw, and
    // later changes to it don't reach this page.
    this.script = pageScript(this.names, preload ? readFileSync(preload, 'utf8') : '', additionalArguments)
  }

  get mainFrame(): Frame | null {
    return this.top ?? null
  }

  getURL = () => this.top?.url ?? ''
  setWindowOpenHandler = (handler: OpenHandler) => { this.openHandler = handler }

  async attach(chromium: Chromium, targetId: string): Promise<void> {
    const { browser } = chromium.connection
    const { sessionId } = await browser.send('Target.attachToTarget', { targetId, flatten: true })
    // These fields are set together before any listener is added, because `prepare` and the
    // handlers take them for granted.
    Object.assign(this, { chromium, targetId, target: chromium.connection.session(sessionId) })
    this.top = Frame.of(targetId, this.target!)
    browser.on('Target.targetCreated', ({ targetInfo }) => this.refuseTab(targetInfo))
    this.target!.on('Page.javascriptDialogOpening', ({ type }) => this.answerDialog(type))
    this.target!.on('Page.lifecycleEvent', ({ name, frameId }) => name === 'firstContentfulPaint' && frameId === targetId && this.emit('painted'))
    // This listens only on the window's own session, while the similar handler in `prepare` also
    // serves framed sites with their own. A navigation that such a site asks for thus leaves
    // `mover` unset, and `decide` names no initiator.
    this.target!.on('Page.frameRequestedNavigation', ({ frameId }) => { if (frameId === targetId) this.mover = 'page' })
    await this.prepare(this.target!)
    this.emit('attached')
  }

  /** Prepares the page, and likewise each framed site that the browser keeps in a process of its own. */
  private async prepare(target: Target, frameId = this.targetId) {
    // Listeners come before the commands that switch events on, since `Runtime.enable` at once
    // reports the contexts that already exist.
    const { connection } = this.chromium!
    target.on('Page.frameAttached', ({ frameId, parentFrameId }) => void Frame.of(frameId, target, parentFrameId))
    target.on('Page.frameDetached', ({ frameId, reason }) => reason === 'remove' && Frame.forget(frameId))
    target.on('Page.frameNavigated', ({ frame }) => {
      // A navigation can move a frame to another process, so the session that reports it becomes
      // the one through which the frame is reached.
      Object.assign(Frame.of(frame.id, target, frame.parentId), { url: frame.url, session: target })
      if (frame.id !== this.targetId) return
      this.arrived()
      void this.settlePermissions(this.top!)
    })
    // A framed site may send the whole window elsewhere.
    target.on('Page.frameRequestedNavigation', ({ frameId }) => { this.navigating ||= frameId === this.targetId })
    target.on('Page.frameStartedNavigating', ({ frameId, navigationType }) => {
      if (frameId !== this.targetId) return
      this.navigating = true
      // A reload or a step back leads nowhere new, so the host isn't asked.
      if (navigationType !== 'differentDocument') this.mover ??= 'host'
    })
    target.on('Page.downloadWillBegin', ({ frameId, url }) => rememberAsker(url, Frame.of(frameId, target)))
    target.on('Page.windowOpen', ({ url }) => void this.openHandler({ url }))
    target.on('Page.navigatedWithinDocument', ({ frameId, url }) => {
      Object.assign(Frame.of(frameId, target), { url })
      // A change of fragment or `history.pushState` loads no document, so no `Page.frameNavigated`
      // would end this navigation.
      if (frameId === this.targetId) this.arrived()
    })
    target.on('Page.frameStoppedLoading', ({ frameId }) => this.loaded(frameId))
    target.on('Runtime.executionContextCreated', ({ context }) => {
      const { frameId, isDefault } = context.auxData as { frameId: string, isDefault: boolean }
      // Only the page's own world counts. Isolated worlds in the same frame would otherwise
      // replace the context to which `tell` speaks.
      if (!isDefault) return
      const frame = Frame.of(frameId, target)
      frame.context = context.uniqueId
      this.contexts.set(`${target.id}:${context.id}`, { frame, context: context.uniqueId })
      // The browser asks before a close only where the user has touched the page. This counts as a touch, also while it is loading.
      if (frame === this.top) frame.executeJavaScript('0', true).catch(() => undefined)
    })
    target.on('Runtime.bindingCalled', async ({ executionContextId, payload }) => {
      const caller = this.contexts.get(`${target.id}:${executionContextId}`)
      const answer = caller && await this.receive(caller.frame, JSON.parse(payload) as PageMessage)
      // If another page has taken the caller's place meanwhile, it gets no answer.
      if (answer) await this.tell(target, caller.context, answer).catch(() => undefined)
    })
    // Documents pause before they are requested, http responses before they are read. The request
    // may be gone by the time it is answered, so a failure is dropped.
    target.on('Fetch.requestPaused', paused => void this.decide(target, paused).catch(() => undefined))
    target.on('Target.attachedToTarget', async ({ sessionId, targetInfo }) => {
      const child = connection.session(sessionId)
      if (targetInfo.type === 'iframe') await this.prepare(child, targetInfo.targetId).catch(() => undefined)
      // New targets start paused. A frame goes on only after `prepare`, so that the page script
      // and the binding are there before its first script; other kinds, and frames whose
      // preparation failed, must be released too, or they would hang.
      await child.send('Runtime.runIfWaitingForDebugger').catch(() => undefined)
    })

    await Promise.all([
      followConsole(target, (message, contextId) => {
        // An entry without a context comes from the browser itself and is laid to the target's own
        // frame. One whose context is unknown is dropped.
        const frame = contextId === undefined ? Frame.of(frameId, target) : this.contexts.get(`${target.id}:${contextId}`)?.frame
        if (frame) this.emit('console-message', { ...message, frame })
      }),
      target.send('Page.enable'),
      target.send('Runtime.enable'),
      target.send('Page.setLifecycleEventsEnabled', { enabled: true }),
      target.send('Runtime.addBinding', { name: this.names.binding }),
      target.send('Page.addScriptToEvaluateOnNewDocument', { source: this.script }),
      target.send('Fetch.enable', {
        patterns: [
          { urlPattern: '*', resourceType: 'Document', requestStage: 'Request' },
          { urlPattern: 'http*', resourceType: 'XHR', requestStage: 'Request' },
          { urlPattern: 'http*', requestStage: 'Response' },
        ],
      }),
      target.send('Target.setAutoAttach', { autoAttach: true, waitForDebuggerOnStart: true, flatten: true }),
    ])
  }

  async loadURL(url: string): Promise<void> {
    this.navigating = true
    // Set before the command goes out, because the request pauses in `decide` before
    // `Page.navigate` answers, and the host must not be asked about its own navigation.
    this.mover = 'host'
    const { errorText } = await this.target!.send('Page.navigate', { url })
    // An aborted load is no error: a download or another navigation may have taken its place.
    if (errorText && errorText !== 'net::ERR_ABORTED') throw new Error(`${errorText} loading '${url}'`)
  }

  send(event: string, payload: unknown): void {
    // Nothing is queued: an event sent before the page has a context is lost.
    if (this.top?.context) this.tell(this.top.session, this.top.context, { event, payload }).catch(() => undefined)
  }

  downloadURL(url: string): void {
    this.chromium?.extension.evaluate(`chrome.downloads.download({ url: ${JSON.stringify(url)} })`)
      .catch(error => console.error('[shell] download', error))
  }

  openDevTools(): void {
    if (!this.chromium) this.once('attached', () => this.openDevTools())
    else this.chromium.connection.browser.send('Target.openDevTools', { targetId: this.targetId }).catch(() => undefined)
  }

  async close(): Promise<void> {
    await this.chromium?.connection.browser.send('Target.closeTarget', { targetId: this.targetId }).catch(() => undefined)
  }

  private async receive(frame: Frame, message: PageMessage): Promise<PageAnswer | undefined> {
    const event = { sender: this, senderFrame: frame }
    if (message.kind === 'send') ipcMain.emit(message.channel, event, message.argument)
    else if (message.kind === 'open') this.openHandler({ url: message.url })
    else if (message.kind === 'move') this.moveTo(message.x, message.y)
    else {
      const { id, channel, argument } = message
      // A rejection becomes an ordinary answer, so the page's call can settle. If channel `save`
      // fails with `new Error('full')`, the page gets "Error invoking remote method 'save': Error:
      // full".
      return ipcMain.call(channel, event, argument)
        .then(value => ({ id, value }), (error: Error) => ({ id, error: `Error invoking remote method '${channel}': ${error}` }))
    }
    return undefined
  }

  private tell(target: Target, uniqueContextId: string, answer: PageAnswer): Promise<unknown> {
    // The inner call makes the JSON, the outer one turns it into a string literal for the script:
    // `{"id":1}` is written as `"{\"id\":1}"`. The page therefore receives `detail` as text and
    // has to parse it.
    const detail = JSON.stringify(JSON.stringify(answer))
    return target.evaluate(`dispatchEvent(new CustomEvent("${this.names.answer}", { detail: ${detail} }))`, { uniqueContextId })
  }

  private async decide(target: Target, paused: Protocol.Fetch.RequestPausedEvent) {
    const { requestId, frameId, request, resourceType, responseStatusCode, redirectedRequestId } = paused
    // Only requests for the window's own document are decided here. An `oversized` event from the
    // connection has no `resourceType` and leaves here too, before its absent `request` would be
    // read.
    if (resourceType !== 'Document' || responseStatusCode !== undefined || frameId !== this.targetId) return this.session.pass(target, paused)
    let prevented = false
    const initiator = this.mover === 'page' ? this.top : null
    const details = { url: request.url, initiator, preventDefault: () => { prevented = true } }
    // `emit` runs its listeners synchronously, so `preventDefault` counts only if it is called
    // before a listener first waits. `mover` outlasts redirects, so a chain that the host began
    // stays unasked throughout.
    if (this.mover !== 'host') this.emit(redirectedRequestId ? 'will-redirect' : 'will-navigate', details)
    if (!prevented) return void await target.send('Fetch.continueRequest', { requestId })
    // The window stays on its page, so the navigation is over; otherwise the next close would be
    // accepted without asking `mayClose`.
    this.arrived()
    await target.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' })
  }

  private async settlePermissions({ url, origin }: Frame) {
    // An opaque origin, such as that of a `data:` address, is written as `null` and can't be given
    // a permission.
    if (origin === 'null') return
    const isGranted = this.session.mayUse(this, 'clipboard-read', origin, { isMainFrame: true, requestingUrl: url })
    await this.chromium!.connection.browser.send('Browser.setPermission', {
      permission: { name: 'clipboard-read' }, setting: isGranted ? 'granted' : 'denied', origin,
    }).catch(error => console.error('[shell] permission', error))
  }

  private arrived() {
    this.navigating = false
    this.mover = undefined
  }

  private async loaded(frameId: string) {
    const frame = Frame.find(frameId)
    if (!frame) return
    if (frame === this.top) {
      // Also ends a navigation that stopped without bringing a new page.
      this.arrived()
      if (this.empty && this.getURL()) await this.forgetEmptyPage()
    }
    this.emit('did-frame-finish-load', {}, frame === this.top, frame.processId, frame.routingId)
  }

  /** Otherwise a step back would lead to the empty page with which the window began. */
  private async forgetEmptyPage() {
    // Cleared before the wait, so that a second load ending meanwhile doesn't reset the history
    // again.
    this.empty = false
    await this.target!.send('Page.resetNavigationHistory').catch(() => undefined)
  }

  private async answerDialog(type: Protocol.Page.DialogType) {
    if (type !== 'beforeunload') return
    // `navigating` is looked at first, so `mayClose` is asked only about a real close.
    const accept = this.navigating || this.mayClose()
    await this.target!.send('Page.handleJavaScriptDialog', { accept }).catch(() => undefined)
  }

  /** Closes the tab that the browser opens for a link: the host already knows the address, and decides what to do. */
  private async refuseTab({ type, openerId, targetId }: Protocol.Target.TargetInfo) {
    if (type !== 'page' || openerId !== this.targetId) return
    await this.chromium!.connection.browser.send('Target.closeTarget', { targetId }).catch(() => undefined)
  }
}

/**
 * Twelve bytes give 24 hex digits. The underscore keeps the name a valid identifier even when the
 * first of them is a number, as in `_3f`.
 */
const randomName = () => `_${randomBytes(12).toString('hex')}`
