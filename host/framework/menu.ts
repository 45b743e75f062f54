import { app, Menu } from 'electron'
import { config } from './config'
import { editing } from './edit-menu'
import { askToExit } from './exit'

/** macOS takes copying and pasting from the application's menu, and names its entries in English unless told. */
export function setApplicationMenu(): void {
  if (process.platform !== 'darwin') {
    if (!config.get('openAppMenu')) Menu.setApplicationMenu(null)
    return
  }
  Menu.setApplicationMenu(Menu.buildFromTemplate([
    { label: app.getName(), submenu: [{ role: 'hide', label: '隐藏' }, { label: '退出', accelerator: 'Command+Q', click: askToExit }] },
    {
      label: '编辑',
      submenu: [
        { role: 'undo', label: '撤销' },
        { role: 'redo', label: '重做' },
        { type: 'separator' },
        ...editing,
      ],
    },
    { label: '窗口', submenu: [{ role: 'minimize', label: '最小化' }, { role: 'close', label: '关闭' }] },
  ]))
}
