/*
 * Checks what `useCodeSending` does with the answer to a request for a code: whether it remembers
 * the sending, whom it tells and when it clears the typed code. `field` starts a sending at once
 * and holds its request open until `reply` answers it, so that a test can leave the field or type
 * something in between.
 */
import { expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import type { CodeSending } from '@/contract/accounts/codes'
import { useCodeSending } from './useCodeSending'

function field(options: { anyStatus?: boolean } = {}) {
  const told = { remember: vi.fn(), sent: vi.fn(), solve: vi.fn() }
  // Does nothing until `request` puts the promise's `resolve` here. `send` therefore has to call
  // `request` before it awaits anything, or an immediate `reply` would be lost and the test would
  // hang.
  let answer = (_reply: { code: number, message: string, data: CodeSending }) => {}
  const code = ref('123456')
  // Stands in for the component's own scope, so that `leave` can end it as unmounting would.
  const scope = effectScope()
  const { send } = scope.run(() => useCodeSending({
    ...told, ...options, code, request: () => new Promise((resolve) => { answer = resolve }), lastSent: 0,
  }))!
  const sending = send()
  return {
    ...told, code, leave: () => scope.stop(),
    reply: (sendStatus?: number, code = 0) => {
      answer({ code, message: '', data: { sendStatus, expiredTime: '', sign: 'proof' } as CodeSending })
      return sending
    },
  }
}

it('remembers that a code was sent if its field has gone meanwhile, but tells nobody', async () => {
  const { leave, reply, remember, sent } = field()
  leave()
  await reply(1)
  expect(remember).toHaveBeenCalledOnce()
  expect(sent).not.toHaveBeenCalled()
})

it.each([
  { sendStatus: 1, sentTo: [true, true] },
  { sendStatus: 2, sentTo: [false, true] },
  { sendStatus: 3, sentTo: [false, false] },
])('tells by the status $sendStatus, and by `anyStatus`, whether a code was sent', async ({ sendStatus, sentTo }) => {
  // `at` is 0 without `anyStatus` and 1 with it, so status 2 counts as sent only in the second
  // round.
  for (const [at, anyStatus] of [false, true].entries()) {
    const { reply, remember, solve } = field({ anyStatus })
    await reply(sendStatus)
    expect(remember.mock.calls.length > 0).toBe(sentTo[at])
    expect(solve.mock.calls.length > 0).toBe(sendStatus === 3)
  }
})

it('clears the typed code once another one is sent, but not what was typed while that was on its way', async () => {
  const refused = field()
  await refused.reply(undefined, 2001)
  expect(refused.code.value).toBe('123456')

  const sent = field()
  await sent.reply(1)
  expect(sent.code.value).toBe('')

  const early = field()
  early.code.value = '65'
  await early.reply(1)
  expect(early.code.value).toBe('65')
})

it('doesn\'t take a refusal for a code that was sent', async () => {
  // Even with `anyStatus`, the envelope's code has to be looked at first.
  const { reply, remember } = field({ anyStatus: true })
  await reply(undefined, 2001)
  expect(remember).not.toHaveBeenCalled()
})
