import { expect, it } from 'vitest'
import { forFile, openGallery } from '../support/client'

const client = await forFile(openGallery('inputs'))
client.page.setDefaultTimeout(15_000)

const field = (name: string) => client.page.getByPlaceholder(name)
const values = async (): Promise<Record<string, unknown>> => JSON.parse(await client.page.locator('output').innerText())

it.each([
  ['', 7, '7.00'],
  ['12.345', 12.35, '12.35'],
  ['1.005', 1.01, '1.01'],
  ['150', 100, '100.00'],
  ['-3', 0, '0.00'],
  ['abc', '', ''],
])('an amount typed as "%s" has the value %o', async (typed, amount, shown) => {
  if (typed) await field('金额').fill(typed)
  await field('金额').blur()
  expect(await field('金额').inputValue()).toBe(shown)
  expect(await values()).toMatchObject({ amount })
})

it('knows an amount while it is typed, without changing the typed text', async () => {
  await field('金额').fill('1.')
  expect([await field('金额').inputValue(), await values()]).toEqual(['1.', expect.objectContaining({ amount: 1 })])
})

it('leaves a half-typed number as it is while the user looks at another window', async () => {
  await field('金额').fill('12')
  await field('金额').evaluate((input) => {
    document.hasFocus = () => false
    for (const name of ['change', 'blur']) input.dispatchEvent(new FocusEvent(name))
    document.hasFocus = () => true
  })
  await field('金额').press('End')
  await client.page.keyboard.type('.5')
  expect(await field('金额').inputValue()).toBe('12.5')
  await field('金额').blur()
  expect([await field('金额').inputValue(), await values()]).toEqual(['12.50', expect.objectContaining({ amount: 12.5 })])
})

it('groups the digits of an account number while it is typed, and keeps the caret in its place', async () => {
  expect(await field('银行账号').inputValue()).toBe('1234 5678 9012')
  expect(await values()).toMatchObject({ account: '123456789012' })
  await field('银行账号').focus()
  const caret = () => field('银行账号').evaluate((input: HTMLInputElement) => input.selectionStart)
  await field('银行账号').evaluate((input: HTMLInputElement) => input.setSelectionRange(2, 2))
  await client.page.keyboard.type('0a0')
  expect(await field('银行账号').inputValue()).toBe('1200 3456 7890 12')
  expect(await caret()).toBe(4)

  for (const key of ['Delete', 'Delete', 'Backspace', 'Backspace']) {
    await client.page.keyboard.press(key)
    await client.page.waitForTimeout(50)
  }
  expect([await field('银行账号').inputValue(), await caret()]).toEqual(['1204 5678 9012', 3])

  const whole = '账号：6222 0213 0200 1234 567，行号：1023 6100 0018'
  for (const [written, shown] of [['1234'.repeat(7) + '56', `${'1234 '.repeat(7)}56`], [whole, whole]]) {
    await field('银行账号').fill(written!)
    await client.page.keyboard.type('7')
    if (written !== whole) expect(await field('银行账号').inputValue()).toBe(shown)
  }
  expect(await values()).toMatchObject({ account: `${whole}7` })
})

it('completes e-mail addresses, and reports a faulty one only when the field is left', async () => {
  const offers = () => client.page.locator('.el-autocomplete-suggestion li').allInnerTexts()
  await field('邮箱').fill('abc')
  await expect.poll(offers).toHaveLength(5)
  await field('邮箱').fill('张.三@1')
  await expect.poll(offers).toEqual(['张.三@163.com', '张.三@126.com', '张.三@139.com'])
  await client.page.getByText('张.三@126.com').click()
  expect(await values()).toMatchObject({ mail: '张.三@126.com' })
  expect(await client.page.locator('.el-form-item__error').count()).toBe(0)

  await field('邮箱').fill('abc')
  await field('邮箱').blur()
  await client.page.getByText('请输入正确的邮箱').waitFor()
})
