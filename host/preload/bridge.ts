import { contextBridge, ipcRenderer } from 'electron'
import type { HostBridge } from '@/contract/host'

declare const location: { href: string }

/*
 * Runs before the page of each window. Only the interface itself gets the bridge: the host names its address,
 * and refuses every other sender once more.
 */
const startPage = process.argv.find(argument => argument.startsWith('--start-page='))?.slice('--start-page='.length)

const bridge: HostBridge = {
  invoke: (channel, ...argument) => ipcRenderer.invoke(channel, ...argument),
  on: (event, handler) => void ipcRenderer.on(event, (_event, payload) => handler({}, payload)),
  removeAllListeners: event => void ipcRenderer.removeAllListeners(event),
  openExternal: url => ipcRenderer.send('open-external', url),
}

if (location.href.split(/[?#]/, 1)[0] === startPage) contextBridge.exposeInMainWorld('host', bridge)
