import type { FileRef } from '@/contract/files'

/** A file in the value of an upload field. Until the service has it, it has neither `url` nor a `fileId` above zero. */
export interface UploadFileItem extends FileRef {
  /** How much has been sent, 0 to 100. */
  percent?: number
}

/** Either will do: files of a project have no address, and some pictures no id. */
export function isStored({ fileId, url }: UploadFileItem): boolean {
  return Boolean(url) || Number(fileId) > 0
}

/** Only the files that the service has stored. A record's files go through here before it is saved. */
export function storedFiles(value: UploadFileItem | readonly UploadFileItem[] | null | undefined): UploadFileItem[] {
  return [value ?? []].flat().filter(isStored)
}
