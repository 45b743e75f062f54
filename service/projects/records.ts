import type { RecordFile } from '../engine/database'

export function projectTables(_file: RecordFile) {
  return {}
}
