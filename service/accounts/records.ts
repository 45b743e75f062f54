import type { DateTime } from '@/contract/envelope'
import type { Edition } from '@/contract/platform/profile'
import { Table, type RecordFile } from '../engine/database'

export interface User {
  userId: number
  bindPhone: string
  /** Absent for accounts made by SMS or WeChat. */
  password?: string
  nickName: string
  /** A stored file. */
  headImg?: number
  bindEmail?: string
  bindWechat?: string
  wxOpenId?: string
  belonRegionCode?: string
  dataCtime: DateTime
  disabled?: boolean
  useVersionType: Edition
  /** The company that the user works for at present. */
  currentEntId?: number
  wpId?: number
  lockWpId?: number
}

export interface Token {
  hash: string
  userId: number
  kind: 'access' | 'refresh'
  /** One for each sign-in. */
  sessionId: number
  end: number
}

/** What a code is for: one sent for another flow does not count. */
export type CodeFlow =
  | 'login' | 'regist' | 'pwdforget' | 'wechat'
  | 'email' | 'oldMobile' | 'newMobile' | 'pwdreset' | 'unlock' | 'disband' | 'wechatBinding'

export interface CodeRecord {
  /** The client gets it when the code is sent, and returns it with what its user types. */
  sign: string
  flow: CodeFlow
  /** A phone number or a mail address. */
  target: string
  /** Who asked for it, when signed in. */
  userId?: number
  code: string
  sentAt: number
  end: number
  wrongTries: number
  used: boolean
  /** Proves to the next step that the right code was typed. */
  proof?: string
}

export interface Captcha {
  captchaToken: string
  bsiCode: string
  text: string
  end: number
  used: boolean
}

/** The latest wrong passwords and unlock codes for one phone number. */
export interface WrongTries {
  mobile: string
  times: number[]
}

/** A code that the mobile app scans to sign a client in. */
export interface AppQr {
  qrToken: string
  deviceId: string
  /** 1 waiting, 2 scanned, 3 confirmed by the user. */
  qrStatus: 1 | 2 | 3
  userId?: number
  end: number
}

/** The code that WeChat hands to the client for a user's identity. It can be exchanged for that once. */
export interface WechatCode {
  code: string
  /** The identity of who has scanned the code by WeChat. */
  openId?: string
  end: number
  exchangedAt?: number
}

export function accountTables(file: RecordFile) {
  return {
    users: new Table<User>(file, 'user', 'userId'),
    tokens: new Table<Token>(file, 'token', 'hash'),
    codes: new Table<CodeRecord>(file, 'code', 'sign'),
    captchas: new Table<Captcha>(file, 'captcha', 'captchaToken'),
    wrongTries: new Table<WrongTries>(file, 'wrongTries', 'mobile'),
    appQrs: new Table<AppQr>(file, 'appQr', 'qrToken'),
    wechatCodes: new Table<WechatCode>(file, 'wechatCode', 'code'),
  }
}
