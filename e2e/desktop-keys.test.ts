/*
 * Tests how the desktop client treats keys, focus and the mouse. `xdotool` sends keys through the
 * display, so that they also meet the shortcuts of the client and the window manager, while
 * Playwright clicks and reads the page. One desktop, signed in once, serves the tests in turn, and
 * each goes to the page it needs. Window counts and focus are polled, because the display may
 * react only after a command has returned.
 */
import type { Locator } from 'playwright-core'
import { expect, it } from 'vitest'
import { forFile } from './support/client'
import { openDesktop, until } from './support/desktop'
import { sheetOf, write } from './support/documents'
import { tasksOf } from './support/projects'
import { go, signIn } from './support/sign-in'

const desktop = await forFile(openDesktop())
const { page, x } = desktop
await signIn(page)

/** The display counts the browser's menus, bars and dialogs as windows, too. */
const shown = async () => Number(await x('xdotool search --onlyvisible --maxdepth 1 --name "" | wc -l'))
/**
 * Where nothing should happen there is no event to wait for, so half a second is left for a wrong
 * effect to show.
 */
const pause = () => new Promise(resolve => setTimeout(resolve, 500))

it('ignores a browser\'s keyboard shortcuts in a document, but not its editor\'s, and opens a right-click menu only on text', async () => {
  const [project] = tasksOf(desktop.server.service, 'creator', 50)
  await go(page, `/workbench/page/edit-bidding-documents-page?instId=${project.instId}&type=edit&pageCode=50`)
  await page.getByRole('button', { name: '编辑', exact: true }).click()
  await write(page, '还没保存')
  // The count before the keys is the measure, since the client's own window is in it. A print
  // dialog from Ctrl+P or a find bar from F3 would raise it.
  const before = await shown()
  await x('xdotool key --delay 100 shift+Escape XF86Reload F1 F3 F12 ctrl+s ctrl+p ctrl+d ctrl+shift+o ctrl+shift+Delete alt+Left')
  await pause()
  expect(await shown()).toBe(before)
  // The left edge of the unsaved text tells two things: it moves when the editor aligns the line,
  // and it can't be measured if a reload has thrown the text away.
  const left = async () => (await page.getByText('还没保存').boundingBox())!.x
  const centred = await left()
  // In the editor, Ctrl+R aligns the line at the right, and doesn't reload the page.
  await x('xdotool key ctrl+r')
  await expect.poll(left).toBeGreaterThan(centred)

  // An open menu raises the count above `before`. Waiting for the old count after Escape keeps
  // this menu out of the next check.
  const opensMenu = async (place: Locator) => {
    await place.click({ button: 'right' })
    await until(async () => await shown() > before)
    await x('xdotool key Escape')
    await until(async () => await shown() === before)
  }
  const title = page.getByText('投标文件组成')
  // Without a selection the title gets no menu. The triple click below selects it, and then the
  // same right-click must open one.
  await title.click({ button: 'right' })
  await pause()
  expect(await shown()).toBe(before)
  await title.click({ clickCount: 3 })
  await opensMenu(title)
  // The click puts the focus into the editor, so that Ctrl+F opens the editor's own search box.
  await sheetOf(page).click()
  await x('xdotool key ctrl+f')
  await opensMenu(page.getByRole('searchbox', { name: '搜索文档' }))
})

it('lets the user go on typing after dragging a dialog\'s scroll bar or restoring the window\'s size', async () => {
  await go(page, '/desktop')
  await page.getByRole('button', { name: '备忘录' }).click()
  const field = page.getByPlaceholder('添加备忘录')
  const entries = page.locator('.tasks')
  // Twelve entries make the list higher than its box, so that there is a scroll bar to drag.
  for (let count = 0; count < 12; count++) {
    await field.fill('要办的事')
    await field.press('Enter')
  }
  await field.click()
  await x('xdotool type --delay 50 half')
  const { x: left, y: top, width } = (await entries.boundingBox())!
  // The scroll bar lies three pixels inside the right edge. `scrollTop` confirms below that the
  // drag really caught it.
  await page.mouse.move(left + width - 3, top + 15)
  await page.mouse.down()
  await page.mouse.move(left + width - 3, top + 90, { steps: 5 })
  await page.mouse.up()
  expect(await entries.evaluate(element => element.scrollTop)).toBeGreaterThan(0)
  await page.getByTitle('还原').click()
  // Nothing clicks the field again before this word, so `halfwhole` comes about only if the field
  // has the focus after the drag and the resizing.
  await x('xdotool type --delay 50 whole')
  await expect.poll(() => field.inputValue()).toBe('halfwhole')
})

it('leaves a half-filled field as it is while the user looks something up in another program', async () => {
  const driver = await page.context().newCDPSession(page)
  // Otherwise the test's driver makes the page believe that it always has the focus.
  for (const enabled of [true, false]) await driver.send('Emulation.setFocusEmulationEnabled', { enabled })
  // A second window plays the other program: it takes the focus as it opens, and Alt+Tab then
  // switches between the two.
  const notice = { content: 'data:text/html,<title>notice</title>', windowName: 'notice', windowConfig: { width: 300, height: 200 } }
  await page.evaluate(notice => window.host!.invoke('controller.forms.openNewWindow', notice), notice)
  const isInFront = () => page.evaluate(() => document.hasFocus())
  await until(async () => !await isInFront())
  await x('xdotool key alt+Tab')
  await until(isInFront)
  // Each switch is awaited, so that the second Alt+Tab can't overtake the first. The pause at the
  // end gives a popup that wrongly reopens time to appear.
  const lookUp = async () => {
    await x('xdotool key alt+Tab')
    await until(async () => !await isInFront())
    await x('xdotool key alt+Tab')
    await until(isInFront)
    await pause()
  }
  await go(page, '/national-bid/index')

  await page.getByRole('button', { name: '开标时间', exact: true }).click()
  await page.getByRole('button', { name: '自定义时间' }).click()
  const start = page.getByPlaceholder('开始日期')
  const calendar = page.locator('.el-picker-panel:visible')
  await start.click()
  await calendar.waitFor()
  // Escape hides the calendar but leaves the focus in its field, which is the state in which
  // returning to the window could open it again.
  await page.keyboard.press('Escape')
  await calendar.waitFor({ state: 'hidden' })
  await lookUp()
  expect(await calendar.count()).toBe(0)
  // The date is typed in two halves with a switch between them, so the field has to keep both
  // `2031-05` and the focus.
  await page.keyboard.type('2031-05')
  await lookUp()
  await page.keyboard.type('-06')
  expect(await start.inputValue()).toBe('2031-05-06')
  // A click elsewhere on the page leaves the field, so that what was typed counts.
  await page.getByRole('heading', { name: '招标项目库' }).click()
  await page.getByText('开标时间：2031-05-06').waitFor()

  const box = page.getByPlaceholder('请输入需要搜索的内容')
  const words = page.locator('.search-words li')
  await box.fill('公路')
  await box.press('Enter')
  // Emptying the box brings up the earlier search words. Escape hides them, and coming back must
  // not show them again.
  await box.fill('')
  await words.first().waitFor()
  await box.press('Escape')
  await lookUp()
  expect(await words.count()).toBe(0)

  await go(page, '/workbench/my-task')
  const name = page.getByRole('textbox').first()
  await name.click()
  // This leaves an input method's composition open, so `gonglu` is not yet committed when the
  // focus goes. It has to stay as text for the digits to make `gonglu12`.
  await driver.send('Input.imeSetComposition', { text: 'gonglu', selectionStart: 6, selectionEnd: 6 })
  await lookUp()
  await page.keyboard.type('12')
  // The wait starts before Enter is pressed, or a quick request could be missed.
  const search = page.waitForRequest('**/task/list')
  await name.press('Enter')
  expect(JSON.stringify((await search).postDataJSON())).toContain('gonglu12')
})
