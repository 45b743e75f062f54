import { expect, it, vi } from 'vitest'
import { Application } from './application'

const { loadURL } = vi.hoisted(() => ({ loadURL: vi.fn() }))
vi.mock('electron', async () => ({
  app: Object.assign(new (await import('node:events')).EventEmitter(), {
    getAppPath: () => '/client', commandLine: { getSwitchValue: () => '', appendSwitch: () => undefined },
    requestSingleInstanceLock: () => true, disableHardwareAcceleration: () => undefined, whenReady: async () => undefined,
  }),
}))
vi.mock('./logger', () => ({ coreLog: { error: () => undefined } }))
vi.mock('./menu', () => ({ setApplicationMenu: () => undefined }))
vi.mock('./permissions', () => ({ limitPermissions: () => undefined }))
vi.mock('./windows', () => ({ windows: { create: () => ({ loadURL }) } }))

it('loads the page, whatever has failed before', async () => {
  vi.spyOn(process, 'on').mockReturnValue(process)
  await new class extends Application {
    protected override windowReady() { throw new Error('no records') }
    protected async preload() { throw new Error('no tray') }
  }().start()
  expect(loadURL).toHaveBeenCalledWith('file:///client/public/dist/index.html')
})
