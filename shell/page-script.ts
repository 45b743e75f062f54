/** What the page's script and the window behind it agree on; the names are new for every window. */
export interface PageNames {
  /** The page's way out; gone from the page before its own scripts run. */
  binding: string
  /** The event on which answers arrive. */
  answer: string
}

export type PageMessage =
  | { kind: 'invoke', id: number, channel: string, argument: unknown }
  | { kind: 'send', channel: string, argument: unknown }
  | { kind: 'open', url: string }
  | { kind: 'move', x: number, y: number }

export type PageAnswer =
  | { id: number, value?: unknown, error?: string }
  | { event: string, payload: unknown }

/**
 * Evaluated in every new document before its own scripts. Runs the host's preload script with the two objects
 * that it takes from "electron", and stands in for what the browser's frame would do with a desktop window.
 */
export function pageScript({ binding, answer }: PageNames, preload: string, argv: string[]): string {
  return `(${inPage})(${JSON.stringify(binding)}, ${JSON.stringify(answer)}, ${JSON.stringify(argv)}, function (require, process) {${preload}\n})`
}

/* Serialised: it can use nothing from outside itself. */
const inPage = `function (binding, answer, argv, preload) {
  const out = globalThis[binding]
  delete globalThis[binding]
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
    invoke: (channel, argument) => new Promise((resolve, reject) => {
      calls.set(++lastId, { resolve, reject })
      tell({ kind: 'invoke', id: lastId, channel, argument })
    }),
    send: (channel, argument) => tell({ kind: 'send', channel, argument }),
    on: (event, handler) => handlers.set(event, [...handlers.get(event) ?? [], handler]),
    removeAllListeners: event => handlers.delete(event),
  }
  const contextBridge = {
    exposeInMainWorld: (name, value) => Object.defineProperty(window, name, { value: Object.freeze(value) }),
  }
  preload(() => ({ ipcRenderer, contextBridge }), { argv })

  // A close then asks first, and the host may answer by hiding the window.
  addEventListener('beforeunload', event => event.preventDefault())

  // New browser windows, tabs and the like have no place in a desktop program.
  addEventListener('keydown', event => {
    if ((event.ctrlKey || event.metaKey) && 'nthw'.includes(event.key.toLowerCase())) event.preventDefault()
  }, true)
  const open = url => tell({ kind: 'open', url: new URL(url, document.baseURI).href })
  window.open = url => (open(url), null)
  addEventListener('click', event => {
    const link = event.target.closest?.('a[target=_blank][href]')
    if (!link || event.defaultPrevented) return
    event.preventDefault()
    open(link.href)
  })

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
