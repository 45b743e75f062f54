/*
 * Checks the picker for people and departments in a browser, both on its own and as a field of a
 * form. The tests share one page, and small helpers open the dialog, act inside it and close it,
 * waiting until it has appeared or gone. Many tests confirm the dialog and then read the choice
 * from the page's output element. Canned or held answers stand in for the service where a test
 * needs failures, late replies or special data.
 */
import { beforeEach, expect, it } from 'vitest'
import { answerNext, holdNext } from '../support/answers'
import { forFile, openGallery } from '../support/client'

const MEMBERS = '/lh-comp/uws/ent/notice/ent_user_list'
const TREE = '/lh-comp/uws/ent/notice/select_user'

const client = await forFile(openGallery('team/people'))
const { page } = client
const picker = page.getByRole('dialog', { name: '选择人员' })
/**
 * The exact match matters because names are otherwise matched as substrings, and a department's
 * button could then be confused with one whose name merely contains it.
 */
const click = (name: string) => picker.getByRole('button', { name, exact: true }).click()
const tab = (name: string) => picker.getByRole('tab', { name }).click()
const box = (name: string) => picker.getByRole('checkbox', { name })
/** What a user sees and clicks is drawn around the real checkbox. */
const drawn = (name: string) => box(name).locator('..')
const chosen = () => picker.locator('.chosen li').allTextContents()
const told = () => page.locator('output').first().textContent()

async function pick(button: string) {
  await page.getByRole('button', { name: button, exact: true }).click()
  await picker.waitFor()
}

/**
 * Waits until the dialog is gone, so that the next step can't act on one that is still closing.
 * Pass '取消' to leave without confirming.
 */
async function done(button = '确定') {
  await click(button)
  await picker.waitFor({ state: 'hidden' })
}

// The reload drops what the last test chose in the page. It doesn't undo changes to the service's
// store, so tests that rename somebody restore the name themselves.
beforeEach(async () => void await page.reload())

it('the picker finds people by name and departments in their tree, and keeps chosen people who have left the company', async () => {
  await pick('选择成员')
  // Clearing followed by cancelling must change nothing: the member who has left is still the
  // first one chosen when the picker opens again.
  await click('全部清除')
  await done('取消')
  await pick('选择成员')
  expect((await chosen())[0]).toContain('已离职的成员')

  await picker.getByPlaceholder('请输入姓名').fill('郑书瑶')
  await tab('部门')
  await click('搜索成员')
  await drawn('郑书瑶').click()
  expect(await picker.getByPlaceholder('请输入姓名').inputValue()).toBe('')
  // Choosing the person found has emptied the field, so this search has no name in it and lists
  // other people again.
  await click('搜索成员')
  await drawn('周以宁').waitFor()
  await tab('部门')
  await click('经营中心')
  await drawn('投标部').click()
  await click('造价部')
  // The person was chosen from the search results, and is ticked in the department too: both views
  // share one choice.
  expect(await box('郑书瑶').isChecked()).toBe(true)
  await click('全部部门')
  // Counts from 0, so this removes the second of four chosen entries. The other three keep their
  // order.
  await picker.getByRole('button', { name: '移除' }).nth(1).click()
  await done()
  // A star marks whatever isn't a present member: here somebody who has left, and a department.
  expect(await told()).toBe('已离职的成员* 郑书瑶 投标部*')
})

it('pressing Enter twice quickly in the picker chooses the person found only once', async () => {
  await pick('选择成员')
  const field = picker.getByPlaceholder('请输入姓名')
  await field.fill('郑书瑶')
  const session = await page.context().newCDPSession(page)
  const began = Date.now() / 1000
  // The timestamps are set by hand, so the browser sees two presses 0.3 seconds apart, however
  // long the test takes between them.
  for (const timestamp of [began, began + 0.3]) {
    for (const type of ['keyDown', 'keyUp'] as const) await session.send('Input.dispatchKeyEvent', { type, timestamp, key: 'Enter', windowsVirtualKeyCode: 13 })
    // The empty field shows that the first press has been dealt with. The second press therefore
    // meets a field without a name.
    await expect.poll(() => field.inputValue()).toBe('')
  }
  await page.waitForTimeout(300)
  // Counts the people listed, not the ticks: a second Enter that searched with the empty field
  // would bring more people into the list.
  expect(await picker.locator('.members').getByRole('checkbox').count()).toBe(1)
})

it('the picker tells a person from a department with the same id', async () => {
  const member = { id: 5, label: '同号的成员' }
  await answerNext(client, MEMBERS, { data: { list: [member] }, times: 9 })
  // The department and the member both have id 5. Ticking the member must leave the department
  // unticked, so a choice can't be told by its id alone.
  const children = [{ id: 5, label: '同号的部门', children: [] }, { ...member, userDeptId: 1 }]
  await answerNext(client, TREE, { data: { id: 1, label: '公司', children }, times: 9 })
  await pick('选择成员')
  await click('全部清除')
  await drawn('同号的成员').click()
  await tab('部门')
  expect(await box('同号的部门').isChecked()).toBe(false)
  await done()
  expect(await told()).toBe('同号的成员')
  // Ends the canned answers, of which some may be left over from the nine, before the next test
  // begins.
  for (const path of [MEMBERS, TREE] as const) await answerNext(client, path, { times: 0 })
})

it('the picker shows the members\' present names each time it is opened', async () => {
  const { store, transaction } = client.server.service
  await pick('选择成员')
  await drawn('郑书瑶').waitFor()
  await done('取消')
  const { entUserId } = store.members.find(({ realName }) => realName === '郑书瑶')!
  // Changes the store behind the open page, so the new name can appear only if opening the picker
  // asks the service again.
  transaction(() => store.members.patch(entUserId, { realName: '沈听澜' }))
  await pick('选择成员')
  await drawn('沈听澜').waitFor()
  // Holds the answer to the search for 林若澄 until the picker has been closed and opened again. When
  // it comes late, it must not replace the list of the new opening.
  const release = await holdNext(client, MEMBERS)
  await picker.getByPlaceholder('请输入姓名').fill('林若澄')
  await click('搜索成员')
  await done('取消')
  await pick('选择成员')
  await release()
  await drawn('沈听澜').waitFor()
  await picker.getByPlaceholder('请输入姓名').fill('')
  await done('取消')
  // Later tests look for this member by the old name.
  transaction(() => store.members.patch(entUserId, { realName: '郑书瑶' }))
})

it('the picker shows the new name of a department that it was left open at', async () => {
  const { store, transaction } = client.server.service
  const { deptId, deptName } = store.departments.find(({ deptName }) => deptName === '经营中心')!
  await pick('选择成员')
  await tab('部门')
  await click(deptName)
  // The picker stands at this department while it is renamed. After closing and opening, the new
  // title shows both that the place was kept and that the name was loaded again.
  transaction(() => store.departments.patch(deptId, { deptName: '市场中心' }))
  await done('取消')
  await pick('选择成员')
  await picker.getByTitle('市场中心').waitFor()
  transaction(() => store.departments.patch(deptId, { deptName }))
})

it('the picker takes only one person where one is asked for, and no departments or people who are excluded', async () => {
  await pick('选择成员')
  await click('全部清除')
  await tab('成员')
  await drawn('郑书瑶').click()
  await done()
  await pick('选择接收方')
  await drawn('周以宁').click()
  await drawn('林若澄').click()
  // The second click replaces the first person instead of adding to the choice.
  expect(await chosen()).toEqual(['林若澄'])
  // 郑书瑶 was chosen in the other picker, which excludes her from this one.
  expect(await box('郑书瑶').isDisabled()).toBe(true)
  await tab('部门')
  expect(await box('经营中心').isDisabled()).toBe(true)
  await done()

  await pick('选择成员')
  await click('全部清除')
  await drawn('林若澄').click()
  await done()
  await pick('选择接收方')
  // 林若澄 was the recipient until she was chosen as a member. Being excluded now, she drops out of
  // the earlier choice as well.
  expect(await chosen()).toEqual([])
})

it('the picker works as a field of a form, and doesn\'t open again when it is closed', async () => {
  await page.getByRole('button', { name: '弹窗表单' }).click()
  const head = page.getByPlaceholder('请选择部门负责人')
  await head.click()
  await drawn('周以宁').click()
  await done()
  await head.click()
  await click('全部清除')
  await done()
  // Confirming an empty choice leaves this field's person in place.
  expect(await head.inputValue()).toBe('周以宁')

  // Without the exact match this would also find the field for the head, whose placeholder begins
  // with the same words.
  await page.getByPlaceholder('请选择', { exact: true }).click()
  await drawn('周以宁').click()
  await drawn('林若澄').click()
  await done()
  const recipients = page.getByRole('dialog', { name: '新建部门' }).locator('.el-tag')
  await recipients.first().locator('.el-tag__close').click()
  await expect.poll(() => recipients.allTextContents()).toEqual(['林若澄'])
  // Nothing signals that a dialog has not opened, so the test allows it some time to appear
  // wrongly after the tag was removed.
  await page.waitForTimeout(300)
  expect(await picker.isVisible()).toBe(false)
  await recipients.click()
  await picker.waitFor()
})

it('lets the keyboard choose people in a form and go on to the next field', async () => {
  await page.getByRole('button', { name: '弹窗表单' }).click()
  const [head, recipients] = ['请选择部门负责人', '请选择'].map(name => page.getByPlaceholder(name, { exact: true }))
  const isFocused = (field = head) => field!.evaluate(element => element === document.activeElement)
  // Focus alone opens the picker. After Escape the focus returns to the field without opening it
  // again, and Enter is then the way back in.
  await head!.focus()
  await picker.waitFor()
  await page.keyboard.press('Escape')
  await picker.waitFor({ state: 'hidden' })
  await expect.poll(() => isFocused()).toBe(true)
  await page.keyboard.press('Enter')
  await drawn('周以宁').click()
  await done()
  expect(await head!.inputValue()).toBe('周以宁')
  await page.keyboard.press('Tab')
  await picker.waitFor()
  await page.keyboard.press('Escape')
  await expect.poll(() => isFocused(recipients)).toBe(true)
})

it('the picker loads people and departments that failed to load by "重试", and shows only the newest search', async () => {
  const retry = picker.getByRole('button', { name: '重试' })
  // Set before the reload, so that the first requests for both lists fail. Each view then has to
  // be loaded by its own retry.
  for (const path of [MEMBERS, TREE] as const) await answerNext(client, path, { code: 1001, times: 20 })
  await page.reload()
  await pick('选择成员')
  await retry.waitFor()
  for (const path of [MEMBERS, TREE] as const) await answerNext(client, path, { times: 0 })
  await retry.click()
  await drawn('周以宁').waitFor()
  await tab('部门')
  await retry.click()
  await drawn('经营中心').waitFor()

  // Letters that are still being composed in the input method don't belong to the field's value yet.
  let release = await holdNext(client, MEMBERS)
  await picker.getByPlaceholder('请输入姓名').fill('周以宁')
  await click('搜索成员')
  await picker.getByPlaceholder('请输入姓名').press('Control+A')
  const typing = await page.context().newCDPSession(page)
  await typing.send('Input.imeSetComposition', { text: 'zheng', selectionStart: 5, selectionEnd: 5 })
  // The answer to the search for 周以宁 arrives while "zheng" is being composed. The results must
  // still appear, and the composed letters must stay in the field.
  await release()
  await expect.poll(() => box('林若澄').count()).toBe(0)
  await drawn('周以宁').waitFor()
  expect(await picker.getByPlaceholder('请输入姓名').inputValue()).toBe('zheng')
  await typing.send('Input.insertText', { text: '郑' })

  // The first search is held and the second is answered at once. Letting the first go afterwards
  // must not bring 周以宁 back over 林若澄.
  release = await holdNext(client, MEMBERS)
  await picker.getByPlaceholder('请输入姓名').fill('周以宁')
  await click('搜索成员')
  await picker.getByPlaceholder('请输入姓名').fill('林若澄')
  await click('搜索成员')
  await expect.poll(() => box('周以宁').count()).toBe(0)
  await release()
  await page.waitForTimeout(200)
  expect(await drawn('林若澄').isVisible()).toBe(true)

  await answerNext(client, MEMBERS, { code: 1001 })
  await picker.getByPlaceholder('请输入姓名').fill('郑书瑶')
  await click('搜索成员')
  await retry.waitFor()
  // A failed search must not leave the people of the search before it on show.
  expect(await box('林若澄').count()).toBe(0)
  await retry.click()
  await drawn('郑书瑶').waitFor()
  expect(await box('林若澄').count()).toBe(0)

  // A list of null counts as an empty one.
  await answerNext(client, MEMBERS, { data: { list: null } })
  await click('搜索成员')
  await picker.getByText('空空如也').waitFor()

  // Somebody who has joined after the tree was loaded.
  await answerNext(client, MEMBERS, { data: { list: [{ id: 'new', label: '新同事' }] } })
  await click('搜索成员')
  await click('全部清除')
  await drawn('新同事').click()
  await done()
  // The missing star shows that the person counts as a present member, although the tree loaded
  // earlier doesn't contain the id.
  expect(await told()).toBe('新同事')
})

it('the picker shows more members of a large company as the user scrolls', async () => {
  const list = Array.from({ length: 250 }, (_, at) => ({ id: `member ${at}`, label: `成员${at}` }))
  await answerNext(client, MEMBERS, { data: { list }, times: 9 })
  await pick('选择成员')
  const rows = picker.locator('.members li')
  await expect.poll(() => rows.count()).toBe(100)
  // Rows are added by the hundred, and the last step stops at the 250 there are. Inside the loop
  // this name hides the helper of the same name, which is used again below.
  for (const drawn of [200, 250]) {
    await rows.last().scrollIntoViewIfNeeded()
    await expect.poll(() => rows.count()).toBe(drawn)
  }
  await drawn('成员249').click()
  expect((await chosen()).at(-1)).toContain('成员249')
  await answerNext(client, MEMBERS, { times: 0 })
})
