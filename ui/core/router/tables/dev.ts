/*
 * Lists the screens under `/dev`, none of which is on the guard's white list, so they open only
 * after signing in.
 */
import { group, screen, unbuilt } from '../entries'

export const dev = group('/dev', {}, [
  screen('', 'Dev', '开发用', unbuilt),
  screen('upload-img', 'UploadImg', '开发用', unbuilt),
  screen('currency', 'CURRENCY', '开发用', unbuilt),
  screen('electron', 'ELECTRON', '开发用', unbuilt),
  screen('json-data', 'JSONDATA', '开发用', unbuilt),
  screen('upload-debugging', 'UPLOAD_DEBUGGING', '开发用', unbuilt),
  screen('dialog-collection', 'DIALOG_COLLECTION', '弹窗集合', unbuilt),
])
