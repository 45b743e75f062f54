import type { BrowserWindowConstructorOptions } from 'electron'
import { join } from 'node:path'
import { MINIMUM_SCREEN_HEIGHT, MINIMUM_SCREEN_WIDTH } from './const'
import { gateway } from './settings'

export interface AppInfo {
  /** Where the host's own code lies. */
  baseDir: string
  /** The application's root, which holds `public`. */
  home: string
}

export default ({ baseDir, home }: AppInfo) => ({
  openDevTools: false,
  openAppMenu: true,

  windowsOption: {
    title: '鹿禾vuru',
    width: 1600,
    height: 900,
    minWidth: MINIMUM_SCREEN_WIDTH,
    minHeight: MINIMUM_SCREEN_HEIGHT,
    webPreferences: {
      // Foreign sites are framed in this window; what the interface may read across origins, the host grants to it alone.
      webSecurity: true,
      contextIsolation: true,
      nodeIntegration: false,
      // The viewer for PDF files counts as a plugin.
      plugins: true,
      preload: join(baseDir, 'bridge.cjs'),
    },
    frame: false,
    backgroundColor: '#ffffff',
    show: false,
    icon: join(home, 'public', 'images', 'logo-32.png'),
  } satisfies BrowserWindowConstructorOptions,

  logger: {
    encoding: 'utf8' as BufferEncoding,
    level: 'INFO' as 'DEBUG' | 'INFO' | 'WARN' | 'ERROR',
    appLogName: 'ee.log',
    coreLogName: 'ee-core.log',
    errorLogName: 'ee-error.log',
  },

  /** Loads a web address in place of the local page. */
  remoteUrl: { enable: false, url: '' },

  mainServer: { protocol: 'file://', indexPath: '/public/dist/index.html' },

  hardGpu: { enable: false },

  /** Whether the host ends on an uncaught error of its own, of a child job, of a page's process. */
  exception: { mainExit: false, childExit: true, rendererExit: true },

  jobs: { messageLog: true },

  addons: {
    window: { enable: true },
    tray: { enable: true, title: '鹿禾vuru', icon: '/public/images/tray.png' },
    awaken: { enable: true, protocol: 'ee' },
    autoUpdater: {
      enable: true,
      options: { provider: 'generic' as const, url: `${gateway}/lh-comp/pws/sysctr/appclt_vs/electron/` },
      force: false,
    },
    javaServer: {
      enable: false,
      port: 18080,
      jreVersion: 'jre1.8.0_201',
      opt: '-server -Xms512M -Xmx512M -Xss512k -Dspring.profiles.active=prod -Dserver.port=${port} -Dlogging.file.path="${path}" ',
      name: 'java-app.jar',
    },
  },
})
