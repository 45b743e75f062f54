import type { Id } from './envelope'

export interface StoredFile {
  fileId: Id
  fileName: string
  byteSize: number
  /** Full address with its key; "&isDownload=1" behind it makes it a download. */
  url: string
  urlPath: string
  bsiName: string
  chnlCfgId: string
  power: string
}

/** What a request says of a file: enough to find it. The service reads the rest from its own store. */
export type FileRef = Partial<StoredFile>

/** A missing picture is an empty record, never null. */
export interface Picture {
  url?: string
}

export interface HeadImage {
  srcImgUrl?: string
}

/** Multipart uploads pass without envelope: the part `file`, and text fields beside it. */
export interface Upload {
  file: Blob
  code?: string
  bsiId?: Id
}

/** What lets a client post one file straight to the storage host: the posted form has these fields, too. */
export interface UploadPermission {
  host: string
  key: string
  policy: string
  accessid: string
  callback: string
  signature: string
}
