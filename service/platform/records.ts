import type { Activity } from '@/contract/platform/messages'
import { Table, type RecordFile } from '../engine/database'
import type { FileRecord } from '../engine/files'
import type { Mark } from './marks'
import type { MessageRecord, SwitchRecord } from './messages'

export interface ActivityRecord extends Activity {
  actId: number
}

export function platformTables(file: RecordFile) {
  return {
    files: new Table<FileRecord>(file, 'file', 'fileId'),
    marks: new Table<Mark>(file, 'mark', 'markId'),
    messages: new Table<MessageRecord>(file, 'message', 'rcdId'),
    messageSwitches: new Table<SwitchRecord>(file, 'messageSwitches', 'userId'),
    activities: new Table<ActivityRecord>(file, 'activity', 'actId'),
  }
}
