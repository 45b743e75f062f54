/*
 * Declares the screens of the frame, grouped under three parent paths. Each entry gives a path, a
 * name, a title and a function that imports the component, so a page's code is loaded only when
 * that function is called. The last argument holds options for single screens.
 */
import { screen, type Routes } from '@/ui/core/router/entries'

/**
 * A path with a leading slash stands by itself, so the desktop is reached as /desktop and not
 * below /main. One without is appended to its parent, as in /workbench/disclaimer, which
 * openDisclaimer relies on.
 */
export const routes: Routes = {
  '/app-store': [
    screen('', 'AppStore', '应用中心', () => import('./desktop/app-store/AppCentre.vue'), { fresh: true }),
  ],
  '/main': [
    screen('/desktop', 'Desktop', '首页', () => import('./desktop/Desktop.vue'), { icon: 'homepage' }),
    screen('/agreement', 'AgreementIndex', '用户协议', () => import('./sign-in/agreements/Agreement.vue'), { fresh: true }),
    screen('/pdf', 'PDF_PREVIEW', '预览', () => import('./previews/PdfPreview.vue')),
    screen('/web-view', 'WebView', '公告地址', () => import('./previews/WebView.vue')),
    screen('/download', 'DOWNLOAD_PAGE', '下载内容', () => import('./downloads/DownloadPage.vue')),
    screen('/lock', 'lock', undefined, () => import('./sign-in/lock/LockScreen.vue'), { fresh: true }),
    screen('/switch-version', 'SWITCH_VERSIONS', '切换版本', () => import('./sign-in/edition/SwitchVersion.vue'), { needTools: false, needRouteTag: false, fresh: true }),
    screen('/instantMessaging', 'InstantMessaging', '即时通讯', () => import('./previews/InstantMessaging.vue'), { fresh: true }),
  ],
  '/workbench': [
    screen('disclaimer', 'Disclaimer', '免责申明', () => import('./sign-in/agreements/Disclaimer.vue'), { isNoSidebar: true }),
    screen('page/preview-files', 'WorkbenchPreviewFiles', '预览', () => import('./previews/PreviewFiles.vue'), { isNoSidebar: true, record: 'type' }),
    screen('page/external-website-page', 'WorkbenchExternalWebsitePage', '公告地址', () => import('./previews/ExternalWebsitePage.vue'), { isNoSidebar: true, record: 'bidNoticeSrcUrl' }),
  ],
}
