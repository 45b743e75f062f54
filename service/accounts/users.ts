/*
 * Looks up accounts in the users table, by the caller's id or by phone, and creates them with
 * default values.
 */
import type { HeadImage } from '@/contract/files'
import { found } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { SignedIn } from '../engine/gateway'
import type { Service } from '../service'
import type { User } from './records'

/** The caller's own account. */
export function self({ store, viewer }: SignedIn): Stored<User> {
  return found(store.users.get(viewer.userId))
}

export function userByPhone({ store }: Service, mobile: string): Stored<User> | undefined {
  return store.users.find(user => user.bindPhone === mobile)
}

/**
 * What the caller passes in `more` comes last and so replaces the defaults. The default nickname
 * ends in the phone's last four digits: 13800000001 becomes 用户0001.
 */
export function createUser({ store, clock, nextId }: Service, bindPhone: string, more: Partial<User> = {}): Stored<User> {
  return store.users.put({
    userId: nextId(),
    bindPhone,
    nickName: `用户${bindPhone.slice(-4)}`,
    dataCtime: clock.text(),
    useVersionType: 1,
    ...more,
  })
}

/**
 * Without a picture the answer is an empty object, not undefined, so callers can use it as it is.
 */
export function headImage({ store, files }: Service, userId: number | undefined): HeadImage {
  const file = files.show(store.users.get(userId)?.headImg)
  return file ? { srcImgUrl: file.url } : {}
}
