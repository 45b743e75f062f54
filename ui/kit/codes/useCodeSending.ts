import { useIntervalFn } from '@vueuse/core'
import { onScopeDispose, ref, type Ref } from 'vue'
import type { CaptchaImage, CodeSending, CodeTicket } from '@/contract/accounts/codes'
import type { ResponseEnvelope } from '@/contract/envelope'
import { succeeded } from '@/ui/core/request/request'
import type { CaptchaAnswer } from './LhVerifyCode.vue'

/** Seconds between two codes. */
export const GET_SMS_INTERVAL = 60

interface Options {
  /** Asks the service for a code, with the answer to a captcha where it wanted one. */
  request: (answer?: CaptchaAnswer) => Promise<ResponseEnvelope<CodeSending>>
  /** What is typed in the field. */
  code: Ref<string>
  /** When the last code was sent, in milliseconds, also from another screen: the countdown goes on from there. */
  lastSent: number
  /** Stores when a code was sent, and its proof if that is needed after the field has gone. */
  remember: (ticket: CodeTicket) => void
  /** Tells of a code that has been sent, unless its field has gone by then: another field would take the code for its own. */
  sent: (ticket: CodeTicket) => void
  /** Lets the user solve a captcha: the one that came along, or a new one. */
  solve: (captcha?: CaptchaImage) => Promise<CaptchaAnswer | undefined> | undefined
  /** Any `sendStatus` but 3 means "sent", not only 1: so it is with the codes for disbanding a company and for binding an e-mail address. */
  anyStatus?: boolean
}

/** What every field for an SMS code does behind its button. */
export function useCodeSending({ request, code, lastSent, remember, sent, solve, anyStatus }: Options) {
  let left = false
  onScopeDispose(() => { left = true })

  const seconds = ref(0)
  const sending = ref(false)
  const clock = useIntervalFn(() => {
    if (--seconds.value <= 0) clock.pause()
  }, 1000, { immediate: false })

  function countDown(from: number) {
    seconds.value = Math.min(from, GET_SMS_INTERVAL)
    if (from > 0) clock.resume()
  }
  countDown(Math.max(0, GET_SMS_INTERVAL - Math.floor((Date.now() - lastSent) / 1000)))

  async function ask(answer?: CaptchaAnswer) {
    sending.value = true
    try {
      return await request(answer)
    } catch {
      // The request layer has told the user, who can send again at once.
    } finally {
      sending.value = false
    }
  }

  async function send(answer?: CaptchaAnswer): Promise<void> {
    if (sending.value) return
    const former = code.value
    const reply = await ask(answer)
    const ticket = reply?.data
    if (ticket?.sendStatus === 3) {
      const solved = await solve(ticket.captchaImg)
      if (solved) await send(solved)
    } else if (ticket && succeeded(reply) && (anyStatus || ticket.sendStatus === 1)) {
      remember(ticket)
      if (left) return
      // Cleared only now, since the former code counts until there is a new one. If the text has changed meanwhile, it may be the new code.
      if (code.value === former) code.value = ''
      countDown(GET_SMS_INTERVAL)
      sent(ticket)
    }
  }

  return { seconds, sending, send }
}
