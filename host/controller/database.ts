/*
 * Serves the interface's list of download records. The changing calls write to the JSON store
 * first and then pass their result to `listing`, which reads the list afresh, so the page gets the
 * action's name, its result and the list in one answer.
 */
import type { DownloadRecord } from '@/contract/host'
import { Controller, type ChannelsOf } from '../framework/controllers'
import { services } from '../service/services'

const LIST = 'download_record'

export class DatabaseController extends Controller implements ChannelsOf<'database'> {
  addDownloadItem({ item }: { item: DownloadRecord }) {
    return listing('addDownloadItem', services('database.jsondb').addTestData(LIST, item))
  }

  getAllDownloadRecords() {
    return listing('getAllDownloadRecords', null)
  }

  updateDownloadRecords({ item }: { item: Partial<DownloadRecord> & Pick<DownloadRecord, 'taskId'> }) {
    return listing('updateDownloadRecords', services('database.jsondb').updateData(LIST, 'taskId', item))
  }
}

function listing<Result>(action: string, result: Result) {
  return { action, result, all_list: services('database.jsondb').getAllData(LIST) }
}
