import type { Service } from '../../service'
import { passesCaptcha } from './captchas'

/** False when the phone number has had too many wrong passwords or unlock codes of late and no captcha was solved. */
export function mayTry(service: Service, mobile: string, proof: unknown): boolean {
  return wrongTriesOfLate(service, mobile).length < service.settings.wrongTriesBeforeCaptcha || passesCaptcha(service, proof)
}

export function countWrongTry(service: Service, mobile: string): void {
  const { store, clock } = service
  store.wrongTries.put({ mobile, times: [...wrongTriesOfLate(service, mobile), clock.now()] })
}

export function forgetWrongTries({ store }: Service, mobile: string): void {
  store.wrongTries.remove(mobile)
}

function wrongTriesOfLate({ store, clock, settings }: Service, mobile: string): number[] {
  const since = clock.now() - settings.captchaWindow
  return store.wrongTries.get(mobile)?.times.filter(time => time > since) ?? []
}
