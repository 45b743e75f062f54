/*
 * Ties each service class to the name it is registered under. Both database modules export a class
 * called StorageService, so the imports rename them to keep them apart.
 */
import { registry } from '../framework/registry'
import { StorageService as DownloadRecords } from './database/jsondb'
import { StorageService as UserData } from './database/userData'
import { DownloadService } from './download'
import { FormService } from './form'
import { InterceptService } from './intercept'
import { SystemService } from './system'

export const services = registry({
  'download': DownloadService,
  'form': FormService,
  'intercept': InterceptService,
  'system': SystemService,
  'database.jsondb': DownloadRecords,
  'database.userData': UserData,
})
