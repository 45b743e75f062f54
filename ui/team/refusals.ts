import { RequestError } from '@/ui/core/request/errors'

/** Error codes that concern the user or the sign-in, not the request itself. */
const aboutUser = [403, 801, 22000, 26000]

/** Whether the service has refused the request for a reason of its own, and not because of a lost connection. */
export function isRefusal(failure: unknown): boolean {
  return failure instanceof RequestError && !Number.isNaN(failure.code) && !aboutUser.includes(failure.code)
}
