import { app } from 'electron'
import { join } from 'node:path'

/*
 * The directories of a run. Functions, since Electron knows some of them only once the application has its name.
 */

/** The application's root, with the program entry and `public`. */
export const homeDir = () => app.getAppPath()
export const logDir = () => join(app.getPath('userData'), 'logs')
export const dataDir = () => join(app.getPath('userData'), 'data')

/** Programs and extensions that are shipped beside the application. */
export const extraResourcesDir = () =>
  app.isPackaged ? join(process.resourcesPath, 'extraResources') : join(homeDir(), 'build', 'extraResources')
