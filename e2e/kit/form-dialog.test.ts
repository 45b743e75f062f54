import { expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'

const { page } = await forFile(openGallery('form-dialog'))

const dialog = page.getByRole('dialog', { name: '项目成员' })
const name = dialog.getByPlaceholder('请输入姓名')
const confirm = dialog.getByRole('button', { name: '确定' })
const press = (button: string) => page.getByRole('button', { name: button, exact: true }).click()
const told = () => page.locator('output').textContent()

it('sends a record once, keeps it after a refusal and starts anew after a success', async () => {
  await press('添加')
  await confirm.click()
  await expect.poll(() => dialog.locator('.el-form-item__error').allInnerTexts()).toEqual(['请输入姓名', '请选择职务'])
  await name.fill('拒绝')
  await dialog.locator('.el-select').click()
  await page.getByRole('option', { name: '项目经理' }).click()
  await confirm.dblclick()
  await expect.poll(told).toBe('true 拒绝')
  await expect.poll(() => confirm.isEnabled()).toBe(true)
  expect(await name.inputValue()).toBe('拒绝')

  await name.fill('林牧野')
  await confirm.click()
  await page.getByText('已保存林牧野').waitFor()
  await dialog.waitFor({ state: 'hidden' })
  expect(await told()).toBe('false 拒绝,林牧野')
  await press('添加')
  expect(await name.inputValue()).toBe('')
  await press('取消')
})

it('sends what was checked, not what is typed meanwhile', async () => {
  await press('编辑')
  await expect.poll(() => name.inputValue()).toContain('周以宁')
  await name.fill('核对')
  await confirm.click()
  await name.fill('')
  await page.getByText('已保存核对').waitFor()
})

it('saves nothing in the place of a record that has not come', async () => {
  await press('编辑')
  expect(await confirm.isDisabled()).toBe(true)
  await name.focus()
  await page.keyboard.type('太早')
  await expect.poll(() => name.inputValue()).toContain('周以宁')
  expect(await name.inputValue()).not.toContain('太早')
  expect(await confirm.isEnabled()).toBe(true)
  await press('取消')

  await press('载入失败')
  await dialog.getByRole('button', { name: '重试' }).waitFor()
  expect(await confirm.isDisabled()).toBe(true)
  await press('取消')
})

it('leaves the next record open when the one before has been saved late', async () => {
  await press('编辑')
  await expect.poll(() => name.inputValue()).toContain('周以宁')
  await confirm.click()
  await press('取消')
  await press('添加')
  await name.fill('许闻笛')
  await page.getByText('已保存鹿溪建工').waitFor()
  expect([await name.inputValue(), await told()]).toEqual(['许闻笛', expect.stringMatching(/^true/)])
})
