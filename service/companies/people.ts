import type { Id } from '@/contract/envelope'
import type { HeadImage } from '@/contract/files'
import { headImage } from '../accounts/users'
import { found } from '../engine/answers'
import type { Stored } from '../engine/database'
import type { Service } from '../service'
import type { Member } from './records'

export function memberIn({ store }: Service, entId: number, userId: Id | undefined): Stored<Member> | undefined {
  if (!userId) return undefined
  return store.members.find(member => member.entId === entId && String(member.userId) === String(userId))
}

/** The membership with that id, if it is one in the company. */
export function placeIn({ store }: Service, entId: number, entUserId: unknown): Stored<Member> {
  const member = store.members.get(entUserId)
  return found(member?.entId === entId && member)
}

/** The name that the person has in the company; one who has left it is still known by the nick name. */
export function nameIn(service: Service, entId: number, userId: number): string {
  return memberIn(service, entId, userId)?.realName ?? service.store.users.get(userId)?.nickName ?? ''
}

export interface Person {
  userId: number
  realName: string
  headImg: HeadImage
}

export function personIn(service: Service, entId: number, userId: number): Person {
  return { userId, realName: nameIn(service, entId, userId), headImg: headImage(service, userId) }
}
