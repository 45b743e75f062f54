/*
 * Lists the screens used during development, keyed by the parent path they are grouped under:
 * `/dev` holds most of them, `/main` just the icon view. Each component sits behind an `import()`
 * function, so its module isn't loaded until that function is called.
 */
import { screen, type Routes } from '@/ui/core/router/entries'

export const routes: Routes = {
  '/dev': [
    screen('', 'Dev', '开发用', () => import('./buttons/Dev.vue')),
    screen('upload-img', 'UploadImg', '开发用', () => import('./uploads/UploadImg.vue'), { fresh: true }),
    screen('currency', 'CURRENCY', '开发用', () => import('./buttons/Currency.vue'), { fresh: true }),
    screen('electron', 'ELECTRON', '开发用', () => import('./buttons/Windows.vue')),
    screen('json-data', 'JSONDATA', '开发用', () => import('./buttons/SearchWords.vue'), { fresh: true }),
    screen('upload-debugging', 'UPLOAD_DEBUGGING', '开发用', () => import('./uploads/UploadDebugging.vue')),
    screen('dialog-collection', 'DIALOG_COLLECTION', '弹窗集合', () => import('./buttons/DialogCollection.vue'), { fresh: true }),
  ],
  '/main': [
    screen('/svg', 'SvgView', undefined, () => import('./icons/SvgView.vue'), { fresh: true }),
  ],
}
