import type { SignInServices } from './accounts/sign-in'
import type { CompanyServices } from './platform/companies'
import type { ProfileServices } from './platform/profile'

/** Every path of the gateway with its request and its reply, put together from the modules. */
export interface Services extends SignInServices, CompanyServices, ProfileServices {}

export type ServicePath = keyof Services

/** What a caller sends; the request layer packs it into the envelope. */
export type RequestOf<P extends ServicePath> = Services[P]['request']

/** `data` of the answer. */
export type ReplyOf<P extends ServicePath> = Services[P]['reply']
