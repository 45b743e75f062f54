/** A document editor that the document server's script has opened. */
export interface DocumentEditor {
  destroyEditor: () => void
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

export function closeEditor(id: string): void {
  editors.get(id)?.destroyEditor()
  editors.delete(id)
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
