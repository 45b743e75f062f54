import { screen, unbuilt, type Routes } from '@/ui/core/router/entries'

export const routes: Routes = {
  '/dev': [
    screen('', 'Dev', '开发用', unbuilt),
    screen('upload-img', 'UploadImg', '开发用', unbuilt, { fresh: true }),
    screen('currency', 'CURRENCY', '开发用', unbuilt, { fresh: true }),
    screen('electron', 'ELECTRON', '开发用', unbuilt),
    screen('json-data', 'JSONDATA', '开发用', unbuilt, { fresh: true }),
    screen('upload-debugging', 'UPLOAD_DEBUGGING', '开发用', unbuilt),
    screen('dialog-collection', 'DIALOG_COLLECTION', '弹窗集合', unbuilt, { fresh: true }),
  ],
  '/main': [
    screen('/svg', 'SvgView', undefined, unbuilt, { fresh: true }),
  ],
}
