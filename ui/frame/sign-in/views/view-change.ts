/** What the card of the sign-in screen can show. */
export type ViewName = 'pwd' | 'sms' | 'forget' | 'wechatcode'

/** A WeChat identity without an account is bound to a new one or to one that exists; empty is plain signing in. */
export type Binding = '' | 'new' | 'old'

export interface ViewChange {
  com: ViewName
  type?: Binding
}
