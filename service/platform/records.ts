import { Table, type RecordFile } from '../engine/database'
import type { FileRecord } from '../engine/files'

export function platformTables(file: RecordFile) {
  return {
    files: new Table<FileRecord>(file, 'file', 'fileId'),
  }
}
