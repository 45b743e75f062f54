/** The names by which the page's script and its window reach each other. Every window has new ones. */
export interface PageNames {
  /** The function that sends a message to the window. It is removed before the page's own scripts run. */
  binding: string
  /** The event on which answers arrive. */
  answer: string
}

/**
 * What the page's `tell` writes as JSON, so an argument passes through `structuredClone` and then
 * loses what JSON can't hold: a Date arrives as a string, a Map as an empty object. An invoke
 * carries an id, counted up from 1 in the document, which its answer must repeat; a send has none
 * and waits for nothing. The address in an open is already absolute, resolved against the page's
 * base. A move names the window's new corner: pressed at 40, 10 within the page and dragged to
 * 500, 300 on the screen, it gives x 460, y 290.
 */
export type PageMessage =
  | { kind: 'invoke', id: number, channel: string, argument: unknown }
  | { kind: 'send', channel: string, argument: unknown }
  | { kind: 'open', url: string }
  | { kind: 'move', x: number, y: number }

/**
 * Comes in as JSON text in the `detail` of the answer event. The page looks at `event` first: with
 * a name there, the handlers of that name get the payload, and without handlers it is dropped.
 * Otherwise `id` must belong to a call that still waits, since the entry is deleted with its first
 * answer and a second one would find nothing to unpack. Only a missing `error` resolves the call;
 * even an empty string rejects it. A missing `value` resolves it with undefined, which is how a
 * handler's undefined result survives JSON.
 */
export type PageAnswer =
  | { id: number, value?: unknown, error?: string }
  | { event: string, payload: unknown }

/**
 * Evaluated in every new document before its own scripts. Runs the host's preload script with the two objects
 * that it takes from "electron", and makes the page behave as in a desktop window, not as in a browser.
 */
export function pageScript({ binding, answer }: PageNames, preload: string, argv: string[]): string {
  // Builds one expression that calls `inPage` at once. The names and `argv` go in as JSON
  // literals, but the preload goes in as code, the body of a function, so it must be a plain
  // script without import statements. Its `require` and `process` are that function's parameters:
  // `require` returns the same two objects for whatever name it is given, and `process` holds
  // `argv` alone. The line break before the closing brace matters: a preload that ends in a line
  // comment would otherwise swallow the brace. In a framed document, or without the binding,
  // `inPage` returns before it calls the preload.
  return `(${inPage})(${JSON.stringify(binding)}, ${JSON.stringify(answer)}, ${JSON.stringify(argv)}, function (require, process) {${preload}\n})`
}

/* Serialised: it can use nothing from outside itself. */
const inPage = `function (binding, answer, argv, preload) {
  const out = globalThis[binding]
  delete globalThis[binding]

  // The browser's own keys and menu have no place in a desktop program: they throw unsaved work away, leave the page
  // or cover it. Editing stays, the key for a text field's menu, too, and so do the keys for the page's size, since the
  // wheel changes it as well.
  const editing = /^ctrl\\+([abcivxyz]|shift\\+[vz]|(shift\\+)?[-+=_0])$|^shift\\+f10$/
  const browsing = /^ctrl\\+(shift\\+)?\\S$|^ctrl\\+shift\\+delete$|^shift\\+escape$|^alt\\+arrow(left|right)$|(^|\\+)(f\\d+|browser\\w+)$/
  addEventListener('keydown', event => {
    const { ctrlKey, metaKey, altKey, shiftKey, key, target } = event
    const name = ((ctrlKey || metaKey ? 'ctrl+' : '') + (altKey ? 'alt+' : '') + (shiftKey ? 'shift+' : '') + key).toLowerCase()
    const underlines = name === 'ctrl+u' && target.isContentEditable
    if (browsing.test(name) && !editing.test(name) && !underlines) keepFromBrowser(event)
  }, true)
  // Over text the browser's menu only edits. Everywhere else, in a field for dates, too, it can leave the page.
  const textFields = ':read-write:not([type^=date], [type=time], [type=month], [type=week])'
  addEventListener('contextmenu', event => {
    if (!event.target.matches?.(textFields) && !isMarked(event)) keepFromBrowser(event)
  }, true)

  // Links that are to open in another tab or window go to the host.
  addEventListener('click', openElsewhere)
  addEventListener('auxclick', openElsewhere)
  function openElsewhere(event) {
    const link = event.target.closest?.('a[href]')
    if (!link || event.defaultPrevented || event.button > 1) return
    if (link.target !== '_blank' && !event.button && !event.ctrlKey && !event.metaKey && !event.shiftKey) return
    event.preventDefault()
    window.open(link.href)
  }

  /** Keeps the browser from acting on an event. The page can't see that: editors ignore events that were answered already. */
  function keepFromBrowser(event) {
    let answered = false
    event.preventDefault()
    Object.defineProperties(event, { defaultPrevented: { get: () => answered }, preventDefault: { value: () => { answered = true } } })
  }

  function isMarked({ target, clientX, clientY }) {
    if (target === document.activeElement && target.selectionStart !== target.selectionEnd) return true
    const selection = getSelection()
    const caret = document.caretPositionFromPoint(clientX, clientY)
    return !selection.isCollapsed && !!caret && selection.getRangeAt(0).isPointInRange(caret.offsetNode, caret.offset)
  }

  if (!out || window !== window.top) return

  const tell = message => out(JSON.stringify(message))
  const calls = new Map(), handlers = new Map()
  let lastId = 0
  addEventListener(answer, ({ detail }) => {
    const { id, event, payload, value, error } = JSON.parse(detail)
    if (event) return (handlers.get(event) ?? []).forEach(handler => handler({}, payload))
    const { resolve, reject } = calls.get(id)
    calls.delete(id)
    error === undefined ? resolve(value) : reject(new Error(error))
  })
  const ipcRenderer = {
    // Throws for an argument that can't be cloned, such as a reactive value, as Electron does.
    invoke: (channel, argument) => {
      const copy = structuredClone(argument)
      return new Promise((resolve, reject) => {
        calls.set(++lastId, { resolve, reject })
        tell({ kind: 'invoke', id: lastId, channel, argument: copy })
      })
    },
    send: (channel, argument) => tell({ kind: 'send', channel, argument: structuredClone(argument) }),
    on: (event, handler) => handlers.set(event, [...handlers.get(event) ?? [], handler]),
    removeAllListeners: event => handlers.delete(event),
  }
  const contextBridge = {
    exposeInMainWorld: (name, value) => Object.defineProperty(window, name, { value: Object.freeze(value) }),
  }
  preload(() => ({ ipcRenderer, contextBridge }), { argv })

  // Makes the browser ask before it closes the window, since the host may want to hide it instead.
  addEventListener('beforeunload', event => event.preventDefault())

  window.open = url => (tell({ kind: 'open', url: new URL(url, document.baseURI).href }), null)

  // The page's own title bar moves the window.
  addEventListener('pointerdown', event => {
    if (event.button || getComputedStyle(event.target).getPropertyValue('-webkit-app-region') !== 'drag') return
    const { target, pointerId, clientX, clientY } = event
    target.setPointerCapture(pointerId)
    const move = ({ screenX, screenY }) => tell({ kind: 'move', x: screenX - clientX, y: screenY - clientY })
    target.addEventListener('pointermove', move)
    target.addEventListener('lostpointercapture', () => target.removeEventListener('pointermove', move), { once: true })
  })
}`
