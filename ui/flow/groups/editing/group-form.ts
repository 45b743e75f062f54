/*
 * Turns a stored bid group into the values that its form edits, and those back into a request. On
 * the way in, the single leader becomes a list and missing lists become empty; on the way out,
 * people shrink to keys. In between, the executors are a map from a flow node's id to its people.
 */
import { pickBy } from 'lodash-es'
import type { Id } from '@/contract/envelope'
import type { BidGroup, BidGroupForm, ExecutorMap } from '@/contract/projects/groups'
import { toMember, type Member } from '../../people/members'
import type { FlowNode } from '../../templates/nodes'

/** A bid group while it is being edited. */
export interface GroupForm {
  groupName: string
  /** One person, or nobody. */
  leader: Member[]
  flowTpltSnsId: Id
  groupSummary: string
  memberList: Member[]
  executors: ExecutorMap
}

/** Audit steps that need no executor: without one, every manager can do them. */
const MAY_STAY_OPEN = ['cost_calc_audit_service', 'doc_audit_service']

export const lacksExecutor = ({ id }: FlowNode, executors: ExecutorMap): boolean =>
  !executors[id]?.length && !MAY_STAY_OPEN.includes(id)

/**
 * Drops a step's whole entry if this person is in it: { a: [1, 2], b: [3] } without 1 leaves { b:
 * [3] }. Ids are compared as strings, so that 1 and '1' match.
 */
export const withoutExecutor = (executors: ExecutorMap, { id }: Member): ExecutorMap =>
  pickBy(executors, people => people.every(({ userId }) => String(userId) !== String(id)))

/**
 * Person 12 in enterprise 5 gets the key '5_12'.
 */
export const keyOf = (entId: Id | undefined, { id }: Member): string => `${entId}_${id}`

export function toForm(group: BidGroup): GroupForm {
  const { groupName, groupSummary, leaderUserId, leaderUserName, leaderUserAvator, feFlowTpltSnsId, groupUserList, flowNodeClaimUsersMap } = group
  return {
    groupName, groupSummary,
    leader: leaderUserId ? [{ id: leaderUserId, label: leaderUserName, headUrl: leaderUserAvator }] : [],
    flowTpltSnsId: feFlowTpltSnsId,
    memberList: (groupUserList ?? []).map(toMember),
    executors: flowNodeClaimUsersMap ?? {},
  }
}

/**
 * Needs a leader, because keyOf reads the id of leader[0].
 */
export function toRequest({ leader, memberList, executors, ...fields }: GroupForm, entId: Id | undefined): BidGroupForm {
  return {
    ...fields,
    leaderUserKey: keyOf(entId, leader[0]),
    groupUserKeyList: memberList.map(person => keyOf(entId, person)),
    flowNodeClaimUsersMap: executors,
  }
}
