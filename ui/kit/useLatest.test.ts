/*
 * Checks that the function from `useLatest` hands out a result only while its question is the
 * newest and its scope is alive. Each call raises a counter, and so does stopping the scope.
 */
import { expect, it } from 'vitest'
import { effectScope } from 'vue'
import { useLatest } from './useLatest'

it('gives back only the answer to the newest question', async () => {
  const latest = useLatest()
  let answerFirst = (_: string) => {}
  const first = latest(new Promise<string>(resolve => answerFirst = resolve))
  const failed = latest(Promise.reject(new Error('late')))
  const second = latest(Promise.resolve('second'))
  answerFirst('first')
  expect(await Promise.all([first, failed, second])).toEqual([undefined, undefined, 'second'])
  // Nothing newer was asked here, so the failure reaches the caller, unlike the late one above.
  await expect(latest(Promise.reject(new Error('refused')))).rejects.toThrow('refused')
})

it('gives nothing to an owner that is gone', async () => {
  const scope = effectScope()
  const latest = scope.run(useLatest)!
  const answer = latest(Promise.resolve('late'))
  scope.stop()
  expect(await answer).toBeUndefined()
})
