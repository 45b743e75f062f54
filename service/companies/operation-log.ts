import type { DateTime } from '@/contract/envelope'
import type { Stored } from '../engine/database'
import type { Service } from '../service'
import type { Member } from './records'

/** Keeps who did what in a company. The names stay as they were at that moment. */
export function logOperation({ store, clock, nextId }: Service, member: Stored<Member>, optName: string): void {
  store.operationLog.put({
    logId: nextId(),
    entId: member.entId,
    userId: member.userId!,
    optUserName: member.realName,
    optDeptName: store.departments.get(member.deptId)?.deptName ?? '',
    optName,
    dataCtime: clock.text(),
  })
}

/** When the member last did something in the company, else when they joined it. */
export function lastOperation({ store }: Service, { entId, userId, createTime }: Stored<Member>): DateTime {
  return store.operationLog.filter(row => row.entId === entId && row.userId === userId)
    .reduce((latest, row) => (row.dataCtime > latest ? row.dataCtime : latest), createTime)
}
