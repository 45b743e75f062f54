import type { Protocol, Session as Target } from './browser/cdp'

/** A message as Electron reports it: in the browser's words, which leave out the fields of objects. */
export interface ConsoleMessage {
  level: 'debug' | 'info' | 'warning' | 'error'
  message: string
}

const levelOf = (level: string) => ({ log: 'info', verbose: 'debug' }[level] ?? level) as ConsoleMessage['level']

/** Reports what a page writes to its console and what it throws, each with its context, and what the browser has to say about the page. */
export async function followConsole(target: Target, report: (message: ConsoleMessage, contextId?: number) => void): Promise<void> {
  // One event brings a message's text, the next one tells which page or frame has written it.
  let last: Protocol.Console.ConsoleMessage
  target.on('Console.messageAdded', ({ message }) => { last = message })
  target.on('Runtime.consoleAPICalled', ({ executionContextId }) => report({ level: levelOf(last.level), message: last.text }, executionContextId))
  target.on('Runtime.exceptionThrown', ({ exceptionDetails: { text, exception, executionContextId } }) =>
    report({ level: 'error', message: `${text} ${wordsOf(exception)}` }, executionContextId))
  target.on('Log.entryAdded', ({ entry: { source, level, text } }) => {
    // Electron doesn't tell of requests that fail.
    if (source !== 'network') report({ level: levelOf(level), message: text })
  })
  await Promise.all([target.send('Console.enable'), target.send('Log.enable')])
}

function wordsOf({ type, subtype, value, description }: Protocol.Runtime.RemoteObject = { type: 'undefined' }): string {
  // An error's description goes on with where it was thrown.
  if (subtype === 'error') return description!.split('\n    at ')[0]
  return type === 'object' ? '[object Object]' : String(value ?? description)
}
