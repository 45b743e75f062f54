import type { AccountServices } from '@/contract/accounts/services'
import { signIn } from './sign-in'

/** Paths that get "unknown path" for now. */
export type AccountsUnanswered = Exclude<keyof AccountServices, keyof typeof accountHandlers>

export const accountHandlers = {
  ...signIn,
}
