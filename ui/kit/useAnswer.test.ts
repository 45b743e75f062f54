/*
 * Drives one loader through success, failure and recovery by switching the code in its reply: 0
 * counts as an answer, 2001 as a failure.
 */
import { expect, it } from 'vitest'
import { useAnswer } from './useAnswer'

it('keeps an older answer after a failure only to the same question, and asks the newest question again', async () => {
  let code = 0
  const answer = useAnswer(async (period: { year: number }) => ({ code, message: '', data: period.year }))
  expect(answer).toMatchObject({ data: undefined, failed: false })
  await answer.load({ year: 2026 })

  code = 2001
  expect(await answer.load({ year: 2026 })).toBe(false)
  expect(answer).toMatchObject({ data: 2026, failed: true, loading: false })
  // 2027 differs from the answered 2026, so this failure also clears the data.
  await answer.load({ year: 2027 })
  expect(answer).toMatchObject({ data: undefined, failed: true })

  code = 0
  // Not awaited yet, to see that `failed` stays true until the answer arrives.
  const again = answer.again()
  expect(answer).toMatchObject({ failed: true, loading: true })
  expect(await again).toBe(true)
  expect(answer).toMatchObject({ data: 2027, failed: false, loading: false })
})
