import type { ResponseEnvelope } from '@/contract/envelope'

/** The codes that the client tells apart. It shows `message` for REFUSED and DISABLED only. */
export const Code = {
  DONE: 0,
  CAPTCHA: 20000,
  REFUSED: 1001,
  FORBIDDEN: 403,
  NOT_SIGNED_IN: 23007,
  TOKEN_EXPIRED: 23006,
  REFRESH_EXPIRED: 23001,
  DISABLED: 1205,
  NO_MEMBER: 22000,
  STORAGE_FULL: 22002,
  UNKNOWN_PATH: 26000,
  FAULT: 801,
} as const

/** Thrown by a handler: the request is refused and nothing that it wrote stays. */
export class Refusal extends Error {
  constructor(readonly code: number, message = '') {
    super(message)
  }
}

export function refuse(message: string): never {
  throw new Refusal(Code.REFUSED, message)
}

export function forbid(): never {
  throw new Refusal(Code.FORBIDDEN, '权限不足')
}

/** The record, or a refusal: one that belongs to somebody else counts as missing. */
export function found<Row>(row: Row | undefined | null | false, message = '数据不存在或已删除'): Row {
  return row || refuse(message)
}

/** Returned by a handler that answers another code than 0 and yet keeps what it wrote, such as a counted wrong try. */
export class Answer {
  constructor(readonly code: number, readonly message = '', readonly data: unknown = {}) {}

  get envelope(): ResponseEnvelope {
    return { code: this.code, message: this.message, data: this.data }
  }
}
