import type { Service } from '../../service'
import { memberIn } from '../people'
import type { Member } from '../records'

/**
 * Companies add people by phone number. Who has the number becomes a member by signing in or, if signed in already, by
 * opening the list of their companies.
 */
export function takeKeptPlaces(service: Service, userId: number): void {
  const { users, members, joinRequests } = service.store
  const { bindPhone } = users.get(userId)!
  for (const place of members.filter(each => !each.userId && each.bindPhone === bindPhone)) {
    if (memberIn(service, place.entId, userId)) members.remove(place.entUserId)
    else members.patch(place.entUserId, { userId, jobStepStatus: 1 })
    // The user's own request to join may still wait. It now counts as agreed, since who is a member already can't be refused.
    const waiting = joinRequests.filter(each => each.entId === place.entId && each.userId === userId && each.stepStatus === 1)
    for (const { applyId } of waiting) joinRequests.patch(applyId, { stepStatus: 2, auditUserId: place.inviterUserId, auditTime: service.clock.text() })
  }
  settleCurrentCompany(service, userId)
}

/**
 * Makes the user a plain member, or what the company has entered if it has added the phone number before. Nothing
 * changes for a member: who has sent a request may have joined in another way since.
 */
export function joinCompany(service: Service, joining: Pick<Member, 'entId' | 'realName' | 'inviterUserId'> & { userId: number }): void {
  const { store, clock, nextId } = service
  if (memberIn(service, joining.entId, joining.userId)) return
  const { bindPhone } = store.users.get(joining.userId)!
  const kept = store.members.find(each => each.entId === joining.entId && !each.userId && each.bindPhone === bindPhone)
  store.members.put({
    entUserId: nextId(), bindPhone, position: '', bindEmail: '', roleCode: '1000', createTime: clock.text(),
    ...joining, ...kept, userId: joining.userId, jobStepStatus: 1,
  })
  settleCurrentCompany(service, joining.userId)
}

/**
 * Keeps the user's current company if they still belong to it. Otherwise the certified one joined first takes its place:
 * none while a first certification is under review, or the client would not show the review.
 */
export function settleCurrentCompany(service: Service, userId: number): void {
  const { store } = service
  const { currentEntId } = store.users.get(userId)!
  if (currentEntId && memberIn(service, currentEntId, userId)) return
  const next = store.members.find(each => each.userId === userId && Boolean(store.companies.get(each.entId)?.certifiedAt))
  if (next?.entId !== currentEntId) store.users.patch(userId, { currentEntId: next?.entId })
}
