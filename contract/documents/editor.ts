/** What a document is opened with: the editor's script, and a configuration that goes to it unread. */
export interface EditorConfiguration {
  docserviceApiUrl: string
  model: Record<string, unknown>
  /** Two JSON texts: the history record, and the list of every version's data. */
  fileHistory: [string, string]
}
