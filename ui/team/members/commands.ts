import type { MemberRow } from '@/contract/companies/members'
import { useUserStore } from '@/ui/core/stores/user'

export type Command = 'updateDept' | 'editInfo' | 'removeTeam'

export const labels: Record<Command, string> = { updateDept: '修改所属部门', editInfo: '编辑成员信息', removeTeam: '移出团队' }

const all: Command[] = ['updateDept', 'editInfo', 'removeTeam']

/** By the user's own role, then by the member's. Nobody can remove the creator, and super administrators can't change one another. */
const rights: Record<string, { [role: string]: Command[], others: Command[] }> = {
  '0': { '0': ['updateDept', 'editInfo'], 'others': all },
  'root': { '1000': all, 'others': [] },
}

/** What the user can do with a member. */
export function getExtraFields({ roleList }: MemberRow): Command[] {
  const offered = rights[useUserStore().roleCode]
  return offered ? offered[roleList?.[0]?.roleCode ?? ''] ?? offered.others : all
}
