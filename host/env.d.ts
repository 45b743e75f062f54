interface ImportMetaEnv {
  readonly VITE_GATEWAY?: string
  readonly VITE_APP_ID?: string
  /** Origins of separate document servers, separated by spaces. */
  readonly VITE_DOCUMENT_SERVERS?: string
}

interface ImportMeta {
  readonly env: ImportMetaEnv
}
