/*
 * Checks that keys pressed out of habit do no harm, and that text can be selected from beside its
 * field. The first test moves the focus to a button or opens a question, then types on as one does
 * in Chinese, where blank and Enter confirm a word. The second drags over three kinds of field.
 * Both use one page signed in as `creator`.
 */
import { expect, it } from 'vitest'
import { forFile, openClient } from '../support/client'
import { tasksOf } from '../support/projects'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'creator' }))
const { page, server: { service } } = client
const { keyboard } = page

const button = (name: string) => page.getByRole('button', { name, exact: true })
const focused = (title: string) => expect.poll(() => page.evaluate(() => document.activeElement?.getAttribute('title') || document.activeElement?.textContent)).toBe(title)

/** Types as people write Chinese, though nothing can be written there. */
async function typeOn() {
  // The blank here and the Enter below would each press a button that has the focus.
  await keyboard.type('zhunbei ')
  await keyboard.press('Enter')
  // The tests expect that nothing happens, so there is no event to wait for. The pause lets a
  // wrong deletion or answer show.
  await page.waitForTimeout(300)
}

it('deletes no memo, sends no half comment and leaves no page when its user goes on typing after Tab or Escape', async () => {
  await button('备忘录').click()
  const memos = page.locator('.tasks textarea')
  await memos.first().focus()
  const before = await memos.count()
  await keyboard.press('Tab')
  await focused('删除')
  await typeOn()
  expect(await memos.count()).toBe(before)
  await keyboard.press('Escape')

  const [{ instId }] = tasksOf(service, 'creator', 50)
  await go(page, `/workbench/page/cost-estimation-page?instId=${instId}&type=0&pageCode=50`)
  await page.getByRole('tab', { name: '项目动态' }).click()
  const comment = page.getByPlaceholder('请输入留言')
  await comment.fill('塔吊只能')
  await keyboard.press('Tab')
  await focused('发送')
  await typeOn()
  expect(await comment.inputValue()).toBe('塔吊只能')

  // The half comment counts as unsaved, so closing the tab raises the question. Blank and Enter
  // must not answer it; Escape then does away with it.
  await page.locator('.tags-view [role=tab].is-active .is-icon-close').click()
  const question = page.getByText('是否离开当前页面')
  await question.waitFor()
  await typeOn()
  expect(await question.isVisible()).toBe(true)
  await keyboard.press('Escape')
  await question.waitFor({ state: 'hidden' })
})

it.each([
  ['/team/operationLog', '操作人'],
  ['/app-store', '请输入要搜索的内容'],
  ['/team/operationLog', '操作时间'],
])('lets a field\'s text be selected by dragging from beside it: %s %s', async (address, name) => {
  await go(page, address)
  const field = page.getByRole('textbox', { name })
  await field.fill('2027-01-15')
  const { left, right, y } = await field.evaluate((input) => {
    const { left, top, height } = input.getBoundingClientRect()
    // `left` is where the text begins, behind the padding, so `left - 6` lies beside the text.
    return { left: left + parseFloat(getComputedStyle(input).paddingLeft), right: input.closest('.el-input__wrapper')!.getBoundingClientRect().right, y: top + height / 2 }
  })
  const { mouse } = page
  // In a field for a period, the box of the second date takes the room at the right.
  for (const [from, to] of name === '操作时间' ? [[left - 6, left + 90]] : [[left - 6, left + 90], [right - 6, left]]) {
    // The former drag has left only `7` in the field.
    await field.fill('2027-01-15')
    await page.keyboard.press('Escape')
    await mouse.move(from!, y)
    await mouse.down()
    await mouse.move(to!, y, { steps: 3 })
    await mouse.up()
    await keyboard.type('7')
    expect(await field.inputValue()).toBe('7')
  }
  // A click at the left has to put the caret before the `7`; behind it the result would be `72`.
  await mouse.click(left - 6, y)
  await keyboard.type('2')
  expect(await field.inputValue()).toBe('27')
})
