/*
 * Runs each check against texts that it must accept and texts that it must refuse, then calls the
 * form rules made from those checks and reads the message they hand back.
 */
import { expect, it } from 'vitest'
import {
  emailValidator, mobileAndLandlineValidator, passwordValidator, validateCreditCode, validateEmail, validateIdCard,
  validateLandline, validateMobile, validatePassword, type Validator,
} from './validators'

// Many wrong texts miss by one detail: 29 February fails in 1900 and in 97 but passes in 2000 and
// 96, and a three-digit area code with a hyphen needs eight digits after it.
it.each([
  [validatePassword, ['abc123', 'A@1!#$%^&*?()', 'a1'.repeat(10)], ['abc12', 'abcdef', '123456', 'abc 123', 'abc123-', 'a1'.repeat(10) + 'a']],
  [validateMobile, ['13800000001'], ['12800000001', '1380000000', '138000000011']],
  [validateLandline, ['1234567', '12345678', '010-12345678', '0551-1234567-12', '055112345678', '400-123-4567', '4001234567', '400-1234-567'], ['010-1234567', '12800000001', '123456', '0551-', '400-12-34567']],
  [validateIdCard, ['340104200002290012', '34010419900131001x', '340104960229001'], ['340104190002290012', '340104199004310012', '340104199013010012', '340104970229001', '3401042000022900']],
  [validateCreditCode, ['91340100MA2TAXW65H'], ['91340100MA2TAXW65', '91340100MA2TAIW65H', '9134010OMA2TAXW65H']],
  [validateEmail, ['a.b@mail.example.cn', '"周 以宁"@example.cn', 'a@[10.0.0.1]'], ['a..b@example.cn', 'a@example', 'a b@example.cn', '@example.cn', 'a@b@example.cn']],
])('tells right texts from wrong ones: %o', (test, right, wrong) => {
  // Comparing the misjudged texts with an empty list makes a failure name them.
  expect(right.filter(text => !test(text))).toEqual([])
  expect(wrong.filter(test)).toEqual([])
})

it('makes rules whose complaints name the field', () => {
  const complaint = (validator: Validator, value: string) => {
    // The starting value tells a callback that never came from one that came without an error.
    let message: string | undefined = 'not called'
    validator({}, value, (error) => { message = error?.message })
    return message
  }
  expect(complaint(passwordValidator(true), '')).toBe('请输入密码')
  expect(complaint(passwordValidator(true, '新密码'), 'abc')).toBe('请输入6-20位至少包含一个字母和一个数字的新密码')
  expect(complaint(emailValidator(), 'x')).toBe('请输入正确的邮箱')
  expect(complaint(emailValidator(), '')).toBeUndefined()
  expect(complaint(mobileAndLandlineValidator(), '13800000001')).toBeUndefined()
})
