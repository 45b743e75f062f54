import { ElMessage } from 'element-plus'

/** A document editor that the document server's script has opened. */
export interface DocumentEditor {
  /** May still store what was typed last. If so, it returns a promise that resolves when that is done. */
  destroyEditor: () => unknown
  /** Rejects with the reason when what was typed can't be stored. Some document servers' editors lack it. */
  store?: () => Promise<void>
  refreshHistory: (history: unknown) => void
  setHistoryData: (version: unknown) => void
}

interface DocumentServer {
  DocEditor: new (elementId: string, configuration: object) => DocumentEditor
}

declare global {
  interface Window {
    DocsAPI?: DocumentServer
  }
}

/** The open editors by the id of their element. */
export const editors = new Map<string, DocumentEditor>()

/** Lets the editor, which is a page from another server, use the clipboard. A frame follows a changed `allow` only when it loads again, so it is inserted anew. */
export function allowPasting(place: Element): void {
  for (const frame of place.querySelectorAll('iframe')) {
    if (frame.allow.includes('clipboard-read')) continue
    frame.allow += '; clipboard-read; clipboard-write'
    frame.replaceWith(frame)
  }
}

/** Closed editors that are still storing something. */
const storing = new Set<unknown>()

export function closeEditor(id: string): void {
  const rest = editors.get(id)?.destroyEditor()
  editors.delete(id)
  storing.add(rest)
  void Promise.resolve(rest).finally(() => storing.delete(rest))
}

export async function closedAreStored(): Promise<void> {
  await Promise.allSettled(storing)
}

/** Whether everything typed is stored, so that the editor can be closed. If not, the user is told why. */
export async function isStored(id: string): Promise<boolean> {
  try {
    await editors.get(id)?.store?.()
    return true
  } catch (error) {
    ElMessage.error(`保存失败：${(error as Error).message}`)
    return false
  }
}

let loading: Promise<DocumentServer> | undefined

/** Loads the document server's script once. After a failure, the next document tries again. */
export function documentServer(address: string): Promise<DocumentServer> {
  return loading ??= load(address).catch((error) => {
    loading = undefined
    throw error
  })
}

function load(address: string): Promise<DocumentServer> {
  return new Promise((resolve, reject) => {
    const script = document.createElement('script')
    script.src = address
    script.onload = () => window.DocsAPI ? resolve(window.DocsAPI) : reject(new Error(`no editor at ${address}`))
    script.onerror = () => reject(new Error(`no answer from ${address}`))
    document.head.append(script)
  })
}
