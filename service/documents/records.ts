import type { RecordFile } from '../engine/database'

export function documentTables(_file: RecordFile) {
  return {}
}
