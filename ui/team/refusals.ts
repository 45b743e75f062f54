import { RequestError } from '@/ui/core/request/errors'

/** Codes that speak of the user or the sign-in, not of what was asked for. */
const aboutUser = [403, 801, 22000, 26000]

/** Whether the service had a reason of its own to refuse; nothing is known after a lost connection. */
export function isRefusal(failure: unknown): boolean {
  return failure instanceof RequestError && !Number.isNaN(failure.code) && !aboutUser.includes(failure.code)
}
