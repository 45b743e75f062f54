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
  /** The company that "current company" means everywhere. */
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

export interface Captcha {
  captchaToken: string
  bsiCode: string
  text: string
  end: number
  passed: boolean
}

export function accountTables(file: RecordFile) {
  return {
    users: new Table<User>(file, 'user', 'userId'),
    tokens: new Table<Token>(file, 'token', 'hash'),
    captchas: new Table<Captcha>(file, 'captcha', 'captchaToken'),
  }
}
