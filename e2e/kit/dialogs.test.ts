import { expect, it } from 'vitest'
import { forFile, forTest, openGallery } from '../support/client'

const client = await forFile(openGallery('dialogs-kept'))

const button = (name: string) => client.page.getByRole('button', { name, exact: true })
const told = () => client.page.locator('output').textContent()

it('a dialog stays open at a click beside it, and is hidden while another page is open', async () => {
  const { page } = client
  const dialog = page.getByRole('dialog', { name: '证书资料' })
  await button('打开弹窗').click()
  await dialog.getByPlaceholder('请输入证书名称').fill('一级建造师')
  await page.mouse.click(20, 800)
  expect(await dialog.isVisible()).toBe(true)

  await button('换页').dispatchEvent('click')
  await dialog.waitFor({ state: 'hidden' })
  await button('换页').click()
  await dialog.waitFor()
  expect(await dialog.getByPlaceholder('请输入证书名称').inputValue()).toBe('一级建造师')
  await expect.poll(told).toBe(' open')

  await page.keyboard.press('Escape')
  await dialog.waitFor({ state: 'hidden' })
  expect(await told()).toBe(' open close')
})

it('shows a question with its formatting, runs no scripts in it, and reports the answer', async () => {
  const { page } = client
  const box = page.getByRole('dialog', { name: '' }).filter({ hasText: '温馨提示' })
  for (const [name, answer] of [['删除', 'confirm'], ['取消', 'cancel']]) {
    await button('提问').click()
    await box.getByRole('button', { name }).hover()
    await page.mouse.down({ clickCount: 2 })
    await page.mouse.up({ clickCount: 2 })
    await page.mouse.click(20, 800)
    await box.getByLabel('不再提示').check()
    await box.getByRole('button', { name }).click()
    await box.waitFor({ state: 'detached' })
    expect(await told()).toMatch(new RegExp(`^${answer}`))
  }
  expect(await page.evaluate('window.ran')).toBeUndefined()
})

it('a panel closes at a click beside it', async () => {
  await button('打开面板').dblclick()
  const panel = client.page.getByText('消息中心')
  await panel.hover()
  await client.page.mouse.down()
  await client.page.mouse.move(20, 800)
  await client.page.mouse.up()
  expect(await panel.isVisible()).toBe(true)
  await client.page.mouse.click(20, 800)
  await panel.waitFor({ state: 'detached' })
})

it('opens or closes a dialog when the user comes back to its page if the page has asked for that meanwhile', async () => {
  const { page } = await forTest(openGallery('dialog-away'))
  const dialog = page.getByRole('dialog', { name: '证书资料' })
  const click = (name: string) => page.getByRole('button', { name }).dispatchEvent('click')
  const heard = (events: string) => expect.poll(() => page.locator('output').textContent()).toBe(events)

  expect(await dialog.count()).toBe(0)
  await click('换页')
  await heard('open opened')
  await click('换页')
  await dialog.waitFor({ state: 'hidden' })
  await click('开关')
  await heard('open opened close closed')
  await click('开关')
  await click('换页')
  await heard('open opened close closed open opened')

  // The page is left while the dialog still fades out.
  await page.keyboard.press('Escape')
  await click('换页')
  await heard('open opened close closed open opened close closed')
  await click('换页')
  await page.waitForTimeout(300)
  expect(await dialog.isVisible()).toBe(false)
})
