import type { CaptchaImage, CaptchaProof, CodeSending, CodeTicket } from '@/contract/accounts/codes'
import type { ResponseEnvelope } from '@/contract/envelope'
import { useIntervalFn } from '@vueuse/core'
import { ref } from 'vue'

/** Seconds between two codes. */
export const GET_SMS_INTERVAL = 60

interface Options {
  /** Asks the service for a code, with the proof of a captcha where it wanted one. */
  ask: (proof?: CaptchaProof) => Promise<ResponseEnvelope<CodeSending>>
  /** When the last code was sent, in milliseconds: the countdown goes on where it was on any screen. */
  lastSent: number
  sent: (ticket: CodeTicket) => void
  /** Lets the user solve a captcha, and sends again with its proof. */
  solve: (captcha: CaptchaImage) => void
}

/** What every field for an SMS code does behind its button. */
export function useCodeSending({ ask, lastSent, sent, solve }: Options) {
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

  async function send(proof?: CaptchaProof) {
    if (sending.value) return
    sending.value = true
    try {
      const { data } = await ask(proof)
      if (data.sendStatus === 1) {
        countDown(GET_SMS_INTERVAL)
        sent(data)
      } else if (data.sendStatus === 3) {
        solve(data.captchaImg)
      }
    } catch {
      // The request layer has told the user, who can send again at once.
    } finally {
      sending.value = false
    }
  }

  return { seconds, sending, send }
}
