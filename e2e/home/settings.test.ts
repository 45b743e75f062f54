/*
 * Drives the settings of one signed-in user: profile, avatar, phone number, password and signing
 * out. The tests share one page and one account and have to run in order, since the phone number
 * set in one of them is what a later one signs in with. What the page shows is checked against the
 * service's store, which the tests also patch to play a change made elsewhere.
 */
import { expect, it } from 'vitest'
import { sampleUser } from '@/service/samples/people'
import { forFile, openClient } from '../support/client'
import { go } from '../support/sign-in'

const client = await forFile(openClient({ as: 'alone' }))
const { page } = client
const { userId } = sampleUser(client.server.service, 'alone')
await page.getByRole('button', { name: '设置', exact: true }).click()

/**
 * Looks the record up at each call, so an assertion sees the store as it is after the steps in the
 * page.
 */
const user = () => client.server.service.store.users.get(userId)!
const button = (name: string) => page.getByRole('button', { name, exact: true })
/**
 * `hasText` matches any part of a row's text, so a row can be found by its label as well as by the
 * value it shows.
 */
const row = (name: string) => page.locator('.home-setting li button', { hasText: name })
const toast = (text: string) => page.locator('.el-message', { hasText: text }).first().waitFor()

async function typeCode() {
  // The code has to be queued before the click that asks for one, or the digits typed below would
  // not be those the service expects.
  client.server.service.settings.nextCodes.push('246810')
  await button('获取短信验证码').click()
  // The field gets the focus once the code is sent. The message that tells so may still be that of an earlier code.
  await page.locator('input[placeholder=请输入验证码]:focus').waitFor()
  // These keys go to whatever has the focus, which is why the focused field is awaited first.
  await page.keyboard.type('246810')
}

it('changes one part of the profile at a time, and leaves the others as they are', async () => {
  await row('昵称').click()
  const name = page.getByPlaceholder('请输入昵称')
  await name.fill('')
  await button('立即修改').click()
  await page.locator('.el-form-item__error', { hasText: '请输入昵称' }).waitFor()
  // Seven characters are typed key by key, and the row and the store are then expected to hold the
  // first six, without the final 们.
  await name.pressSequentially('沈砚秋工程师们')
  await name.press('Enter')
  await toast('修改成功')
  await row('沈砚秋工程师').waitFor()

  await row('所在地区').click()
  await page.getByPlaceholder('请选择所在地区').click()
  for (const region of ['浙江省', '杭州市', '西湖区']) await page.getByRole('menuitem', { name: region }).click()
  await button('立即修改').click()
  await row('杭州市').waitFor()
  // The region was saved on its own, so the name from the step before must still be there.
  expect(user()).toMatchObject({ nickName: '沈砚秋工程师', belonRegionCode: '330106' })

  // The name is changed at another computer.
  client.server.service.transaction(() => client.server.service.store.users.patch(userId, { nickName: '砚秋' }))
  await page.keyboard.press('Escape')
  await page.getByRole('button', { name: '设置', exact: true }).click()
  // The old name 沈砚秋工程师 contains 砚秋 too. Without the filter a row not yet refreshed would match,
  // and the form could open with the old name.
  await row('砚秋').filter({ hasNotText: '工程师' }).click()
  expect(await name.inputValue()).toBe('砚秋')
  await button('取消').click()
})

// Blanks inside the resulting text stay: ' 砚 ' put at place 1 of 沈秋 gives '沈 砚 秋'. At place 3 of
// 沈砚秋 the leading blank of the pasted text stays, while the blank and the zero-width space at the
// end go. In an empty field both ends are trimmed, direction marks included.
it.each([
  ['沈秋', 1, ' 砚 ', '沈 砚 秋'], ['沈砚秋', 3, ' 工程\u200B ', '沈砚秋 工程'], ['', 0, '\u202A 沈砚秋\u202C ', '沈砚秋'],
])('drops pasted blanks only at the ends of the field\'s whole text: into %j at place %i, %j', async (text, at, pasted, shown) => {
  await row('昵称').click()
  const name = page.getByPlaceholder('请输入昵称')
  await name.fill(text)
  // `dispatchEvent` returns false when the page has called `preventDefault`, that is, when it has
  // put in the text itself. Inserting it again here would then double it.
  await name.evaluate((input: HTMLInputElement, [at, pasted]) => {
    input.setSelectionRange(at, at)
    const clipboardData = new DataTransfer()
    clipboardData.setData('text/plain', pasted)
    // The browser inserts nothing after a feigned `paste` event, so the test does.
    if (input.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))) document.execCommand('insertText', false, pasted)
  }, [at, pasted] as const)
  expect(await name.inputValue()).toBe(shown)
  await button('取消').click()
})

it('cuts a square out of a picture for the user\'s avatar', async () => {
  const face = page.locator('.home-setting .user-avatar')
  const before = await face.getAttribute('src')
  await page.getByTitle('修改头像').click()
  // The wait begins before the click, as the event could otherwise pass unnoticed.
  const choosing = page.waitForEvent('filechooser')
  await button('重新选择').click()
  await (await choosing).setFiles('service/samples/files/pictures/licence.jpg')
  // The picture must have reached the cropper before the cut is confirmed.
  await page.locator('.clip-panel cropper-image[src^="data:image/jpeg"]').waitFor()
  await button('确认').click()
  await toast('头像修改成功')
  await expect.poll(() => face.getAttribute('src')).not.toBe(before)
  // `naturalWidth` is 0 until a picture has loaded, so the size is polled. An element that is no
  // image gives false and fails the comparison.
  const size = () => face.evaluate(picture => picture instanceof HTMLImageElement && [picture.naturalWidth, picture.naturalHeight])
  await expect.poll(size).toEqual([200, 200])
})

it('changes the account\'s phone number after codes to the old and the new one', async () => {
  await row('手机号').click()
  // A wrong code must bring a message and leave the user at this step, where the right code is
  // then typed.
  await page.getByPlaceholder('请输入验证码').fill('000000')
  await button('立即验证').click()
  await page.locator('.el-message').first().waitFor()
  await typeCode()
  await button('立即验证').click()

  const phone = page.getByPlaceholder('请输入新手机号')
  await expect.poll(() => phone.evaluate(field => field === document.activeElement)).toBe(true)
  // This number has twelve digits and starts with 0, so no code can be asked for. The eleven
  // digits below enable the button.
  await phone.fill('057112345678')
  expect(await button('获取短信验证码').isDisabled()).toBe(true)
  await phone.fill('13911112222')
  await typeCode()
  const read = page.waitForResponse('**/do_current_user_dtl_get')
  await button('确认').click()
  await read
  await button('完成').click()
  await row('139****2222').waitFor()
  expect(user().bindPhone).toBe('13911112222')
})

it('sets a new password, asks about unsaved edits, and lets the user sign in with it', async () => {
  // Leaves an unsaved edit in another tab, which is what raises the question to be confirmed after
  // the password has changed.
  await go(page, '/person-workbench/createBidProject')
  await page.getByPlaceholder('请输入招标项目名称').fill('云汀码头改造工程')
  await go(page, '/desktop')
  await page.getByRole('button', { name: '修改密码' }).click()
  await typeCode()
  await button('立即验证').click()
  const password = page.getByPlaceholder('请输入新密码')
  const again = page.getByPlaceholder('请再次输入新密码')
  // `allInnerTexts` reads at once without waiting, so the faults are polled below.
  const faults = () => page.locator('.el-form-item__error').allInnerTexts()
  // Five characters are one too few, and the second field differs, so both faults show together.
  await password.fill('abc12')
  await again.fill('abc123')
  await button('确认').click()
  await expect.poll(faults).toEqual(['密码长度为6-18位', '两次输入密码不一致!'])
  await password.fill('new2027pass')
  await again.fill('new2027pass')
  await again.press('Enter')
  await page.getByText('您的密码已经成功更改').waitFor()
  await button('确定').click()
  await button('确认关闭').click()

  // This phone number was set by the test before.
  await page.getByPlaceholder('请输入手机号').fill('13911112222')
  await page.getByPlaceholder('请输入密码').fill('new2027pass')
  await button('登录').click()
  await page.locator('.application').first().waitFor()
})

it('signs out only after asking about unsaved edits', async () => {
  const leave = async () => {
    await page.getByTitle('个人设置').click()
    await button('退出登录').click()
    await button('确定').click()
  }
  await go(page, '/person-workbench/createBidProject')
  await page.getByPlaceholder('请输入招标项目名称').fill('云汀码头改造工程')
  await go(page, '/desktop')
  await leave()
  const question = page.getByText('当前有正在编辑的内容，是否离开当前页面')
  await question.waitFor()
  // The question has to be gone before the second Escape, or both keys could land on the same
  // dialog.
  await page.keyboard.press('Escape')
  await question.waitFor({ state: 'detached' })
  await page.keyboard.press('Escape')

  await leave()
  await button('确认关闭').click()
  await page.getByPlaceholder('请输入密码').waitFor()
  expect(await page.locator('.el-dialog:visible').count()).toBe(0)
})
