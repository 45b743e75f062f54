import { ElMessage } from 'element-plus'

/** A document editor that the document server's script has opened. */
export interface DocumentEditor {
  /** May go on storing what was written, until the promise resolves. */
  destroyEditor: () => unknown
  /** Rejects with the reason when what was written can't be stored. Not every document server's editor can tell. */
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

/** The browser lets a page from elsewhere paste only where its frame allows that, which counts from its next loading on: put in anew, it loads again. */
export function allowPasting(place: Element): void {
  for (const frame of place.querySelectorAll('iframe')) {
    if (frame.allow.includes('clipboard-read')) continue
    frame.allow += '; clipboard-read; clipboard-write'
    frame.replaceWith(frame)
  }
}

/** Closed editors that still have something to store. */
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

/** Whether nothing is lost when the editor closes now. Its user is told why not. */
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

/** The document server's script, once; a failed load is tried again with the next document. */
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
