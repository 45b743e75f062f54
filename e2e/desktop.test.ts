/*
 * Tests the client's life as a desktop program: its start, window sizes, hiding and return,
 * further windows, updates and its end. `xdotool` tells what the display shows, while `invoke`
 * calls the host's channels from the page, and the two are checked against each other. The tests
 * share one desktop and run in order: the first grows the sign-in window that later ones maximise
 * and hide, one ends the client, and the last starts it again. Changes of the window are polled,
 * since they may come after the call has returned.
 */
import { createHash } from 'node:crypto'
import { once } from 'node:events'
import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { describe, expect, it } from 'vitest'
import { forFile } from './support/client'
import { openDesktop, until } from './support/desktop'
import { tasksOf } from './support/projects'
import { signIn } from './support/sign-in'

const desktop = await forFile(openDesktop({ argv: ['--env=staging'] }))

/** The window as the window manager sees it. */
const geometry = () => desktop.x('xdotool search --onlyvisible --name 鹿禾vuru getwindowgeometry --shell')
const visible = async () => (await geometry()) !== ''
const maximised = async () => (await geometry()).includes('WIDTH=1920\nHEIGHT=1080')
/**
 * `evaluate` takes a single argument, so channel and argument travel as one array. The casts
 * accept any string, and so the compiler doesn't check the channel names used here.
 */
const invoke = (channel: string, argument?: unknown) =>
  desktop.page.evaluate(([channel, argument]) => window.host!.invoke(channel as never, argument as never), [channel, argument] as const)

function log(): string {
  const folder = join(desktop.home, '.config', 'luhe-vuru', 'logs')
  return readdirSync(folder).map(name => readFileSync(join(folder, name), 'utf8')).join('')
}

it('the host starts in an unknown environment, too, and notes that in its log', () => {
  expect(log()).toContain('unknown environment "staging"')
})

describe('the window', () => {
  it('is the sign-in window at first, which no one can resize, and grows to the desktop window', async () => {
    await desktop.page.getByRole('button', { name: '登录', exact: true }).waitFor()
    await until(async () => (await geometry()).includes('WIDTH=900\nHEIGHT=568'))
    // There is no earlier page to which a step back would lead.
    expect(await desktop.page.evaluate('history.length')).toBe(1)
    // Asks the window manager directly for another size, as dragging an edge would. The window has
    // to keep its own.
    await desktop.x('xdotool search --onlyvisible --name 鹿禾vuru windowsize 1200 800')
    expect(await geometry()).toContain('WIDTH=900\nHEIGHT=568')

    await desktop.page.evaluate(() => {
      // Listening begins before the window grows. The list hangs on `window` so that a later
      // `evaluate` can read it: growing adds true, and going back to the smaller size adds false.
      const states: boolean[] = []
      Object.assign(window, { states })
      window.host!.on('controller.forms.monitorScreenStatus', (_event, state) => states.push(state))
    })
    await invoke('controller.forms.loginDesk')
    await until(maximised)
    // The channel is a toggle: on a maximised window it restores the smaller size and answers
    // `unmaximize`.
    expect(await invoke('controller.forms.maximizeWindow')).toBe('unmaximize')
    await until(async () => !(await geometry()).includes('WIDTH=1920'))
    expect(await desktop.page.evaluate('states')).toEqual([true, false])
  })

  it('ignores a browser\'s keyboard shortcuts, which would throw unsaved work away', async () => {
    // A global variable doesn't survive a reload, so finding it afterwards shows that no key has
    // reloaded the page.
    await desktop.page.evaluate('unsaved = true')
    await desktop.x('xdotool key F5 ctrl+r ctrl+shift+r ctrl+n ctrl+t ctrl+u ctrl+j')
    await new Promise(resolve => setTimeout(resolve, 500))
    expect(await desktop.page.evaluate('unsaved')).toBe(true)
    // A new window or tab opened by one of the keys would be one more page here.
    expect(desktop.browser.contexts().flatMap(context => context.pages())).toHaveLength(1)
  })

  it('is hidden when the system closes it, and comes back as it was when the client is started again', async () => {
    // The client is still running when it is started again, so its hidden window has to return,
    // and in the size it had.
    const comesBackMaximised = async () => {
      await desktop.startAgain()
      await until(maximised)
    }
    // The window was left at its smaller size by the first of these tests, so the toggle makes it
    // fill the display again.
    await invoke('controller.forms.maximizeWindow')
    await until(maximised)
    await desktop.x('xdotool key alt+F4')
    await until(async () => !await visible())
    // A start by a link reaches the running host, which logs the link's parameters, but the window
    // has to stay hidden. The log entry shows when the link has been handled.
    await desktop.startAgain('ee://open/doc?id=1')
    await until(() => log().includes('urlParams: \'id=1\''))
    expect(await visible()).toBe(false)
    await comesBackMaximised()
    await invoke('controller.forms.minimizeWindow')
    await until(async () => !await visible())
    await comesBackMaximised()
    // A minimised window can be closed by the task bar.
    await invoke('controller.forms.minimizeWindow')
    await until(async () => !await visible())
    // With `runBeforeUnload` this is a request to close, which can be turned down, and not the
    // forced end of the page.
    await desktop.page.close({ runBeforeUnload: true })
    await comesBackMaximised()
  })

  it('opens each further window only once, and is told when that closes', async () => {
    const help = { content: 'data:text/html,<title>help</title>', windowName: 'help', windowConfig: { width: 500, height: 400 } }
    const shown = () => desktop.x('xdotool search --onlyvisible --name ^help 2>/dev/null')
    // The first call answers with the new window's id, which `getWCid` and the closing message
    // repeat. While that window is open, a second call opens nothing and answers undefined.
    const id = await invoke('controller.forms.openNewWindow', help)
    await until(async () => /^\d+$/.test(await shown()))
    expect(await invoke('controller.forms.openNewWindow', help)).toBeUndefined()
    expect(await invoke('controller.os.getWCid', 'help')).toBe(id)

    // The listener is sent to the page before the window closes, and its promise is awaited only
    // afterwards; the other way round, the message could be missed.
    const closed = desktop.page.evaluate(() => new Promise(resolve => window.host!.on('subWindow', (_event, payload) => resolve(payload))))
    // While a further window is open, this call closes that one and leaves the main window.
    // Without one it ends the client, as a later test shows.
    await invoke('controller.forms.closeWindow')
    expect(await closed).toEqual({ type: 'close', params: { id } })
    await until(async () => await shown() === '')
    expect([await visible(), await invoke('controller.os.getWCid', 'help')]).toEqual([true, undefined])
  })

  it('shows each step of an update', async () => {
    const release = Buffer.alloc(4 * 1024 ** 2, 'new')
    // Digest and size in the release's description come from the same buffer that is offered for
    // download, so the two agree.
    const sha512 = createHash('sha512').update(release).digest('base64')
    const updates = join(desktop.home, 'service', 'updates')
    writeFileSync(join(updates, 'vuru.AppImage'), release)
    writeFileSync(join(updates, 'latest-linux.yml'), `version: 9.0.0\nfiles:\n  - url: vuru.AppImage\n    sha512: ${sha512}\n    size: ${release.length}\n`)

    const steps = await desktop.page.evaluate(() => new Promise<(string | number)[]>((resolve) => {
      const steps: (string | number)[] = []
      window.host!.on('app.updater', (_event, text) => {
        const step = JSON.parse(text) as string | { status: number }
        const name = typeof step === 'string' ? step : step.status
        // A step can be reported many times in a row, and only changes are kept: 1, 3, 3, 3, 4
        // becomes 1, 3, 4.
        if (steps.at(-1) !== name) steps.push(name)
        // The update doesn't go on by itself after status 1, so the download is requested here.
        // Both 4 and -1 end the wait, so that a failed update shows as a wrong list and not as a
        // timeout.
        if (name === 1) void window.host!.invoke('controller.framework.downloadApp')
        if (name === 4 || name === -1) resolve(steps)
      })
      void window.host!.invoke('controller.framework.checkForUpdater')
    }))
    expect(steps).toEqual(['正在检查更新...', 1, 3, 4])
  })

  it('ends the client when the interface closes it', async () => {
    const end = once(desktop.host, 'exit')
    // The host may be gone before it answers, so a failed call is expected here and only the exit
    // counts.
    await invoke('controller.forms.closeWindow').catch(() => undefined)
    await end
  })

  it('comes to the front at "退出" in the tray only if unsaved work would be lost', async () => {
    const hide = async () => {
      // At the start and after signing in, the client brings its window to the front once more as it grows.
      await until(maximised)
      await desktop.x('xdotool key alt+F4')
      await until(async () => !await visible())
    }
    // A message to the host's process takes the place of the click on the tray's entry.
    const exit = () => desktop.host.send('退出')
    const answer = (name: string) => desktop.page.getByRole('button', { name, exact: true }).click()
    // The test before has ended the client, so it has to be started anew.
    await desktop.restart()
    const [project] = tasksOf(desktop.server.service, 'creator', 30)
    await signIn(desktop.page, 'creator', `/workbench/page/enter-calculation-audi-page?instId=${project.instId}&type=watch&pageCode=30`)
    // A message typed but not sent is the unsaved work. It must bring the window forward with a
    // question, and still be there after "取消".
    await desktop.page.getByPlaceholder('请输入留言').fill('还没发送')
    await hide()
    exit()
    await until(visible)
    await answer('取消')
    expect(await desktop.page.getByPlaceholder('请输入留言').inputValue()).toBe('还没发送')
    // In a hidden window, the question would not go on fading out.
    await desktop.page.getByRole('button', { name: '确认关闭' }).waitFor({ state: 'detached' })
    await hide()
    exit()
    await until(visible)
    const end = once(desktop.host, 'exit')
    await answer('确认关闭')
    await end

    await desktop.restart()
    await hide()
    let ended = false
    desktop.host.once('exit', () => { ended = true })
    exit()
    // Each round of the wait checks that the window is still hidden, up to the exit. Without
    // unsaved work the client has to end without showing itself even briefly.
    await until(async () => {
      expect(await visible()).toBe(false)
      return ended
    })
  })
})
