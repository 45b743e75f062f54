import { version } from '@/package.json'

/*
 * What is fixed when the interface is built. The defaults fit the local service; a build for another
 * gateway sets the variables named here.
 */
const env = import.meta.env as Record<string, string | undefined>

/** The service gateway; every service path is appended to it. */
export const baseURL = env.VITE_GATEWAY ?? 'http://127.0.0.1:8170'

/** Sent as `applicationId`, and the prefix of this installation's keys in local storage. */
export const APP_ID = env.VITE_APP_ID ?? 'luhe-vuru'
export const VERSION = version
export const TERM_TYPE = env.VITE_TERM_TYPE ?? 'pc'

/** "test" and "development" open the host's developer console at the start. */
export const BUILD_ENV = env.VITE_BUILD_ENV ?? 'production'

/** Where interface pictures and the icons of the tabs come from. */
export const ASSET_URL = env.VITE_ASSET_URL ?? `${baseURL}/assets`

/** The maker's web site. */
export const SITE_URL = env.VITE_SITE_URL ?? `${baseURL}/site`

/** What the developers' screens try things with: a PDF, a large file, and a tender notice (the ids of section and notice; without them any). */
export const DEV_PDF_URL = env.VITE_DEV_PDF_URL ?? `${baseURL}/site/sample.pdf`
export const DEV_FILE_URL = env.VITE_DEV_FILE_URL ?? `${baseURL}/site/large-file.zip`
export const DEV_NOTICE = env.VITE_DEV_NOTICE ?? ''

export const SERVICE_PHONE = env.VITE_SERVICE_PHONE ?? '400-800-1234'
export const SERVICE_EMAIL = env.VITE_SERVICE_EMAIL ?? 'service@vuru.example'

/** WeChat application that phone numbers are bound to, and the one of the web QR code. */
export const WX_MINIAPP_ID = env.VITE_WX_MINIAPP_ID ?? 'wx-local-miniapp'
export const WX_WEB_APPID = env.VITE_WX_WEB_APPID ?? 'wx-local-web'

export const AMAP_KEY = env.VITE_AMAP_KEY ?? ''
export const AMAP_SECURITY_CODE = env.VITE_AMAP_SECURITY_CODE ?? ''

/** Separate document servers, whose editor runs in our page. */
export const DOCUMENT_SERVERS = (env.VITE_DOCUMENT_SERVERS ?? '').split(' ').filter(Boolean)

/** Outside scripts: without an address the page holds none. Only the local service has a WeChat script of its own. */
export const WX_SCRIPT_URL = env.VITE_WX_SCRIPT_URL ?? (env.VITE_GATEWAY ? '' : `${baseURL}/stand-in/wx-login.js`)
export const CHAT_SCRIPT_URL = env.VITE_CHAT_SCRIPT_URL ?? ''
export const CHAT_ACCESS_ID = env.VITE_CHAT_ACCESS_ID ?? ''
