import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { CodeSending } from '@/contract/accounts/codes'
import { useCodeSending } from './useCodeSending'

it('remembers a code that comes when its field has gone, but tells nobody', async () => {
  let answer = (_reply: { code: number, message: string, data: CodeSending }) => {}
  const remember = vi.fn()
  const sent = vi.fn()
  const scope = effectScope()
  const { send } = scope.run(() => useCodeSending({
    request: () => new Promise((resolve) => { answer = resolve }), lastSent: 0, remember, sent, solve: () => undefined,
  }))!
  const sending = send()
  scope.stop()
  answer({ code: 0, message: '', data: { sendStatus: 1, expiredTime: '', sign: '' } })
  await sending
  expect(remember).toHaveBeenCalledOnce()
  expect(sent).not.toHaveBeenCalled()
})
