/** What a document is opened with: the address of the editor's script, and `model`, which is handed to the editor as it is. */
export interface EditorConfiguration {
  docserviceApiUrl: string
  model: Record<string, unknown>
  /** Two JSON texts: the history record, and the list of every version's data. */
  fileHistory: [string, string]
}
