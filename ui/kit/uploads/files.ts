import type { FileRef } from '@/contract/files'

/** A file in the value of an upload field. Until the service has it, it has neither `url` nor a `fileId` above zero. */
export interface UploadFileItem extends FileRef {
  /** How much has been sent, 0 to 100. */
  percent?: number
}

/** Files of a project come without an address, pictures sometimes without an id. */
export function isStored({ fileId, url }: UploadFileItem): boolean {
  return Boolean(url) || Number(fileId) > 0
}

/** The files that are really there. Whatever a record is saved with goes through here. */
export function storedFiles(value: UploadFileItem | readonly UploadFileItem[] | null | undefined): UploadFileItem[] {
  return [value ?? []].flat().filter(isStored)
}
