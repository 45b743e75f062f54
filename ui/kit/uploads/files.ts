import type { FileRef } from '@/contract/files'

/** A file in the value of an upload field. Until the service has stored it, it has no `url`. */
export interface UploadFileItem extends FileRef {
  /** How much has been sent, 0 to 100. */
  percent?: number
}

/** The files that are really there. Whatever a record is saved with goes through here. */
export function storedFiles(value: UploadFileItem | readonly UploadFileItem[] | null | undefined): UploadFileItem[] {
  return [value ?? []].flat().filter(file => file.url)
}
