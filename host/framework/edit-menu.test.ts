/*
 * Creates windows through the real `windows.create` on a mocked Electron, sends them right clicks
 * and compares the menu that pops up. It covers the whole way from the event on the page's
 * contents to the entries and the window they open in.
 */
import { EventEmitter } from 'node:events'
import { expect, it, vi } from 'vitest'
import { windows } from './windows'

const { shown } = vi.hoisted(() => ({ shown: [] as unknown[] }))
vi.mock('./logger', () => ({}))
vi.mock('electron', async () => {
  const { EventEmitter } = await import('node:events')
  return {
    app: { getAppPath: () => '/client', commandLine: { getSwitchValue: () => '' } },
    BrowserWindow: class extends EventEmitter {
      /**
       * A real event emitter, so the listener that `create` attaches can be set off by the test.
       */
      webContents = Object.assign(new EventEmitter(), { setWindowOpenHandler: () => undefined })
    },
    Menu: { buildFromTemplate: (entries: unknown) => ({ popup: ({ window }: { window: unknown }) => shown.push({ window, entries }) }) },
  }
})

/**
 * Stands for a click where no editing is possible; the rows switch on only what their place
 * allows.
 */
const nothing = { canCut: false, canCopy: false, canPaste: false, canSelectAll: false }

// The last two columns are the expected labels and those among them that are greyed out. A
// password keeps all four entries with cut and copy disabled. A picture gets no menu although
// `canCopy` is true, since no text is marked.
it.each([
  ['a text field with marked text', { isEditable: true, selectionText: '标书', editFlags: { canCut: true, canCopy: true, canPaste: true, canSelectAll: true } }, ['剪切', '复制', '粘贴', '全选'], []],
  ['a password', { isEditable: true, selectionText: '', editFlags: { ...nothing, canPaste: true, canSelectAll: true } }, ['剪切', '复制', '粘贴', '全选'], ['剪切', '复制']],
  ['marked text', { isEditable: false, selectionText: '标书', editFlags: { ...nothing, canCopy: true, canSelectAll: true } }, ['复制'], []],
  ['a picture', { isEditable: false, selectionText: '', editFlags: { ...nothing, canCopy: true, canSelectAll: true } }, undefined, []],
] as const)('a right click on %s offers cutting, copying and pasting only as far as they are possible, in any window', (_place, clicked, labels, disabled) => {
  // The second name shows that the menu is not tied to the main window.
  for (const name of ['main', 'help']) {
    const window = windows.create(name, {})
    // Emptied for each window, so that a menu from the previous round cannot satisfy the check.
    shown.length = 0
    ;(window.webContents as EventEmitter).emit('context-menu', {}, clicked)
    if (!labels) expect(shown).toEqual([])
    else {
      // Compares the order of the entries too, and that exactly one menu opened, in the window
      // that was clicked.
      expect(shown).toEqual([{ window, entries: labels.map(label => expect.objectContaining({ label, enabled: !(disabled as readonly string[]).includes(label) })) }])
    }
  }
})
