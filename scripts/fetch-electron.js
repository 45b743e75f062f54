import { statSync } from 'node:fs'
import { connect, createServer } from 'node:net'

/*
 * Fetches Electron's binary, on Linux. Two at a time would write over each other's files, and over those of a client
 * that runs already: whoever comes second waits until the first has ended. The lock vanishes with its process.
 */
const { dev, ino } = statSync('node_modules/electron')
const lock = `\0electron-${dev}-${ino}`
createServer(socket => socket.unref())
  .on('error', () => connect(lock).on('error', () => process.exit()).on('close', () => process.exit()))
  .listen(lock, () => import('electron/install.js'))
  .unref()
