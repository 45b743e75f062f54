import type { RecordFile } from '../engine/database'

export function tenderTables(_file: RecordFile) {
  return {}
}
