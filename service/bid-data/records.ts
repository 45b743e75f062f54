import type { RecordFile } from '../engine/database'

export function bidDataTables(_file: RecordFile) {
  return {}
}
