import { Menu, type BrowserWindow, type ContextMenuParams } from 'electron'

export const editing = [
  { role: 'cut', label: '剪切' },
  { role: 'copy', label: '复制' },
  { role: 'paste', label: '粘贴' },
  { role: 'selectAll', label: '全选' },
] as const

/** Electron itself shows no menu at a right click. It reports only the clicks for which the page has no menu of its own. */
export function openEditMenu(window: BrowserWindow, { isEditable, selectionText, editFlags }: ContextMenuParams): void {
  const able = { cut: editFlags.canCut, copy: editFlags.canCopy, paste: editFlags.canPaste, selectAll: editFlags.canSelectAll }
  const entries = isEditable ? editing : editing.filter(({ role }) => role === 'copy' && selectionText)
  if (!entries.length) return
  Menu.buildFromTemplate(entries.map(entry => ({ ...entry, enabled: able[entry.role] }))).popup({ window })
}
