/*
 * Lists the app centre and the frame's general screens for the router. A loader with `import()`
 * fetches its component only when called, so listing a screen here doesn't load it.
 */
import { group, screen, unbuilt } from '../entries'

export const appStore = group('/app-store', {}, [
  screen('', 'AppStore', '应用中心', () => import('@/ui/frame/desktop/app-store/AppCentre.vue')),
])

/**
 * The guard leads to `/desktop` and `/lock` by address and takes a route named `/desktop` as the
 * sign that the framed tables were added, so neither path can change here alone.
 */
export const main = group('/main', {}, [
  screen('/desktop', 'Desktop', '首页', () => import('@/ui/frame/desktop/Desktop.vue'), { icon: 'homepage' }),
  screen('/agreement', 'AgreementIndex', '用户协议', () => import('@/ui/frame/sign-in/agreements/Agreement.vue')),
  screen('/pdf', 'PDF_PREVIEW', '预览', () => import('@/ui/frame/previews/PdfPreview.vue')),
  screen('/web-view', 'WebView', '公告地址', () => import('@/ui/frame/previews/WebView.vue')),
  screen('/svg', 'SvgView', undefined, unbuilt),
  screen('/download', 'DOWNLOAD_PAGE', '下载内容', () => import('@/ui/frame/downloads/DownloadPage.vue')),
  screen('/lock', 'lock', undefined, () => import('@/ui/frame/sign-in/lock/LockScreen.vue')),
  screen('/switch-version', 'SWITCH_VERSIONS', '切换版本', () => import('@/ui/frame/sign-in/edition/SwitchVersion.vue'), { needTools: false, needRouteTag: false }),
  screen('/instantMessaging', 'InstantMessaging', '即时通讯', () => import('@/ui/frame/previews/InstantMessaging.vue')),
])
