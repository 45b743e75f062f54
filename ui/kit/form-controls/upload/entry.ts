import type { StoredFile } from '@/contract/files'

/** What the service answered, under the name that the file was sent with. */
export type ReplyRecord = StoredFile & { name: string }

export interface UploadListEntry {
  uid: number
  /** The name that the file had when it was picked, or came from the owner. */
  name: string
  /** Where the file can be seen: its stored address, or a local one for a picture just picked. */
  url?: string
  status: 'uploading' | 'success'
  percentage: number
  response?: ReplyRecord
  /** Came in with `fileList`; its address is still to be put behind `baseFileUrl`. */
  _old?: boolean
}
